namespace Pembra;

/// <summary>Keeps its object gently in motion around where the template put it: floating, rocking, breathing.</summary>
public class Sway : Component
{
    /// <summary>To each side: in canvas units, in degrees, and as a share of its size.</summary>
    public Vector2 move, swell;
    public float angle;
    public float period = 3;

    /// <summary>Where in the period it begins, from 0 to 1.</summary>
    public float phase;

    Vector2 restPosition;
    Vector3 restScale;
    float restTurn;

    protected override void Started()
    {
        restPosition = Node.AnchoredPosition;
        restScale = Node.LocalScale;
        restTurn = Node.Turn;
    }

    protected override void Frame()
    {
        phase = (phase + Clock.FrameTime / period) % 1;
        var (sin, cos) = MathF.SinCos(phase * MathF.Tau);
        if (move != default) Node.AnchoredPosition = restPosition + move * sin;
        if (swell != default) Node.LocalScale = restScale * new Vector3(Vector2.One + swell * sin, 1);
        if (angle != 0) Node.Turn = restTurn + angle * cos;
    }
}
