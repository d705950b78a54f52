using Pembra.Rpc;

namespace Pembra;

/// <summary>The main tab of a raid or tower: areas one below the other, among them the rank reward that waits to be claimed.</summary>
public class BaseEventMainView : BaseView
{
    const float AreaGap = 8, SlideTime = 0.2f, AreaDelay = 0.02f;

    public SceneObject RankRewardRect = null!, ContentRect = null!;
    public Button ClaimBtn = null!;
    public Text RankOverTxt = null!, MyRankTxt = null!;
    public SceneObject StripHolder = null!;

    protected ClaimEventRankRewardView? claimRankReward;
    protected bool hideRankReward, isClaimingReward;
    protected EventPhase eventPhase;

    /// <summary>The event that the view was opened for, even when the next one has begun since.</summary>
    protected EventSettingsConfig eventConfig = null!;

    /// <summary>The player is busy with the page, which stays as it is meanwhile.</summary>
    protected virtual bool IsBusy => isClaimingReward;

    /// <summary>What the page shows.</summary>
    protected virtual EventStateModel? Standing => null;

    bool HasNews => EventManager.Kind.Standing is { } latest && latest != Standing && latest.EventId == eventConfig.DescId;

    public override void ConfigListeners() => ClaimBtn.Click += doClaimRankReward;

    public override void CreateChildren()
    {
        refreshSetting();
        refreshEventInformation(start: true);
    }

    public override void RemoveListeners() => ClaimBtn.Click -= doClaimRankReward;

    protected override void Frame()
    {
        if (eventConfig is null || IsBusy) return;
        if (HasNews) ShowNews();
        else if (EventManager.PhaseOf(eventConfig) != eventPhase) Refresh(start: false);
    }

    protected virtual void refreshSetting()
    {
        eventConfig ??= EventManager.GetCurrentEventConfig(true)!;
        eventPhase = EventManager.PhaseOf(eventConfig);
    }

    /// <param name="start">The areas slide in.</param>
    protected virtual void refreshEventInformation(bool start) { }

    protected virtual void hideRankRewardArea() => RankRewardRect.SetActive(false);

    protected virtual void doClaimRankReward() { }

    protected virtual void onClaimRankReward(UserPropertiesChange? rewardsInfo)
    {
        isClaimingReward = true;
        RaiseAlert();
        Player.Instance.HandlerRewards(rewardsInfo, null, "", isFree: true);
        if (this.IsAlive()) claimRankReward?.PlayClaimRewardAnim(onPlayClaimRankRewardAnimFinished);
    }

    protected virtual void onPlayClaimRankRewardAnimFinished()
    {
        isClaimingReward = false;
        Refresh(start: false);
    }

    /// <summary>The server has told another standing since.</summary>
    protected virtual void ShowNews() => Refresh(start: false);

    /// <summary>Brings the event's badge up to date.</summary>
    protected virtual void RaiseAlert() { }

    protected void Refresh(bool start)
    {
        if (!this.IsAlive()) return;
        refreshSetting();
        refreshEventInformation(start);
    }

    protected void renderRankRewardArea(ScrollRect2 sr, EventStateModel state)
    {
        var bucket = EventStateModel.BucketOf(state.RankRewardStat);
        long rank = state.RankIn(bucket) + 1;
        bool isDue = state.RankRewardStat != EventRankRewardGrantedStat.None && eventPhase != EventPhase.killed;
        var row = isDue ? EventManager.GetEventRankingsConfig(bucket, rank) : null;
        hideRankReward = row is null;
        if (row is null)
        {
            hideRankRewardArea();
            return;
        }

        RankRewardRect.SetActive(true);
        RankOverTxt.text = LocManager.DialogString(bucket switch
        {
            EventRewardType.Half1 => "raid_rank_reward_half1",
            EventRewardType.Half2 => "raid_rank_reward_half2",
            _ => "raid_rank_reward_total",
        });
        MyRankTxt.text = $"{rank}";
        claimRankReward?.Remove();
        claimRankReward = SceneObjectHelper.CreateStretchUI<ClaimEventRankRewardView>("UI/Event/Raid/ClaimEventRankRewardView", StripHolder)!;
        claimRankReward.Setup(new ClaimEventRankRewardModel { Parent = sr }.ParseReward(row.Reward));
    }

    /// <summary>Lets the first reward of a claim fly from where it lies into the pop-up.</summary>
    protected static void playClaimRewardAnim(BattleResultModel won, UserPropertiesChange? rewardsInfo, SceneObject? rect, Action callback)
    {
        if (BattleReward.FirstOf(rewardsInfo) is not { } first || !rect.IsAlive())
        {
            callback();
            return;
        }
        var view = RewardClaimView.OpenDialog();
        view.CloseDelegate = callback;
        view.MoveRewardItem(rect, new() { FirstReward = first, MonsterReward = won.MonsterModels.FirstOrDefault() },
            duplicate: false, showDetail: true);
    }

    /// <summary>Closes up the areas that show, from the top, and makes the page as long as they are.</summary>
    protected void stackAreas()
    {
        float top = 0;
        foreach (var area in ContentRect.Children.Where(area => area.ActiveSelf))
        {
            area.AnchoredY = -top;
            top += area.Height + AreaGap;
        }
        ContentRect.Height = top - AreaGap;
    }

    /// <summary>Slides the areas in from the right, with the screen locked meanwhile.</summary>
    protected void moveInAreas(Action? arrived = null)
    {
        List<SceneObject> moveInRects = [.. ContentRect.Children.Where(area => area.ActiveSelf)];
        foreach (var area in moveInRects) area.AnchoredX = Globals.SimWidth;
        RectTransformHelper.MoveInItems(moveInRects, 0, SlideTime, AreaDelay).OnComplete(() => arrived?.Invoke());
        TouchHold.Lock(Node).ReleaseAfter(SlideTime + moveInRects.Count * AreaDelay);
    }
}
