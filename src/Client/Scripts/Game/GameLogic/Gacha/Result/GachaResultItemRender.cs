namespace Pembra;

/// <summary>A summoned card in the light of its rarity, with its name.</summary>
public class GachaResultItemRender : MonsterRender
{
    const float NameWidth = 108, WideningStep = 3;

    public MonsterSDItemRender3 Card = null!;
    public Text NameTxt = null!;
    public SceneObject NewImg = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        if (Model is not { } monster) return;
        Card.setData(monster.Config);
        ShowName(monster.Config.NameStr);
        NewImg.SetActive(monster.IsNewGacha && !monster.IsMaga());
        ForRarity.Show(Node, monster.Rarity);
    }

    /// <summary>A word too long for the line gets narrower letters instead of a break in its middle.</summary>
    void ShowName(string name)
    {
        NameTxt.text = name;
        NameTxt.Node.Width = NameWidth;
        while (NameTxt.Shown.SplitsWord) NameTxt.Node.Width += WideningStep;
        NameTxt.Node.LocalScale = new(NameWidth / NameTxt.Node.Width, 1, 1);
    }
}
