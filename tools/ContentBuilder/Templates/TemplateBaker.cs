namespace Pembra.Content;

/// <summary>Hands the templates on as they are written.</summary>
public sealed class TemplateBaker : Baker
{
    public override Phase Phase => Phase.Data;

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        shop.Sources("templates", "*.xml").Select(file => Job.Copy(file, "builtin/" + Workshop.Relative(shop.Source("templates"), file)));
}
