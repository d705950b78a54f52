namespace Pembra;

/// <summary>Plays a sound when a press on its object ends, and passes on the clicks of the button there.</summary>
public class ButtonSound : Component, IPressHandler
{
    [Names("sound")] public string SoundEventId = "";
    Action? callback;

    protected override void Created() => Node.Get<Button>()?.Click += onClick;

    public void SetCallback(Action? callback) => this.callback = callback;

    public bool CanClick(PointerEvent pointer) => IsLive;

    public void PointerDown(PointerEvent pointer) { }

    public void PointerUp(PointerEvent pointer)
    {
        if (CanClick(pointer) && SoundEventId != "") MusicManager.PlayUISound(SoundEventId);
    }

    void onClick() => callback?.Invoke();
}
