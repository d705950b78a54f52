namespace Pembra;

/// <summary>Fills the image beside it with a picture of the current event's bundle.</summary>
public class EventPicture : Component
{
    public string Picture = "";

    protected override void Started() => EventAssetsHelper.SetEventUI(Node.Get<AssetRawImage>()!, Picture);
}
