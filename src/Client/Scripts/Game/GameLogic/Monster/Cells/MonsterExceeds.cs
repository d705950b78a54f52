namespace Pembra;

/// <summary>One small jewel for each time a monster has exceeded.</summary>
public class MonsterExceeds : Component
{
    public Image[] ExceedsImg = [];

    public void setData(int count, MonsterConfig config) => Show(ExceedsImg, count, config.GetExceedSpriteSmall());

    public static void Show(Image[] marks, int count, Sprite? jewel)
    {
        for (int i = 0; i < marks.Length; i++)
        {
            marks[i].Sprite = jewel;
            marks[i].Node.SetActive(i < count);
        }
    }
}
