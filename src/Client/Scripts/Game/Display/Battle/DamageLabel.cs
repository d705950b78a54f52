namespace Pembra;

/// <summary>The number over a unit that is hit or healed. It rises and fades; a critical one swells and trembles.</summary>
public class DamageLabel : BaseComponent
{
    const float Rise = 40, Swell = 1.2f;

    // Where it may start, in its own widths and heights from its place; the nearest come first.
    static readonly Vector2[] Steps =
    [
        .. Enumerable.Range(0, 6).SelectMany(up => ((float[])[0, -0.6f, 0.6f, -1.2f, 1.2f]).Select(aside => new Vector2(aside, up)))
            .OrderBy(step => step.Length()),
    ];

    static readonly Color Burn = Color.Bytes(255, 157, 52), Poison = new(0.69f, 0.36f, 1);
    static readonly Color Critical = Color.Bytes(230, 14, 14), Heal = Color.Bytes(109, 255, 64);
    static readonly List<DamageLabel> damages = [];

    public Text label = null!;
    /// <summary>The rim of a red number, which the usual dark one would swallow.</summary>
    public Color CriticalOutline = Color.White;

    Sequence? seq;
    CriticleType critical;
    float width, endY;

    /// <summary>The killing blow's number stays in view through cut-ins and slow motion.</summary>
    public bool IsDamageKilled { get; private set; }

    Vector2 Size => new Vector2(width, label.FontSize) * label.Node.LocalScale.X * (critical == CriticleType.CRITICLE ? Swell : 1);

    public override void Initialize()
    {
        width = label.PreferredWidth + 3 * label.Outline;
        FindRoom();
        seq = this.Sequence();
        if (critical == CriticleType.CRITICLE)
        {
            seq.Append(Node.TweenScale(new Vector3(Swell, Swell, 1), 0.4f / Speed).Eased(Ease.OutBack));
            seq.Append(Node.ShakePosition(0.15f / Speed, new(5, 3, 0)).Looped(2, LoopKind.Yoyo));
        }
        else seq.Append(Node.TweenAnchoredY(Rise, 0.5f / Speed).Relative().Eased(Ease.Linear));
        seq.Append(label.TweenAlpha(0, 0.4f / Speed)).OnComplete(DestoryDamageField);
    }

    public override void OnSpeedChange() => seq?.TimeScale = IsDamageKilled ? 1 : Speed;

    protected override void Destroyed()
    {
        base.Destroyed();
        damages.Remove(this);
    }

    public static DamageLabel CreateDamageField()
    {
        damages.Add(Template.Load("UI/Battle/DamageLabel").Instantiate<DamageLabel>());
        return damages[^1];
    }

    public static void HideAllDamage()
    {
        foreach (var number in damages.Where(number => !number.IsDamageKilled)) number.label.Node.SetActive(false);
    }

    public static void ClearAllDamage() => damages.ForEach(number => number.DestoryDamageField());

    public void setData(int damageValue, bool damage, CriticleType critical, DamageColorType damageColor, bool isKilled)
    {
        this.critical = critical;
        IsDamageKilled = isKilled;
        SetDamageFont(damageValue);
        label.text = damage ? $"-{damageValue}" : $"+{damageValue}";
        label.Color = !damage ? Heal : damageColor switch
        {
            DamageColorType.Burn => Burn,
            DamageColorType.Poison => Poison,
            _ => critical == CriticleType.CRITICLE ? Critical : Color.White,
        };
        if (label.Color == Critical) label.OutlineColor = CriticalOutline;
    }

    public void DestoryDamageField() => Node.Destroy();

    // It stays on the screen, and takes the nearest start from which it crosses no other number and, if it can, no face.
    void FindRoom()
    {
        var wish = Node.AnchoredPosition;
        var size = Size;
        float room = Math.Max(0, (Display.Size.X - size.X) / 2);
        float least = float.MaxValue;
        var best = wish;
        foreach (var step in Steps)
        {
            if (step.Length() >= least) break;

            var start = wish + step * size;
            Node.AnchoredPosition = start with { X = Math.Clamp(start.X, -room, room) };
            endY = start.Y + (critical == CriticleType.CRITICLE ? 0 : Rise);
            float harm = step.Length() + 100 * damages.Count(Crosses) + 3 * FacesCrossed();
            if (harm < least)
            {
                least = harm;
                best = Node.AnchoredPosition;
            }
        }
        endY += best.Y - Node.AnchoredY;
        Node.AnchoredPosition = best;
    }

    // Both rise at one pace, so they meet only if they are close now or at the end, or change places on the way.
    bool Crosses(DamageLabel other)
    {
        if (other.seq == null || !other.label.Node.ActiveSelf || other.label.Color.A < 0.3f) return false;

        var reach = (Size + other.Size) / 2;
        float now = other.Node.AnchoredY - Node.AnchoredY, atEnd = other.endY - endY;
        return MathF.Abs(other.Node.AnchoredX - Node.AnchoredX) < reach.X - 1
            && MathF.Min(now, atEnd) < reach.Y - 1 && MathF.Max(now, atEnd) > 1 - reach.Y;
    }

    int FacesCrossed()
    {
        if (!BattleManager.isLoad) return 0;

        var way = new Rect(Node.AnchoredPosition + label.Node.AnchoredPosition - Size / 2, Size + new Vector2(0, endY - Node.AnchoredY));
        return MonsterManager.Instance.Monsters.Values.Count(unit => unit.Spot.IsStaged && way.Overlaps(unit.Spot.FaceOnCanvas));
    }

    void SetDamageFont(int value) => label.FontSize = value switch { < 100 => 38, < 1000 => 40, < 10000 => 42, < 100000 => 44, _ => 46 };
}
