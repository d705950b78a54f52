using System.Runtime.CompilerServices;

namespace Pembra;

/// <summary>What a resting figure covers of the battle's picture, in world units from its feet.</summary>
/// <param name="Face">The box around its eyes and mouth.</param>
/// <param name="Crown">How high it reaches above its face, where wings and tails don't count.</param>
public sealed record Silhouette(Rect Body, Rect Face, float Crown)
{
    /// <summary>The camera looks down by 20°: so much of a height, and of a depth, shows as height in the picture.</summary>
    public const float HeightSeen = 0.94f, DepthSeen = 0.342f;

    const float FightingTurn = 40, CheeringTurn = -8;
    const float Headgear = 0.3f; // of its height; a plume or a flag that rises further is not its head any more

    static readonly ConditionalWeakTable<Figure, Silhouette[]> Known = [];

    public static Silhouette Fighting(Figure figure, bool facesRight) => Of(figure)[facesRight ? 0 : 1];

    public static Silhouette Cheering(Figure figure) => Of(figure)[2];

    static Silhouette[] Of(Figure figure) => Known.GetValue(figure, static figure =>
    {
        var skin = figure.Coarse;
        var face = Surface.Unpack(figure.FacePatches);
        return [Trace(FightingTurn), Trace(-FightingTurn), Trace(CheeringTurn)];

        Silhouette Trace(float degrees)
        {
            var body = Project(skin, figure.Scale, degrees);
            var features = Around(face.Corners.Length > 0 ? Project(face, figure.Scale, degrees) : body);
            float crown = features.Max.Y;
            foreach (var point in body)
            {
                if (point.X >= features.Min.X && point.X <= features.Max.X) crown = MathF.Max(crown, point.Y);
            }
            return new(Around(body), features, MathF.Min(crown, features.Max.Y + crown * Headgear));
        }
    });

    // Turned by so many degrees from the viewer towards the right.
    static Vector2[] Project(Surface surface, float scale, float degrees)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return Array.ConvertAll(surface.Corners, corner =>
        {
            var at = corner.Position * scale;
            return new Vector2(at.Z * sin + at.X * cos, at.Y * HeightSeen + (at.X * sin - at.Z * cos) * DepthSeen);
        });
    }

    static Rect Around(Vector2[] points)
    {
        var least = points.Aggregate(Vector2.Min);
        return new(least, points.Aggregate(Vector2.Max) - least);
    }
}
