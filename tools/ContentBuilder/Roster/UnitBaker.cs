/*
 * Yields a single job that writes the files of all monsters in the table. The table's rows are
 * joined with the lines of skills.txt by id, and Write then turns each pair into small templates
 * that only name shared parts and fill in their parameters.
 */
namespace Pembra.Content;

/// <summary>Writes each monster's two templates, its battle unit and its model, as uses of the parts in templates/Monsters/Parts.</summary>
public sealed class UnitBaker : Baker
{
    static readonly string[] Attributes = ["Divina", "Phantom", "Anima"];

    public override Phase Phase => Phase.Data;

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        var kinds = Roster.Rows(shop).Select(row => row.Kind).ToList();
        var shows = SkillShow.ReadAll(shop);
        var units = kinds.ConvertAll(kind => (Kind: kind, Show: shows.GetValueOrDefault(kind.Id)));
        // The recipe is the text of all pairs, so a change to any kind or show changes it.
        yield return new("units", output => units.ForEach(unit => Write(output, unit.Kind, unit.Show))) { Recipe = string.Join('\n', units) };
    }

    static void Write(Output output, MonsterKind kind, SkillShow? show)
    {
        // Attributes repeat after three: 4 is Divina again and 5 is Phantom.
        string name = $"M{kind.AssetId}", attribute = Attributes[(kind.Attribute - 1) % Attributes.Length], effects = $"VFX/Skills/{name}";
        // Effects go below builtin/ even for a download, unlike the two templates, which follow
        // the kind's Home.
        show?.WriteEffects(output, effects, attribute);
        output.Write($"{kind.Home}Monsters/Models/{name}.xml", $"""
            <Use template="Monsters/Parts/Model" name="{name}" figure="Monsters/Figures/{name}" />

            """);
        // Whoever is neither melee nor healer counts as ranged, treasures included.
        output.Write($"{kind.Home}Monsters/{name}.xml", $"""
            <Use template="Monsters/Parts/Unit" name="{name}" model="Monsters/Models/{name}" melee="{Word(kind.IsMelee)}"
                 ranged="{Word(!kind.IsMelee && !kind.IsHealer)}" healer="{Word(kind.IsHealer)}"
                 attribute="{attribute}" {show?.UnitParameters(effects)} />

            """);
    }

    static string Word(bool flag) => flag ? "true" : "false";
}
