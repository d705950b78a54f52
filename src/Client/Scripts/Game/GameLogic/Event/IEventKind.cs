namespace Pembra;

/// <summary>
/// What a kind of event answers to the rest of the game. A new event is one class that implements this, named in
/// <see cref="EventManager"/>'s table of kinds.
/// </summary>
public interface IEventKind
{
    /// <summary>The kind of its opening and closing drama.</summary>
    DramaType DramaType { get; }

    /// <summary>Besides the pictures and music that every event has.</summary>
    IEnumerable<string> ExtraBundles => [];

    /// <summary>Its screen can be entered before the bundles are here, and fetches them.</summary>
    bool LoadsBundlesItself => false;

    /// <summary>Fetches the player's standing while the game starts, and calls one of the two.</summary>
    void Load(Action loaded, Action failed) => loaded();

    /// <summary>What the server said last; none before that, and for an event without rank rewards.</summary>
    EventStateModel? Standing => null;

    /// <summary>Asks again, without the player noticing, and sets the badges by the answer.</summary>
    void FetchStanding(Action ended) => ended();

    /// <summary>Sets the event's badges by the standing that is known.</summary>
    void RaiseAlert() { }

    /// <summary>Plays the opening drama if it is due. True: the standing is fresh, enter at once; false: synchronise first.</summary>
    void ShowIntroDramaFromBanner(Action<bool> callback) => callback(false);

    /// <summary>The same, but false leads to the routines.</summary>
    void ShowIntroDramaFromMenu(Action<bool> callback) => callback(false);

    /// <summary>The same in the guild, whose page is open already.</summary>
    void ShowIntroDramaFromTab(Action<bool> callback) => callback(false);

    void ShowScreen();

    /// <summary>Fetches the standing first, where there is one.</summary>
    void SyncAndShow() => ShowScreen();

    void AddDramaRead(string dramaId) { }
    void SetMyRank(EventRankType rankType, int rank) { }

    // How far a player has come, in the rankings and among the rewards: by default, to a boss of some level.
    bool RanksByBoss => true;
    string ProgressText(int reached) => Numbers.Level(reached);
    string ProgressRewardsTitle => "raid_tag_level";
    IEnumerable<RaidBossRewardModel> ProgressRewards => [];

    /// <summary>Where a duel with someone from the rankings leads back to.</summary>
    PVPFrom RankPage => PVPFrom.RaidEventRank;
}
