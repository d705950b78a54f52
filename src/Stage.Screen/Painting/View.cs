namespace Stage.Screen;

/// <summary>How a space is seen: the scene through the camera, or the canvas from straight ahead.</summary>
/// <param name="ToCanvas">Carries the space to canvas units from the middle of the screen, y up, z into the screen.</param>
/// <param name="Size">The screen in canvas units.</param>
public readonly record struct View(Matrix4x4 ToCanvas, Vector2 Size)
{
    const float Depth = 8192;

    /// <summary>Canvas units to one unit of the space.</summary>
    public float Scale => new Vector3(ToCanvas.M11, ToCanvas.M12, ToCanvas.M13).Length();

    /// <summary>Carries the space to the graphics card's cube from -1 to 1, y up.</summary>
    public Matrix4x4 ToClip => ToCanvas * Matrix4x4.CreateScale(2 / Size.X, 2 / Size.Y, 1 / Depth);

    /// <summary>Carries the space to the batch's surface, whose y runs down from the top left corner.</summary>
    public Matrix4x4 ToSurface => ToCanvas * Matrix4x4.CreateScale(1, -1, 1) * Matrix4x4.CreateTranslation(new(Size / 2, 0));
}
