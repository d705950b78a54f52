namespace Pembra;

/// <summary>Marks a part of an effect that shows only for monsters with so many stars.</summary>
public class ForRarity : Component
{
    public int From = 1, To = 5;

    public static void Show(SceneObject effect, int rarity)
    {
        foreach (var part in effect.GetAllInChildren<ForRarity>(hiddenToo: true))
            part.Node.SetActive(part.From <= rarity && rarity <= part.To);
    }
}
