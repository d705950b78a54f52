/*
 * Lays out an announcement by hand, from top to bottom. CreateChildren places the title, then
 * stacks the blocks while totalSpace keeps the running depth, sizes the containers to the sum, and
 * last hangs the rewards below the body. Each step reads heights that the one before has set, so
 * their order matters. Claim asks AnnouncementManager for the present and then redraws the button.
 */
namespace Pembra;

/// <summary>One announcement: its title, its blocks one below the other, and its present at the end.</summary>
public class AnnouncementDetailScreen : SceneScreen
{
    const float TitleGap = 5, BodyGap = 25, RewardStep = 120;

    public SceneObject TitleArea = null!, ShowContentArea = null!, ScrollContent = null!;
    public SceneObject ContentArea = null!, ContentContainer = null!, RewardArea = null!, RewardContainer = null!;
    public Text TitleTxt = null!, SubTitleTxt = null!, ClaimTxt = null!;
    public Button ClaimBtn = null!;

    AnnouncementModel model = null!;
    /// <summary>
    /// How far below the top of the body the next block goes; in the end, the height of the whole
    /// body.
    /// </summary>
    float totalSpace;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        ClaimBtn.Click += Claim;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        model = (AnnouncementModel)GetData()!;
        ShowTitle();
        // Lay places the block at the old total, before its own height and gap are added. Blocks
        // 40 and 100 high, each with a gap of 10, land at 0 and 50 and give 160.
        foreach (var block in model.Content.ContentItems) totalSpace += Lay(block) + block.Space;
        // Must come before ShowRewards, which hangs the rewards from ContentArea's height and adds
        // to ScrollContent's.
        ScrollContent.Height = ContentArea.Height = ContentContainer.Height = totalSpace;
        ShowRewards(RewardSlot.InOrder(model.Content.Reward));
    }

    void ShowTitle()
    {
        TitleTxt.text = LocText.WithLineBreaks(model.Content.Title);
        // PreferredHeight depends on the text, so the title is set first.
        float height = TitleTxt.Node.Height = TitleTxt.PreferredHeight + TitleGap;
        SubTitleTxt.text = model.Content.Date;
        SubTitleTxt.Node.AnchoredPosition = new(0, -height);
        TitleArea.Height = height + SubTitleTxt.Node.Height;
        // The body starts BodyGap below the title, however many lines that takes: with the title
        // area at 0 and 100 high, Y is -125.
        ShowContentArea.OffsetMax = ShowContentArea.OffsetMax with { Y = TitleArea.AnchoredPosition.Y - TitleArea.Height - BodyGap };
    }

    /// <summary>Puts the block below the others and gives its height.</summary>
    float Lay(AnnouncementBlock block) => block switch
    {
        AnnouncementImage picture => Cell<AnnouncementImageItem>("UI/Announcement/AnnouncementImageItem").SetData(picture, totalSpace),
        AnnouncementText { LinkTxt: not null } link =>
            Cell<AnnouncementLinkTextItem>("UI/Announcement/AnnouncementLinkTextItem").SetData(link, totalSpace),
        _ => Cell<AnnouncementTextItem>("UI/Announcement/AnnouncementTextItem").SetData((AnnouncementText)block, totalSpace),
    };

    T Cell<T>(string template) where T : class => SceneObjectHelper.CreateUI<T>(template, ContentContainer)!;

    void ShowRewards(List<BattleReward> rewards)
    {
        RewardArea.SetActive(rewards.Count > 0);
        if (rewards.Count == 0) return;

        RewardArea.AnchoredPosition = new(0, ContentArea.AnchoredPosition.Y - ContentArea.Height);
        ScrollContent.Height += RewardArea.Height;
        foreach (var (place, reward) in rewards.Index())
        {
            var cell = SceneObjectHelper.CreateUI<RewardSlot>("UI/Announcement/AnnouncementRewardItemRender", RewardContainer)!;
            // Centres the row around 0: two rewards stand at -60 and 60, three at -120, 0 and 120.
            // Dividing by 2f keeps the half step of an even count.
            cell.Node.AnchoredPosition = new((place - (rewards.Count - 1) / 2f) * RewardStep, 0);
            cell.Show(reward);
        }
        ShowClaimButton();
    }

    void ShowClaimButton()
    {
        ClaimBtn.Interactable = !model.ClaimedReward;
        ClaimTxt.text = LocManager.DialogString(model.ClaimedReward ? "announcement_claimed_reward" : "announcement_claim_reward");
    }

    void Claim() => AnnouncementManager.Instance.ClaimReward(model.Content.DescId, success =>
    {
        // A failed claim leaves an earlier success standing. The model is updated even when the
        // screen is gone; only the button needs it alive.
        model.ClaimedReward |= success;
        if (this.IsAlive()) ShowClaimButton();
    });
}
