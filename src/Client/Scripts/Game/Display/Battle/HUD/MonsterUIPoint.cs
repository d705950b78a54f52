namespace Pembra;

/// <summary>One dot of a skill's cost.</summary>
public class MonsterUIPoint : Component
{
    public Image pointImage = null!;

    public void SetVisible(bool visible)
    {
        Node.SetActive(visible);
        if (visible) pointImage.Color = Color.White;
    }
}
