namespace Pembra;

/// <summary>A small picture with stars, scaled to whatever cell it is put in.</summary>
public class MonsterSDItemRender : MonsterRender
{
    static readonly Vector2 DesignSize = new(160, 256);

    public MonsterImage CardImage = null!;
    public SceneObject RarityHolder = null!, TeamLeader = null!, NoDataImage = null!, NotAcquiredImage = null!;

    MonsterRarity Stars => field ??= SceneObjectHelper.CreateStretchUI<MonsterRarity>("UI/Monster/MonsterRarity", RarityHolder)!;

    protected override void Started() => CardImage.SetScale(Math.Min(Node.Width / DesignSize.X, Node.Height / DesignSize.Y));

    public override void setData(object? d)
    {
        NotAcquiredImage.SetActive(false);
        TeamLeader.SetActive(false);
        if (IsShownAlready(d)) return;

        base.setData(d);
        NoDataImage.SetActive(Config == null);
        CardImage.Node.SetActive(Config != null);
        RarityHolder.SetActive(Config != null);
        if (Config == null) return;

        Stars.rarity = Config.Rarity;
        CardImage.SetIDData(Config.AssetID);
    }

    public void SetRenderType(MonsterSDItemRenderType type)
    {
        TeamLeader.SetActive(type == MonsterSDItemRenderType.TeamLeaderType);
        if (Model == null) NoDataImage.SetActive(IsTeamPlace(type));
        ShowNotAcquiredImage(type == MonsterSDItemRenderType.SealstoneRewardType);
    }

    public void ShowNotAcquiredImage(bool show) => NotAcquiredImage.SetActive(show);
}
