/*
 * Both pointer handlers go through Switch, which swaps the sprite on the object's own image and
 * then tells the listeners the new state.
 */
namespace Pembra;

public delegate void ToggleEvent(bool on);

/// <summary>A button that is on exactly while it is held.</summary>
public class InstantUpButton : Component, IPressHandler
{
    public Sprite ButtonOn = null!;
    public Sprite ButtonOff = null!;
    Image? buttonImage;

    public event ToggleEvent? onValueChanged;

    protected override void Started() => buttonImage = Node.Get<Image>();

    public void PointerDown(PointerEvent pointer) => Switch(true);

    public void PointerUp(PointerEvent pointer) => Switch(false);

    void Switch(bool on)
    {
        // The image is looked up in Started; without one the sprite step is skipped, yet listeners
        // are still told.
        buttonImage?.Sprite = on ? ButtonOn : ButtonOff;
        onValueChanged?.Invoke(on);
    }
}
