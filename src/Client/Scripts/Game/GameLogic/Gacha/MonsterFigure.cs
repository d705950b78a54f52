namespace Pembra;

/// <summary>A monster without card or backdrop, as large as its place allows.</summary>
public class MonsterFigure : AssetRawImage
{
    public void Show(MonsterConfig kind) => SetImageData(MonsterImage.GetResourcePath(MonsterCardType.DRAMA, kind.AssetID));
}
