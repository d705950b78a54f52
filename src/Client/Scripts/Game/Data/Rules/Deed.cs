namespace Pembra;

/// <summary>
/// What a player can be known for. The achievement table and saved games name them, so the names stay.
/// One that ends in "Reached" is a mark, of which the best counts; all others add up.
/// </summary>
public enum Deed
{
    // Read off the account, so their amount doesn't matter.
    LevelReached, LoginDayReached, EpisodeReached, StarsReached, AlbumReached, CardLevelReached,

    BattleWon, HelperTaken, DramaRead, SideEpisodeDone,
    Merged, Exceeded, MagaEnhanced, SlotFilled, TeamSaved, CardSold, GoodsBought, BagEnlarged,
    Summoned, SummonTraded,
    FriendsReached, MessageSent, DuelFought, DuelWon, AuctionSold, AuctionWon,
    GuildJoined, GuildDonated, GuildPosted, GuildRaidAttacked,
    RaidBossKilled, RaidLevelReached, TowerFloorCleared, RoutineWon, EndlessWaveReached, WorldBossAttacked, WorldBossDamaged,
}
