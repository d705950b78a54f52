namespace Pembra;

/// <summary>A screen with a row of tabs; the first is chosen at its creation.</summary>
public class SceneTabScreen : SceneScreen
{
    public Toggle[] ViewToggles = [];
    public SceneObject[] viewToggleImg = [];    // one for each tab, shown while it is off

    public int currentIndex { get; protected set; } = -1;

    public override void Init()
    {
        PlayBGM();
        if (ViewToggles.Length == 0) return;

        ViewToggles.OnChanged(OnTabChanged);
        ViewToggles[0].IsOn = true;
        OnTabChanged(0, true);
    }

    public void OnTabChanged(int idx, bool toggled)
    {
        if (idx < viewToggleImg.Length) viewToggleImg[idx].SetActive(!toggled);
        if (!toggled || idx == currentIndex) return;

        currentIndex = idx;
        OnSelectHandler(idx);
    }

    public virtual void OnSelectHandler(int idx) { }
}
