/*
 * Shows a star count by switching images on from the left, for an instance or any given array.
 */
namespace Pembra;

/// <summary>The stars won in a battle.</summary>
public class BattleWinStars : Component
{
    public Image[] Stars = [];

    int winStars;

    public int WinStars
    {
        get => winStars;
        set
        {
            winStars = value;
            Show(Stars, value);
        }
    }

    public static void Show(Image[] stars, int count)
    {
        // Zero or a negative count hides them all.
        foreach (var (index, star) in stars.Index()) star.Node.SetActive(index < count);
    }
}
