/*
 * Fills the screen with one monster and lets the player read about it, lock, sell, merge or equip
 * it, and switch between card and 3D model. ShowDetails opens the dialog and hands the monster to
 * setData, which decides what is allowed and draws it all, using the card renderer that Created
 * makes. After that, button clicks drive the view, while is3D and monsterSlotView tell what is up.
 * Several actions finish in callbacks that may come after the view has closed, hence the IsAlive
 * checks. Closing brings back the screen beneath.
 */
using static Pembra.NotificationCenter;

namespace Pembra;

/// <summary>One monster over the whole screen: its card or its model, its pages, and all that can be done with it.</summary>
public class MonsterDetailsView : BaseDialog, IHardwareBackButtonHandler
{
    const string TemplatePath = "UI/Monster/Show/MonsterDetailsView", AtlasName = "MonsterDetails";
    const float ScaleAboveDescription = 0.84f;
    const string NumFontPathFormat = "Textures/Fonts/";
    /// <summary>
    /// The numbers in the file names don't follow the counts: a count of 3 uses NumExceed, without
    /// a number, and 4 or more use NumExceed4.
    /// </summary>
    const string NormalNumFont = "NumNormal", ExceedNumFont = "NumExceed1", Exceed2NumFont = "NumExceed2";
    const string Exceed3NumFont = "NumExceed", ExceedFullNumFont = "NumExceed4";
    const float FadeSeconds = 0.5f, ModelDelay = 0.2f, CelebrationDelay = 0.5f;

    /// <summary>
    /// Static, so that a new view finds the voice an earlier one started, and Speak doesn't start a
    /// second over it.
    /// </summary>
    static SoundEffectComponent? currentVoice;

    public Text NameTxt = null!, DescTxt = null!, ArtistTxt = null!;
    public SceneObject ArtistTitle = null!, cardInfo = null!;
    public Button cardInfoBtn = null!, closeInfoBtn = null!, closeInfoBGBtn = null!, closeBtn = null!, CardBtn = null!;
    public Button lockBtn = null!, saleBtn = null!, teamBtn = null!, mergeBtn = null!, modelBtn = null!;
    public Image LockIcon = null!, ModelIcon = null!;
    public CanvasGroup CardArea = null!;
    public SceneObject CardRoom = null!;    // shrinks, so that the description covers nothing
    public SceneObject CardHolder = null!, CardLoadingContainer = null!, SlotView = null!;
    public SceneObject CardModelGo = null!, ModelContainer = null!, MonsterLoadingContainer = null!;
    public SceneObject NoModelNote = null!;
    public Text NoModelTxt = null!;
    public SnapScroll SkillSnap = null!;
    public Image WhiteStar = null!, WhiteMask = null!;
    public Color clickableBtnTxtColor, unclickableBtnTxtColor, clickOutlineColor, unclickOutlineColor;

    // The sky behind the card and the land behind the model, by attribute.
    public Image Aura = null!;
    public AssetImage Scenery = null!;
    public Color[] AuraColors = [];
    public string[] Sceneries = [];

    MonsterModel model = null!;
    MonsterHDItemRender itemRender = null!;
    MonsterDetails3DModel? monster3DModel;
    MonsterSlotsView? monsterSlotView;
    BattleReward? abilityReward;
    /// <summary>
    /// The latest scaling of CardRoom, kept so that ShowDescription can stop it before starting the
    /// next.
    /// </summary>
    Tween? makingRoom;
    bool isInitSelect, canUseTeamBtn, viewSlotMode, is3D, cardImageLoaded, hidesScreen;
    /// <summary>
    /// Set through SetSaleBtnState and kept, because UpdateSaleState works the button out afresh
    /// after each change of the lock.
    /// </summary>
    bool saleForbidden;

    /// <summary>For whoever opened the view, once it has closed: true when the monster was sold.</summary>
    public bool MonsterModified { get; private set; }
    public string? ModelId { get; private set; }
    public bool cardInfoShowed { get; private set; }
    public bool skillInfoShowed { get; private set; }
    public bool HasSlotChangeFlag { get; private set; }

