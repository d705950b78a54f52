namespace Pembra;

/// <summary>The team of a battle that is started without one.</summary>
public static class FormationData
{
    /// <summary>New cards every time, as a battle writes into them.</summary>
    public static List<MonsterModel> Players =>
        [.. Enumerable.Range(0, 4).Select(_ => MonsterModel.CreateMonsterFromBasicData(new() { DescId = "29", Level = 50 }))];
}
