namespace Pembra;

/// <summary>Turns its object clockwise in ticks, ten a second.</summary>
public class SpinnerRotate : Component
{
    public int Segments = 12;
    int rotation;
    double nextFrame;

    int interval => 360 / Segments;

    protected override void Frame()
    {
        if (Segments == 0 || Clock.RealTime < nextFrame) return;
        nextFrame = Clock.RealTime + 0.1;
        rotation = (rotation + 1) % Segments;
        Node.Turn = -interval * rotation;
    }
}
