/*
 * Registers the side-story battle for BattleType.SUB and supplies the result method, episodes and
 * list screen that the common episode battle works with.
 */
namespace Pembra;

/// <summary>A battle of a side story; its victory shows no stars.</summary>
[Plays(BattleType.SUB)]
public class SubBattle : EpisodeBattle
{
    protected override BattleType Kind => BattleType.SUB;
    protected override string ResultMethod => Rpc.Methods.Story.SecureEndSubEpisode_MethodName;
    protected override ConfigMap<MainEpisodeConfig> Episodes => GameConfig.SubEpisodeMap;
    protected override DramaSceneType ListScreen => DramaSceneType.SUBSECTION_SCREEN;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        dramaType = DramaType.Sub_Drama;
        // Set before the base call, so the flag already holds while that runs.
        battleEndUseWinStar = false;
        base.SetBattleData(players, data);
    }

    /// <summary>
    /// Only a section found in the side-story map gets the chapter name.
    /// </summary>
    protected override string? ChapterOf(string? sectionId) => GameConfig.SubSectionMap.HasID(sectionId) ? "sub_from_battle" : null;
}
