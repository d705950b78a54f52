using Pembra.Rpc;

namespace Pembra;

/// <summary>A guild in short: a row of a list, or the head of its page.</summary>
public class GuildModel
{
    public GuildModel(GuildInList row)
    {
        GuildId = row.Id ?? "";
        GuildName = row.Name ?? "";
        GuildEnounce = row.Manifesto ?? "";
        Level = row.Level;
        MemberCount = row.MemberCount;
        MemberLimit = row.MemberLimit;
        IsPublic = row.Pub;
        Language = LocaleOf(row.Lang);
        Avatar = row.Avatar2;
        CanRequest = true;
    }

    public GuildModel(Guild page)
    {
        GuildId = page.Id ?? "";
        GuildName = page.Name ?? "";
        GuildEnounce = page.Manifesto ?? "";
        Level = page.Level;
        MemberCount = page.MemberCount;
        MemberLimit = page.MemberLimit;
        IsPublic = page.Pub;
        Language = LocaleOf(page.Lang);
        Xp = page.Xp;
    }

    public string GuildId { get; }
    public string GuildName { get; set; }

    /// <summary>The manifesto, which everybody may read.</summary>
    public string GuildEnounce { get; set; }

    /// <summary>Only rows of a list have one.</summary>
    public MonsterBattleData? Avatar { get; }
    public int Level { get; set; }

    /// <summary>Only a page knows it.</summary>
    public long Xp { get; set; }

    public bool IsFullyGrown => Level >= GuildExpLevelConfig.MaxLevelLimit;

    /// <summary>How far the guild is through its level. There is no next one to leave a gap for at the top.</summary>
    public float LevelProgress => IsFullyGrown ? 1 : GuildExpLevelConfig.GetExpPercentage(Level, Xp);

    public int MemberCount { get; set; }
    public int MemberLimit { get; set; }

    /// <summary>Anybody may walk in; otherwise they have to apply.</summary>
    public bool IsPublic { get; set; }
    public bool CanRequest { get; set; }

    /// <summary>A locale code, such as "en_US".</summary>
    public string Language { get; set; }

    static string LocaleOf(LocaleCode code) =>
        LocManager.LangCodeToLocale.GetValueOrDefault(code) is { } locale && LocManager.languageLocaleTranslation.ContainsKey(locale)
            ? locale
            : LocManager.kDefaultLanguageLocale;
}
