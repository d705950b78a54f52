/*
 * Plays a finished raid attack from its parsed data. SetData fills the entities and labels, and
 * StartBattle lifts the curtain, brings in the cards and shows the start banner, which leads to
 * DoStartBattle. Each turn passes through StartNextTurn and RunNextTurn, which hands it to the
 * linker of the side that strikes. RunComplete sets the bars to the final totals, plays the win or
 * lose banner and opens the result view, whose closing calls Leave.
 */
namespace Pembra;

/// <summary>The show of one attack on the guild's boss. It sends nothing: all was booked before it began.</summary>
public class GuildRaidBattle : BaseTurnBattle
{
    public BossEntity bossEntity = null!;
    public PlayerEntity playerEntity = null!;
    public Text LvField = null!, BossNameTxt = null!;
    public Image maskEffectImage = null!;   // the curtain at the start, later the flash of the boss's blows
    public Button skipBtn = null!;
    public SceneObject skipTips = null!;

    /// <summary>
    /// Counts the turns begun, only so that the skip button is brought up by the first of them.
    /// </summary>
    int attackIndex;
    /// <summary>
    /// Set by SkipBattle and read at the next StartNextTurn; nothing sets it back, so a skip holds
    /// for the rest of the battle.
    /// </summary>
    bool isSkipBattle;
    BattleWinAnim? winAnim;

    public GuildRaidData raidData { get; private set; } = null!;

    static Sprite? Flash => Assets.Load<Sprite>("Textures/GuildRaid/bossHitHightLight");

    protected override void Created()
    {
        maskEffectImage.Color = new(0, 0, 0, 0.85f);
        Flash?.Texture.Expect(holder: this); // it is over sooner than it is decoded
        skipBtn.Click += SkipBattle;
        skipBtn.Node.SetActive(false);
        skipTips.SetActive(false);
    }

    public override void SetData(object data)
    {
        base.SetData(data);
        // CreateEntities reads raidData, so it is stored before the battle is initialised. The
        // name label is filled last, because bossData is set in CreateEntities.
        raidData = (GuildRaidData)data;
        bossEntity.SetBossImageView();
        InitBattleData();
        LvField.text = $"LV {raidData.bossLV}";
        BossNameTxt.text = bossEntity.bossData?.Config.NameStr ?? "";
    }

    public override void StartBattle()
    {
        MusicManager.LoadAndPlay(MusicManager.BGM_BossBattle);
        maskEffectImage.TweenAlpha(0, 0.5f).OnComplete(() =>
        {
            // The curtain is switched off as well as faded, and the same image comes back as the
            // flash in ShowBossHitEffect.
            maskEffectImage.Node.SetActive(false);
            playerEntity.cardsView.DoCardsInitMoveEffect();
            Banner<BattleStartAnim>("UI/Battle/BattleStartAnim").Play(DoStartBattle);
        });
    }

    public override void StartNextTurn()
    {
        // A skip takes effect here, between turns. The turns left over are not played, but the
        // bars still end right because RunComplete takes them from the totals.
        if (isSkipBattle)
        {
            RunComplete();
            return;
        }
        ShowSkip();
        base.StartNextTurn();
    }

    /// <summary>The turn that is playing goes on to its end.</summary>
    public void SkipBattle()
    {
        // The hardware back button comes here too, so the button's own state is the gate: nothing
        // happens before the first turn, after a first skip or once the battle is complete.
        if (!skipBtn.Node.ActiveSelf) return;
        skipBtn.Node.SetActive(false);
        skipTips.SetActive(true);
        isSkipBattle = true;
    }

    public void ShowBossHitEffect()
    {
        var flash = maskEffectImage.Node;
        maskEffectImage.Sprite = Flash;
        maskEffectImage.Color = Color.White;
        flash.Scale = 1.2f;
        flash.SetActive(true);
        // The two shakes start together and the longer lasts 0.4 s, so with the fade of 0.1 s the
        // flash is gone after 0.5 s.
        this.Sequence()
            .Append(flash.ShakePosition(0.3f, new(5, 5, 0), 5)).Join(flash.ShakeScale(0.4f, new(0.1f, 0.1f, 0.2f)))
            .Append(maskEffectImage.TweenAlpha(0.1f, 0.1f))
            .OnComplete(() =>
            {
                flash.SetActive(false);
                maskEffectImage.Sprite = null;
                flash.Scale = 1;
            });
    }

    protected override void RegisterActionLinkers()
    {
        actionManager.RegisterLinker(new BossAttackLinker());
        actionManager.RegisterLinker(new PlayerAttackLinker());
    }

    protected override void CreateEntities()
    {
        // The keys are set before the entities are added, since the linkers look their targets up
        // by the same keys that the blows carry.
        bossEntity.EntityKey = raidData.bossKey;
        playerEntity.EntityKey = raidData.playerKey;
        bossEntity.CreateHP(raidData.bossHP, raidData.bossTotalHP);
        // The team's HP serves as its maximum too, so its bar starts full, whereas the boss may
        // come in already hurt.
        playerEntity.CreateHP(raidData.playerHP, raidData.playerHP);
        manager.AddEntity(bossEntity);
        manager.AddEntity(playerEntity);
        playerEntity.InitCardData(raidData.teams);
        bossEntity.SetBossID(raidData.bossID);
    }

    protected override void RunNextTurn()
    {
        var turn = (GuildRaidRoundData)currentData!;
        // The two linkers registered above answer to these two keys, so a new kind of turn needs
        // both a linker and a branch here.
        actionManager.GetLinker(turn.isBossTurn ? BossAttackLinker.Key : PlayerAttackLinker.Key)!.LinkActions(turn);
    }

    protected override void RunComplete()
    {
        ShowCompleteState();
        playerEntity.StepUp();
        // The boss is beaten only when the totals leave it nothing: 500 HP against 600 damage
        // gives 0 and the win, against 499 it gives 1 and the lose banner.
        if (raidData.BossLeft > 0)
        {
            Banner<BattleLoseAnim>("UI/Battle/BattleLoseAnim").Play(ShowResultView, isTimeOut: false);
            return;
        }
        bossEntity.Fall();
        playerEntity.Celebrate(raidData.teams);
        winAnim = Banner<BattleWinAnim>("UI/Battle/BattleWinAnim");
        winAnim.Play(null, () => winAnim.PlayNext(useWinStar: false), ShowResultView);
    }

    // On the battle's own object, so that it leaves with it.
    T Banner<T>(string path) where T : class => SceneObjectHelper.CreateUI<T>(path, Node)!;

    void ShowSkip()
    {
        // The test is true for the first turn only; a later turn leaves the button as it stands.
        if (attackIndex++ == 0) skipBtn.Node.SetActive(true);
    }

    void ShowCompleteState()
    {
        bossEntity.ShowCurrentHP(raidData.BossLeft);
        playerEntity.ShowCurrentHP(raidData.TeamLeft);
        skipBtn.Node.SetActive(false);
        skipTips.SetActive(false);
    }

    void ShowResultView() =>
        GuildRaidBattleEndView.Show(new() { Damage = raidData.teamHurt2Boss, BossLeft = raidData.BossLeft }).CloseDelegate = Leave;

    void Leave()
    {
        // The result view may be closed when the battle has already been removed; the menu, the
        // music and the screen are then left as they are.
        if (!this.IsAlive()) return;
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL); // first, for the event may be over and open nothing
        MusicManager.PlayMusic(MusicManager.BGM_Home);
        EventManager.ShowEventScreen();
    }
}