    static string TemplateForScreen
    {
        get
        {
            // Tall screens get a layout of their own only while the adaptation is turned on. Of
            // those without the _X layout, 1080 by 2340 takes _LS2_0, as 2340 is at least 2160,
            // and 1080 by 2000 takes _LS1_8.
            if (!Globals.LScreenFlag || !Runtime.TurnOnAndroidMonsterDetailViewAdapt) return TemplatePath;
            if (FitLScreenSizeComponent.IPHONEX_FLAG) return TemplatePath + "_X";
            return TemplatePath + (Globals.ScreenHeight >= 2 * Globals.ScreenWidth ? "_LS2_0" : "_LS1_8");
        }
    }

    bool IsLocked => MonsterCache.Instance.IsMonsterLocked(model.Id);
    /// <summary>
    /// Null while the card is up or the model has no Gesture, so the sale steps can call it with ?.
    /// and skip the animation.
    /// </summary>
    MonsterModelGesture? ShownModel => is3D ? monster3DModel?.Gesture : null;
    Text SkillNameTxt => FrontPage.SkillName;
    Text SkillDescTxt => FrontPage.SkillDesc;
    /// <summary>
    /// Looked up on each use, since the page in front changes; what it returns belongs to the page
    /// in front at that moment.
    /// </summary>
    MonsterDetailsSkillItemRender FrontPage => (MonsterDetailsSkillItemRender)SkillSnap.GetFrontItemRender();

    /// <param name="isCollect">The monster can only be looked at: it is in the album, is gone, or is someone else's.</param>
    /// <param name="isInitSelect">It is one of the starters on offer.</param>
    public static MonsterDetailsView ShowDetails(MonsterModel monster, bool isCollect, bool isInitSelect) =>
        PopupManager.Open<MonsterDetailsView>(TemplateForScreen, view => view.setData(monster, isCollect, isInitSelect));

    public static void ClearVoice()
    {
        if (currentVoice.IsAlive()) currentVoice.FinishNoCallback();
        currentVoice = null;
    }

    protected override void Created()
    {
        SpritesCache.AddSpriteFramesFromAtlas(AtlasName);
        cardInfoBtn.Click += ShowInfo;
        closeInfoBtn.Click += HideInfo;
        closeInfoBGBtn.Click += HideInfo;
        closeBtn.Click += OnHardwareBackButtonPressed;
        lockBtn.Click += SwitchLock;
        saleBtn.Click += AskToSell;
        teamBtn.Click += SwitchSlots;
        mergeBtn.Click += Merge;
        modelBtn.Click += SwitchCardAndModel;
        CardBtn.Click += Speak;
        itemRender = SceneObjectHelper.CreateScaleToParentUI<MonsterHDItemRender>("UI/Monster/MonsterHDItemRender", CardHolder)!;
        if (Runtime.getOrDefaultBool("show.card.hd.enabled", true)) CardHolder.Add<CanPressComponent>().onLongPress += _ => ShowFullCard();
    }

    protected override void Destroyed()
    {
        // Team strength is checked once, at the end, and only if slots changed on a monster of the
        // player's own.
        if (HasSlotChangeFlag && model.OwnerType == MonsterOwnerType.Player && Player.Exists)
            Player.Instance.Team.CheckPlayerTeamSTRUpdate(model.Id, null);
        // Does nothing after CloseDialog, which has already shown the screen; it counts when the
        // view is destroyed without being closed that way.
        showScreen(true);
        ClearVoice();
        monster3DModel?.Unload();
        SpritesCache.RemoveSpriteFramesFromAtlas(AtlasName);
        if (Game.Exists) Game.Instance.ClearUnusedAssets();
    }

    public override void CloseDialog(bool immediately = false)
    {
        showScreen(true);
        base.CloseDialog(immediately);
    }

