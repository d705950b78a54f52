namespace Pembra;

/// <summary>The first of three bare screens on which a scene's stack can be tried out.</summary>
public class GachaTestScreen : SceneScreen
{
    public Button freeBtn = null!, cashBtn = null!;
    public Image hdImage = null!;

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        ShowTitleBar(true);
        SetTitle("Gacha Gacha Gacha");
    }
}

public class GachaDetailTestScreen : SceneScreen
{
    public Button gachaBtn = null!;
    public Text labelField = null!;

    public override void Init() => gachaBtn.Click += Pop;
}

public class GachaResultTestScreen : SceneScreen
{
    public Button backBtn = null!;

    public override void Init() => backBtn.Click += Pop;
}
