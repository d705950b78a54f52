/*
 * Draws a side story's banner with its hero, steps, scenery and reward, and fades it on request.
 * setData draws the model through setModel and then sets the opacity outright, while setModel
 * alone leaves opacity and any running fade as they are. renderReward can also be called by itself
 * to bring RewardGroup and the bonus part up to date.
 */
namespace Pembra;

/// <summary>
/// Pairs a side story with the state of its row; a cell given a removed one is drawn fully
/// transparent.
/// </summary>
public class SubSectionItemRenderModel
{
    public SubSectionConfig Config = null!;
    /// <summary>Its row has no height.</summary>
    public bool ItemRemoved;
}

/// <summary>The banner of a side story: its hero, and the reward for seeing it through.</summary>
public class SubSectionItemRender : ItemRender
{
    public MonsterImage CardImage = null!;
    public Text SubSectionNum = null!, HeroTxt = null!, StepsTxt = null!;
    public CanvasGroup AlphaGroup = null!;
    public SceneObject BonusPart = null!, MonsterBonus = null!, ItemBonusHolder = null!, NewMark = null!;
    public AssetRawImage SceneryImg = null!;

    Tween? fade;

    public SubSectionItemRenderModel Model { get; private set; } = null!;
    public SubSectionConfig Config { get; private set; } = null!;

    /// <summary>None while no reward shows.</summary>
    public SceneObject? RewardGroup { get; private set; }

    public override void setData(object? d)
    {
        base.setData(d);
        setModel((SubSectionItemRenderModel)d!);
        // A fade still running would go on writing the opacity and undo the value set next.
        fade?.Kill();
        AlphaGroup.Alpha = Model.ItemRemoved ? 0 : 1;
    }

    public void setModel(SubSectionItemRenderModel model)
    {
        Model = model;
        Config = model.Config;
        var stretch = StoryStretch.Of(Config);
        SceneryImg.LoadImageAtPath(stretch.BannerPath);
        StoryMarks.ShowMonster(CardImage, Config.MonsterDescId);
        SubSectionNum.text = LocManager.SubSectionTitle(Config.DescId);
        HeroTxt.text = LocManager.MonsterName(Config.MonsterDescId);
        StepsTxt.text = $"{stretch.StepsDone}/{stretch.Steps}";
        // New means that no step is done: the mark shows at 0/8 and is gone at 1/8.
        NewMark.SetActive(stretch.StepsDone == 0);
        renderReward();
    }

    public void renderReward()
    {
        // RewardIcon gives null for a text without a reward, and the whole bonus part is then
        // hidden.
        RewardGroup = RewardIcon.Show(Config.CompleteReward, MonsterBonus, ItemBonusHolder);
        BonusPart.SetActive(RewardGroup != null);
    }

    public void FadeTo(float alpha, float seconds)
    {
        // Ends the former fade, so that only one tween at a time drives the opacity.
        fade?.Kill();
        fade = AlphaGroup.TweenAlpha(alpha, seconds);
    }
}
