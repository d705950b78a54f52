/*
 * Turns monster ids, scene numbers or bundle names into the list of bundles that still have to be
 * fetched. Names are looked up in the manifest, and those it does not know drop out silently, so
 * an empty list can also mean that nothing was found.
 */
namespace Pembra;

/// <summary>Which bundles are still to be downloaded before something can be shown.</summary>
public static class AssetBundleHelper
{
    const int PictureNumberOffset = 100000;

    /// <summary>
    /// The dependencies are asked for even when the monster's own bundle is present; Distinct drops
    /// entries that several monsters share.
    /// </summary>
    public static List<AssetBundleData> GetMonsterNeedDownloadList(IEnumerable<string> monstersList) =>
        [.. Entries("Monsters/M", monstersList)
            .SelectMany(entry => entry.GetNeedDownloadDependencyList().Concat(Missing([entry]))).Distinct()];

    public static List<AssetBundleData> GetMonsterImageNeedDownlist(IEnumerable<string> monsterList, MonsterCardType cardType) =>
        Missing(Entries(MonsterImage.GetResourceFolderPath(cardType), monsterList));

    public static List<AssetBundleData> GetMonsterVoiceNeedDownlist(IEnumerable<string> monsterList) =>
        Missing(Entries("Sounds/VO/monster_", monsterList));

    public static List<AssetBundleData> GetAssetBundleByName(string name) =>
        AssetsManifestManager.Find(name) is { } entry ? Missing([entry]) : [];

    public static List<AssetBundleData> GetBattleSceneNeedDownlist(string? battleBG) =>
        !string.IsNullOrEmpty(battleBG) && AssetsManifestManager.Find($"BattleScenes/S{battleBG}") is { } entry
            ? [.. Missing([entry]), .. entry.GetNeedDownloadDependencyList()]
            : [];

    /// <summary>
    /// With the prefix "Monsters/M" the id "12" looks up "Monsters/M100012"; an id that is no whole
    /// number is skipped.
    /// </summary>
    static IEnumerable<AssetBundleData> Entries(string prefix, IEnumerable<string> monsterIds) => monsterIds
        .Select(id => int.TryParse(id, out int number) ? AssetsManifestManager.Find(prefix + (number + PictureNumberOffset)) : null)
        .OfType<AssetBundleData>();

    static List<AssetBundleData> Missing(IEnumerable<AssetBundleData> entries) =>
        [.. entries.Where(entry => !entry.IsFileExitsAndCorrectSize)];
}
