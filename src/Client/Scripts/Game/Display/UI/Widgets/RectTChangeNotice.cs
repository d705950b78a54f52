namespace Pembra;

/// <summary>Tells when its rectangle has another size.</summary>
public class RectTChangeNotice : Component
{
    public event Action? RectTDimensionsChanged;

    protected override void Resized() => RectTDimensionsChanged?.Invoke();
}
