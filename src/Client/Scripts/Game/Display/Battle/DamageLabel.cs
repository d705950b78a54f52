namespace Pembra;

/// <summary>The number over a unit that is hit or healed. It rises and fades; a critical one swells and trembles.</summary>
public class DamageLabel : BaseComponent
{
    const float LineHeight = 36;
    const int MostStacked = 3;

    static readonly Color Burn = Color.Bytes(255, 157, 52), Poison = new(0.69f, 0.36f, 1);
    static readonly Color Critical = Color.Bytes(230, 14, 14), Heal = Color.Bytes(109, 255, 64);
    static readonly List<DamageLabel> damages = [];

    public Text label = null!;
    /// <summary>The rim of a red number, which the usual dark one would swallow.</summary>
    public Color CriticalOutline = Color.White;

    Sequence? seq;
    CriticleType critical;

    /// <summary>The killing blow's number stays in view through cut-ins and slow motion.</summary>
    public bool IsDamageKilled { get; private set; }

    public override void Initialize()
    {
        FindRoom();
        seq = this.Sequence();
        if (critical == CriticleType.CRITICLE)
        {
            seq.Append(Node.TweenScale(new Vector3(1.2f, 1.2f, 1), 0.4f / Speed).Eased(Ease.OutBack));
            seq.Append(Node.ShakePosition(0.15f / Speed, new(5, 3, 0)).Looped(2, LoopKind.Yoyo));
        }
        else seq.Append(Node.TweenAnchoredY(40, 0.5f / Speed).Relative().Eased(Ease.Linear));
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
        (this.critical, IsDamageKilled) = (critical, isKilled);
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

    // It stays on the screen, which units at the field's edge don't, and starts above the numbers it would cover.
    void FindRoom()
    {
        float room = (Display.Size.X - label.PreferredWidth * 1.2f) / 2;
        if (room > 0) Node.AnchoredX = Math.Clamp(Node.AnchoredX, -room, room);
        for (int i = 0; i < MostStacked && damages.Exists(Covers); i++) Node.AnchoredY += LineHeight;
    }

    bool Covers(DamageLabel other)
    {
        var apart = Vector2.Abs(other.Node.AnchoredPosition - Node.AnchoredPosition);
        return other.seq != null && other.label.Color.A > 0.5f && apart.Y < LineHeight && apart.X < label.PreferredWidth;
    }

    void SetDamageFont(int value) => label.FontSize = value switch { < 100 => 38, < 1000 => 40, < 10000 => 42, < 100000 => 44, _ => 46 };
}
