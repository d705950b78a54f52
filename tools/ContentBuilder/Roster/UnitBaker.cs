namespace Pembra.Content;

/// <summary>Writes each monster's two templates, its battle unit and its model, as uses of the parts in templates/Monsters/Parts.</summary>
public sealed class UnitBaker : Baker
{
    static readonly string[] Attributes = ["Divina", "Phantom", "Anima"];

    public override Phase Phase => Phase.Data;

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        var kinds = Roster.Rows(shop).Select(row => row.Kind).ToList();
        yield return new("units", output => kinds.ForEach(kind => Write(output, kind))) { Recipe = string.Join('\n', kinds) };
    }

    static void Write(Output output, MonsterKind kind)
    {
        string name = $"M{kind.AssetId}";
        output.Write($"{kind.Home}Monsters/Models/{name}.xml", $"""
            <Use template="Monsters/Parts/Model" name="{name}" figure="Monsters/Figures/{name}" />

            """);
        output.Write($"{kind.Home}Monsters/{name}.xml", $"""
            <Use template="Monsters/Parts/Unit" name="{name}" model="Monsters/Models/{name}" melee="{Word(kind.IsMelee)}"
                 healer="{Word(kind.IsHealer)}" attribute="{Attributes[(kind.Attribute - 1) % Attributes.Length]}" />

            """);
    }

    static string Word(bool flag) => flag ? "true" : "false";
}
