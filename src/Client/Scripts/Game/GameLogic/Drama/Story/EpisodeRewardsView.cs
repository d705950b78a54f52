/*
 * Shows an episode's boss with its level, and the coins and experience to be won. Created makes
 * the boss icon once, so setData may only be called after it; it looks the boss up by the battle's
 * episode and searches the waves for its level.
 */
namespace Pembra;

/// <summary>What an episode's battle holds: its boss, and the coins and experience that a win brings.</summary>
public class EpisodeRewardsView : BaseDialog
{
    public SceneObject BossHolder = null!;
    public Text BossInfoTxt = null!, BossName = null!, LevelTxt = null!, CoinTxt = null!, XpTxt = null!;
    public BaseList RewardsHolder = null!;

    MonsterIconItemRender2 bossItem = null!;
    string bossId = "";
    BattlePointData? battlePointData;

    protected override void Created()
    {
        base.Created();
        bossItem = SceneObjectHelper.CreateScaleToParentUI<MonsterIconItemRender2>("UI/Monster/MonsterIconItemRender2", BossHolder)!;
    }

    public void setData(Rewardlet coin, Rewardlet xp, BattlePointData battle)
    {
        battlePointData = battle;
        CoinTxt.text = $"{coin.MinCount}/{coin.MaxCount}";
        XpTxt.text = $"{xp.MinCount}";
        // An unknown episode, or one whose boss id is null or empty, falls back to monster "1".
        bossId = GameConfig.MainEpisodeMap.findById(battle.EpisodeId ?? "")?.MonsterBossID is { Length: > 0 } named ? named : "1";
        bossItem.setData(GameConfig.MonsterMap.findById(bossId));
        BossName.text = LocManager.MonsterName(bossId);
        var bosses = battlePointData.BattleWaves.SelectMany(wave => wave.EnemiesData).Where(enemy => enemy.Id == bossId);
        // The boss may stand in several waves, and the highest level counts: 5 and 7 give "(LV
        // 7)". DefaultIfEmpty keeps Max from throwing when no enemy matches.
        LevelTxt.text = $"(LV {bosses.Select(enemy => enemy.MonsterLevel).DefaultIfEmpty().Max()})";
    }

    public void doClose() => CloseDialog();

    public void DisplayBattlaRewards() { }
}
