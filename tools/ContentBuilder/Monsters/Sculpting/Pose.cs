namespace Pembra.Content;

/// <summary>How a monster stands on its card: the lines "pose" and "bend" of its recipe.</summary>
/// <param name="Yaw">How far it turns away from the viewer.</param>
/// <param name="Pitch">How far the viewer looks down on it; a hero is seen from below.</param>
public sealed record Pose(Mood Mood, float Yaw, float Pitch)
{
    public const float UsualPitch = 10;

    readonly List<(string Chain, Vector3 Turn, bool Pair)> bends = [];

    /// <summary>Null for a recipe without a pose.</summary>
    public static Pose? Read(Recipe recipe, Sculpture monster)
    {
        Pose? pose = null;
        foreach (var line in recipe.Lines)
        {
            if (line.Verb == "pose")
            {
                line.AllowOnly("yaw", "pitch");
                pose = new(line.Choice<Mood>(line.Text(0)), line.Option("yaw", 0), line.Option("pitch", UsualPitch));
            }
            else if (line.Verb == "bend")
            {
                line.AllowOnly("pair");
                if (pose is null) throw line.Mistake("a bend needs a \"pose\" before it");
                string chain = string.Concat(monster.Known(line, line.Text(0)).Where(letter => !char.IsDigit(letter)));
                pose.bends.Add((chain, line.Point(1), line.Has("pair")));
            }
        }
        return pose;
    }

    public void Strike(Rig rig)
    {
        foreach (var (chain, turn, pair) in bends)
        {
            if (pair) rig.BendPair(chain[..^1], turn.X, turn.Y, turn.Z);
            else rig.Bend(chain, turn.X, turn.Y, turn.Z);
        }
    }
}
