/*
 * Adds the event's id and album abilities to a battle, and lets opening dramas play only while it
 * is new.
 */
namespace Pembra;

/// <summary>A battle that belongs to an event.</summary>
public abstract class EventBattleData : BattleData
{
    public string? EventID { get; set; }
    public Dictionary<string, int>? AlbumAbiltyData { get; set; }

    public abstract bool IsNewBattle();

    public bool CanShowDrama(string? dramaID, bool endBattle) => (IsNewBattle() || endBattle) && !string.IsNullOrEmpty(dramaID);
}
