namespace Pembra;

/// <summary>The reward for a first clear, shown apart from the others.</summary>
public class FirstTimeRewardModel
{
    public BattleReward? FirstReward { get; set; }
    public MonsterModel? MonsterReward { get; set; }
    public int CompleteStar { get; set; }
}

public record MonsterLevelUpInfo(MonsterModel Monster, LevelUpInfo LevelUp)
{
    public static MonsterLevelUpInfo Create(MonsterModel monster, LevelUpInfo levelUp) => new(monster, levelUp);
}

/// <summary>What a battle, or any answer that grants things, gave the player, sorted as the reward screens show it.</summary>
public class BattleResultModel
{
    public int WinStars { get; set; }
    public LevelUpInfo? UserLevelUpInfo { get; set; }
    public FirstTimeRewardModel? FirstTimeReward { get; set; }
    /// <summary>Currencies and experience, one entry of each.</summary>
    public List<BattleReward> PlayerRewards { get; set; } = [];
    public List<BattleReward> ItemRewards { get; set; } = [];
    public List<BattleReward> MonsterRewards { get; set; } = [];
    public List<MonsterModel> MonsterModels { get; set; } = [];
    public List<MonsterLevelUpInfo> MonsterLevelUps { get; set; } = [];
    public RaidStateModel? RaidState { get; set; }
    public int CardbagChange { get; set; }

    // Where the player stood when it was booked, for whoever shows them grow.
    public int LevelBefore { get; set; }
    public int LevelAfter { get; set; }
    public long ExpBefore { get; set; }

    /// <summary>The card that the first monster among the rewards brought.</summary>
    public MonsterModel? FirstMonster => MonsterModels.Find(card => card.DescId == MonsterRewards.FirstOrDefault()?.RewardItem);

    /// <summary>Adds a change to the given result, or to a new one.</summary>
    public static BattleResultModel ParseRewardInfo(Rpc.UserPropertiesChange? rewardsInfo, BattleResultModel? model)
    {
        model ??= new();
        if (rewardsInfo == null) return model;

        foreach (var reward in (rewardsInfo.Reward ?? []).Select(BattleReward.Parse).OfType<BattleReward>())
        {
            if (reward.Type is RewardType.Item or RewardType.Monster) model.ListOf(reward.Type).Add(reward);
            else MergeReward(model.PlayerRewards, reward);
        }
        model.MonsterModels.AddRange((rewardsInfo.Monsters ?? []).Select(UserBlobParser.ParseMonsterModel).OfType<MonsterModel>());
        foreach (var (kind, count) in rewardsInfo.Magas ?? []) model.MonsterModels.AddRange(UserBlobParser.ParseMagatamas(kind, count));
        model.CardbagChange += rewardsInfo.CardBagChange;
        return model;
    }

    public static void MergeReward(List<BattleReward>? rewards, BattleReward filter)
    {
        if (rewards == null || filter.RewardCount <= 0) return;

        if (rewards.Find(reward => reward.FullName == filter.FullName) is { } same) same.RewardCount += filter.RewardCount;
        else rewards.Add(filter);
    }

    /// <summary>Takes the first-clear reward out of the lists, so that nothing is counted twice.</summary>
    public void SetFirstTimeReward(FirstTimeRewardModel firstR)
    {
        FirstTimeReward = firstR;
        if (firstR.FirstReward is not { } first) return;

        if (first.Type == RewardType.Monster && MonsterModels.Find(card => card.DescId == first.RewardItem) is { } won)
        {
            MonsterModels.Remove(won);
            firstR.MonsterReward = won;
        }

        var list = ListOf(first.Type);
        if (list.Find(reward => reward.Type == first.Type && reward.RewardItem == first.RewardItem) is not { } listed) return;

        listed.RewardCount -= first.RewardCount;
        if (listed.RewardCount <= 0) list.Remove(listed);
    }

    public bool isEmpty() => PlayerRewards.Count == 0 && ItemRewards.Count == 0 && MonsterRewards.Count == 0;

    List<BattleReward> ListOf(RewardType type) => type switch
    {
        RewardType.Item => ItemRewards,
        RewardType.Monster => MonsterRewards,
        _ => PlayerRewards,
    };
}
