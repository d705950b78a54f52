namespace Pembra;

/// <summary>A view with tabs, none of which is chosen until somebody says which.</summary>
public class BaseToggleView : BaseView
{
    public Toggle[] ViewToggles = null!;
    public SceneObject[] StoryToggleImg = [];   // one for each tab, shown while it is off

    public override void Init()
    {
        foreach (var (idx, toggle) in ViewToggles.Index()) toggle.Changed += toggled => OnTabChanged(idx, toggled);
    }

    /// <summary>Chooses a tab, and shows it anew when it was chosen already.</summary>
    public void Select(int idx)
    {
        if (ViewToggles[idx].IsOn) OnTabChanged(idx, true);
        else ViewToggles[idx].IsOn = true;
    }

    public void OnTabChanged(int idx, bool toggled)
    {
        StoryToggleImg.ElementAtOrDefault(idx)?.SetActive(!toggled);
        if (toggled) OnSelectHandler(idx);
    }

    public virtual void OnSelectHandler(int idx) { }
}
