/*
 * Handles the player's controls and passes each choice on to the battle manager. Speed and
 * automatic casting are kept in LocalData and applied again by ShowButtonState, while an endless
 * run sets its own. A pause stops the battle and all tweens and opens a dialog; its answer either
 * switches the pause toggle off, so that handStop resumes, or ends the battle through
 * onKillBattle.
 */
namespace Pembra;

// Speed, automatic casting and the pause.
public partial class BattleHUD
{
    static bool CanUseHighSpeed => Player.Instance.Level >= Runtime.X4LimitLevel;

    public void SetInitSpeedType()
    {
        bool isStored = LocalData.HasKey(LocalDataType.Battle_SpeedType);
        // With nothing stored, the speed is normal. ShowSpeedTypeView then applies it, after
        // checking it against the player's level.
        currentSpeedType = isStored ? (SpeedType)LocalData.Get<int>(LocalDataType.Battle_SpeedType) : SpeedType.NORMAL;
        ShowSpeedTypeView();
    }

    public void handAuto(bool toggled)
    {
        if (manager.BattleLocked) return;
        LocalData.SaveData(LocalDataType.Battle_IsAuto, toggled ? 1 : 0);
        manager.SetAutoData(toggled);
        NotificationCenter.RaiseUpdateAutoCast(toggled);
    }

    static Sprite? Picture(string name) => AssetManager.Load<Sprite>($"Textures/Images/{name}");

    /// <summary>
    /// This sets IsEnabled, while ShowButtonState and ShowAuto set Interactable, so lifting a lock
    /// doesn't undo what they have barred.
    /// </summary>
    void LockControls(bool isLocked) => pauseToggle.IsEnabled = speedBtn.IsEnabled = autoToggle.IsEnabled = !isLocked;

    void ShowButtonState()
    {
        bool isNew = FTUEManager.IsNewUser;
        speedX2Lock.Node.SetActive(isNew);
        autoLock.Node.SetActive(isNew);
        pauseToggle.Node.SetActive(!isNew);
        speedBtn.Interactable = autoToggle.Interactable = !isNew;
        // A new user starts with automatic casting off, whatever is stored.
        autoToggle.IsOn = !isNew && LocalData.Get<int>(LocalDataType.Battle_IsAuto) == 1;
        manager.SetAutoData(autoToggle.IsOn);
        SetInitSpeedType();
    }

    // An endless run plays itself at a fixed speed, and the pause button ends it.
    /// <summary>For battles that only run on automatic.</summary>
    public void ShowAuto()
    {
        autoToggle.IsOn = true;
        autoToggle.Interactable = false;
        // The direct call reaches the manager even when the battle is locked, where handAuto would
        // return early.
        manager.SetAutoData(true);
    }

    void ShowEndlessState()
    {
        TimeBar.Node.SetActive(false);
        ShowAuto();
        speedX2Lock.Node.SetActive(false);
        pauseToggle.Node.Find("Icon")?.Get<Image>()?.Sprite = Picture("endless_end");
        RewardIcon.Sprite = Picture("energyIcon");
        speedImage.Node.SetActive(false);
        speedBG.Sprite = Picture("Battle3_speed_lock");
        autoLock.Sprite = Picture("Battle3_auto_lock");
        autoLock.Node.SetActive(true);
        // The speed goes straight to the manager and not to LocalData, so the player's stored
        // choice survives an endless run.
        manager.ChangeSpeed(currentSpeedType = SpeedType.SPEEDX3);
    }

    void handSpeed()
    {
        if (manager.BattleLocked) return;
        // Each press goes from normal to X2 to X4 and back to normal. Below the level for X4, X2
        // leads straight back to normal.
        currentSpeedType = currentSpeedType switch
        {
            SpeedType.NORMAL => SpeedType.SPEEDX2,
            SpeedType.SPEEDX2 when CanUseHighSpeed => SpeedType.SPEEDX4,
            _ => SpeedType.NORMAL,
        };
        LocalData.SaveData(LocalDataType.Battle_SpeedType, (int)currentSpeedType);
        ShowSpeedTypeView();
    }

    void ShowSpeedTypeView()
    {
        // A stored X4 may be more than this player's level allows, so it is lowered before it is
        // shown and applied.
        if (currentSpeedType == SpeedType.SPEEDX4 && !CanUseHighSpeed) currentSpeedType = SpeedType.SPEEDX2;
        speedImage.Sprite = SpritesCache.GetSpriteFrame($"Battle3_speed_{(int)currentSpeedType}");
        speedBG.Sprite = SpritesCache.GetSpriteFrame(currentSpeedType == SpeedType.NORMAL ? "Battle2_button_bg" : "Battle2_button_bg_hl");
        manager.ChangeSpeed(currentSpeedType);
    }

    // A pause can always be left, also when a shot that was under way has locked the battle since.
    void handStop(bool toggled)
    {
        // The toggle has already flipped, so it is put back silently, without calling this handler
        // again.
        if (toggled && manager.BattleLocked) pauseToggle.SetSilently(false);
        else if (toggled) Pause();
        else if (isPaused)
        {
            isPaused = false;
            manager.ResumeBattle();
            Tween.PlayAll();
        }
    }

    void Pause()
    {
        isPaused = true;
        // The battle may already stand still, in which case it isn't stopped a second time.
        if (!manager.IsBattleStop) manager.StopBattle();
        Tween.PauseAll();
        if (isEndlessState)
        {
            Notices.Insistent("endless_end_title", "endless_end_label", "endless_end_btn_label", "continue_label")
                .SetButtonCallbacks(onKillBattle, onPauseResume);
            return;
        }

        var dialog = SceneObjectHelper.CreateUI<BattlePauseDialog>("UI/Battle/BattlePauseDialog")!;
        if (manager.IsWorldBossType) dialog.ForbidGivingUp();
        dialog.CloseDelegate = () =>
        {
            // Giving up also closes this dialog, but onPauseCancel then asks once more, so the
            // battle must stay paused until that is answered.
            if (!dialog.IsCancel) onPauseResume();
        };
        dialog.CancelDelegate = onPauseCancel;
        PopupManager.AddDialog(dialog);
    }

    void onPauseResume() => pauseToggle.IsOn = false;

    /// <summary>
    /// Closing this second question without an answer counts as going on.
    /// </summary>
    void onPauseCancel() => Notices.Closable("battle_pause_notice1_label", "battle_pause_notice2_label", "giveup_label", "continue_label")
        .SetButtonCallbacks(onKillBattle, onPauseResume)
        .SetCloseCallback(onPauseResume);

    // The battle stays stopped, but the rest of the game moves again.
    void onKillBattle()
    {
        // With this cleared, switching the toggle off later passes through handStop without
        // resuming the battle.
        isPaused = false;
        Tween.PlayAll();
        manager.GetCurrentBattle()?.KillBattle();
    }
}