    public void OnHardwareBackButtonPressed() => OnOk(modified: false, model.Id);

    /// <summary>
    /// The result is stored before the close, because the opener reads MonsterModified and ModelId
    /// once the view has gone.
    /// </summary>
    public void OnOk(bool modified, string? id)
    {
        MonsterModified = modified;
        ModelId = id;
        CloseDialog(immediately: true);
    }

    public void SetSaleBtnState(bool canClick)
    {
        // Remembering the ban keeps a later unlock from turning the sale button on again.
        saleForbidden = !canClick;
        updateBtnState(saleBtn, canClick);
    }

    public void SetLockBtnState(bool canClick) => updateBtnState(lockBtn, canClick);

    public void ShowInfo()
    {
        // The skill flag is cleared here, and ShowSkill hides the description in turn, so the two
        // aren't marked as shown together.
        skillInfoShowed = false;
        ShowDescription(true);
    }

    public void HideInfo() => ShowDescription(false);

    public void ShowSkill()
    {
        HideInfo();
        skillInfoShowed = true;
    }

    public void HideSkill() => skillInfoShowed = false;

    public void renderSkillSnap() => SkillSnapModel.RenderSkillSnap(SkillSnap, model, Node);

    public void DoGoSubSection(string subSecId)
    {
        CloseDialog(immediately: true);

        // The list that has just presented this monster would go on beneath the side story, and hold off all touches for ever.
        if (Game.Instance.CurrentState == GameState.GAME_DRAMA) Game.Instance.CurrentScene?.ClearStack();
        NotificationCenter.RaiseChangeScene(GameState.GAME_DRAMA, DramaSceneType.SUBSECTION_SCREEN,
            new ChapterScreenModel { sectionDescId = subSecId });
    }

    /// <summary>Where <see cref="NumberFont"/> finds the digits of an exceed count.</summary>
    public static string GetNumFontPath(SafeInt exceed) => (int)exceed switch
    {
        <= 0 => NumFontPathFormat + NormalNumFont,
        1 => NumFontPathFormat + ExceedNumFont,
        2 => NumFontPathFormat + Exceed2NumFont,
        3 => NumFontPathFormat + Exceed3NumFont,
        _ => NumFontPathFormat + ExceedFullNumFont,
    };

    public void DoAbilityRewardAnimation(BattleReward reward)
    {
        abilityReward = reward;
        MonsterCache.Instance.AddOpenAbilityToCache(reward.RewardItem); // the player may close the view before it celebrates
        CallAfter(CelebrationDelay, () => Celebrate(abilityReward.RewardItem));
    }

    /// <summary>
    /// The button must have a Text among its children, as callers use the result without a null
    /// check.
    /// </summary>
    static Text LabelOf(Button button) => button.Node.GetInChildren<Text>()!;

    void setData(MonsterModel monster, bool isCollect, bool isStarter)
    {
        model = monster;
        isInitSelect = isStarter;
        bool isWorkable = !isCollect && !monster.IsMaga();
        // Slots are for looking at only when the monster is someone else's, or when a read-only
        // view shows the very monster the cache holds under this Id. A read-only monster the cache
        // doesn't hold gets no team button at all.
        viewSlotMode = monster.OwnerType == MonsterOwnerType.Other || (isCollect && MonsterCache.Get(monster.Id) == monster);
        canUseTeamBtn = (viewSlotMode || isWorkable) && !monster.IsSaverType;
        updateBtnState(teamBtn, canUseTeamBtn);
        updateBtnState(mergeBtn, isWorkable);
        updateBtnState(lockBtn, isWorkable);
        // Final for a read-only view. Otherwise ShowLock, just below, replaces it by way of
        // UpdateSaleState, which also weighs lock, team and captain.
        updateBtnState(saleBtn, !isCollect);
        updateBtnState(modelBtn, !monster.IsMaga());
        if (!isCollect) ShowLock();

        NameTxt.text = monster.Config.NameStr;
        DescTxt.text = LocManager.MonsterDesc(monster.DescId).Replace("<br/>", "\n");
        // Attributes count from 1 and the array from 0. With five colours, attribute 3 takes index
        // 2, 0 takes index 0 and 7 takes index 4. The array needs at least one entry, or Clamp
        // throws because its maximum falls below its minimum.
        Aura.Color = AuraColors[Math.Clamp((int)monster.Attribute, 1, AuraColors.Length) - 1];
        ShowArtist(monster.Config.ArtistId);
        // The description opens by itself for a monster whose details haven't been viewed yet.
        ShowDescription(!MonsterDetailViewHelper.HasMonsterDetailViewed(monster.DescId));
        renderSkillSnap();
        ShowCard();
        JoinGuide();
        // Needs isInitSelect, set at the top, since showScreen also raises the main background for
        // starters.
        showScreen(false);
    }

