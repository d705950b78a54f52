/*
 * Draws the small monster card and creates its covers and badges on demand, keeping each in a
 * field for reuse. setData fills the card from Config and Model or shows the empty place; the
 * other public methods then add state through two helpers. ShowCover lays an image directly over a
 * given part, while ShowBadge puts a template instance under the card's own node. Given a Config,
 * setData hides the no-data image and the unmet badge, but leaves the other covers and badges to
 * the methods that show them.
 */
namespace Pembra;

/// <summary>The small card, on which a monster appears in nearly every list. Its overlays are made when first needed.</summary>
public class MonsterSDItemRender3 : MonsterRender, MonsterItemRenderInterface
{
    static readonly string[] StarRows = ["Monster4_Star1", "Monster4_Star2", "Monster4_Star3", "Monster4_Star4", "Monster4_Star5"];

    public MonsterImage CardImage = null!;
    public Text ValueTxt = null!;
    public Image ProType = null!;
    public Image MonsterExceedTypeBG = null!;
    public Image MonsterTypeImg = null!;
    public MonsterExceeds MonsterExceeds = null!;
    public Image RarityImg = null!;
    public SceneObject Face = null!;    // all that an empty place hides
    public string NoDataSprite = "Share3_SD_NoData";
    public bool UseSpecialImage;
    public bool SubTeamMode;

    SceneObject? captain, teamMember, subTeamMember, slotMember, unmet;
    Image? noDataImage, SelectedImage, disabledImage;

    /// <summary>
    /// Reading this creates the image if it isn't there yet, which ShowNoData(false) avoids.
    /// </summary>
    public Image NoDataImage => noDataImage ??= Cover(NoDataSprite, Face);

    public override void setData(object? d)
    {
        base.setData(d);
        ShowNoData(Config == null);
        unmet?.SetActive(false);
        Face.SetActive(Config != null);
        if (Config is not { } kind) return;

        // In this mode a card with a Model swaps its exceed background, exceeds and ProType for
        // the plain MonsterTypeImg.
        bool isBack = SubTeamMode && Model != null;
        CardImage.SetIDData(UseSpecialImage ? kind.AssetID + "_spe" : kind.AssetID);
        // Rarity counts from 1 and the array from 0: rarity 3 picks index 2, Monster4_Star3. The
        // clamp turns 0 into the first entry and anything above 5 into the last.
        RarityImg.Sprite = SpritesCache.GetSpriteFrame(StarRows[Math.Clamp(kind.Rarity, 1, StarRows.Length) - 1]);
        MonsterExceedTypeBG.Sprite = kind.GetMonsterTypeExceedSprite();
        MonsterExceedTypeBG.Node.SetActive(HasAttribute(kind) && !isBack);
        MonsterTypeImg.Sprite = kind.GetMonsterTypeSprite();
        MonsterTypeImg.Node.SetActive(isBack);
        ProType.Sprite = kind.GetMonsterProSprite();
        ProType.Node.SetActive(!kind.IsMaga() && !isBack && !UseSpecialImage);

        MonsterExceeds.Node.SetActive(Model != null && !isBack);
        if (Model != null) MonsterExceeds.setData(Model.ExceedTime, kind);
        if (UseSpecialImage) ValueTxt.Node.SetActive(false);
        else ShowLevel(ValueTxt);
    }

    public void SetRenderType(MonsterSDItemRenderType type)
    {
        if (Model == null) ShowNoData(IsTeamPlace(type));
    }

    /// <summary>
    /// The selection lies just over the type background, not over the whole face.
    /// </summary>
    public void CheckMonster(bool enabled, object? data = null) =>
        ShowCover(ref SelectedImage, "MonsterSelected", enabled && Flag(data), MonsterExceedTypeBG.Node);

    /// <summary>
    /// The flag in data has no effect here: the cover follows disabled alone.
    /// </summary>
    public void SetDisableState(bool disabled, object? data = null) => ShowCover(ref disabledImage, "MonsterDisabled", disabled, Face);

    public void SetState(MonsterViewRenderType type)
    {
        if (!IsUncollected(type)) return;

        ShowNoData(true);
        Face.SetActive(false); // the no-data image is see-through
        ShowBadge(ref unmet, "UI/Monster/UnmetMonster", true);
        // Hands on the star sprite that setData picked, so SetState must follow setData. ShowBadge
        // has just filled unmet; Model must be there.
        unmet!.Get<UnmetMonster>()!.Show(Model!, RarityImg.Sprite);
    }

    public void DoAction(MonsterItemRenderAction action, object? data = null)
    {
        switch (action)
        {
            case MonsterItemRenderAction.ShowTeamAssistant: ShowBadge(ref captain, "UI/Monster/Captain", Flag(data)); break;
            case MonsterItemRenderAction.ShowTeamMember: ShowBadge(ref teamMember, "UI/Monster/TeamMember", Flag(data)); break;
            case MonsterItemRenderAction.ShowTeamSubMember: ShowBadge(ref subTeamMember, "UI/Monster/SubTeamMember", Flag(data)); break;
            case MonsterItemRenderAction.ShowSlotMember: ShowBadge(ref slotMember, "UI/Monster/SlotMember", Flag(data)); break;
        }
    }

    void ShowNoData(bool show) => ShowCover(ref noDataImage, NoDataSprite, show, Face);

    void ShowCover(ref Image? cover, string sprite, bool show, SceneObject covered)
    {
        // Hiding a cover that was never shown creates nothing.
        if (show) cover ??= Cover(sprite, covered);
        cover?.Node.SetActive(show);
    }

    // What lies over the covered part, such as badges, stays in sight.
    static Image Cover(string sprite, SceneObject covered)
    {
        var image = SceneObjectHelper.CreateImage(sprite, covered.Parent!);
        image.Node.FillParent();
        // With the covered part at sibling 2 the image goes to 3, and what stood there moves up
        // and is still drawn in front.
        image.Node.SiblingIndex = covered.SiblingIndex + 1;
        return image;
    }

    void ShowBadge(ref SceneObject? badge, string path, bool show)
    {
        if (show) badge ??= Template.Load(path).Instantiate(Node);
        badge?.SetActive(show);
    }
}
