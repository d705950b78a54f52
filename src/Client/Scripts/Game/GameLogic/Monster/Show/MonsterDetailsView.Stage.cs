/*
 * Swaps the view between card and 3D model, and unveils an ability that was just won.
 * SwitchCardAndModel locks the buttons, flips is3D and fades the card; when the fade ends, either
 * ShowModel takes over or the buttons are freed. ShowModel reuses a model that has its Gesture,
 * and otherwise loads one and frees the buttons in the load callback. DoAbilityRewardAnimation
 * waits half a second before Celebrate looks for the ability's page.
 */
namespace Pembra;

// The change between card and model, and the celebration of a new ability.
public partial class MonsterDetailsView
{
    const float FadeSeconds = 0.5f, ModelDelay = 0.2f, CelebrationDelay = 0.5f;

    Text SkillNameTxt => FrontPage.SkillName;
    Text SkillDescTxt => FrontPage.SkillDesc;
    MonsterDetailsSkillItemRender FrontPage => (MonsterDetailsSkillItemRender)SkillSnap.GetFrontItemRender();

    public void DoAbilityRewardAnimation(BattleReward reward)
    {
        abilityReward = reward;
        CallAfter(CelebrationDelay, () => Celebrate(abilityReward.RewardItem));
    }

    void SwitchCardAndModel()
    {
        CloseSlots();
        AllowSwitching(false);
        is3D = !is3D;
        HideInfo();
        LabelOf(modelBtn).text = LocManager.DialogString(is3D ? "details_card_label" : "details_model_label");
        ModelIcon.Sprite = SpritesCache.GetSpriteFrame(is3D ? "icon-card" : "icon-paw");
        CardModelGo.SetActive(false);
        CardArea.TakesHits = !is3D;
        CardArea.TweenAlpha(is3D ? 0 : 1, FadeSeconds).OnComplete(is3D ? ShowModel : () => AllowSwitching(true));
    }

    void AllowSwitching(bool allowed)
    {
        updateBtnState(modelBtn, allowed);
        updateBtnState(teamBtn, allowed && canUseTeamBtn);
    }

    void ShowModel()
    {
        CardModelGo.SetActive(true);
        Scenery.SetImageData(Sceneries[Math.Clamp((int)model.Attribute, 1, Sceneries.Length) - 1]);
        NoModelNote.SetActive(false);
        if (model.IsSaverType) Excuse("details_saver_model_label");
        // A model is reused only if its load gave a Gesture; after a load without one, the next
        // switch tries again.
        if (model.IsSaverType || monster3DModel?.Gesture != null)
        {
            AllowSwitching(true);
            return;
        }

        var holder = monster3DModel = ModelContainer.Get<MonsterDetails3DModel>()!;
        var spinner = CircleLoadingUI.Create(MonsterLoadingContainer);
        holder.CallAfter(ModelDelay, () => holder.SetData(model, () =>
        {
            spinner.Node.Destroy();
            AllowSwitching(true);
            if (holder.Gesture == null) Excuse("details_no_model_label");
        }));
    }

    void Excuse(string key)
    {
        NoModelNote.SetActive(true);
        NoModelTxt.text = LocManager.DialogString(key);
    }

    void Celebrate(string abilityId)
    {
        int ability = model.GetAbilities(false).FindIndex(known => known.AbilityID == abilityId);
        if (ability < 0) return;

        int page = model.IsSaverType ? ability : ability + 1;   // Savers have no skill page
        // Comes before renderSkillSnap, so that whatever the redraw reads from the cache already
        // counts this ability as open.
        MonsterCache.Instance.AddOpenAbilityToCache(abilityId);
        renderSkillSnap();
        SkillSnap.Unveil(page, WhiteStar.Node, WhiteMask, SkillNameTxt, SkillDescTxt);
    }
}
