/*
 * Fills the presentation of one monster. Show creates the view under the given parent, writes the
 * texts and lets Present set aura, marks and stars and add the card. The view does not remove
 * itself, so the instance is returned to the caller.
 */
namespace Pembra;

/// <summary>Greets a monster that joins the player: its card turns over, as large as the screen, and its stars are counted out.</summary>
public class MonsterReveal : Component
{
    const int LeastRarityForConfetti = 4;

    public Image Aura = null!;
    public Color[] AuraColors = [];     // by attribute
    public SceneObject CardHolder = null!, NewMark = null!, Confetti = null!;
    public SceneObject[] Stars = [];
    public Text NameTxt = null!, LineTxt = null!;

    public static MonsterReveal Show(SceneObject parent, MonsterModel monster, string name, string line)
    {
        var reveal = SceneObjectHelper.CreateUI<MonsterReveal>("UI/Dialogs/MonsterReveal", parent)!;
        reveal.NameTxt.text = name;
        reveal.LineTxt.text = line;
        reveal.Present(monster);
        return reveal;
    }

    void Present(MonsterModel monster)
    {
        // Attributes count from 1 and colours from 0: attribute 1 takes AuraColors[0], so the
        // array must reach up to the highest attribute.
        Aura.Color = AuraColors[(int)monster.Attribute - 1];
        NewMark.SetActive(monster.IsNewGacha);
        Confetti.SetActive(monster.Rarity >= LeastRarityForConfetti);
        foreach (var (index, star) in Stars.Index()) star.SetActive(index < monster.Rarity);

        var card = SceneObjectHelper.CreateScaleToParentUI<MonsterHDItemRender>("UI/Monster/MonsterHDItemRender", CardHolder)!;
        card.setData(monster);
        // Stars shows the rarity already, so the card's own display of it is switched off.
        card.RarityHolder.SetActive(false);
    }

    void Turned() => MusicManager.PlayUISound("SE_UI_merge_4_suc2");
}
