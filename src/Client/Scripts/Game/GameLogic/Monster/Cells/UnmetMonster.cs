namespace Pembra;

/// <summary>All that the album gives away of a monster not yet collected: its outline, its stars, and the light of its attribute.</summary>
public class UnmetMonster : Component
{
    public MonsterImage Outline = null!;
    public Image Light = null!, StarsImg = null!;
    public Color[] Tones = [];

    public void Show(MonsterModel monster, Sprite? stars)
    {
        Outline.SetIDData(monster.Config.AssetID);
        Light.Color = Tones[(int)monster.Attribute - 1];
        StarsImg.Sprite = stars;
    }
}
