namespace Pembra;

/// <summary>What every row of a ranking has: the place, the name, and a card that marks the player's own.</summary>
public abstract class RankItemRender : ItemRender
{
    public RankBadge RankArea = null!;
    public Text NameTxt = null!;
    public SceneObject OwnCard = null!;

    /// <summary>The row is the player's, or their guild's.</summary>
    public bool IsOwn { get; private set; }

    /// <param name="rank">From 0; below that there is no place.</param>
    protected void ShowPlace(long rank, string? name, bool isOwn)
    {
        IsOwn = isOwn;
        RankArea.Show(rank);
        NameTxt.text = name ?? "";
        OwnCard.SetActive(isOwn);
    }

    protected static string DamageText(long damage) => VLoc.T2("dialog", "worldboss_damage_info", "num", Numbers.Amount(damage));
}