    void updateBtnState(Button button, bool canClick)
    {
        button.Interactable = canClick;
        var label = LabelOf(button);
        label.Color = canClick ? clickableBtnTxtColor : unclickableBtnTxtColor;
        label.OutlineColor = canClick ? clickOutlineColor : unclickOutlineColor;
    }

    void ShowArtist(string artistId)
    {
        // An empty id hides title and name; an id that isn't in the map leaves both visible, with
        // "None" as the name.
        ArtistTitle.SetActive(artistId != "");
        ArtistTxt.Node.SetActive(artistId != "");
        ArtistTxt.text = GameConfig.ArtistMap.findById(artistId) is { } artist
            ? $"ILLUST: {(LocManager.IsEnUsLocalCode ? artist.NameEn : artist.NameJP)}"
            : "None";
    }

    void ShowDescription(bool show)
    {
        cardInfoShowed = show;
        cardInfo.SetActive(show);
        // Without this, a quick open and close would leave two tweens pulling the scale towards
        // 0.84 and 1 at once.
        makingRoom?.Kill();
        makingRoom = CardRoom.TweenScale(show ? ScaleAboveDescription : 1, 0.2f);
        // The info button shows only over a bare card: no description, no model, no slots. Callers
        // must therefore update is3D and monsterSlotView before they come here, or the button is
        // judged by the old state.
        cardInfoBtn.Node.SetActive(!show && !is3D && monsterSlotView == null);
    }

    void ShowCard()
    {
        var spinner = CircleLoadingUI.Create(CardLoadingContainer);
        // Set before setData starts the load, so that a load that ends at once still removes the
        // spinner and lets ShowFullCard work.
        itemRender.SetHDLoadCallback(() =>
        {
            cardImageLoaded = true;
            spinner.Node.Destroy();
        });
        itemRender.setData(model);
    }

    void JoinGuide()
    {
        // With no guide step running, the module is never reported as ready; in the two gacha
        // steps the key is set before it is.
        if (FTUEManager.GetStepData() is not { } step) return;

        if (step.FtueAction == FtueAction.GachaFreeOne) SetGuideModuleKey(GuideConst.M_GACHA_FREE_DETAIL);
        if (step.FtueAction == FtueAction.GachaRareOne) SetGuideModuleKey(GuideConst.M_GACHA_RARE_DETAIL);
        IsModuleReady = true;
    }

    /// <summary>The view covers everything, so what lies beneath isn't drawn meanwhile.</summary>
    void showScreen(bool show)
    {
        bool isShown = !hidesScreen;
        // Repeated calls do nothing, so each closing path can ask for the screen back. Without a
        // SceneManager the flag stays as it was.
        if (show == isShown || !SceneManager.Exists) return;

        hidesScreen = !show;
        var layers = SceneManager.Instance;
        layers.sceneCanvas.Alpha = layers.menuCanvas.Alpha = show ? 1 : 0;
        layers.MainCamera.IsEnabled = show;
        if (MonsterSelectManager.Exists) MonsterSelectManager.Instance.Show(show);
        if (isInitSelect) NotificationCenter.RaiseShowMainBG(!show);
    }

