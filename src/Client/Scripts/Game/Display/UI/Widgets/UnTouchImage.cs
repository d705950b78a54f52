namespace Pembra;

/// <summary>An image that lets touches through to what lies below it.</summary>
public class UnTouchImage : Image
{
    public UnTouchImage() => TakesHits = false;
}
