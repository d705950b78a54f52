namespace Pembra;

/// <summary>A speech bubble that describes a lent ability until the next tap.</summary>
public class MonsterEquipAbilityTipsRender : BaseView
{
    const float Margin = 16, PopSeconds = 0.18f;

    public Button LockBtn = null!;
    public Text Tips = null!;
    public SceneObject Spot = null!, Bubble = null!, Tail = null!;
    public Color InactiveColor = Color.White;

    public static void CreateTips(Vector3 position, AbilityModel ability)
    {
        var tip = SceneObjectHelper.CreateStretchUI<MonsterEquipAbilityTipsRender>(
            "UI/Monster/MonsterEquipAbilityTipsRender", SceneManager.Instance.tipsLayer)!;
        tip.Tips.text = ability.GetAbilityDesc();
        if (!ability.IsActive) tip.Tips.Color = tip.InactiveColor;
        tip.PointAt(position);
    }

    public override void Init() => LockBtn.Click += Remove;

    // The bubble stays on the screen and its tail on the icon.
    void PointAt(Vector3 position)
    {
        float reach = (Globals.SimWidth - Bubble.Width) / 2 - Margin;
        Spot.Position = position;
        Bubble.AnchoredX = Math.Clamp(position.X, -reach, reach) - position.X;
        Tail.AnchoredX = -Bubble.AnchoredX;
        Spot.TweenScale(1, PopSeconds).From(0.5f).Eased(Ease.OutBack);
    }
}
