using static Pembra.Rpc.Methods.Story;

namespace Pembra;

/// <summary>The battles of the side stories. Each is won only once, so none has a last team.</summary>
public class SubBattleKind() : EpisodeBattleKind(BattleType.SUB, () => new SubBattle(), DramaType.Sub_Drama, StartSubEpisode_MethodName)
{
    protected override void CheckBattleDrama(BattleData battle, DownloadAssetCallback ready)
    {
        var story = (SubBattlePointData)battle;
        DramaLoader.CheckSubBattleDrama(story.SectionId!, story, ready);
    }
}