    void Speak()
    {
        // A tap while the voice is still speaking is ignored instead of starting it over.
        if (model.IsMaga() || currentVoice.IsAlive()) return;

        MonsterModelGesture.ClearVoice();
        currentVoice = MusicManager.PlayMonsterVoice(model.DescId, MonsterVoiceType.Intro);
    }

    void ShowFullCard()
    {
        if (!cardImageLoaded) return;

        // The whole view is switched off under the full card, and comes back only through the
        // callback given to it.
        Node.SetActive(false);
        MonsterBHDDetailView.Show(model, this.WhileAlive(() => Node.SetActive(true)));
    }

    void SwitchLock()
    {
        // Worked out before the call, because IsLocked reads the cache and may answer differently
        // once the lock has changed.
        bool locks = !IsLocked;
        StatNotification.SendLockMonster(model.DescId);
        BagCalls.SetLock(model, locks, () =>
        {
            // Raised before the IsAlive check: the lists need the news even if the view was closed
            // while the call ran.
            RaiseMonsterChangedFromDetailsView(
                locks ? MonsterChangedFromDetailsType.Locked : MonsterChangedFromDetailsType.Unlock, model.Id);
            if (!this.IsAlive()) return;

            ShowLock();
            LockIcon.Node.TweenScale(1, 0.35f).From(1.6f).Eased(Ease.OutBack);
        });
    }

    /// <summary>
    /// The label names what a click will do and the icon shows the present state, so a locked
    /// monster has the unlock label beside the locked icon. The sale button follows, as a locked
    /// monster can't be sold.
    /// </summary>
    void ShowLock()
    {
        LabelOf(lockBtn).text = LocManager.DialogString(IsLocked ? "monster_unlock_label" : "monster_lock_label");
        LockIcon.Sprite = SpritesCache.GetSpriteFrame(IsLocked ? "icon-locked" : "icon-unlock");
        UpdateSaleState();
    }

    void UpdateSaleState() => updateBtnState(saleBtn,
        !saleForbidden && !IsLocked && !Player.Instance.Team.IsTeamMember(model.Id) && model.Id != Player.Instance.CaptainMonsterId);

    void AskToSell() => MonsterSlotChecker.CheckSlot(model, cancelled =>
    {
        if (cancelled) return;

        // The model falls dead while the question is open; refusing, or a sale that doesn't go
        // through, sets it back to idle.
        ShownModel?.ForceDead();
        SceneObjectHelper.CreateUI<MonsterConfirmSaleDialog>("UI/Monster/Show/MonsterConfirmSaleDialog")!.SetData(model, is3D, confirmed =>
        {
            if (confirmed) Sell();
            else if (this.IsAlive()) ShownModel?.ForceIdle();
        });
    });

    /// <summary>
    /// Sells the cache's own object for this Id if there is one, else the model on show.
    /// </summary>
    void Sell() => MonsterSale.Sell([MonsterCache.Get(model.Id) ?? model], sold =>
    {
        if (sold)
        {
            // The view closes, with its result stored, before listeners hear of the sale.
            OnOk(modified: true, model.Id);
            RaiseMonsterChangedFromDetailsView(MonsterChangedFromDetailsType.Sold, model.Id);
        }
        else if (this.IsAlive()) ShownModel?.ForceIdle();
    });

    void Merge()
    {
        // Closing first also brings back the canvases and the camera that this view had hidden,
        // before the merge screen opens.
        OnOk(modified: false, model.Id);
        MonsterMergeScreen.Show(model.IsMaga() ? null : model);
    }

    void SwitchSlots()
    {
        if (monsterSlotView != null) CloseSlots();
        else NewTeamEditScreen.AfterSaving(LeaveOwnerThenOpenSlots);
    }

