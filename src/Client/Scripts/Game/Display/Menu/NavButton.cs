namespace Pembra;

/// <summary>One of the six buttons of the menu bar: it stands up while its scene is open, and is locked below a level.</summary>
public class NavButton : Button
{
    const float Raised = 10;

    public SceneObject Face = null!;
    public Image SelectedBG = null!, LockedBG = null!, Img = null!;

    public void Lock(bool locked)
    {
        Interactable = !locked;
        LockedBG.Node.SetActive(locked);
        Img.Node.SetActive(!locked);
    }

    public void Select(bool selected)
    {
        if (selected == SelectedBG.Node.ActiveSelf) return;
        SelectedBG.Node.SetActive(selected);
        Face.TweenAnchoredY(selected ? Raised : 0, 0.25f).Eased(Ease.OutBack);
        if (selected) Img.Node.TweenScale(1, 0.4f).From(1.35f).Eased(Ease.OutBack);
    }
}
