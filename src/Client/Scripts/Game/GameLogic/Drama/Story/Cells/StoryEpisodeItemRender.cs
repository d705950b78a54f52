/*
 * Draws an episode's card and plays its dramas. A subclass settles the episode's stars, newness
 * and battle in its setData and then calls Render, which reads them from the shared fields. Dramas
 * go through WhenLoaded to the subclass's CheckDrama, and on success a DramaModel is pushed on the
 * screen that was current at the tap. The drama's FinishAction decides what follows: a report, a
 * return to the screen, or the drama of the won battle.
 */
namespace Pembra;

/// <summary>What the episodes of story, side stories and tower share: the boss, the drops, and the way into their dramas.</summary>
public abstract class StoryEpisodeItemRender : BaseEpisodeItemRender
{
    public SceneObject BossPart = null!, DramaMark = null!, NewMark = null!, SkippedNote = null!;
    public DropPreview Drops = null!;

    protected Enum dramaScene = DramaSceneType.DRAMA_SCREEN;
    MonsterIconItemRender? bossItem;

    /// <summary>
    /// Has to call ready with true once the drama can be played, or with false to have the player
    /// told or sent back.
    /// </summary>
    protected abstract void CheckDrama(string dramaId, DownloadAssetCallback ready);

    /// <summary>Whether reading the episode can complete it.</summary>
    protected virtual bool ReportsDrama => true;

    protected virtual string CardPicture => Type == EpisodeType.Battle ? "Textures/Images/Drama3_Epi_BattleBG" : "Textures/Images/Drama3_Epi_DramaBG";

    protected virtual void FinishDrama(StoryDramaLogic logic, bool skipped) => logic.DramaFinished(skipped);

    protected override void OnDisplayDrama(string dramaId) => WhenLoaded(dramaId, screen =>
    {
        var drama = DramaModel.Create(dramaType, dramaId, episodeConfig.DescId, newEpisode, null, null, black: false, delay: false);
        var logic = new StoryDramaLogic(drama, screen, dramaType);
        // Set only now, because the logic is built from the drama and the drama's end needs the
        // logic. Without reporting, the end merely returns to the screen.
        drama.FinishAction = ReportsDrama ? skipped => FinishDrama(logic, skipped) : logic.BackToScreen;
        // Energy is spent as the drama opens, inside the load callback, so a failed load costs
        // nothing.
        if (DramaCost > 0) Player.Instance.PlayerEnergyData.ExpendEnergy(DramaCost);
        // Only an episode that is a drama itself is awaited by the chapter screen; one played for
        // a battle episode is not.
        if (ReportsDrama && Type == EpisodeType.Drama) (screen as BaseChapterScreen)?.AwaitDrama(episodeConfig);
        Push(screen, drama);
    });

    protected override void OnDisplayStoryDrama(string dramaId, string winDramaId) => WhenLoaded(dramaId, screen =>
    {
        var drama = DramaModel.Create(dramaType, dramaId, episodeConfig.DescId, newEpisode, null, null, black: true, delay: false);
        drama.FinishAction = _ => DisplayBattleWinDrama(screen, winDramaId);
        Push(screen, drama);
    });

    /// <summary>Draws all but the title, once the episode's stars and battle are known.</summary>
    protected void Render(bool showsStars, IEnumerable<MainBattlesConfig> waves)
    {
        bool isBattle = Type == EpisodeType.Battle;
        ItemBG.Sprite = AssetManager.Load<Sprite>(CardPicture);
        DramaMark.SetActive(!isBattle);
        NewMark.SetActive(newEpisode);
        renderBoss();
        StarContainer.SetActive(isBattle && showsStars);
        showStar(completeStar);
        Drops.Show(energyShown ? waves : []);
        EnergyBGGo.SetActive(isBattle && energyShown);
        EnergyPart.SetActive(energyShown);
        AchivedImg.Node.SetActive(!energyShown);
        EnergyValue.text = $"{episodeConfig.Energy}";

        // A drama that was skipped still holds its reward.
        bool holdsReward = isBattle ? newEpisode : completeStar <= 0 && !ForceShowStory();
        // Cleared so that an icon from the cell's earlier data can't light the skipped note below.
        // For a drama with completeStar 0, newEpisode false and ForceShowStory false, renderReward
        // runs, and the note shows if a reward came of it.
        RewardGroup = null;
        if (holdsReward) renderReward();
        else BonusPart.SetActive(false);
        SkippedNote.SetActive(!isBattle && !newEpisode && RewardGroup != null);
        // Comes last because it needs BonusPart's final state: in a parent 400 wide, a visible
        // bonus of 90 leaves the title 310, and a hidden one leaves it all 400.
        EpisodeTitle.Node.Width = EpisodeTitle.Node.Parent!.Width - (BonusPart.ActiveSelf ? BonusPart.Width : 0);
    }

    void Push(SceneScreen screen, DramaModel drama)
    {
        screen.PushScreen(dramaScene, drama);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
    }

    void renderBoss()
    {
        var battle = GetBattleData();
        var kind = GameConfig.MonsterMap.findById(episodeConfig.MonsterBossID);
        // Both a battle and a known boss are needed; a drama, or a boss id missing from
        // MonsterMap, hides the part.
        BossPart.SetActive(battle != null && kind != null);
        if (battle is null || kind is null) return;

        var boss = MonsterModel.CreateLv1MonsterModel(kind.DescId, "boss", MonsterOwnerType.Npc);
        boss.ResetLevel(episodeConfig.MonsterBosslevel, checkLimit: false);
        bossItem ??= SceneObjectHelper.CreateScaleToParentUI<MonsterIconItemRender>("UI/Monster/MonsterIconItemRender", BossPart)!;
        bossItem.setData(boss);
        // The battle data takes over the boss drawn here, so GetBattleData should return a kept
        // object, not a new one at each call.
        battle.BossID = kind.DescId;
        battle.BossType = boss.Attribute;
        battle.BossLevel = episodeConfig.MonsterBosslevel;
    }

    void WhenLoaded(string dramaId, Action<SceneScreen> open)
    {
        var screen = CurrentScreen as SceneScreen;
        CheckDrama(dramaId, success =>
        {
            // The load may end after the player has left, so the cell and the screen are both
            // checked before anything opens.
            if (!this.IsAlive() || !screen.IsAlive()) return;
            if (success) open(screen);
            else GenericDialog.ShowTips("drama_unavailable");
        });
    }

    /// <summary>
    /// Runs when the first drama ends, and checks the screen but not the cell. It gives no episode
    /// id and counts as not new. If the load fails, the player goes straight back to the screen.
    /// </summary>
    void DisplayBattleWinDrama(SceneScreen screen, string winDramaId) => CheckDrama(winDramaId, success =>
    {
        if (!screen.IsAlive()) return;
        var drama = DramaModel.Create(dramaType, winDramaId, null, newEpisode: false, null, null, black: true, delay: false);
        var logic = new StoryDramaLogic(drama, screen, DramaType.Pve_Drama);
        if (!success)
        {
            logic.BackToScreen(false);
            return;
        }
        drama.FinishAction = logic.BackToScreen;
        // The first drama leaves the screen before the second is pushed, so the two don't pile up.
        screen.Pop();
        Push(screen, drama);
    });
}
