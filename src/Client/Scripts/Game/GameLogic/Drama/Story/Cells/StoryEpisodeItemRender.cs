using Pembra.Rpc;
using static Pembra.Rpc.Methods.Story;

namespace Pembra;

/// <summary>What the episodes of story, side stories and tower share: the boss, the drops, and the road into drama and battle.</summary>
public abstract class StoryEpisodeItemRender : BaseEpisodeItemRender
{
    const int LastBattleWithoutHelper = 4;

    public SceneObject BossPart = null!, DramaMark = null!, NewMark = null!, SkippedNote = null!;
    public DropPreview Drops = null!;

    protected Enum dramaScene = DramaSceneType.DRAMA_SCREEN;
    MonsterIconItemRender? bossItem;

    /// <summary>None for a drama.</summary>
    protected abstract BattleData? Battle { get; }

    protected int BattleNumber => ConfigNumber.Parse(episodeConfig.BattleId);

    protected abstract void CheckDrama(string dramaId, DownloadAssetCallback ready);
    protected abstract void CheckBattleDrama(DownloadAssetCallback ready);

    /// <summary>What the battle costs as the player has set it up.</summary>
    protected virtual int GetTeamEnergy() => episodeConfig.Energy;

    /// <summary>Whether reading the episode can complete it.</summary>
    protected virtual bool ReportsDrama => true;

    protected virtual bool OpensWithDrama => episodeConfig.DramaId != "";
    protected virtual string CardPicture => Type == EpisodeType.Battle ? "Textures/Images/Drama3_Epi_BattleBG" : "Textures/Images/Drama3_Epi_DramaBG";

    protected virtual void ResumeMusic() => MusicManager.ForcePlayMusic(MusicManager.BGM_Home);

    protected override BattleData? GetBattleData() => Battle;

    protected override void PostTeamModelData(SelectBattleTeamModel selection) =>
        (selection.ViewType, selection.EnergyCost) = (viewType, episodeConfig.Energy);

    protected override void AfterTeamSelected(int teamNo)
    {
        if (Battle is null || BattleNumber > LastBattleWithoutHelper) base.AfterTeamSelected(teamNo);
        else if (TeamOf(teamNo) is [_, ..] team)
            checkAndExpendEnergy(() => loadBattle(team, teamNo, null), GetTeamEnergy(), expend: false, playAnim: false);
    }

    protected override void lastBattleAction(int teamNo, BattleFriendAssistantModel helper)
    {
        void Fight() => base.lastBattleAction(teamNo, helper);
        void Prepare() => CheckBattleDrama(_ => Introduce(Fight));
        checkAndExpendEnergy(() => callBlackoutUI(Prepare, null, wait: true), GetTeamEnergy(), expend: true, playAnim: true);
    }

    protected override void OnDisplayDrama(string dramaId) => WhenLoaded(dramaId, screen =>
    {
        var drama = DramaModel.Create(dramaType, dramaId, episodeConfig.DescId, newEpisode, null, null, black: false, delay: false);
        var logic = new StoryDramaLogic(drama, screen, dramaType);
        if (!ReportsDrama) drama.FinishAction = logic.BackToScreen;
        else drama.FinishAction = dramaType == DramaType.Tower_Drama ? logic.TowerDramaFinished : logic.DramaFinished;
        if (DramaCost > 0) Player.Instance.PlayerEnergyData.ExpendEnergy(DramaCost);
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
        RewardGroup = null;
        if (isBattle ? newEpisode : completeStar <= 0 && !ForceShowStory()) renderReward();
        else BonusPart.SetActive(false);
        SkippedNote.SetActive(!isBattle && !newEpisode && RewardGroup != null);
        EpisodeTitle.Node.Width = EpisodeTitle.Node.Parent!.Width - (BonusPart.ActiveSelf ? BonusPart.Width : 0);
    }

    /// <summary>Hands the battle over to the battle manager, which makes the start call and takes the energy when that succeeds.</summary>
    protected void StartBattle(
        BattleParmas request, List<MonsterModel> monsters, int teamNo, BattleFriendAssistantModel? helper, Action? started)
    {
        var (battle, battleId, keys) = (Battle!, episodeConfig.BattleId, request.param!);
        request.battleBG = battle.BattleBG;
        request.preUseEnergy = GetTeamEnergy();
        keys[StartEpisode_Param_episodeDescId] = episodeConfig.DescId;
        keys[StartEpisode_Param_isAbove] =
            battle.SetPlayerTeam(monsters, teamNo, ignoreRaceOver: !battle.CanUseRaceOver(), isPve: true);
        keys[StartEpisode_Param_teamIndex] = teamNo;
        battle.CheckHasMonsterAbilityDrop(keys);
        if (helper != null)
        {
            keys[StartEpisode_Param_helperUId] = helper.PlayerId;
            keys[StartEpisode_Param_helperAvatarId] = helper.Avatar?.BasicData?.DescId;
        }
        request.SetBattleData(monsters, battle, helper, null);
        BattleManager.LoadBattle(request, (success, answer) =>
        {
            if (!success) return;
            started?.Invoke();
            LoadEnterEpisodeResult(battle, answer);
            StatNotification.SendBattleStart(request.battleType, battleId, Player.Instance.Level, monsters);
        });
    }

    protected virtual void LoadEnterEpisodeResult(BattleData battle, RawResponse answer)
    {
        var start = answer.DataAsObject<PveStart>();
        if (start.BattleControlView is { } control) battle.SetServerBattleTime(control.BattleDurationInSecond);
        battle.SetTeamRepressData(start.RaceOverBonusId);
        battle.ParseDropPreviewData(start.CalculatedWavesRewards);
    }

    void Push(SceneScreen screen, DramaModel drama)
    {
        screen.PushScreen(dramaScene, drama);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
    }

    void renderBoss()
    {
        var kind = Battle is null ? null : GameConfig.MonsterMap.findById(episodeConfig.MonsterBossID);
        BossPart.SetActive(kind != null);
        if (kind is null) return;

        var boss = MonsterModel.CreateLv1MonsterModel(kind.DescId, "boss", MonsterOwnerType.Npc);
        boss.ResetLevel(episodeConfig.MonsterBosslevel, checkLimit: false);
        bossItem ??= SceneObjectHelper.CreateScaleToParentUI<MonsterIconItemRender>("UI/Monster/MonsterIconItemRender", BossPart)!;
        bossItem.setData(boss);
        (Battle!.BossID, Battle.BossType, Battle.BossLevel) = (kind.DescId, boss.Attribute, episodeConfig.MonsterBosslevel);
    }

    void WhenLoaded(string dramaId, Action<SceneScreen> open)
    {
        var screen = CurrentScreen as SceneScreen;
        CheckDrama(dramaId, success =>
        {
            if (!this.IsAlive() || !screen.IsAlive()) return;
            if (success) open(screen);
            else GenericDialog.ShowTips("drama_unavailable");
        });
    }

    // The drama before the battle, for an episode that has one.
    void Introduce(Action fight)
    {
        if (!this.IsAlive()) return;
        if (!OpensWithDrama)
        {
            fight();
            return;
        }
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        openDrama(episodeConfig.DramaId, _ =>
        {
            ResumeMusic();
            NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
            fight();
        });
    }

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
        screen.Pop();
        Push(screen, drama);
    });
}
