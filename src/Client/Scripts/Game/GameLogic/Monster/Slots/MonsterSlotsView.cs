/*
 * Shows the slots of one monster and changes who sits in them. SetMonster and ViewSlotMode must be
 * set before CreateChildren, which reads both. A tap on an open slot opens a
 * MonsterSlotSelectView, whose answer runs through SelectSlot to EquipSlot, while the drawer's
 * buttons fill or empty all slots. Successful changes end in SlotsChanged, which redraws the panel
 * and tells the listeners.
 */
namespace Pembra;

/// <summary>The slot panel of the details view, with a drawer that fills all slots, empties them and explains them.</summary>
public class MonsterSlotsView : BaseView
{
    const float DrawerOpenX = -176, DrawerShutX = 400, SlideSeconds = 0.2f, PopSeconds = 0.35f;

    public BaseList SlotList = null!;
    public SceneObject Board = null!, BatchViewGo = null!, NoSlotsNote = null!;
    public Button BatchViewBtn = null!, MaskBtn = null!, AutoBtn = null!, ResetBtn = null!, IntroBtn = null!;
    public Text AutoBtnTxt = null!, ResetBtnTxt = null!, AttackTxt = null!, HpTxt = null!;
    public Color EnabledTextColor = Color.White, DisabledTextColor = Color.White;

    MonsterModel monster = null!;
    MonsterSlotSelectView? selectView;
    /// <summary>
    /// The cell tapped last. It stays set when the picker closes, because EquipSlot reads it after
    /// that.
    /// </summary>
    MonsterSlotItemRender? selectItem;
    Tween? slide;

    public event Action? UpdateSlotCallback;

    /// <summary>The slots can only be looked at.</summary>
    public bool ViewSlotMode { get; set; }

    public static MonsterSlotsView CreateSlotsView(SceneObject parent) =>
        SceneObjectHelper.CreateStretchUI<MonsterSlotsView>("UI/Monster/MonsterSlotsView", parent)!;

    public override void Init()
    {
        BatchViewGo.AnchoredX = DrawerShutX;
        BatchViewBtn.Click += onShowBatchView;
        MaskBtn.Click += CloseDrawer;
        AutoBtn.Click += doAuto;
        ResetBtn.Click += doReset;
        IntroBtn.Click += () => IntroView.Show(VLoc.T("dialog", "monster_slot_intro_title"), LocText.Translate("monster_slot_intro_desc"));
        SlotList.ListInitedAction = () => SlotList.SetScrollEnabled(false);
    }

    public override void CreateChildren()
    {
        BatchViewBtn.Node.SetActive(!ViewSlotMode);
        if (!ViewSlotMode) SlotList.ItemClickedEvent += ItemClick;
        RefreshMonsterSlotsData();
    }

    public override void OnExit() => ClosePicker();

    public void SetMonster(MonsterModel owner) => monster = owner;

    public void RaiseSlotUpdate() => UpdateSlotCallback?.Invoke();

    public void onShowBatchView()
    {
        MaskBtn.Node.SetActive(true);
        SlideDrawer(DrawerOpenX);
    }

    public void CollapseBatchView() => SlideDrawer(DrawerShutX);

    void CloseDrawer()
    {
        MaskBtn.Node.SetActive(false);
        CollapseBatchView();
    }

    void SlideDrawer(float x)
    {
        // A slide still under way is stopped first, or two tweens would pull the drawer to
        // different places.
        slide?.Kill();
        slide = BatchViewGo.TweenAnchoredX(x, SlideSeconds);
    }

