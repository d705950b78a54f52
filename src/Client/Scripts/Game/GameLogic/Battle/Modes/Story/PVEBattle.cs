/*
 * Points the common episode battle at the result method, episodes and chapter screen of the main
 * story.
 */
namespace Pembra;

/// <summary>A battle of the main story.</summary>
public class PVEBattle : EpisodeBattle
{
    protected override string ResultMethod => Rpc.Methods.Story.SecureEndEpisode_MethodName;
    protected override ConfigMap<MainEpisodeConfig> Episodes => GameConfig.MainEpisodeMap;
    protected override DramaSceneType ListScreen => DramaSceneType.CHAPTER_SCREEN;

    /// <summary>
    /// An unknown section gives null.
    /// </summary>
    protected override string? ChapterOf(string? sectionId) => GameConfig.MainSectionMap.findById(sectionId)?.ChapDescId;
}
