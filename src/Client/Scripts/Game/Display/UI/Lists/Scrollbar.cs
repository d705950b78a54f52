namespace Pembra;

/// <summary>A handle that shows how far a view is scrolled and how much of the content it holds.</summary>
public class Scrollbar : Component
{
    const float ShortestHandle = 0.06f;     // of the bar, or a long list would have none to see

    public SceneObject Handle = null!;
    public bool Vertical = true;
    float position;

    public Action<float>? onValueChanged { get; set; }
    public float size { get; private set; } = 1;

    public float value
    {
        get => position;
        set
        {
            Show(value, size);
            onValueChanged?.Invoke(position);
        }
    }

    /// <summary>Follows the view without reporting back to it.</summary>
    public void Show(float value, float size)
    {
        position = Math.Clamp(value, 0, 1);
        this.size = Math.Clamp(size, ShortestHandle, 1);
        float from = position * (1 - this.size), to = from + this.size;
        Handle.AnchorMin = Vertical ? new(0, from) : new(from, 0);
        Handle.AnchorMax = Vertical ? new(1, to) : new(to, 1);
    }
}
