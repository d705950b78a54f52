namespace Pembra;

/// <summary>A battle of a raid or tower: it has the event's music, and the monsters that the event favours have abilities for it.</summary>
public abstract class EventBattle : WaveBattle
{
    public enum AbilityCheckType { Server = 1, Time, Ablity }

    EventBattleData eventData = null!;
    ILookup<string, EventHelpersConfig> helperAbilities = null!, AlbumAblityies = null!; // by monster

    public override bool IsNewBattle => eventData.IsNewBattle();

    public static AbilityCheckType GetEventAbilityType(EventHelpersConfig row) => row.AbilityEffect.Split('<')[0] switch
    {
        "PTS" or "ITEM" or "COIN" or "ITEM_DOUBLE" => AbilityCheckType.Server,
        "TIME" => AbilityCheckType.Time,
        _ => AbilityCheckType.Ablity,
    };

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        eventData = (EventBattleData)data!;
        ParseEventAbilities(); // first, for the team is made below
        base.SetBattleData(players, data);
    }

    public override bool CanShowDrama(string? dramaID, bool endBattle) => eventData.CanShowDrama(dramaID, endBattle);

    public override void PostMonsterComponentData(MonsterComponent monster, bool isEnemy)
    {
        if (!isEnemy) CheckApplyNormalEventAbility(monster);
    }

    /// <summary>The leader carries them all, whichever monster of the album earned them.</summary>
    public override void ApplyAlbumMonsterComponentData(MonsterComponent monster)
    {
        foreach (var (kind, level) in eventData.AlbumAbiltyData ?? [])
            foreach (var row in AlbumAblityies[kind])
                monster.Data.AddAlbumEventAbility(row, level);
    }

    protected override void PostBattleStartData() => EventAssetsHelper.PlayEventBattleMusic();

    void ParseEventAbilities()
    {
        var rows = GameConfig.EventHelpersMap.Where(row => row.EventId == eventData.EventID && GetEventAbilityType(row) == AbilityCheckType.Ablity);
        helperAbilities = rows.Where(row => row.AbilityRange != EventHelpersConfig.FromAlbum).ToLookup(row => row.MonsterId);
        AlbumAblityies = rows.Where(row => row.AbilityRange == EventHelpersConfig.FromAlbum).ToLookup(row => row.MonsterId);
    }

    void CheckApplyNormalEventAbility(MonsterComponent unit)
    {
        foreach (var row in helperAbilities[unit.Data.DescId]) unit.Data.AddEventAbility(row);
    }
}
