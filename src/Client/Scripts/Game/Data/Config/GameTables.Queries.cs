/*
 * Answers questions about tables that are already loaded. Monsters, items, waves and sub-sections
 * are found by testing the rows of a map, while sections and episodes come through a RangeIndex,
 * which ties a parent id to its rows in the map passed along. The episode indexes are filled in
 * LoadComplete, so episode queries have to wait for it. DramasOf hands back a whole map instead of
 * rows.
 */
namespace Pembra;

// What the server asks as well as the client.
public partial class GameTables
{
    public List<MonsterConfig> GetMonsterConfigs(CardType cardType) => MonsterMap.Where(row => row.Type == cardType);
    /// <summary>
    /// Null when no row has this type; if several do, the first in table order wins.
    /// </summary>
    public ItemsConfig? GetItemsConfig(ItemType itemType) => ItemsMap.allValue.FirstOrDefault(row => row.Type == itemType);

    public List<MainBattlesConfig> GetBattleConfigs(string battleId) => MainBattlesMap.Where(wave => wave.BattleId == battleId);
    public List<MainBattlesConfig> GetSubBattleConfigs(string battleId) => SubBattlesMap.Where(wave => wave.BattleId == battleId);
    public List<RoutineBattleConfig> GetRoutineBattleConfigs(string battleId) => RoutineBattleMap.Where(wave => wave.BattleId == battleId);
    public List<RaidBattlesConfig> GetRaidBattleConfigs(string battleId) => RaidBattlesMap.Where(wave => wave.BattleId == battleId);
    public List<TowerBattlesConfig> GetTowerBattleConfigs(string battleId) => TowerBattlesMap.Where(wave => wave.BattleId == battleId);

    public List<MainSectionConfig> GetSectionConfigsByChapterId(string chapterId) => ChapterToSection.Rows(chapterId, MainSectionMap);
    public List<MainEpisodeConfig> GetEpisodeConfigsBySectionId(string sectionId) => SectionToEpisode.Rows(sectionId, MainEpisodeMap);

    public List<MainEpisodeConfig> GetSubEpisodeConfigsBySubSectionId(string subSectionId) =>
        SubSectionToSubEpisode.Rows(subSectionId, SubEpisodeMap);

    public List<MainEpisodeConfig> GetTowerEpisodeConfigsByChapterId(string chapterId) =>
        TowerChapterToEpisode.Rows(chapterId, TowerEpisodeMap);

    public List<SubSectionConfig> GetSubSectionConfigsByMonsterDescId(string monsterDescId)
    {
        var sections = SubSectionMap.Where(row => row.MonsterDescId == monsterDescId);
        // Sorts in place, so this relies on Where giving out a list that is not the table's own.
        sections.Sort((a, b) => GameUtils.stringIntCompare(a.DescId, b.DescId));
        return sections;
    }

    /// <summary>
    /// Three event-like types share one map; a type without an arm of its own, a newly added one
    /// included, falls through to DramaMap.
    /// </summary>
    public ConfigMap<DramaConfig> DramasOf(DramaType type) => type switch
    {
        DramaType.Raid_Drama or DramaType.Tower_Drama or DramaType.GuildRaid_Drama => EventDramaMap,
        DramaType.Sub_Drama => SubDramaMap,
        DramaType.Gacha_Drama => GachaIntroDramaMap,
        DramaType.WorldBoss_Drama => WbDramaMap,
        _ => DramaMap,
    };
}
