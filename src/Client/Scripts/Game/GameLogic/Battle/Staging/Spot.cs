namespace Pembra;

/// <summary>
/// Where a unit is drawn: a step from where the rules have it. Its model, its shadow and the effects on it hang here, and its bar
/// and numbers start from here. <see cref="Staging"/> chooses the step.
/// </summary>
public class Spot : Component
{
    const float Sideways = 74;      // degrees from the viewer; a model turns itself back by some more
    const float TurnsPerSecond = 5, Haste = 7;
    const float Leap = 1.5f;        // further than any walk goes in a frame
    const float FadeTime = 0.3f;
    const float WinnersBack = 1.5f, WinnersSpread = 1.25f, FirstWinnerZ = 3;

    MonsterComponent unit = null!;
    Figure figure = null!;
    Silhouette? toRight, toLeft;
    Vector3 step, lastPlace;
    float facing;                   // from -1, left, to 1, right
    bool isPlaced, isCheering;
    CanvasGroup? veil;
    Tween? fading;

    /// <summary>From its first frame on a staged field until it cheers.</summary>
    public bool IsStaged => toRight != null && !isCheering;

    public Vector3 Position => unit.Position + step;

    /// <summary>The place of its feet in the picture.</summary>
    public Vector2 Feet => new(Position.X, Position.Z * Silhouette.DepthSeen);

    /// <summary>What it covers of the picture, from its feet.</summary>
    public Rect Body => Scaled(Shape.Body);

    public Rect Face => Scaled(Shape.Face);

    public Rect FaceOnCanvas
    {
        get
        {
            float canvasUnits = Display.Size.Y / 2 / Camera.Main.HalfHeight;
            return new(Camera.Main.WorldToCanvas(Position) + Face.Min * canvasUnits, Face.Size * canvasUnits);
        }
    }

    /// <summary>Just above its head.</summary>
    public Vector3 Top => IsStaged
        ? Position + new Vector3(Face.Center.X, Shape.Crown * Size / Silhouette.HeightSeen, 0)
        : Position with { Y = unit.MonsterHeight };

    float Size => unit.monsterScale * Node.LocalScale.X;

    Silhouette Shape => isCheering ? Silhouette.Cheering(figure) : (facing > 0 ? toRight : toLeft)!;

    public static Spot Create(MonsterComponent unit) => new SceneObject(nameof(Spot), unit.Node).Add(new Spot { unit = unit });

    /// <summary>Takes the size that its side leaves room for.</summary>
    public void Enter()
    {
        var side = MonsterManager.Instance.Monsters.Values.Where(other => other.Side == unit.Side).ToList();
        figure = unit.Model.Get<Model>()!.Figure;
        toRight = Silhouette.Fighting(figure, facesRight: true);
        toLeft = Silhouette.Fighting(figure, facesRight: false);
        facing = -unit.SidePValue;
        var room = Framing.Room(unit.LooksLikeBoss, side.Exists(other => other.LooksLikeBoss), side.Count);
        float asked = unit.monsterScale;
        unit.Model.Scale = unit.monsterScale = Framing.Fit(figure, asked, room, unit.LooksLikeBoss);
        if (unit.LooksLikeBoss) BossAura.Surround(unit, asked / Framing.UsualScale - 1);
    }

    /// <summary>Glides to a place, and looks left or right as its unit does, but never away from the viewer.</summary>
    public void Approach(Vector3 place, float seconds)
    {
        bool wasMoved = !isPlaced || (!unit.InBattle && Vector3.Distance(lastPlace, unit.Position) > Leap);
        isPlaced = true;
        lastPlace = unit.Position;
        step = Vector3.Lerp(step, place - lastPlace, wasMoved ? 1 : 1 - MathF.Exp(-Haste * seconds));

        float across = unit.Forward.X;
        float wanted = MathF.Abs(across) > 0.2f ? MathF.Sign(across) : MathF.CopySign(1, facing);
        float turn = 2 * TurnsPerSecond * seconds;
        facing += Math.Clamp(wanted - facing, -turn, turn);
        Hold();
    }

    /// <summary>With its shadow and all effects.</summary>
    public void Fade(bool away)
    {
        if (!away && veil is null) return;
        veil ??= Node.Add(new CanvasGroup());
        fading?.Kill();
        fading = veil.TweenAlpha(away ? 0 : 1, FadeTime);
    }

    /// <summary>Undoes the swing that a turn of its unit has given it.</summary>
    public void Hold()
    {
        if (!IsStaged) return;

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(facing * Sideways));
        Node.Position = Position;
        unit.Model.Forward = new(sin, 0, -cos);
    }

    /// <summary>Lines up with the other winners, clear of the rewards below them.</summary>
    public void Cheer()
    {
        if (!IsStaged) return;

        isCheering = true;
        Node.Scale = Framing.FitWinner(figure, unit.monsterScale) / unit.monsterScale;
        var place = unit.Position;
        float x = Math.Clamp(place.X, -Framing.WinnersHalfWidth - Body.Min.X, Framing.WinnersHalfWidth - Body.Max.X);
        step = new Vector3(x, 0, FirstWinnerZ + WinnersBack + (place.Z - FirstWinnerZ) * WinnersSpread) - place;
        Node.Position = Position;
    }

    Rect Scaled(Rect box) => new(box.Min * Size, box.Size * Size);
}
