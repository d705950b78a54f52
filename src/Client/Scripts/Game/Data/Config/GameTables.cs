namespace Pembra;

/// <summary>A whole set of configuration tables with its indexes. The game, the server and the tools each load their own.</summary>
public partial class GameTables
{
    /// <summary>The content server's list of its files, as the content builder leaves it.</summary>
    public const string VersionFile = "version.json";

    /// <summary>Where it leaves the tables that no client needs.</summary>
    public const string ServerFile = "server.json";

    public static readonly IReadOnlyList<string> ServerOnly = ["announcement", "giftCode", "iapPromotion", "person", "simulatedGuild"];

    public Tunables Const { get; private set; } = Tunables.Blank;

    public LevelIndex UserLevels { get; private set; } = new(openTop: true);
    public LevelIndex CardLevels { get; private set; } = new(openTop: false);
    public LevelIndex GuildLevels { get; } = new(openTop: true);

    public RangeIndex ChapterToSection { get; } = [];
    public RangeIndex SectionToEpisode { get; } = [];
    public RangeIndex SubSectionToSubEpisode { get; } = [];
    public RangeIndex TowerChapterToEpisode { get; } = [];
    public RangeIndex ChapterToHardEpisode { get; } = [];

    public Dictionary<DramaActionType, List<HomeDramaConfig>> HomeDramasByAction { get; } = [];
    public Dictionary<string, int> WorldBossMaxLevels { get; } = [];
    public int GuildRaidMaxLevel { get; private set; }

    /// <summary>The tables that a content server hands out from this folder; by default those baked with the game.</summary>
    public static GameTables LoadBaked(string? served = null)
    {
        served ??= Folders.Served;
        var files = Json.Read<Rpc.Version>(File.ReadAllBytes(Path.Join(served, VersionFile)))!.EncryptedConfigs!;
        var tables = new GameTables();
        tables.LoadAndDecrypt(Path.Join(served, "config", files[0].FileName), files[0].EncryptionKey!);
        foreach (var file in files.Skip(1)) tables.LoadAdditional(Path.Join(served, "config", file.FileName));
        tables.LoadAdditional(Path.Join(served, ServerFile));
        return tables;
    }

    public void LoadAndDecrypt(string path, string iv)
    {
        LoadJson(ConfigCipher.Open(File.ReadAllBytes(path), iv));
        LoadComplete();
    }

    public void LoadAdditional(string path) => LoadJson(File.ReadAllBytes(path));

    public void LoadJson(byte[] json) =>
        Merge(Json.Read<GameConfigData>(json) ?? throw new FormatException("expected an object of tables, found none"));

    /// <summary>Works out what needs the first file whole. Rows of later files reach their tables, but none of this.</summary>
    public void LoadComplete()
    {
        DoFinishLoad();
        ParseConsts();
        ConstantMap.Clear();
        CalculateCardExpLevel();
    }

    void DoFinishLoad()
    {
        foreach (var episode in MainEpisodeMap.allValue) SectionToEpisode.Add(episode.SecDescId, episode.DescId);
        foreach (var episode in TowerEpisodeMap.allValue) TowerChapterToEpisode.Add(episode.ChaDescId, episode.DescId);
        foreach (var episode in SubEpisodeMap.allValue) SubSectionToSubEpisode.Add(episode.SecDescId, episode.DescId);
    }

    void ParseConsts()
    {
        var reader = new ConstantReader(ConstantMap);
        try
        {
            Const = new Tunables(reader);
        }
        catch (FormatException error)
        {
            throw new FormatException($"constant {reader.Asked[^1]}: {error.Message}", error);
        }
    }

    void CalculateCardExpLevel()
    {
        CardLevels = new(openTop: false);
        foreach (var row in CardExpLevelMap.allValue) CardLevels.Add(row.DescId, row.Exp2Next);
    }

    void AddUserLevel(UserExpLevelConfig added)
    {
        // A level that a later file sends again moves all those above it.
        bool again = UserLevels.Ranges.Count == UserExpLevelMap.Count;
        if (again) UserLevels = new(openTop: true);
        foreach (var row in again ? UserExpLevelMap.allValue : (IEnumerable<UserExpLevelConfig>)[added])
        {
            UserLevels.Add(row.DescId, row.Exp2Next);
            UserLevels.CoverAll(ConfigNumber.Parse(row.DescId));
        }
    }

    void AddGuildLevel(GuildExpLevelConfig row) => GuildLevels.Add(row.DescId, row.Exp2Next);
    void AddSection(MainSectionConfig row) => ChapterToSection.Add(row.ChapDescId, row.DescId);
    void AddGuildRaidBoss(GuildRaidBossConfig row) => GuildRaidMaxLevel = Math.Max(GuildRaidMaxLevel, ConfigNumber.Parse(row.DescId));

    void AddWorldBossLevel(WbLvConfig row) =>
        WorldBossMaxLevels[row.BossId] = Math.Max(row.BossLv, WorldBossMaxLevels.GetValueOrDefault(row.BossId, row.BossLv));

    void AddHomeDrama(HomeDramaConfig row)
    {
        HomeDramasByAction.TryAdd(row.Action, []);
        HomeDramasByAction[row.Action].Add(row);
    }
}
