/*
 * Shows what each range of places earns in one window, for players and for guilds. Show filters
 * the ranking table by event and type and fills a list with each result, and
 * WorldBossRewardItemRender draws one row of it.
 */
namespace Pembra;

/// <summary>What the places of a window's two rankings pay.</summary>
public class WorldBossRewardView : BaseDialog, IHardwareBackButtonHandler
{
    public BaseList PlayersRewardList = null!, GuildsRewardList = null!;

    public static WorldBossRewardView Show(string eventId)
    {
        return PopupManager.Open<WorldBossRewardView>("UI/Event/Routine/WorldBossRewardView", view =>
        {
            view.PlayersRewardList.SetListData(Rows(RankingType.Personal));
            view.GuildsRewardList.SetListData(Rows(RankingType.Guild));
        });

        // Sorting by length first puts numeric ids in order without parsing them: "9" comes before
        // "10", which an ordinal sort alone would reverse. This holds as long as the ids have no
        // leading zeros.
        IEnumerable<WbRankingConfig> Rows(RankingType type) => GameConfig.WbRankingMap.Where(row => row.EventId == eventId && row.Type == type)
            .OrderBy(row => row.DescId.Length).ThenBy(row => row.DescId, StringComparer.Ordinal);
    }

    public void OnHardwareBackButtonPressed() => Dismiss();
}

/// <summary>A range of places with its one or two prizes.</summary>
public class WorldBossRewardItemRender : ItemRender
{
    public Text RankTxt = null!, NumTxt = null!, NumTxt2 = null!;
    public RewardSlot Icon = null!, Icon2 = null!;

    public WbRankingConfig Config { get; private set; } = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        Config = (WbRankingConfig)d!;
        // A range of one place shows a single number: 1 to 1 gives "1", 4 to 10 gives "4-10".
        RankTxt.text = Config.From == Config.To ? $"{Config.From}" : $"{Config.From}-{Config.To}";
        var prizes = BattleReward.ParseList(Config.Reward2);
        Show(Icon, NumTxt, prizes.ElementAtOrDefault(0));
        // A missing second prize comes as null, which empties its count, so nothing lingers from
        // the row's previous data.
        Show(Icon2, NumTxt2, prizes.ElementAtOrDefault(1));
    }

    static void Show(RewardSlot icon, Text count, BattleReward? prize)
    {
        icon.Show(prize);
        count.text = prize is null ? "" : Numbers.Count(prize.RewardCount);
    }
}
