/*
 * Announces a newly found boss and lets the player attack it or turn away. Show first has the
 * event's pictures checked, makes sure the boss is still the one that was found, silences the
 * music, hides the menu and opens the dialog; Fill then sets the content and Play runs the
 * entrance. Attack and Cancel are the two ways out, and both bring back the menu that Show hid.
 * Only Cancel runs the caller's callback and starts music again.
 */
namespace Pembra;

/// <summary>A boss has been found: it storms in, is named, and can be attacked at once.</summary>
public class AriseRaidBossView : BaseDialog, IHardwareBackButtonHandler
{
    const float OffStage = -757, Recoil = -30;

    static readonly Color TitleColor = Color.Parse("#8F1616"), NameColor = Color.Parse("#F9EE81");

    public Text BossNameTxt = null!, BossTitleTxt = null!, HpTxt = null!;
    public CanvasGroup HpArea = null!, RaidFace = null!, SpeedLines = null!;
    public AssetRawImage BossImg = null!, BgImg = null!;
    public Button RaidBtn = null!, CancelBtn = null!;
    public Image BottomLight = null!, TopBG = null!, BottomBG = null!;
    public SceneObject PlumeGo = null!, FlashGo = null!;

    /// <summary>
    /// May be null: a caller with nothing to do after a cancel passes none.
    /// </summary>
    Action? cancelcallback;

    /// <summary>Unless the boss has fallen, escaped or made way for another since it was found.</summary>
    public static void Show(RaidStateModel state, Action? cancel) => EventAssetsLoadingUI.CheckEventAssetsDownload(_ =>
    {
        // Tested inside the callback, because the boss can change while the pictures are fetched.
        // A caller turned away here still gets its cancel callback, just as if the player had
        // closed the dialog.
        if (!RaidEventManager.Instance.IsBossAlive || RaidEventManager.Instance.RaidModel!.BossId != state.BossId)
        {
            cancel?.Invoke();
            return;
        }
        MusicManager.ClearMusic();
        MusicManager.PlayUISound("ui_skill_pressed");
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        PopupManager.Open<AriseRaidBossView>("UI/Event/Raid/AriseRaidBossView").Fill(state, EventManager.GetCurrentEventConfig(true)!, cancel);
    });

    protected override void Created()
    {
        RaidBtn.Click += Attack;
        CancelBtn.Click += Cancel;
    }

    public void OnHardwareBackButtonPressed() => Cancel();

    void Fill(RaidStateModel model, EventSettingsConfig config, Action? cancel)
    {
        // The second argument is true for a level reached before: with a highest level of 12, a
        // boss of level 12 gives true and one of level 13 false.
        StatNotification.SendEncounterBoss(model.CurrentBossLevel, model.HighestLevelReached >= model.CurrentBossLevel);
        cancelcallback = cancel;
        BossNameTxt.text = $"{LocManager.MonsterName(config.BossId)} Lv{model.CurrentBossLevel}";
        HpTxt.text = Numbers.Amount(model.CurrentBossHp);
        EventAssetsHelper.SetEventUI(BossImg, "raid_animation_boss");
        EventAssetsHelper.SetEventUI(BgImg, "raid_animation_bg");
        FlashGo.SetActive(true);
        PlumeGo.SetActive(config.AnimationPlume);
        Play();
    }

    void Play()
    {
        var boss = BossImg.Node;
        var button = RaidFace.Node;
        var light = BottomLight.Node;
        // The tweens below name just their end values, so the start values must be in place before
        // the sequence is built.
        boss.LocalX = OffStage;
        HpArea.Alpha = 0;
        HpArea.Node.Scale = 1.3f;
        RaidFace.Alpha = 0;
        button.Scale = 2;
        BottomLight.Alpha = 0;
        // Insert times count in seconds from the start, not from the tween before. The boss
        // arrives at 0.3, is thrown back to -30 by 0.4 and rests at 0 by 0.5; the button lands at
        // 0.9 and hops once; everything has ended by 1.1.
        this.Sequence()
            .Insert(0, HpArea.TweenAlpha(1, 0.3f)).Insert(0, HpArea.Node.TweenScale(1, 0.3f))
            .Insert(0, boss.TweenLocalX(0, 0.3f)).Insert(0.3f, boss.TweenLocalX(Recoil, 0.1f)).Insert(0.4f, boss.TweenLocalX(0, 0.1f))
            .Insert(0.7f, RaidFace.TweenAlpha(1, 0.2f)).Insert(0.7f, button.TweenScale(1, 0.2f))
            .Insert(0.9f, button.TweenLocalY(8, 0.1f)).Insert(1, button.TweenLocalY(0, 0.1f))
            .Insert(0.8f, SpeedLines.TweenAlpha(0, 0.3f)).Insert(0.8f, TopBG.TweenAlpha(0.8f, 0.3f)).Insert(0.8f, BottomBG.TweenAlpha(0.8f, 0.3f))
            .Insert(0.8f, BottomLight.TweenAlpha(1, 0.1f)).Insert(0.9f, light.TweenScale(1.2f, 0.1f)).Insert(1, light.TweenScale(1, 0.1f))
            .OnComplete(() =>
            {
                // Both nodes are gone after the entrance, so no later code may use SpeedLines or
                // BottomLight.
                SpeedLines.Node.Destroy();
                light.Destroy();
            });
        // Runs beside the sequence: the title comes when the boss has settled at 0.5 seconds, the
        // name a tenth later.
        CallAfter(0.5f, () => Announce(BossTitleTxt, 24, TitleColor));
        CallAfter(0.6f, () => Announce(BossNameTxt, -50, NameColor));
    }

    static void Announce(Text line, float y, Color color)
    {
        line.Node.SetActive(true);
        line.Node.TweenLocalY(y, 0.2f).OnComplete(() => line.Color = color);
    }

    void Attack()
    {
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
        PopupManager.RemoveDialog(this, useEffect: true);
        // The event can end while the dialog is open. The dialog is then closed and the menu back
        // already, so the player just stays on the screen behind.
        if (EventManager.GetCurrentEventType() != EventType.Raid) return;
        RaidBossEventScreen.Show(RaidBossEventToggleView.MAIN_VIEW);
        RaidEventManager.Instance.DoRaidBoss();
    }

    void Cancel()
    {
        // Show cleared the music, so it has to be started again, by the screen that lies behind
        // the dialog.
        if (Game.Instance.CurrentScene?.CurrentScreen is RaidBossEventScreen) EventManager.PlayEventMusic(force: false);
        else MusicManager.PlayMusic(MusicManager.BGM_Home);
        cancelcallback?.Invoke();
        PopupManager.RemoveDialog(this, useEffect: true);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
    }
}
