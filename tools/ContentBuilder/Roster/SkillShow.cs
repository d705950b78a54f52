namespace Pembra.Content;

/// <summary>A line of monsters/skills.txt: the show that a monster's skill puts on, and the prop it does it with.</summary>
public sealed record SkillShow(string Name, string Prop, bool IsTogether)
{
    // The unit's template has a parameter for each of these; all others are one plain blow.
    static readonly string[] ShowsWithOwnAction = ["Bless", "Flurry", "Rain", "Bolt", "Whirl", "Snipe"];

    public static Dictionary<int, SkillShow> ReadAll(Workshop shop)
    {
        var known = shop.Sources("templates/VFX/Skill/Shows", "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)).ToList();
        Dictionary<int, SkillShow> shows = [];
        foreach (var (line, place) in shop.Sources("monsters", "skills.txt").SelectMany(TextBook.Lines))
        {
            if (line.Split(' ') is not [var word, var name, var prop, .. ([] or ["together"]) and var rest] || !int.TryParse(word, out int id))
                shop.Problems.Add(place, "expected ID SHOW PROP, and perhaps \"together\"");
            else if (!known.Contains(name)) shop.Problems.Add(place, $"no show \"{name}\"{Problems.Nearest(name, known)}");
            else if (!shows.TryAdd(id, new(name, prop, IsTogether: rest.Length > 0))) shop.Problems.Add(place, $"monster {id} stands here twice");
        }
        return shows;
    }

    public string UnitParameters(string folder) =>
        $"""fx="{folder}" {(ShowsWithOwnAction.Contains(Name) ? Name.ToLowerInvariant() : "plain")}="true" together="{(IsTogether ? "true" : "")}" """;

    public void WriteEffects(Output output, string folder, string attribute)
    {
        Write("Attack", $"Shows/{Name}");
        Write("Hit", "Hit");

        void Write(string file, string part) => output.Write($"builtin/{folder}/{file}.xml", $"""
            <Use template="VFX/Skill/{part}" tone="{attribute.ToLowerInvariant()}" prop="{Prop}" />

            """);
    }
}
