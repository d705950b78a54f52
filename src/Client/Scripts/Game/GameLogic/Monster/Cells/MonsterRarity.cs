namespace Pembra;

/// <summary>A row of up to five stars.</summary>
public class MonsterRarity : Component
{
    public Image[] Stars = [];
    public bool RightAlign;

    public int rarity
    {
        get;
        set
        {
            field = value;
            for (int i = 0; i < Stars.Length; i++) Stars[i].Node.SetActive(RightAlign ? i >= Stars.Length - value : i < value);
        }
    }
}
