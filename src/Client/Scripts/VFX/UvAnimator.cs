namespace Pembra;

/// <summary>Runs through the tiles of the picture beside it. It follows real time, so after a pause it jumps ahead.</summary>
public class UvAnimator : BaseComponent
{
    public int tileX = 24, tileY = 1;
    public float fps = 10;

    PictureRenderer? picture;
    Sprite[] tiles = [];

    public override void Initialize()
    {
        picture = Node.Get<PictureRenderer>();
        if (picture?.Sprite is { } sheet)
            tiles = [.. Enumerable.Range(0, tileX * tileY).Select(index => MeshAtlasSetting.Tile(sheet, new(tileX, tileY), index))];
    }

    public override void OnUpdate()
    {
        if (tiles.Length > 0) picture!.Sprite = tiles[(int)(Clock.Time * fps) % tiles.Length];
    }
}
