namespace Pembra;

/// <summary>A view with tabs, none of which is chosen until somebody says which.</summary>
public class BaseToggleView : BaseView
{
    public Toggle[] ViewToggles = null!;
    public SceneObject[] StoryToggleImg = [];   // one for each tab, shown while it is off
    BaseView? currentView;

    public override void Init() => ViewToggles.OnChanged(OnTabChanged);

    /// <summary>Chooses a tab, and shows it anew when it was chosen already.</summary>
    public void Select(int idx) => ViewToggles[idx].Choose();

    public void OnTabChanged(int idx, bool toggled)
    {
        StoryToggleImg.ElementAtOrDefault(idx)?.SetActive(!toggled);
        if (toggled) OnSelectHandler(idx);
    }

    public virtual void OnSelectHandler(int idx) { }

    /// <summary>For tabs whose pages are views of their own: the new one takes the old one's place.</summary>
    protected void ShowPage(string template, SceneObject holder)
    {
        currentView?.Node.SetActive(false);
        currentView?.Remove();
        currentView = SceneObjectHelper.CreateStretchUI<BaseView>(template, holder);
    }
}
