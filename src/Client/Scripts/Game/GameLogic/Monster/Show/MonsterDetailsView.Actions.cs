/*
 * Carries out the details view's buttons for lock, sale, merge and slots. Much of it ends in
 * callbacks that can come after the view has closed, so they ask IsAlive before touching its
 * nodes. Lock changes and sales are announced through RaiseMonsterChangedFromDetailsView. The slot
 * panel's state is monsterSlotView itself, where null means closed.
 */
using static Pembra.NotificationCenter;

namespace Pembra;

// Lock, sale, merge and the slot panel.
public partial class MonsterDetailsView
{
    bool saleForbidden;

    bool IsLocked => MonsterCache.Instance.IsMonsterLocked(model.Id);

    /// <summary>
    /// Null while the card is shown or no model stands there, so callers use it with a null check.
    /// </summary>
    MonsterModelGesture? ShownModel => is3D ? monster3DModel?.Gesture : null;

    void SwitchLock()
    {
        // Fixed before the call: IsLocked reads the cache, and asking it again in the callback
        // could give the new state.
        bool locks = !IsLocked;
        StatNotification.SendLockMonster(model.DescId);
        BagCalls.SetLock(model, locks, () =>
        {
            RaiseMonsterChangedFromDetailsView(
                locks ? MonsterChangedFromDetailsType.Locked : MonsterChangedFromDetailsType.Unlock, model.Id);
            // Listeners have been told by now, even if this view is gone; only its own icon needs
            // it alive.
            if (!this.IsAlive()) return;

            ShowLock();
            LockIcon.Node.TweenScale(1, 0.35f).From(1.6f).Eased(Ease.OutBack);
        });
    }

    void ShowLock()
    {
        LabelOf(lockBtn).text = LocManager.DialogString(IsLocked ? "monster_unlock_label" : "monster_lock_label");
        LockIcon.Sprite = SpritesCache.GetSpriteFrame(IsLocked ? "icon-locked" : "icon-unlock");
        UpdateSaleState();
    }

    /// <summary>
    /// Any one of these bars the sale. The lock is among them, which is why ShowLock ends by
    /// calling this.
    /// </summary>
    void UpdateSaleState() => updateBtnState(saleBtn,
        !saleForbidden && !IsLocked && !Player.Instance.Team.IsTeamMember(model.Id) && model.Id != Player.Instance.CaptainMonsterId);

    void AskToSell() => MonsterSlotChecker.CheckSlot(model, cancelled =>
    {
        if (cancelled) return;

        // Answered by ForceIdle when the player says no or the sale fails, so a new way out of the
        // question needs that call too.
        ShownModel?.ForceDead();
        var question = SceneObjectHelper.CreateUI<MonsterConfirmSaleDialog>("UI/Monster/Show/MonsterConfirmSaleDialog");
        question?.SetData(model, is3D, confirmed =>
        {
            if (confirmed) Sell();
            else ShownModel?.ForceIdle();
        });
        PopupManager.AddDialog(question);
    });

    /// <summary>
    /// The cached monster is preferred, since booking clears the slots of the object it is given
    /// and that should be the one in the bag.
    /// </summary>
    void Sell() => MonsterSale.Sell([MonsterCache.Get(model.Id) ?? model], sold =>
    {
        if (sold)
        {
            OnOk(modified: true, model.Id);
            RaiseMonsterChangedFromDetailsView(MonsterChangedFromDetailsType.Sold, model.Id);
        }
        else if (this.IsAlive()) ShownModel?.ForceIdle();
    });

    void Merge()
    {
        OnOk(modified: false, model.Id);
        // A maga is not passed on; the merge screen then opens with null.
        MonsterMergeScreen.Show(model.IsMaga() ? null : model);
    }

    void SwitchSlots()
    {
        // In the team editor the teams are updated first, and the panel opens from that callback.
        if (monsterSlotView != null) CloseSlots();
        else if (NewTeamsView.InTeamEditView && SceneManager.Instance.sceneLayer.GetInChildren<NewTeamEditScreen>() is { } editor)
            editor.UpdateTeams(LeaveOwnerThenOpenSlots);
        else LeaveOwnerThenOpenSlots();
    }

    /// <summary>A monster that sits in a slot can't have slots of its own.</summary>
    void LeaveOwnerThenOpenSlots()
    {
        if (!this.IsAlive()) return;

        // The slot mask is drawn on the card, so the view must go back from the model to the card
        // first.
        if (is3D) SwitchCardAndModel();
        MonsterSlotChecker.CheckSlot(model, cancelled =>
        {
            // Removing the owner comes only after the slot check, and a cancel there leaves the
            // panel closed.
            if (!cancelled) MonsterSlotChecker.CheckSlotRemoveOwner(model, OpenSlots);
        });
    }

    void OpenSlots()
    {
        // Two quick clicks can both arrive here through the callbacks; the second finds the panel
        // and stops.
        if (!this.IsAlive() || monsterSlotView != null) return;

        monsterSlotView = MonsterSlotsView.CreateSlotsView(SlotView);
        monsterSlotView.ViewSlotMode = viewSlotMode;
        monsterSlotView.SetMonster(model);
        monsterSlotView.UpdateSlotCallback += FollowSlots;
        ShowSlotState(open: true);
    }

    void CloseSlots()
    {
        if (monsterSlotView == null) return;

        // Undoes OpenSlots: the handler comes off before the node goes, and the null lets the next
        // click open a new panel.
        monsterSlotView.UpdateSlotCallback -= FollowSlots;
        monsterSlotView.Node.Destroy();
        monsterSlotView = null;
        ShowSlotState(open: false);
    }

    void ShowSlotState(bool open)
    {
        LabelOf(teamBtn).text = LocManager.DialogString(open ? "monster_slot_back_label" : "monster_open_slot_label");
        itemRender.ShowSlotMask(open);
        CardArea.Node.SetActive(!open);
        HideInfo();
    }

    void FollowSlots()
    {
        // CloseSlots doesn't clear this, so the change is still known once the panel is gone.
        HasSlotChangeFlag = true;
        itemRender.UpdateCardInfo();
        renderSkillSnap();
    }
}
