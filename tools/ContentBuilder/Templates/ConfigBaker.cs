namespace Pembra.Content;

/// <summary>Hands on the small JSON files that the game reads as "Config/NAME".</summary>
public sealed class ConfigBaker : Baker
{
    public override Phase Phase => Phase.Data;

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        shop.Sources("config", "*.json").Select(file => Job.Copy(file, "builtin/Config/" + Path.GetFileName(file)));
}
