/*
 * Shows a monster with its picture, name, attack and HP, and below them either its skills or a
 * short description. GachaCardItemRender.setData picks between the two and hands the fighting
 * monsters to SkillSnapModel, while GachaCardSkillItemRender draws a single SkillSnapModel. The
 * backgrounds are public so that GachaPoster can slide them.
 */
namespace Pembra;

/// <summary>A monster on offer: its card, name and numbers, and a page for its skill and each ability.</summary>
public class GachaCardItemRender : ItemRender
{
    public SceneObject HDCardHolder = null!, MonsterDescArea = null!, SkillArea = null!, AtkArea = null!;
    public Text NameTxt = null!, AtkTxt = null!, HpTxt = null!, DescTxt = null!, ShortTxt = null!;
    public Image NameBG = null!, AtkHpBG = null!, SkillBG = null!;
    public SnapScroll SkillSnap = null!;
    /// <summary>
    /// While false, a click on the pages does nothing. The owner sets it.
    /// </summary>
    public bool CanDoClickShowNext;

    /// <summary>
    /// Created on first use, then kept, so later monsters reuse the same picture object.
    /// </summary>
    public MonsterSDItemRender3 itemRender =>
        field ??= SceneObjectHelper.CreateScaleToParentUI<MonsterSDItemRender3>("UI/Monster/MonsterSDItemRender3", HDCardHolder)!;

    protected override void Created()
    {
        base.Created();
        SetHightlightScaleFactor(1);
        SkillSnap.OnSnapScrollClicked = doChangeSkill;
    }

    public override void setData(object? d)
    {
        base.setData(d);
        var monster = (MonsterModel)d!;
        itemRender.setData(monster.Config);
        NameTxt.text = monster.Config.NameStr;
        AtkTxt.text = Numbers.Amount((int)monster.SimAttack);
        HpTxt.text = Numbers.Amount((int)monster.SimHP);

        // Decides the layout: a saver type or a monster with a skill gets the skill and attack
        // areas, the others get the description in their place.
        bool fights = monster.IsSaverType || monster.HasSkill();
        SkillArea.SetActive(fights);
        AtkArea.SetActive(fights);
        MonsterDescArea.SetActive(!fights);
        if (fights) SkillSnapModel.RenderSkillSnap(SkillSnap, monster);
        else Describe(monster.Config);
    }

    public void HideAllBGs() => NameBG.Alpha = AtkHpBG.Alpha = SkillBG.Alpha = 0;

    public void doChangeSkill()
    {
        if (CanDoClickShowNext) SkillSnap.MoveToNextScreen();
    }

    void Describe(MonsterConfig kind)
    {
        // Keeps the text before the first break: "A<br/>B" gives "A", and a text without a break
        // stays whole.
        DescTxt.text = kind.DescStr.Split("<br/>")[0];
        // The exceed check comes first, so such a card gets its rarity text even if IsProNone
        // holds for it too.
        if (kind.IsExceedCard()) ShortTxt.text = VLoc.T2("dialog", "exceedcard_short_desc_label2", "rarity", kind.Rarity);
        else ShortTxt.text = VLoc.T("dialog", kind.IsProNone() ? "soulstone_short_desc_label" : "maga_short_desc_label");
    }
}

/// <summary>One page of that card.</summary>
public class GachaCardSkillItemRender : ItemRender
{
    public Text NameTxt = null!, DescTxt = null!;
    public Image SkillImg = null!, AbilityImg = null!;

    public SkillSnapModel model { get; private set; } = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        model = (SkillSnapModel)d!;
        // An ability carries the level from AbilityOpenData, a skill is marked as MAX. The two
        // icons below follow the same switch.
        NameTxt.text = model.IsAbility ? $"{model.SnapName} (@Lv{model.AbilityOpenData})" : $"{model.SnapName} (MAX)";
        DescTxt.text = model.SnapDesc;
        SkillImg.Node.SetActive(!model.IsAbility);
        AbilityImg.Node.SetActive(model.IsAbility);
    }
}
