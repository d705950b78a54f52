/*
 * Maps each drama type to a record of functions and settings, so that callers can treat all dramas
 * alike once they have called Of. Ensure fetches the files, after which Lines and TextOf give
 * access to what was loaded. The remaining members concern the episode around the drama: its
 * title, its stars, the report to the server and the way on from there. An entry sets only what
 * differs from the defaults. The functions reach for managers and tables when they are called, not
 * when the static table is built.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;
using static Pembra.Rpc.Methods.Story;

namespace Pembra;

/// <summary>Where the dramas of one kind lie, and what their episodes have of their own.</summary>
public sealed record DramaKind
{
    /// <summary>
    /// Must stay above Kinds: static fields are initialised in the order of the text, and Kinds
    /// uses this record as an entry and as the base of the tower's.
    /// </summary>
    static readonly DramaKind Event = new()
    {
        Ensure = (eventId, done) => DramaDownloadManager.Instance.EnsureEventDramaDownloaded(eventId, done),
        Lines = () => GameConfig.EventDramaMap,
        TextOf = LocManager.DramaLineStringForEvent,
    };

    /// <summary>
    /// Raid and guild raid share one record, while the tower copies it and replaces what its
    /// episodes need. Raids keep the default of 0 stars and have no Report. A gacha episode has 3
    /// stars or -1, a world boss drama always -1. Sub episodes ignore the star they are given and
    /// report DramaReadAllStars.
    /// </summary>
    static readonly Dictionary<DramaType, DramaKind> Kinds = new()
    {
        [DramaType.Pve_Drama] = new()
        {
            Ensure = (chapterId, done) => DramaDownloadManager.Instance.EnsurePveDramaDownloaded(chapterId, done),
            Lines = () => GameConfig.DramaMap,
            TextOf = LocManager.DramaLineString,
            StarsOf = episodeId => Player.Instance.StoryData.GetEpisodeCompleteStars(episodeId, hard: false),
            Report = (episodeId, star, answered) => JRPC.Call(EndEpisode_MethodName,
                new() { [EndEpisode_Param_episodeDescId] = episodeId, [EndEpisode_Param_star] = star }, answered),
        },
        [DramaType.Sub_Drama] = new()
        {
            Ensure = (subSectionId, done) => DramaDownloadManager.Instance.EnsureSubDramaDownloaded(subSectionId, done),
            Lines = () => GameConfig.SubDramaMap,
            TextOf = LocManager.DramaLineForSub,
            Episodes = () => GameConfig.SubEpisodeMap,
            StarsOf = episodeId => Player.Instance.StoryData.GetSubEpisodeCompleteStars(episodeId),
            Report = (episodeId, _, answered) => JRPC.Call(EndSubEpisode_MethodName, new()
            {
                [EndSubEpisode_Param_subEpisodeDescId] = episodeId,
                [EndSubEpisode_Param_star] = StoryDramaLogic.DramaReadAllStars,
            }, answered),
        },
        [DramaType.Raid_Drama] = Event,
        [DramaType.GuildRaid_Drama] = Event,
        [DramaType.Tower_Drama] = Event with
        {
            Episodes = () => GameConfig.TowerEpisodeMap,
            TitleOf = EventManager.TowerEpisodeTitle,
            StarsOf = episodeId => TowerEventManager.Instance.StoryData.GetEpisodeCompleteStars(episodeId),
            Report = (episodeId, star, answered) => JRPC.Call(EndTowerDrama_MethodName,
                new() { [EndTowerDrama_Param_episodeDescId] = episodeId, [EndTowerDrama_Param_star] = star }, answered),
            RewardIn = answer => answer.DataAsObject<TowerBattleFinish?>()?.RewardsInfo,
            Refused = () =>
            {
                // The tower takes this way instead of the one back to the chapter: it syncs its
                // event and brings the menus back.
                TowerEventManager.Instance.SyncAndShow();
                NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
            },
            PlayMusic = () => EventManager.PlayEventMusic(force: false),
        },
        [DramaType.Gacha_Drama] = new()
        {
            Ensure = (dramaId, done) => DramaDownloadManager.Instance.EnsureGachaDramaDownloaded(dramaId, done),
            Lines = () => GameConfig.GachaIntroDramaMap,
            TextOf = LocManager.DramaLineForGacha,
            StarsOf = episodeId => Player.Instance.StoryData.IsGachaEpisodeComplete(episodeId) ? 3 : -1,
            CanSkip = false,
        },
        [DramaType.WorldBoss_Drama] = new()
        {
            Ensure = (dramaId, done) => DramaDownloadManager.Instance.EnsureWorldBossDramaDownloaded(dramaId, done),
            Lines = () => GameConfig.WbDramaMap,
            TextOf = LocManager.DramaLineForWorldBoss,
            StarsOf = _ => -1,
        },
    };

    /// <summary>Fetches lines and texts, by the id under which they are bundled.</summary>
    public required Action<string, Action<bool>> Ensure { get; init; }
    /// <summary>
    /// A function rather than the map itself, because a drama's lines are in the tables only after
    /// Ensure has succeeded.
    /// </summary>
    public required Func<ConfigMap<DramaConfig>> Lines { get; init; }
    /// <summary>
    /// Needs the texts that Ensure adds to LocManager, so it too is of use only after a successful
    /// Ensure.
    /// </summary>
    public required Func<string, string> TextOf { get; init; }
    /// <summary>
    /// Only gacha dramas turn this off.
    /// </summary>
    public bool CanSkip { get; init; } = true;

    // The episodes that these dramas belong to, or that are nothing but a drama.
    public Func<ConfigMap<MainEpisodeConfig>> Episodes { get; init; } = () => GameConfig.MainEpisodeMap;
    /// <summary>
    /// The tower alone replaces this, with the titles of its own episodes.
    /// </summary>
    public Func<string, string> TitleOf { get; init; } = LocManager.DramaTitleString;

    /// <summary>-1 while the episode isn't finished.</summary>
    public Func<string, int> StarsOf { get; init; } = _ => 0;

    /// <summary>Tells the server that an episode was read, and with which star. Without it, none can be finished by reading.</summary>
    public Action<string, int, RPCResponse>? Report { get; init; }
    /// <summary>
    /// Servers answer with a different type per report: PveFinish here, TowerBattleFinish for the
    /// tower. An answer without such data gives no reward.
    /// </summary>
    public Func<RawResponse, Rpc.BattleReward?> RewardIn { get; init; } = answer => answer.DataAsObject<PveFinish?>()?.RewardsInfo;

    /// <summary>The way on after a refused report; without it, back to the chapter.</summary>
    public Action? Refused { get; init; }

    /// <summary>The music of the screen that the episodes lie on.</summary>
    public Action PlayMusic { get; init; } = () => MusicManager.ForcePlayMusic(MusicManager.BGM_Home);

    /// <summary>
    /// Throws for a type without an entry, so a new DramaType needs one in Kinds.
    /// </summary>
    public static DramaKind Of(DramaType type) => Kinds[type];
}
