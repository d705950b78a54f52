/*
 * Makes sprites available by bare name while someone holds their atlas. AddSpriteFramesFromAtlas
 * counts a holder and, if the atlas is not loaded yet, loads it and enters its sprites in one
 * shared dictionary. RemoveSpriteFramesFromAtlas counts down and takes the sprites out with the
 * last holder, so each add needs its own remove. GetSpriteFrame only looks names up and loads no
 * atlas.
 */
namespace Pembra;

/// <summary>The sprites of the atlases that someone holds, by name.</summary>
public static class SpritesCache
{
    static readonly Dictionary<string, Atlas> atlasName2Sprites = [];
    static readonly Dictionary<string, int> atlasReferenceCount = [];
    static readonly Dictionary<string, Sprite> cachedSprites = [];

    public static void AddSpriteFramesFromAtlas(string atlasName)
    {
        atlasReferenceCount[atlasName] = atlasReferenceCount.GetValueOrDefault(atlasName) + 1;
        if (IsAtlasLoaded(atlasName) || AssetManager.Load<Atlas>(Atlas.Folder + atlasName) is not { Sprites.Count: > 0 } atlas) return;
        atlasName2Sprites[atlasName] = atlas;
        // Sprite names share one space across atlases: a name that is already cached keeps its
        // first sprite.
        foreach (var sprite in atlas.Sprites) cachedSprites.TryAdd(sprite.Name, sprite);
    }

    public static void RemoveSpriteFramesFromAtlas(string atlasName)
    {
        if (!atlasName2Sprites.TryGetValue(atlasName, out var atlas)) return;
        atlasReferenceCount[atlasName]--;
        if (atlasReferenceCount[atlasName] > 0) return;
        atlasName2Sprites.Remove(atlasName);
        atlasReferenceCount.Remove(atlasName);
        foreach (var sprite in atlas.Sprites) cachedSprites.Remove(sprite.Name);
    }

    public static bool IsAtlasLoaded(string atlasName) => atlasName2Sprites.ContainsKey(atlasName);

    public static Sprite? GetSpriteFrame(string? spriteName) =>
        Log.IfMissing(cachedSprites.GetValueOrDefault(spriteName ?? ""), nameof(Sprite), spriteName);
}
