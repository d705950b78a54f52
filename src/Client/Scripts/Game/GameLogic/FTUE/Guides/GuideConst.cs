/*
 * Holds the names that join the tutorial's guide records to live screens. GuideStepData splits a
 * record's GuideKey at the underscore, so "team.member_select" asks for the screen "team.member"
 * and its target "select". The values therefore use dots and no underscores, and a screen key that
 * differs from the record's leaves the guide waiting.
 */
namespace Pembra;

/// <summary>The keys by which the tutorial finds a screen (M) and what to touch on it (T).</summary>
public static class GuideConst
{
    public const string M_TEAM_MEMBER = "team.member", M_TEAM_MEMBER_SECOND = "team.member.second", T_TEAM_SELECT = "select";
    /// <summary>
    /// Touch keys may repeat, as "select" does, since each is looked up only among its own screen's
    /// targets.
    /// </summary>
    public const string M_MONSTER_VIEW = "team.monster.view", M_MONSTER_VIEW_SECOND = "team.monster.view.second", T_MONSTER_SELECT = "select";
    public const string M_ENHANCE_MONSTER = "enhance.monster", T_ENHANCE_MONSTER_SELECT = "select";
    public const string M_ENHANCE_MONSTER_VIEW = "enhance.monster.view", T_MONSTER_VIEW_SELECT = "select";
    public const string M_ENHANCE_MATERIAL = "enhance.material", T_ENHANCE_MATERIAL_SELECT = "select";
    public const string M_ENHANCE_MATERIAL_VIEW = "enhance.material.view", T_MATERIAL_VIEW_SELECT = "select", T_MATERIAL_VIEW_CONFIRM = "confirm";
    public const string M_ENHANCE = "enhance", T_ENHANCE_CLICK = "click";
    public const string M_GACHA_FREE = "gacha.free", T_GACHA_FREE_ONE = "freeone", M_GACHA_RARE = "gacha.rare", T_GACHA_RARE_ONE = "rareone";
    public const string M_GACHA_FREE_CONFIRM = "gacha.free.confirm", T_GACHA_CONFIRM = "confirm";
    public const string M_GACHA_FREE_DETAIL = "gacha.free.detail", M_GACHA_RARE_DETAIL = "gacha.rare.detail";
    public const string M_BATTLE_WAVE1_SKILL1 = "wave1skill1", M_BATTLE_WAVE1_SKILL2 = "wave1skill2", T_BATTLE_WAVE_SKILL_SELECT = "select";
    public const string M_BATTLE_WAVE1_TIP = "wave1tip";
}
