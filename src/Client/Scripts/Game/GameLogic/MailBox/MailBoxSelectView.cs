/*
 * Lists the manager's mail and lets the player claim it singly or in batches. Fill rebuilds
 * messagesListSource and the rows from Manager.Data. A tap goes through AskToClaim and Claim to
 * afterItemFade, the panel's buttons go through ClaimBatch, and both ways fold rows away and pulse
 * the count. Follow hears the badge alert and reloads when the counts differ, but holds back while
 * a row is being claimed.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The mail, newest first: a tap claims one, and a panel that slides in claims many at once.</summary>
public class MailBoxSelectView : BaseView
{
    const int FullLimit = 200;
    const float PanelOpenX = -265, PanelClosedX = 230, PanelTime = 0.2f, Pulse = 0.25f;

    static readonly Color normalColor = new(0.9764706f, 0.9137255f, 0.8156863f, 1), fullColor = new(1, 0, 0, 1);

    public RewardRowList Rows = null!;
    public Text TitleTxt = null!;
    public SceneObject EmptyLabel = null!, FullPlate = null!, BatchPanel = null!;
    public Button BatchBtn = null!, MaskBtn = null!, CollectAllBtn = null!, CollectMonstersBtn = null!;

    List<MailBoxItemModel> messagesListSource = [];
    Tween? slide;
    /// <summary>
    /// The server's count for which a reload was last asked; Fill sets it back to null.
    /// </summary>
    int? awaited;

    static MailBoxManager Manager => MailBoxManager.Instance;

    // Ten summons are a show of their own, and so in neither batch.
    List<int> idsMonsters => Ids(mail => !mail.Holds(RewardType.Gacha10) && mail.Holds(RewardType.Monster));
    /// <summary>
    /// Worked out anew at each use. A mail that holds a monster among other things belongs to the
    /// monster batch, not here.
    /// </summary>
    List<int> idsExceptMonsters => Ids(mail => !mail.Holds(RewardType.Gacha10) && !mail.Holds(RewardType.Monster));

    /// <summary>
    /// Follow waits for these, because Fill would put new models in place of the ones a claim is
    /// still working with.
    /// </summary>
    static bool IsOnItsWay(MailBoxItemModel mail) => mail is { IsBusy: true, ItemRemoved: false };

    public override void Init()
    {
        Rows.Tapped = row => AskToClaim((MailBoxItemModel)row);
        // The mask is active exactly while the panel is open, so it serves as the open flag.
        BatchBtn.Click += () => ShowPanel(!MaskBtn.Node.ActiveSelf);
        MaskBtn.Click += () => ShowPanel(false);
        CollectAllBtn.Click += () => ClaimBatch(idsExceptMonsters, isMonster: false);
        CollectMonstersBtn.Click += () => ClaimBatch(idsMonsters, isMonster: true);
    }

    public override void CreateChildren() => Fill();

    public override void ConfigListeners() => NotificationCenter.AlertManagerUpdate += Follow;

    public override void RemoveListeners() => NotificationCenter.AlertManagerUpdate -= Follow;

    /// <summary>
    /// Claimed mail stays in messagesListSource until the next Fill, so ids that the manager no
    /// longer holds are dropped here and not claimed twice.
    /// </summary>
    List<int> Ids(Func<MailBoxItemModel, bool> belongs) =>
        [.. messagesListSource.Where(belongs).Select(mail => mail.RewardMessage.Id).Where(Manager.Data.ContainsKey)];

    // Mail comes while the page is open. What is being claimed is finished first; the badge then changes once more.
    void Follow()
    {
        // With 5 loaded and 6 reported, the first alert reloads and a second one with 6 is
        // ignored; one with 7 asks again.
        if (!Manager.HasNew || awaited == Manager.RewardMessageCount || messagesListSource.Exists(IsOnItsWay)) return;
        awaited = Manager.RewardMessageCount;
        Manager.GetMessages(this.WhileAlive(Fill));
    }

    void Fill()
    {
        awaited = null;
        messagesListSource = [.. Manager.Data.Values.OrderByDescending(mail => mail.Id).Select(mail => new MailBoxItemModel(mail))];
        Rows.ItemList.SetListData(messagesListSource);
        ShowCount();
    }

    void ShowCount()
    {
        int count = Manager.Data.Count;
        TitleTxt.text = string.Format("{0}/{1}", count, FullLimit);
        // A count of 200 is still normal; 201 turns the title red and shows FullPlate.
        TitleTxt.Color = count <= FullLimit ? normalColor : fullColor;
        FullPlate.SetActive(count > FullLimit);
        EmptyLabel.SetActive(count == 0);
        BatchBtn.Interactable = count > 0;
    }

    void ShowPanel(bool open)
    {
        MaskBtn.Node.SetActive(open);
        if (open)
        {
            // Checked on opening, so that mail claimed since the last time no longer keeps a
            // button enabled.
            CollectAllBtn.Interactable = idsExceptMonsters.Count > 0;
            CollectMonstersBtn.Interactable = idsMonsters.Count > 0;
        }
        // A quick second tap would otherwise leave two tweens pulling the panel in opposite
        // directions.
        slide?.Kill();
        slide = BatchPanel.TweenAnchored(BatchPanel.AnchoredPosition with { X = open ? PanelOpenX : PanelClosedX }, PanelTime);
    }

    void AskToClaim(MailBoxItemModel mail)
    {
        // Only a mail led by a ten-summon asks first; one without rewards does not match the
        // pattern and is claimed at once.
        if (mail.Rewards is not [{ Type: RewardType.Gacha10 }, ..]) Claim(mail);
        else Notices.Closable("title_notice", "gacha10_notice_label", "btn_cancel", "btn_ok").SetButtonCallbacks(null, () => Claim(mail));
    }

    void Claim(MailBoxItemModel mail) => Manager.ClaimReward(mail.RewardMessage.Id, mail.RewardMessage.Reason, (success, monster, change) =>
    {
        if (!success) return;
        if (change!.ExtraAction == ExtraAction.ShowAsGacha)
        {
            // The summon show takes the place of the usual presentation, so the row is folded away
            // now and not in a callback of Present.
            afterItemFade(mail);
            CashGachaHelper.ShowCashGacha(change, isFromBanner: false);
        }
        else Rows.Present(mail, new() { FirstReward = mail.Rewards.FirstOrDefault(), MonsterReward = monster }, () => afterItemFade(mail));
    });

    void ClaimBatch(List<int> ids, bool isMonster)
    {
        // The ids were gathered at the tap, so closing the panel does not change them; an empty
        // batch ends below without a request.
        ShowPanel(false);
        if (ids.Count == 0) return;

        Manager.ClaimRewards(ids, isMonster, success =>
        {
            if (!success) return;
            // Raised even when the page has closed meanwhile, since the badge is not part of it;
            // the rows are touched only while the page lives.
            AlertManager.RaiseMailBoxCountAlert();
            if (this.IsAlive()) Rows.FoldAway(messagesListSource.FindAll(mail => ids.Contains(mail.RewardMessage.Id)), PulseCount);
        });
    }

    void afterItemFade(MailBoxItemModel mail)
    {
        AlertManager.RaiseMailBoxCountAlert();
        // The claim is booked by now, so a closed page has only its own rows and title to leave
        // alone.
        if (!this.IsAlive()) return;

        Rows.FoldAway(mail);
        PulseCount();
    }

    void PulseCount()
    {
        var title = TitleTxt.Node;
        // The number changes at the height of the pulse: the title grows for 0.25 seconds,
        // ShowCount rewrites it, and it shrinks back in another 0.25.
        this.Sequence().Append(title.TweenScale(1.2f, Pulse).OnComplete(ShowCount)).Append(title.TweenScale(1, Pulse));
    }
}
