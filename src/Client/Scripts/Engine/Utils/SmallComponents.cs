namespace Pembra;

/// <summary>Limits the frame rate, at its start and whenever someone asks for another.</summary>
public class TargetFrameComponent : Component
{
    public int targetFrameRate = 30;

    protected override void Created() => NotificationCenter.ChangeGameFrameRate += Change;
    protected override void Started() => Change(targetFrameRate);
    protected override void Destroyed() => NotificationCenter.ChangeGameFrameRate -= Change;

    void Change(int frameRate) => World.TargetFrameRate = frameRate;
}

/// <summary>Turns its object clockwise.</summary>
public class RotateImage : Component
{
    public float speed = 1; // degrees in a thirtieth of a second

    protected override void Frame() => Node.Turn -= speed * Clock.Thirtieths;
}

public class DestoryWhenStart : Component
{
    protected override void Started() => Node.Destroy();
}

/// <summary>Holds a text and a picture, so that they are loaded with its template.</summary>
public class SpriteL : Component
{
    public TextAsset? text;
    public Texture? imag;
}

public class ExceptionLogger : Component;
