namespace Pembra;

/// <summary>Shows one tile of the picture beside it, counted row by row.</summary>
public class MeshAtlasSetting : Component
{
    /// <summary>Columns and rows.</summary>
    public Vector2 tileSize = Vector2.One;
    public int index;

    Sprite? sheet;

    protected virtual PictureRenderer? Picture => Node.Get<PictureRenderer>();

    protected override void Started() => SetMeshUV();

    public static Sprite Tile(Sprite sheet, Vector2 tiles, int index)
    {
        var size = sheet.Frame.Size / tiles;
        var (row, column) = Math.DivRem(index, (int)tiles.X);
        return new(sheet.Name, sheet.Texture, new(sheet.Frame.Min + size * new Vector2(column, row), size));
    }

    public void SetMeshUV()
    {
        sheet ??= Picture?.Sprite;
        if (sheet != null) Picture!.Sprite = Tile(sheet, tileSize, index);
    }
}

/// <summary>The same for the particles of an emitter.</summary>
public class ParticleMeshAtlasSetting : MeshAtlasSetting
{
    protected override PictureRenderer? Picture => Node.Get<ParticleEmitter>();
}
