/*
 * Offers the player helper monsters and reports the one chosen through AssistantSelectedAction.
 * CreateChildren starts Fetch, whose answer goes through Show into the list; once the list is
 * built it is moved off to the side and slides in. Select marks a tapped cell and, on a second
 * tap, hands over its model. ForgetSelection undoes the mark when the list scrolls or new helpers
 * arrive.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Before a battle: which other player's monster comes along. One tap picks it, a second sets out.</summary>
public class SelectFriendAssistantScreen : SlidingScreen
{
    const string HelperTutorial = "3";

    public BaseList FriendAssistantList = null!;
    public Button RefreshBtn = null!;
    public OnUpdateComponent onUpdateComponent = null!;
    public LocText HintTxt = null!;

    FriendAssistantItemRender? selectedItem;

    /// <summary>The screen stays open.</summary>
    public Action<BattleFriendAssistantModel>? AssistantSelectedAction { get; set; }

    IEnumerable<FriendAssistantItemRender> Cells => FriendAssistantList.UsedItems().Cast<FriendAssistantItemRender>();

    public override void Init()
    {
        base.Init();
        FriendAssistantList.ItemClickedEvent += cell => Select((FriendAssistantItemRender)cell);
        FriendAssistantList.ListScrollAction = ForgetSelection;
        FriendAssistantList.ListInitedAction = () =>
        {
            FriendAssistantList.MoveOutOfScreenNoTween(left: false);
            SlideIn(FriendAssistantList, null);
        };
        RefreshBtn.Node.SetActive(!FTUEManager.IsInGuide);
        RefreshBtn.Click += Fetch;
        // A one-shot cooldown for the refresh button: Fetch disables the button, the arriving
        // answer enables this component, and its first update after the interval switches it off
        // and the button on again.
        onUpdateComponent.IsEnabled = false;
        onUpdateComponent.WaitForSeconds = GameConst.FriendAssistantsRefreshInterval;
        onUpdateComponent.OnUpdateAction = () =>
        {
            onUpdateComponent.IsEnabled = false;
            RefreshBtn.Interactable = true;
        };
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        Fetch();
    }

    public void Setup(BattleKind viewType) => viewType.PlayMusic();

    static int Closeness(BattleFriendAssistantModel helper) => helper.HelperType switch
    {
        HelperType.Friend or HelperType.FriendAndGuilder => 2,
        HelperType.Guilder => 1,
        _ => 0,
    };

    void Fetch()
    {
        RefreshBtn.Interactable = false;
        SocialManager.Instance.GetBattleHelperList(offer =>
        {
            // The answer may arrive after the player has left, when there is no list to fill.
            if (!this.IsAlive()) return;
            Show(offer);
            onUpdateComponent.IsEnabled = true;
        });
    }

    void Show(List<BattleFriendAssistantModel> offer)
    {
        ForgetSelection();
        // Friends come before guild members and those before strangers, and within a rank the
        // lowest level comes first: a friend of level 10, a friend of level 30, then a guild
        // member of level 5.
        FriendAssistantList.SetListData(offer.OrderByDescending(Closeness).ThenBy(helper => helper.Avatar!.BasicData!.Level));
        FTUEManager.Continue(HelperTutorial);
    }

    void Select(FriendAssistantItemRender tapped)
    {
        // Tapping a different cell only moves the selection. With the runtime switch on, the first
        // tap already confirms.
        if (tapped == selectedItem || Runtime.getOrDefaultBool("disable.select.friend.twice.check", false))
        {
            AssistantSelectedAction?.Invoke(tapped.Model);
            return;
        }
        selectedItem = tapped;
        HintTxt.SetLocale("helper_confirm_hint", "name", tapped.Model.Name);
        var picking = this.Sequence().Append(tapped.Node.TweenScale(1.014f, 0.1f)).Append(tapped.Node.TweenScale(1.01f, 0.1f));
        foreach (var cell in Cells)
        {
            cell.MakeClickable(cell == tapped);
            cell.PickedMark.SetActive(cell == tapped);
            if (cell == tapped) continue;
            cell.Node.Scale = 0.98f;
            // Inserted at time 0, so the others darken during the 0.1 + 0.1 seconds in which the
            // tapped cell grows.
            picking.Insert(0, cell.BlackClickMask.TweenAlpha(0.5f, 0.2f));
        }
        // The lock is taken here and released when the sequence completes, so the confirming tap
        // has to wait for the animation.
        picking.OnComplete(TouchHold.Lock(Node).Release);
    }

    void ForgetSelection()
    {
        // Scrolling calls this too, so without a selection it leaves hint and cells alone.
        if (selectedItem is null) return;
        selectedItem = null;
        HintTxt.SetLocale("helper_pick_hint");
        foreach (var cell in Cells) cell.ShowUnpicked();
    }
}
