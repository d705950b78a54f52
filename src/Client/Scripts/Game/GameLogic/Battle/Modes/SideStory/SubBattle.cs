/*
 * Points the common episode battle at the result method, episodes and list screen of the side
 * stories.
 */
namespace Pembra;

/// <summary>A battle of a side story; its victory shows no stars.</summary>
public class SubBattle : EpisodeBattle
{
    protected override bool battleEndUseWinStar => false;
    protected override string ResultMethod => Rpc.Methods.Story.SecureEndSubEpisode_MethodName;
    protected override ConfigMap<MainEpisodeConfig> Episodes => GameConfig.SubEpisodeMap;
    protected override DramaSceneType ListScreen => DramaSceneType.SUBSECTION_SCREEN;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        dramaType = DramaType.Sub_Drama;
        base.SetBattleData(players, data);
    }

    /// <summary>
    /// All known side-story sections share one chapter name, and an unknown section gives null.
    /// </summary>
    protected override string? ChapterOf(string? sectionId) => GameConfig.SubSectionMap.HasID(sectionId) ? "sub_from_battle" : null;
}
