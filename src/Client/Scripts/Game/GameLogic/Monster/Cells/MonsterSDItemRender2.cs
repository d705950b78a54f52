/*
 * Fills one monster card, or an empty place when the data yields no Config, by switching parts
 * that the template already holds. setData starts each round: it clears the overlays left by the
 * previous monster and draws the card from Config and Model, which it reads after the base has
 * taken the data. SetRenderType, CheckMonster, SetDisableState, SetState and DoAction then lay
 * their marks on top, so they must be called after setData, which would wipe them.
 */
namespace Pembra;

/// <summary>A small card with a row of stars, whose overlays are all part of its template.</summary>
public class MonsterSDItemRender2 : MonsterRender, MonsterItemRenderInterface
{
    public MonsterImage CardImage = null!;
    public Text ValueTxt = null!;
    public Image ProType = null!, Border = null!, MonsterType = null!, MonsterTypeBG = null!, ExceedTypeBG = null!;
    public Image[] ExceedParts = [];
    public SceneObject Face = null!, ExceedGo = null!, RarityHolder = null!;
    public SceneObject TeamLeader = null!, TeamMember = null!, NewImg = null!, NoDataImage = null!;
    public SceneObject DisableMask = null!, DisabledImg = null!, SelectedImg = null!, SelectedMask = null!;
    public bool UseSpecialImage;

    /// <summary>
    /// Made on first use, so a card that has shown nothing but empty places has no star row.
    /// RarityHolder must be set by then.
    /// </summary>
    MonsterRarity Stars => field ??= SceneObjectHelper.CreateScaleToParentUI<MonsterRarity>("UI/Monster/MonsterSDRarity", RarityHolder)!;

    public override void setData(object? d)
    {
        base.setData(d);
        // These go off before the early return below, so a place that becomes empty drops its
        // marks too.
        ReadOnlySpan<SceneObject> marks = [TeamLeader, TeamMember, DisableMask, DisabledImg, SelectedImg, SelectedMask, NewImg];
        foreach (var mark in marks) mark.SetActive(false);
        NoDataImage.SetActive(Config == null);
        Face.SetActive(Config != null);
        if (Config is not { } kind) return;

        CardImage.SetIDData(UseSpecialImage ? kind.AssetID + "_spe" : kind.AssetID);
        Stars.rarity = kind.Rarity;
        Border.Sprite = kind.GetMonsterTypeFrameSprite();
        MonsterType.Sprite = kind.GetMonsterTypeSprite();
        MonsterTypeBG.Sprite = kind.GetMonsterTypeBGSprite();
        ExceedTypeBG.Sprite = kind.GetExceedBGSprite();
        ExceedTypeBG.Node.SetActive(HasAttribute(kind) && !UseSpecialImage);
        ProType.Sprite = kind.GetMonsterProSprite();
        ProType.Node.SetActive(!kind.IsMaga() && !UseSpecialImage);

        // A kind without a Model still gets its picture and stars, but no limit breaks.
        ExceedGo.SetActive(Model != null);
        if (Model != null) MonsterExceeds.Show(ExceedParts, Model.ExceedTime, kind.GetExceedSprite());
        if (UseSpecialImage) ValueTxt.Node.SetActive(false);
        else ShowLevel(ValueTxt);
    }

    public void SetRenderType(MonsterSDItemRenderType type)
    {
        TeamLeader.SetActive(type == MonsterSDItemRenderType.TeamLeaderType);
        // With a Model, the no-data image stays as setData left it.
        if (Model == null) NoDataImage.SetActive(IsTeamPlace(type));
    }

    public void CheckMonster(bool enabled, object? data = null) => SelectedImg.SetActive(enabled && Flag(data));

    public void SetDisableState(bool disabled, object? data = null)
    {
        // The mask follows disabled alone, while the image also needs a set flag in data.
        DisableMask.SetActive(disabled);
        DisabledImg.SetActive(disabled && Flag(data));
    }

    public void SetState(MonsterViewRenderType type)
    {
        if (type == MonsterViewRenderType.COLLECT_TYPE) ValueTxt.Node.SetActive(false);
        if (!IsUncollected(type)) return;

        NoDataImage.SetActive(true);
        Face.SetActive(false);
    }

    public void DoAction(MonsterItemRenderAction action, object? data = null)
    {
        if (action == MonsterItemRenderAction.ShowNewIcon) NewImg.SetActive(Flag(data));
        else if (action == MonsterItemRenderAction.ShowTeamMember) TeamMember.SetActive(Flag(data));
    }
}
