/*
 * Picks a lit and a plain sprite for a page and shifts the bullet to suit its kind. A lock
 * outranks the kind: a locked ability and a locked side story get the same sprites.
 */
namespace Pembra;

/// <summary>The bullet of a monster's page; its shape tells what the page is about.</summary>
public class SkillAbilitySubToggle : ItemRender
{
    public Image ImageHL = null!, ImageBG = null!;
    /// <summary>
    /// The shift is relative, so repeating it on later data would push the bullet further each
    /// time; the first page alone decides it.
    /// </summary>
    bool posSet;

    public override void setData(object? d)
    {
        base.setData(d);
        if (d is not SkillSnapModel page) return;

        // The side stories stand a little apart.
        if (!posSet && page.SubSectionModel == null) Node.AnchoredX -= page.IsEquipAbility ? 10 : 15;
        posSet = true;

        (string lit, string plain) = page switch
        {
            { IsAbilitySkillLocked: true } or { SubSectionModel.IsLocked: true } =>
                ("Monster5_BigLock_Toggle_HL", "Monster5_BigLock_Toggle"),
            { SubSectionModel: not null } => ("Monster5_Sub_Toggle_HL", "Monster5_Sub_Toggle"),
            { IsEquipAbility: true } => ("Monster5_Equip_Ability_Toggle_HL", "Monster5_Equip_Ability_Toggle"),
            { IsAbility: true } => ("Monster5_Ability_Toggle_HL", "Monster5_Ability_Toggle"),
            _ => ("Monster5_Skill_Toggle_HL", "Monster5_Skill_Toggle"),
        };
        ImageHL.Sprite = SpritesCache.GetSpriteFrame(lit);
        ImageBG.Sprite = SpritesCache.GetSpriteFrame(plain);
    }
}