    /// <summary>A monster that sits in a slot can't have slots of its own.</summary>
    void LeaveOwnerThenOpenSlots()
    {
        if (!this.IsAlive()) return;

        // Slots are shown with the card's slot mask, so a model on show gives way to the card
        // first.
        if (is3D) SwitchCardAndModel();
        if (viewSlotMode || !model.IsEquiped)
        {
            OpenSlots();
            return;
        }

        // Reached only by an equipped monster that may be changed: it has to leave its owner's
        // slot first, and cancelling leaves everything as it is.
        MonsterSlotChecker.CheckSlot(model, cancelled =>
        {
            if (!cancelled) MonsterSlotChecker.CheckSlotRemoveOwner(model, LeftOwner);
        });

        void LeftOwner()
        {
            // Comes before the check in OpenSlots, so the lists are redrawn even if the view has
            // closed meanwhile.
            RedrawLists();
            OpenSlots();
        }
    }

    void OpenSlots()
    {
        // The earlier steps answer by callback, so by now the view may be gone or the slots
        // already open.
        if (!this.IsAlive() || monsterSlotView != null) return;

        monsterSlotView = MonsterSlotsView.CreateSlotsView(SlotView);
        monsterSlotView.ViewSlotMode = viewSlotMode;
        monsterSlotView.SetMonster(model);
        // Subscribed after SetMonster, so that nothing raised while the slots are being filled
        // counts as a change by the player.
        monsterSlotView.UpdateSlotCallback += FollowSlots;
        ShowSlotState(open: true);
    }

    void CloseSlots()
    {
        if (monsterSlotView == null) return;

        monsterSlotView.UpdateSlotCallback -= FollowSlots;
        monsterSlotView.Node.Destroy();
        // Must be null before ShowSlotState, whose HideInfo would otherwise keep the info button
        // hidden.
        monsterSlotView = null;
        ShowSlotState(open: false);
    }

    void ShowSlotState(bool open)
    {
        LabelOf(teamBtn).text = LocManager.DialogString(open ? "monster_slot_back_label" : "monster_open_slot_label");
        itemRender.ShowSlotMask(open);
        CardArea.Node.SetActive(!open);
        HideInfo();
    }

    void FollowSlots()
    {
        // Never cleared again; Destroyed reads it to decide whether team strength needs checking.
        HasSlotChangeFlag = true;
        itemRender.UpdateCardInfo();
        renderSkillSnap();
        RedrawLists();
    }

    /// <summary>Their badges tell who sits in a slot.</summary>
    static void RedrawLists() => RaiseMonsterChangedFromDetailsView(MonsterChangedFromDetailsType.Refresh, null);

    void SwitchCardAndModel()
    {
        CloseSlots();
        // Both buttons stay off until the change is complete. Each way out has to call
        // AllowSwitching(true): the end of the fade for the card, ShowModel or its load callback
        // for the model.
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
        // The end of a switch doesn't give the team button to a monster that setData denied it,
        // such as a saver.
        updateBtnState(teamBtn, allowed && canUseTeamBtn);
    }

    void ShowModel()
    {
        CardModelGo.SetActive(true);
        Scenery.SetImageData(Sceneries[Math.Clamp((int)model.Attribute, 1, Sceneries.Length) - 1]);
        NoModelNote.SetActive(false);
        if (model.IsSaverType) Excuse("details_saver_model_label");
        // Savers get only the note, and a model that has its Gesture is shown again without
        // loading. If an earlier load gave none, it is tried again.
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
        // An ability the model doesn't list ends the celebration here, with no page turned.
        int ability = model.GetAbilities(false).FindIndex(known => known.AbilityID == abilityId);
        if (ability < 0) return;

        // The third ability has index 2: page 3 for most monsters, behind the skill page, but page
        // 2 for a saver.
        int page = model.IsSaverType ? ability : ability + 1;   // Savers have no skill page
        renderSkillSnap();
        SkillSnap.Unveil(page, WhiteStar.Node, WhiteMask, SkillNameTxt, SkillDescTxt);
    }
}
