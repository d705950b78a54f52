namespace Stage.Screen;

/// <summary>How a space is seen: the scene through the camera, or the canvas from straight ahead.</summary>
/// <param name="ToCanvas">Carries the space to canvas units from the middle of the screen, y up, z into the screen.</param>
/// <param name="Size">The screen in canvas units.</param>
public readonly record struct View(Matrix4x4 ToCanvas, Vector2 Size)
{
    /// <summary>Canvas units to one unit of the space.</summary>
    public float Scale => new Vector3(ToCanvas.M11, ToCanvas.M12, ToCanvas.M13).Length();

    /// <summary>Carries the space to the batch's surface, whose y runs down from the top left corner.</summary>
    public Matrix4x4 ToSurface => ToCanvas * Matrix4x4.CreateScale(1, -1, 1) * Matrix4x4.CreateTranslation(new(Size / 2, 0));
}
