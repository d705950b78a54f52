namespace Pembra;

/// <summary>A monster's large picture with its backdrop.</summary>
public class MonsterHDImage : MonsterImage
{
    public Image? background;
}
