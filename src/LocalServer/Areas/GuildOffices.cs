/*
 * Founds and edits guilds, hands out the roles of leader and elder, and lets members leave or be
 * expelled. Calls that need a role begin with guilds.Own and the lowest role allowed, which also
 * yields the guild to work on. Those aimed at another member then go through RoleOf, which refuses
 * anybody outside that guild. A guild has one leader and one elder at most, and Appoint sets both
 * together.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Server;

/// <summary>Founding and editing a guild, its roles, and the ways out of it.</summary>
public sealed class GuildOffices(
    GameTables tables, ServerClock clock, Guilds guilds, GuildBoard board, Wallets wallets, Refusals refusals)
{
    /// <summary>
    /// Both are in seconds, to be added to the clock's time.
    /// </summary>
    const long RenameRest = GuildRules.RenameRestDays * TimeSpan.SecondsPerDay, JoinRest = TimeSpan.SecondsPerDay;

    [Method(CreateGuild_MethodName)]
    public string CreateGuild(Account player, string name, LocaleCode lang, [Key(CreateGuild_Param_isPub)] bool isPublic, string manifesto = "")
    {
        Guilds.CheckName(name);
        CheckTexts(lang, manifesto);
        var guild = guilds.Found(new() { Name = name.Trim(), Manifesto = manifesto, Language = lang, IsPublic = isPublic }, player.Id);
        wallets.Pay(player, Currency.Coin, tables.Const.GuildCreateCostCoin, ChangeReason.GuildDonate);
        return guild.Id;
    }

    /// <summary>Answers the time of the change.</summary>
    [Method(ModifyGuild_MethodName)]
    public long ModifyGuild(
        Account player, string? name, LocaleCode lang, [Key(ModifyGuild_Param_isPub)] bool isPublic, string manifesto, string bulletin)
    {
        var guild = guilds.Own(player, GuildRole.ELDER);
        CheckTexts(lang, manifesto, bulletin);
        // A null name, or the same one with spaces around it, is no renaming and meets no waiting
        // time. Renaming comes before the other changes, so when it is refused the texts are still
        // as they were.
        if (name != null && name.Trim() != guild.Name) Rename(player, guild, name);
        // The time moves when the text differs, so saving other settings doesn't make an old
        // bulletin look new.
        if (bulletin != guild.Bulletin)
        {
            guild.Bulletin = bulletin;
            guild.BulletinAt = clock.Seconds;
        }
        guild.Manifesto = manifesto;
        guild.Language = lang;
        guild.IsPublic = isPublic;
        guilds.RequestsChanged(guild); // the elder answers them only while the guild is private
        return clock.Seconds;
    }

    [Method(PromoteMemberToElder_MethodName)]
    public void PromoteMemberToElder(Account player, string targetId)
    {
        var guild = guilds.Own(player, GuildRole.LEADER);
        // The target can be the leader who is calling, who would otherwise hold both roles.
        if (RoleOf(guild, targetId) == GuildRole.LEADER) throw new GameError(GameErrorCodes.GuildPermissionNotEnough);
        if (!guilds.CanBeElder(guild, targetId)) throw new GameError(GameErrorCodes.GuildHasEnoughElder);
        guilds.Appoint(guild, player.Id, targetId);
    }

    [Method(DemoteElder_MethodName)]
    public void DemoteElder(Account player, string targetId)
    {
        var guild = guilds.Own(player, GuildRole.LEADER);
        if (RoleOf(guild, targetId) != GuildRole.ELDER) throw new GameError(GameErrorCodes.GuildPermissionNotEnough);
        // An empty id leaves the guild without an elder.
        guilds.Appoint(guild, player.Id, "");
    }

    /// <summary>The old leader takes the role that the new one had.</summary>
    [Method(Abdicate_MethodName)]
    public void Abdicate(Account player, [Key(Abdicate_Param_targetUId)] string targetId)
    {
        var guild = guilds.Own(player, GuildRole.LEADER);
        if (RoleOf(guild, targetId) == GuildRole.LEADER) throw new GameError(GameErrorCodes.GuildAbdicateTargetInvalid);
        // With leader A and elder B, abdicating to B makes B leader and A elder. Abdicating to a
        // plain member C makes C leader, keeps B as elder and leaves A without a role.
        guilds.Appoint(guild, targetId, guild.ElderId == targetId ? player.Id : guild.ElderId);
    }

    /// <summary>Only those of a lower role can be expelled.</summary>
    [Method(KickMember_MethodName)]
    public void KickMember(Account player, string targetId)
    {
        var guild = guilds.Own(player, GuildRole.ELDER);
        // Higher roles have lower numbers, so this refuses equals and superiors, the caller
        // included. A leader can expel the elder, an elder can't expel the leader.
        if (RoleOf(guild, targetId) <= guild.RoleOf(player.Id)) throw new GameError(GameErrorCodes.OnlyGuildMemberCanBeKicked);
        guilds.Leave(targetId, "guild_expelled");
        refusals.Note(guild.Refused, targetId);
    }

    [Method(QuitGuild_MethodName)]
    public void QuitGuild(Account player)
    {
        guilds.Own(player);
        guilds.Leave(player.Id);
        // A day must pass before joining again. This applies to those who quit; KickMember sets no
        // such time but notes the refusal with the guild.
        guilds.MembershipOf(player.Id).MayJoinAt = clock.Seconds + JoinRest;
    }

    static void CheckTexts(LocaleCode language, params string[] texts)
    {
        // An enum can hold any number that a client sends, so the range is checked.
        if (language is < LocaleCode.ZH_CN or > LocaleCode.JA_JP) throw new GameError(GameErrorCodes.BadRequest, "no such language");
        if (texts.Any(text => TextRules.Width(text) > GuildRules.TextWidth || text.Any(char.IsControl)))
            throw new GameError(GameErrorCodes.BadRequest, $"a text is at most {GuildRules.TextWidth} wide, without line breaks");
    }

    void Rename(Account player, GuildState guild, string name)
    {
        Guilds.CheckName(name);
        if (guild.RenamedAt + RenameRest > clock.Seconds) throw new GameError(GameErrorCodes.InRenameCoolDown);
        // When the key stays the same, only the spelling changes and the guild already holds the
        // name, so it need not be taken again.
        if (Names.KeyOf(name) != guild.NameKey) guilds.TakeName(name, player.Id);
        guild.Name = name.Trim();
        guild.RenamedAt = clock.Seconds;
        board.Announce(guild, player.Id, "guild_renamed", values: new() { ["guild"] = guild.Name });
    }

    /// <summary>
    /// Membership is compared first, because a role means something only within the target's own
    /// guild.
    /// </summary>
    GuildRole RoleOf(GuildState guild, string targetId) =>
        guilds.Of(targetId) == guild ? guild.RoleOf(targetId) : throw new GameError(GameErrorCodes.UserGuildNotMatch);
}
