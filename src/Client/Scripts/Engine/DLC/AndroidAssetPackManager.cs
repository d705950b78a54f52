namespace Pembra;

/// <summary>The place of a phone store's asset packs. A desktop has no such store, so every bundle comes from the content server.</summary>
public class AndroidAssetPackManager : SceneSingleton<AndroidAssetPackManager>;
