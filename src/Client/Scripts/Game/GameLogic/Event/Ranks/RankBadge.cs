namespace Pembra;

/// <summary>A place in any ranking: a medal for the first three, a number for the others. Needs the atlas "Event".</summary>
public class RankBadge : Component
{
    const int Medals = 3;

    public Image RankImg = null!;
    public Text RankTxt = null!;

    /// <param name="rank">From 0; below that the player has no place.</param>
    public void Show(long rank)
    {
        bool hasMedal = rank is >= 0 and < Medals;
        RankImg.Sprite = SpritesCache.GetSpriteFrame(hasMedal ? $"Event_Rank_{rank + 1}" : "Event_Rank");
        RankTxt.Node.SetActive(!hasMedal);
        RankTxt.text = EventStateModel.PlaceText(rank);
    }
}
