namespace Pembra;

/// <summary>The long scenery behind the units: each wave is fought on its next stretch, and it darkens around a skill.</summary>
public class BattleBGAnimationController : Component
{
    /// <summary>How far left of its place the camera starts a wave.</summary>
    public const float MoveInDelta = 1;

    const string DefaultScene = "1";
    const float DuskSeconds = 1.2f;
    const int HighestLayer = -90; // the order of the near layer; shades and motes lie above

    public SpriteRenderer[] colorMasks = [];

    SceneObject? battleScene;
    List<SpriteRenderer> layers = [];
    Color shownLight = Color.White;
    Tween? dusk;
    float sceneLeft, sceneRight, sceneMix;

    /// <summary>The colour in which the scenery lies; it changes slowly.</summary>
    public Color Light
    {
        set
        {
            var from = shownLight;
            dusk?.Kill();
            dusk = Tween.Between(this, 0, 1, DuskSeconds, share => Shine(Color.Lerp(from, value, share)));
        }
    }

    /// <summary>The world units that so many canvas units span.</summary>
    public static float WorldWidth(float canvasWidth) => 2 * Camera.Main.HalfHeight * canvasWidth / Display.Size.Y;

    public void SetBackGround(string? bgi)
    {
        string id = string.IsNullOrEmpty(bgi) ? DefaultScene : bgi;
        TemplateLoader.Create($"BattleScenes/S{id}", null, template =>
        {
            if (template != null) Show(template);
            else if (id != DefaultScene) SetBackGround(DefaultScene);
            else Log.Error("The default battle scenery is missing; the battle goes on without one");
        }).Node.SetParent(Node);
    }

    public void SetBattleBGColor(float alpha)
    {
        foreach (var mask in colorMasks) mask.Color = Shade.Ink with { A = alpha };
    }

    /// <param name="wave">Counted from 1.</param>
    public void WaveUpdate(int total, int wave)
    {
        float start = sceneLeft - MoveInDelta;
        float step = total >= 4 ? (sceneRight - start) / (total - 1) : (sceneRight - start) / 2 + sceneMix;
        float x = start + step * (wave - 1);
        battleScene?.LocalPosition = new(x, 0, 0);
        NotificationCenter.RaiseBattleRoadSwitch(wave, x);
    }

    void Show(Template template)
    {
        float design = WorldWidth(Globals.Width);
        float fitted = WorldWidth(Globals.FixedWidth);
        sceneLeft = design - (fitted - design) / 2;
        sceneRight = -sceneLeft;
        sceneMix = fitted / 5;
        battleScene?.Destroy();
        battleScene = template.Instantiate(Node);
        battleScene.LocalPosition = new(sceneLeft, 0, 0);
        layers = battleScene.GetAllInChildren<SpriteRenderer>().FindAll(layer => layer.Order <= HighestLayer);
        Shine(shownLight);
    }

    void Shine(Color light)
    {
        shownLight = light;
        foreach (var layer in layers) layer.Color = light;
    }
}
