/*
 * Tells listeners which part of the player's data has changed, by way of one event for each
 * PlayerUpdateType value. Callers name the kind of change to RaiseUpdatePlayer, which picks the
 * matching event and runs its subscribers before it returns. No new value travels with the call,
 * so listeners read the player's current data themselves, and that data must be updated before the
 * raise.
 */
namespace Pembra;

public enum PlayerUpdateType
{
    UPDATE_COIN,
    UPDATE_CASH,
    UPDATE_GOLDAPPLE,
    UPDATE_ENERGY,
    UPDATE_PVP_ENERGY,
    UPDATE_PLAYER,
    LEVEL_UP,
    UPDATE_EXP,
    UPDATE_NAME,
    UPDATE_FREEGACHA,
    UPDATE_EVENTGACHA,
    UPDATE_PVPPOINT,
}

public static partial class NotificationCenter
{
    public delegate void PlayerUpdateHandler();

    public static event PlayerUpdateHandler? UpdateCoin;
    public static event PlayerUpdateHandler? UpdateCash;
    public static event PlayerUpdateHandler? UpdateGoldApple;
    public static event PlayerUpdateHandler? UpdateEnergy;
    public static event PlayerUpdateHandler? UpdatePvpEnergy;
    public static event PlayerUpdateHandler? UpdateExp;
    public static event PlayerUpdateHandler? UpdatePlayer;
    public static event PlayerUpdateHandler? LevelUp;
    public static event PlayerUpdateHandler? UpdateName;
    public static event PlayerUpdateHandler? UpdateFreeGacha;
    public static event PlayerUpdateHandler? UpdateEventGacha;
    public static event PlayerUpdateHandler? UpdatePvpPoint;

    /// <summary>
    /// Raises exactly one event: LEVEL_UP runs the LevelUp subscribers but not those of UpdateExp
    /// or UpdatePlayer, so a caller that changed several things calls this once for each.
    /// </summary>
    public static void RaiseUpdatePlayer(PlayerUpdateType type)
    {
        // An event's name yields its delegate here, or null when nobody has subscribed; a value
        // without an arm gives null too and is dropped silently, so a new enum value needs an arm
        // as well as an event.
        var listeners = type switch
        {
            PlayerUpdateType.UPDATE_COIN => UpdateCoin,
            PlayerUpdateType.UPDATE_CASH => UpdateCash,
            PlayerUpdateType.UPDATE_GOLDAPPLE => UpdateGoldApple,
            PlayerUpdateType.UPDATE_ENERGY => UpdateEnergy,
            PlayerUpdateType.UPDATE_PVP_ENERGY => UpdatePvpEnergy,
            PlayerUpdateType.UPDATE_EXP => UpdateExp,
            PlayerUpdateType.UPDATE_PLAYER => UpdatePlayer,
            PlayerUpdateType.LEVEL_UP => LevelUp,
            PlayerUpdateType.UPDATE_NAME => UpdateName,
            PlayerUpdateType.UPDATE_FREEGACHA => UpdateFreeGacha,
            PlayerUpdateType.UPDATE_EVENTGACHA => UpdateEventGacha,
            PlayerUpdateType.UPDATE_PVPPOINT => UpdatePvpPoint,
            _ => null,
        };
        listeners?.Invoke();
    }
}
