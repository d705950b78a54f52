namespace Pembra;

/// <summary>
/// Arranges the fighters for the eye: fans the rows out over the ground, parts those who would hide each other, and keeps all
/// inside the picture. It moves only their <see cref="Spot"/>s; the rules go on with the units' own places.
/// </summary>
public class Staging : Component
{
    const float Depthwise = 1.36f, Crosswise = 0.95f;
    const float Bow = 0.04f;                // a row's ends bend towards the middle by this share for each unit of depth
    const float BackRowX = 3, Offstage = 1.6f;
    const float Core = 0.8f, Gap = 0.22f;   // wings and tails may overlap, bodies keep a gap
    const float BarRoom = 0.3f;
    const float BossMargin = 0.15f;         // its squashes and stretches are as large as it is
    const int Rounds = 20;

    /// <summary>A fighter as a well-rounded box in the picture.</summary>
    struct Mark
    {
        public MonsterComponent Unit;
        public Vector2 Wish, Middle, Radius, FromFeet, Least, Most;
    }

    Mark[] marks = new Mark[16];
    int count;

    /// <summary>The greatest depth at which feet stand.</summary>
    public float Furthest { get; set; } = Framing.Furthest;

    protected override void LateFrame()
    {
        if (!BattleManager.isLoad) return;

        if (TakeMarks()) Arrange();
        float seconds = BattleManager.Instance.DeltaTime;
        foreach (ref var mark in marks.AsSpan(0, count))
        {
            var feet = mark.Middle - mark.FromFeet;
            mark.Unit.Spot.Approach(new(feet.X + Beyond(mark.Unit) * Offstage, 0, feet.Y / Silhouette.DepthSeen), seconds);
        }
    }

    // How far outside the field it is on its way in or out.
    static float Beyond(MonsterComponent unit) => unit.InBattle ? 0 : unit.Position.X - Math.Clamp(unit.Position.X, -BackRowX, BackRowX);

    Mark MarkOf(MonsterComponent unit)
    {
        var body = unit.Spot.Body;
        var place = unit.Position;
        float depth = place.Z - BattlePositionHelper.InitZ;
        float x = Math.Clamp(place.X, -BackRowX, BackRowX) * (Crosswise - Bow * MathF.Abs(depth));
        float z = BattlePositionHelper.InitZ + depth * Depthwise;
        if (Furthest < Framing.Furthest) // a shallower field is the same one pressed flat
            z = Framing.Nearest + (z - Framing.Nearest) * (Furthest - Framing.Nearest) / (Framing.Furthest - Framing.Nearest);
        var fromFeet = new Vector2((body.Center.X + unit.Spot.Face.Center.X) / 2, (body.Max.Y + BarRoom) / 2);
        float edge = Framing.HalfWidth - (unit.LooksLikeBoss ? BossMargin : 0);
        return new()
        {
            Unit = unit,
            FromFeet = fromFeet,
            Wish = fromFeet + new Vector2(x, z * Silhouette.DepthSeen),
            Radius = new((body.Width * Core + Gap) / 2, fromFeet.Y),
            Least = fromFeet + new Vector2(-edge - body.Min.X, Framing.Nearest * Silhouette.DepthSeen),
            Most = fromFeet + new Vector2(edge - body.Max.X, Furthest * Silhouette.DepthSeen),
        };
    }

    // The smaller one gives way more. False when they are clear of each other.
    static bool Part(ref Mark one, ref Mark other)
    {
        var reach = one.Radius + other.Radius;
        var apart = (other.Middle - one.Middle) / reach;
        if (apart == Vector2.Zero) apart = new(0, 0.01f);
        float cubed = Vector2.Sum(Vector2.Abs(apart * apart * apart));
        if (cubed >= 0.99f) return false;

        var push = (apart / MathF.Cbrt(cubed) - apart) * reach;
        float share = other.Radius.LengthSquared() / (one.Radius.LengthSquared() + other.Radius.LengthSquared());
        one.Middle -= push * share;
        other.Middle += push * (1 - share);
        return true;
    }

    // True when somebody has come, gone or moved.
    bool TakeMarks()
    {
        int before = count;
        bool hasChanged = false;
        count = 0;
        foreach (var unit in MonsterManager.Instance.Monsters.Values)
        {
            if (!unit.Spot.IsStaged) continue;

            if (count == marks.Length) Array.Resize(ref marks, 2 * count);
            var mark = MarkOf(unit);
            if (marks[count].Unit != unit || marks[count].Wish != mark.Wish)
            {
                marks[count] = mark;
                hasChanged = true;
            }
            count++;
        }
        return hasChanged || count != before;
    }

    void Arrange()
    {
        var all = marks.AsSpan(0, count);
        foreach (ref var mark in all) mark.Middle = Vector2.Clamp(mark.Wish, mark.Least, mark.Most);
        bool isCrowded = true;
        for (int round = 0; round < Rounds && isCrowded; round++)
        {
            isCrowded = false;
            for (int i = 0; i < all.Length; i++)
            {
                for (int j = i + 1; j < all.Length; j++) isCrowded |= Part(ref all[i], ref all[j]);
            }
            foreach (ref var mark in all) mark.Middle = Vector2.Clamp(mark.Middle, mark.Least, mark.Most);
        }
    }
}
