/*
 * Gives the client its picture of a player and takes in the settings it reports. Load refuses or
 * answers early where it must, stores the device, offset and language, settles whatever is
 * pending, and only then reads the account into one answer through the private builders. Refresh
 * reads the changeable parts again without that settling. UpdateUtcOffset and UpdateStr check
 * their input before they write to the same account, so later answers carry the new values.
 */
using System.Globalization;
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The player as a whole.</summary>
sealed class Users(
    ServerClock clock, Mishaps mishaps, LoginGifts gifts, Battles battles, StarPrizes prizes, Rations rations, Offers offers, PushChannel push,
    Guilds guilds, GuildBoard board, GuildLife guildLife, Summons summons, Friendships friendships, Standings standings,
    Invitations invitations, Banners banners, Announcements announcements, Bags bags, AuctionHouse auctions)
{
    [Method(Methods.User.Load_MethodName)]
    public UserLoad Load(Account player, Session session, int utcOffset = 0, LocaleCode lang = LocaleCode.EN_US, string deviceId = "")
    {
        // The checks run before anything is written, so a refused request leaves the account and
        // session as they were.
        if (mishaps.UpgradeRequired) throw new GameError(GameErrorCodes.ClientNeedUpgrade);
        CheckOffset(utcOffset);
        if (!Enum.IsDefined(lang) || deviceId.Length > 200) throw new GameError(GameErrorCodes.BadRequest);
        // A ban is answered, not thrown, and nothing is settled or stored for a banned player. The
        // end is shown in the offset sent with this request, as the account still holds the former
        // one: 22:30 UTC with an offset of 120 reads 00:30 on the next day.
        if (player.BannedUntil > clock.Seconds)
        {
            var end = DateTimeOffset.FromUnixTimeSeconds(player.BannedUntil).UtcDateTime.AddMinutes(utcOffset);
            return new() { BannedUntil = end.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture), BanReason = player.BanReason };
        }

        session.DeviceId = deviceId;
        player.DeviceId = deviceId;
        player.UtcOffsetMinutes = utcOffset;
        player.Language = lang;
        // These steps may change what the builders read, so they stay ahead of the answer. The
        // bonus and the energy of the broken-off battle are handed on to UserOf, which can't find
        // them on the account.
        var bonus = gifts.AutoLoad(player);
        int returned = battles.BreakOff(player);
        prizes.Send(player);
        auctions.TellNews(player);
        if (guilds.Of(player.Id) is { } guild) guildLife.Wake(guild);
        player.SideData.Remove(ClientEventType.SyncEnergy); // the answer itself says both
        player.SideData.Remove(ClientEventType.SyncWallet);
        return new()
        {
            User = UserOf(player, bonus, returned),
            Inventory = InventoryOf(player),
            Story = StoryOf(player),
            GachaState = summons.State(player),
        };
    }

    [Method(Methods.User.Refresh_MethodName, IsQuiet = true)]
    public UserRefresh Refresh(Account player) => new()
    {
        Wallet = Wallets.Balances(player),
        Xp = player.Xp,
        Energy = player.Energy,
        UtcOffset = player.UtcOffsetMinutes,
        ServerTime = clock.Seconds,
        ItemViewList = player.Items,
        MagaViewList = player.Magas,
        MonsterViewList = [.. player.Cards.Values],
        Whisper = push.ConnectionFor(player),
    };

    /// <summary>A game stands open while its player travels, or while summer time begins.</summary>
    [Method(Methods.User.UpdateUtcOffset_MethodName, IsQuiet = true)]
    public void UpdateUtcOffset(Account player, int utcOffset)
    {
        CheckOffset(utcOffset);
        player.UtcOffsetMinutes = utcOffset;
    }

    [Method(Methods.User.UpdateStr_MethodName)]
    public void UpdateStr(Account player, int str, int? atkStr, int? defStr)
    {
        // Comparing null with 0 gives false, so an omitted attack or defence strength passes and
        // keeps its stored value below. Zero is accepted. All three are checked before the first
        // is written.
        if (str < 0 || atkStr < 0 || defStr < 0) throw new GameError(GameErrorCodes.BadRequest, "a strength below 0");
        player.Strength = str;
        player.AttackStrength = atkStr ?? player.AttackStrength;
        player.DefenceStrength = defStr ?? player.DefenceStrength;
    }

    /// <summary>
    /// Accepts -720 to 840 minutes, both ends included: the span from UTC-12 to UTC+14.
    /// </summary>
    static void CheckOffset(int minutes)
    {
        if (minutes is < -12 * 60 or > 14 * 60) throw new GameError(GameErrorCodes.InvalidUtcOffset);
    }

    /// <summary>
    /// Notifications are stored the other way round: the account holds the muted kinds and the
    /// client gets all others, so a kind newly added to the enum starts switched on. A player
    /// without a guild gets an empty GuildId.
    /// </summary>
    User UserOf(Account player, LoginBonus bonus, int returnedEnergy) => new()
    {
        PlayerId = player.Id,
        Name = player.Name,
        GuildId = guilds.Of(player.Id)?.Id ?? "",
        InviteCode = invitations.CodeOf(player),
        InviteCodeUsed = player.WasInvited,
        ThirdSnBind = Bindings.Of(player),
        PnToken = player.PushToken,
        Xp = player.Xp,
        AvatarMonsterId = player.AvatarCardId,
        Wallet = Wallets.Balances(player),
        Energy = player.Energy,
        ReplayLostEnergy = returnedEnergy,
        PvpEnergy = player.PvpEnergy,
        ServerTime = clock.Seconds,
        UtcOffset = player.UtcOffsetMinutes,
        LoginBonus = bonus.Reward,
        LoginDays = bonus.LoginDays,
        DailyLimitedIapLog = offers.DailyPurchases(player),
        BannerIds = banners.CalculateBanners(player),
        RedPointAnnouncements = announcements.Unclaimed(player),
        ReceivedAnnouncements = player.ReceivedAnnouncements,
        PnSetting = [.. Enum.GetValues<PushNotificationType>().Except(player.MutedNotifications)],
        Ftue = player.Tutorial,
        Parties1 = player.Parties,
        Backs = player.Backs,
        PartyNames = player.PartyNames,
        PvpParties = player.PvpParties,
        PvpBacks = player.PvpBacks,
        PvpPartyNames = player.PvpPartyNames,
        PvpSwitchOn = player.IsPvpOn,
        PvpSwitchLastChangeTime = player.PvpSwitchedAt,
        LastWbBattleTime = player.LastWorldBossAttack.At,
        NewPvpRecord = standings.Peek(player.Id).HasNewRecord,
        Whisper = push.ConnectionFor(player),
        Status = StatusOf(player),
    };

    Status StatusOf(Account player)
    {
        var status = new Status { UnReadPrivateMessage = friendships.Of(player.Id).Sum(friendship => friendship.Unread) };
        // Without a guild, both fields keep the defaults of a new Status.
        if (guilds.Of(player.Id) is { } guild)
        {
            status.GuildRequest = guilds.RequestsFor(guild, player.Id);
            status.LatestChatMessageId = board.LatestByOthers(guild, player.Id);
        }
        return status;
    }

    /// <summary>
    /// NextBuyCardBagTimesIndex counts from 1: after two enlargements the next one is number 3.
    /// </summary>
    Inventory InventoryOf(Account player) => new()
    {
        MonsterViewList = [.. player.Cards.Values],
        MagaViewList = player.Magas,
        ItemViewList = player.Items,
        GoodsFilter = rations.Left(player),
        AlbumInfos = player.Album,
        UnlockedAbilities = bags.AbilitiesOfStories(player),
        CardBagCapacity = player.BagCapacity,
        NextBuyCardBagTimesIndex = player.BagEnlargements + 1,
    };

    /// <summary>
    /// The episode's id is both the key and a field of the value, and its stars come from the
    /// account alone.
    /// </summary>
    static Story StoryOf(Account player) => new()
    {
        CurEpisodeDescId = player.LastEpisode,
        MainEpisodes = player.EpisodeStars.ToDictionary(entry => entry.Key, entry => new Episode { Id = entry.Key, Star = entry.Value }),
        SubSections = player.SubSections,
    };
}