    void RefreshMonsterSlotsData()
    {
        var slots = MonsterSlotConfigData.GetSlotList(monster) ?? [];
        float listHeight = slots.Count > 0 ? slots.Count * SlotList.CellItemSize.Y : NoSlotsNote.Height;
        // The board changes by as much as the list does: three cells of 100 in a list 250 high add
        // 50. Without slots, the height of the note counts instead.
        Board.Height += listHeight - SlotList.Node.Height;
        SlotList.SetListData(slots);
        NoSlotsNote.SetActive(slots.Count == 0);
        AttackTxt.text = Numbers.Amount((int)monster.SimAttack);
        HpTxt.text = Numbers.Amount((int)monster.SimHP);
        // Filling needs an open slot, emptying needs an occupied one; otherwise the button is
        // greyed out.
        Enable(AutoBtn, AutoBtnTxt, slots.Exists(slot => slot.IsOpen));
        Enable(ResetBtn, ResetBtnTxt, slots.Exists(slot => slot.SlotData != null));
    }

    void Enable(Button button, Text label, bool enabled)
    {
        button.Interactable = enabled;
        label.Color = enabled ? EnabledTextColor : DisabledTextColor;
    }

    void ItemClick(ItemRender cell)
    {
        // While a picker is open, further taps are ignored, so there is one at a time and
        // selectItem still belongs to it.
        if (ViewSlotMode || selectView != null || cell is not MonsterSlotItemRender { slotData.IsOpen: true } slot) return;

        selectItem = slot;
        selectView = MonsterSlotSelectView.ShowSlotSelectView(monster, slot.slotData.SlotData?.slotMonster);
        selectView.SelectMonsterCallback += SelectSlot;
        // Clearing the field lets the next tap open a picker again.
        selectView.CloseDelegate = () => selectView = null;
    }

    void SelectSlot(MonsterModel? chosen, bool doEquipAction)
    {
        // The picker closes on either answer; only a true flag goes on to a change, since null
        // alone can also mean "take the monster out".
        ClosePicker();
        if (doEquipAction) EquipSlot(chosen);
    }

    void ClosePicker() => selectView?.CloseDialog(immediately: true);

    void EquipSlot(MonsterModel? chosen)
    {
        var current = selectItem!.slotData.SlotData?.slotMonster;
        if (current == null && chosen == null) return;

        // The details view reports the strength of its own monster, but not of the one that is robbed.
        List<string> robbed = chosen is { IsEquiped: true } && chosen.SlotOwnerID != monster.Id ? [chosen.SlotOwnerID] : [];
        // The full list of ids is saved, worked out from the present one, the monster that leaves
        // and the one that comes. Either of the two may be null, but not both.
        Entanglement.Save(monster, Entanglement.AfterChoice(monster.GetSlotIDList(), current?.Id, chosen?.Id), () =>
        {
            SlotsChanged();
            Player.Instance.Team.CheckPlayerTeamSTRUpdate(robbed, null);
        });
    }

    void doAuto() => Entanglement.Fill(monster, found =>
    {
        if (found) SlotsChanged();
        else Notices.Closable("monster_slot_no_auto_pop_title", "monster_slot_no_auto_pop_desc", "btn_ok");
    });

    /// <summary>
    /// Only the second button empties the slots, by saving an empty list; the first has no
    /// callback.
    /// </summary>
    void doReset() => Notices.Closable("monster_slot_reset_pop_title", "monster_slot_reset_pop_desc", "btn_cancel", "btn_ok")
        .SetButtonCallbacks(null, () => Entanglement.Save(monster, [], SlotsChanged));

    void SlotsChanged()
    {
        // Team strength is announced even if the panel has gone in the meantime, since other views
        // depend on it. The rest touches widgets and needs a living view.
        NotificationCenter.RaiseUpdateTeamSTR();
        if (!this.IsAlive()) return;

        CloseDrawer();
        RefreshMonsterSlotsData();
        AttackTxt.Node.TweenScale(1, PopSeconds).From(1.3f).Eased(Ease.OutBack);
        HpTxt.Node.TweenScale(1, PopSeconds).From(1.3f).Eased(Ease.OutBack);
        RaiseSlotUpdate();
    }
}
