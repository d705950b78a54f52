namespace Pembra;

/// <summary>A summoned card in the light of its rarity, with its name.</summary>
public class GachaResultItemRender : MonsterRender
{
    public MonsterSDItemRender3 Card = null!;
    public Text NameTxt = null!;
    public SceneObject NewImg = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        if (Model is not { } monster) return;
        Card.setData(monster.Config);
        NameTxt.text = monster.Config.NameStr;
        NewImg.SetActive(monster.IsNewGacha && !monster.IsMaga());
        ForRarity.Show(Node, monster.Rarity);
    }
}
