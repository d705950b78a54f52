namespace Pembra;

public enum GameState
{
    NONE, GAME_INIT, GAME_HOME, GAME_DRAMA, GAME_BATTLE, GAME_GACHA, GAME_MONSTER, GAME_UISCENE, GAME_GUILD, GAME_RAID_EVENT,
    GAME_ROUTINE, GAME_TOWER_EVENT, GAME_AVARTAR,
    GAME_SCENE_TEST = 21,
}

/// <summary>What a navigation state shows and plays: the enumeration of its screens and its music, empty for none.</summary>
public record SceneStateData(Type type, ScreenCacheMode mode, string backgroundMusic)
{
    public static SceneStateData Create(Type type, ScreenCacheMode mode = ScreenCacheMode.CACHE_SCREEN, string music = "BGM_Home") =>
        new(type, mode, music);
}
