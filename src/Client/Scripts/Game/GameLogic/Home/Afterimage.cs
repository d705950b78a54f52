namespace Pembra;

/// <summary>Lies behind a portrait and shows its last picture while it fades, so that a guide who changes her face never vanishes.</summary>
public class Afterimage : BaseComponent
{
    public Image Portrait = null!, Copy = null!;

    public override void OnUpdate()
    {
        float shown = Portrait.Alpha;
        if (shown >= 1)
        {
            Copy.Sprite = Portrait.Sprite;
            Copy.Node.Size = Portrait.Node.Size;
        }
        Copy.Node.SetActive(shown < 1 && Copy.Sprite != null);
        Copy.Alpha = 1 - shown * shown * shown;
    }
}
