/*
 * Spreads one account answer over the client's shared state: the player singleton, the card and
 * item caches, and the shop. Control runs from the account itself through possessions and story to
 * the summon state, and each step can also be called alone. The account step sets the player's
 * time zone, through which later steps turn unix times into local ones. A missing account,
 * inventory or story section is skipped, while a missing summon state counts as an empty one. Some
 * fields are replaced and others only added to, so a second load is not the same as a fresh start.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Reads the answer of "user.load" into the player and the caches.</summary>
public static class UserBlobParser
{
    public const string DefaultName = "Flying Pig";

    /// <summary>
    /// Looked up anew at each use, so a replaced instance is followed.
    /// </summary>
    static Player Player => Player.Instance;

    /// <summary>The server knows no name for a player who has not chosen one.</summary>
    public static string NameOrDefault(string? name) => string.IsNullOrEmpty(name) ? DefaultName : name;

    // The order matters: teams need the cards, and the summon state needs the player's zone.
    /// <param name="askedAt">By the device's clock, in unix milliseconds; just now, when nothing else is known.</param>
    public static void loadFromServer(UserLoad? userLoadData, long? askedAt = null)
    {
        // Without an answer the player and the caches stay as they were.
        if (userLoadData == null) return;

        initUser(userLoadData, askedAt);
        initInventory(userLoadData.Inventory, userLoadData);
        initStory(userLoadData.Story);
        initGacha(userLoadData.GachaState);
    }

    public static MonsterModel? ParseMonsterModel(Monster rpcMonster) => ParseMonsterModelByType(rpcMonster, MonsterOwnerType.Player);

    /// <summary>Null for a kind that this client's tables don't know.</summary>
    public static MonsterModel? ParseMonsterModelByType(Monster rpcMonster, MonsterOwnerType owerType)
    {
        var model = MonsterModel.Create(rpcMonster.DescId ?? "", owerType);
        // Asked before anything is copied, so an unknown kind never leaves here half filled.
        if (!model.IsMonsterExsit) return null;

        // A record without an id shares the common NoId, as do the magatamas built below from a
        // kind alone.
        model.Id = rpcMonster.Id ?? MonsterCache.NoId;
        model.ExceedTime = rpcMonster.ExceedTime;
        model.Exp = rpcMonster.Experience;
        model.IsLock = rpcMonster.Locked;
        // Only ids are handed over here; InitPossessions goes through the cards' slots once the
        // whole list is in the cache.
        model.SetMonsterSlotIDS(rpcMonster.Entanglements);
        model.SliceOffset = rpcMonster.SliceOffset;
        return model;
    }

    /// <summary>The server only counts magatamas; on the client each is a card.</summary>
    public static IEnumerable<MonsterModel> ParseMagatamas(string descId, int count)
    {
        // Runs lazily: models are made while the caller enumerates, and a second enumeration makes
        // new ones. A count of 3 gives three models; zero, or a kind missing from the tables,
        // gives none. The "!" below relies on HasMonsterID and IsMonsterExsit agreeing about a
        // kind.
        for (int i = 0; i < count && GameConfig.HasMonsterID(descId); i++)
            yield return ParseMonsterModel(new() { DescId = descId })!;
    }

    public static void initUser(UserLoad userLoadData, long? askedAt = null)
    {
        if (userLoadData.User is not { } user) return;

        Player.Exp = user.Xp;
        Player.Name = NameOrDefault(user.Name);
        Player.PlayerId = user.PlayerId ?? "";
        Player.CaptainMonsterId = user.AvatarMonsterId ?? "";
        Player.UtcOffset = user.UtcOffset;
        // The offset comes in minutes, so 540 means nine hours ahead. The zone has to be in place
        // before the first fromUnixTime, which comes with the boss time below and again with the
        // purchase log and the free summons.
        Player.timeZoneInfo = new() { ZoneOffset = TimeSpan.FromMinutes(user.UtcOffset) };
        // Pairs the server's time with a reading of the device's clock. Without askedAt that
        // reading is taken at parsing, later than the request by as long as the answer took.
        Player.timeZoneInfo.SetByServer(user.ServerTime, askedAt ?? DateTimeUtils.CurrentTimeMilliseconds());
        Player.Wallet = new(user.Wallet);
        Player.ResetPlayerLevel();
        Player.PlayerEnergyData = new(Player.CreateEnergy(user.Energy), PlayerEnergyData.PlayerEnergyDataType.Player);
        Player.PvpEnergyData = new(Player.CreatePvpEnergy(user.PvpEnergy), PlayerEnergyData.PlayerEnergyDataType.Pvp);
        Player.ReplayLostEnergy = user.ReplayLostEnergy;
        Player.LastWorldBossTime = Player.timeZoneInfo.fromUnixTime(user.LastWbBattleTime);
        FTUEManager.SetData(user.Ftue);
        InitServices(user);
        InitSocial(user);
    }

    /// <summary>
    /// Takes the whole answer as well, because the teams are stored with the user and not with the
    /// inventory. Without an inventory the teams are still updated and the cache still counts as
    /// filled.
    /// </summary>
    public static void initInventory(Inventory? inventory, UserLoad userLoadData)
    {
        var cache = MonsterCache.Instance;
        cache.InitAllConfigMonsters();
        if (inventory != null) InitPossessions(inventory, cache);
        if (userLoadData.User is { } user)
        {
            Player.Team.UpdateTeam(user.Parties1, TeamType.pve);
            Player.Team.UpdateTeam(user.Backs, TeamType.pveSub);
            Player.Team.UpdateTeam(user.PvpParties, TeamType.pvp);
            Player.Team.UpdateTeam(user.PvpBacks, TeamType.pvpSub);
            Player.Team.UpdateTeamName(user.PartyNames, isPVE: true);
            Player.Team.UpdateTeamName(user.PvpPartyNames, isPVE: false);
        }
        // Set last, so that whoever waits for this flag finds both cards and teams in place.
        cache.CacheInited = true;
    }

    public static void initStory(Story? story)
    {
        if (story == null) return;

        var progress = Player.StoryData;
        progress.MoveTo(story.CurEpisodeDescId);
        // Entries are written by key and this method clears none: a repeated id is overwritten,
        // and one that the answer omits stays.
        foreach (var (id, episode) in story.MainEpisodes ?? []) progress.ItemDatas[$"{id}"] = new() { WinStars = episode.Star };
        foreach (var (id, reached) in story.SubSections ?? []) progress.SubSectionDatas[$"{id}"] = reached;
    }

    public static void initGacha(GachaState? state)
    {
        // An absent state goes through the same steps as an empty one, so the free chances, trade
        // counts and guarantee of an earlier load are replaced by empty ones.
        state ??= new();
        var freeChances = new Dictionary<int, GachaFreeChance>();
        foreach (var (id, chance) in state.FreeChance ?? [])
        {
            // Number gives null for a text that is no integer, and OfType drops the nulls: "1",
            // "x", "1" become the set of 1 alone.
            HashSet<int> used = [.. (chance.Used ?? []).Select(Number).OfType<int>()];
            // A chance whose own id is no integer is left out whole.
            if (Number(id) is { } summon) freeChances[summon] = new(Player.timeZoneInfo.fromUnixTime(chance.TimeStamp), used);
        }
        Player.Gacha = new([], freeChances);
        Player.GachaTradeStatus = state.GachaTradeTimes ?? [];
        Player.GachaTradeItemsStatus = state.GachaTradeItemTimes ?? [];
        Player.GachaTradeStatusRefreshTime = Player.timeZoneInfo.now();
        // Added to what is already known as watched, whereas the counts above are replaced.
        Player.StoryData.GachaIntroDatas.UnionWith(state.GachaIntroWatched ?? []);
        // Holds one guarantee at most. Without an id the map is emptied, so an earlier guarantee
        // doesn't linger.
        Player.GachaEnsuranceStatus = string.IsNullOrEmpty(state.GaranteeId) ? [] : new() { [state.GaranteeId] = state.GaranteeCount };

        static int? Number(string text) => int.TryParse(text, out int number) ? number : null;
    }

    /// <summary>
    /// Needs the time zone that initUser has just set, for the purchase times. Announcements are
    /// replaced, but banner ids and limited purchases are merged into those present.
    /// </summary>
    static void InitServices(User user)
    {
        Player.RedPointAnnouncements = user.RedPointAnnouncements ?? [];
        Player.ReceivedAnnouncements = user.ReceivedAnnouncements ?? [];
        Player.StatTags = user.Tags;
        Player.PnToken = user.PnToken;
        Player.PnSetting = user.PnSetting;
        Player.BannerIds.UnionWith(user.BannerIds ?? []);
        // An empty text keeps the bonus that was set before.
        if (!string.IsNullOrEmpty(user.LoginBonus)) Player.LoginBonusBr = BattleReward.Parse(user.LoginBonus);
        Player.LoginDays = user.LoginDays;
        Player.LoginBonusBannerId = user.LoginBonusBannerId;
        foreach (var (product, time) in user.DailyLimitedIapLog ?? [])
            Player.DailyLimitedIap[product] = Player.timeZoneInfo.fromUnixTime(time);
        Player.NeedToUploadConversionData = user.NeedToUploadConversionData;
        Player.BanCs = user.BanCs;
    }

    static void InitSocial(User user)
    {
        Player.InviteCode = user.InviteCode;
        Player.InviteCodeUsed = user.InviteCodeUsed;
        // Account and name are assigned together, so they come from the same bind. A missing bind
        // leaves both untouched.
        if (user.PrimarySnBind is { } first) (Player.PrimarySnAccount, Player.PrimarySnAccountName) = Account(first);
        if (user.SecondarySnBind is { } second) (Player.SecondarySnAccount, Player.SecondarySnAccountName) = Account(second);
        if (user.ThirdSnBind is { } third) (Player.ThirdSnAccount, Player.ThirdSnAccountName) = Account(third);
        if (!string.IsNullOrEmpty(user.GuildId)) Player.GuildId = user.GuildId;
        Player.WhisperConnectInfo = user.Whisper;
        if (user.Status is { } status)
        {
            Player.GuildRequest = status.GuildRequest;
            Player.LatestChatMessageId = status.LatestChatMessageId;
            Player.FriendMessageCount = status.UnReadPrivateMessage;
        }
        Player.NewPvpRecord = user.NewPvpRecord;
        Player.PvpSwitchOn = user.PvpSwitchOn;
        Player.PvpSwitchLastChangeTime = user.PvpSwitchLastChangeTime;

        static (SnAccount, string?) Account(SnBind bind) => (new(bind.Sn, bind.Snuid), bind.SnName);
    }

    static void InitPossessions(Inventory inventory, MonsterCache cache)
    {
        cache.CardbagCapacity = inventory.CardBagCapacity;
        cache.NextBuyCardbagTimes = inventory.NextBuyCardBagTimesIndex;
        foreach (var (kind, best) in inventory.AlbumInfos ?? []) cache.UpdateCollectMonster(kind, best.Level, best.Exceed, isAdd: true);
        cache.InitAblumAbility(inventory.UnlockedAbilities);
        foreach (var record in inventory.MonsterViewList ?? []) MonsterCache.AddMonsterFromRPC(record, isNew: false);
        // A second pass, after the loop above has added the whole list, so a slot may name a card
        // that comes later in it.
        foreach (var card in cache.MonstersList) card.AddMonsterSlotFromList();
        // Sets the count and doesn't add to it, so loading twice doesn't double the items.
        foreach (var (id, count) in inventory.ItemViewList ?? []) ItemCache.GetOrCreate(id).Count = count;
        foreach (var (kind, count) in inventory.MagaViewList ?? [])
        {
            foreach (var magatama in ParseMagatamas(kind, count)) MonsterCache.Add(magatama);
            // Called once for each kind listed, outside the loop over its cards, so a kind with a
            // count of zero is still passed to the collection.
            cache.AddCollectMaga(kind);
        }
        if (inventory.GoodsFilter != null) ShopAndIvyManager.Instance.InitActiveGoodsIds(inventory.GoodsFilter, ShopAndIvyManager.Today);
    }
}
