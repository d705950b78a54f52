/*
 * Carries a battle from the server's answer to its closing windows. SendResult makes the call,
 * HandleBattleResultData books the rewards, and HandleBattleResult splits: negative stars lead to
 * the defeat, others to the victory. The victory waits for both the winners' pose and the first
 * step of the banner; each sets its flag, and the later one calls DoBattleWinNext. Then come the
 * friend question, the rating and the result view, whose closing calls HandleFinishWinBattle.
 */
using Pembra.Rpc;

namespace Pembra;

// From the server's answer to the victory pose and the rewards, or to the defeat.
public partial class WaveBattle
{
    const float PoseHold = 0.5f;

    /// <summary>
    /// Given out in sorted order, the first in the middle. A sixth unit would neither move nor
    /// cheer, as Zip stops at the shorter list.
    /// </summary>
    static readonly Vector3[] WinPlaces = [new(0, 0, 3), new(-2.2f, 0, 3), new(2.2f, 0, 3), new(-1.1f, 0, 8), new(1.1f, 0, 8)];

    /// <summary>
    /// Without an assistant the pattern fails too. The limit is strict: if it is 50, a player with
    /// 49 friends is still asked.
    /// </summary>
    bool CanAskFriendship => assistant is { HelperType: not (HelperType.Friend or HelperType.Robot), canRequest: true }
        && SocialManager.Instance.GetFriends().Count < Player.Instance.GetFriendNumLimit();

    protected static BattleResultModel parseToStatResult(List<string>? rewardTexts) =>
        BattleResultModel.ParseRewardInfo(new() { Reward = rewardTexts }, null);

    /// <summary>Books what the battle brought, also when the player has been taken home meanwhile, and shows it.</summary>
    protected virtual void HandleBattleResultData(RawResponse answer, int winStars, string battleId)
    {
        var finish = answer.DataAsObject<PveFinish>();
        var reward = finish.RewardsInfo?.RewardChange;
        var drop = finish.RewardsInfo?.DropChange;
        // The drop is parsed on top of the reward, so one model carries both; the tracking below
        // parses them apart again.
        var model = BattleResultModel.ParseRewardInfo(drop, BattleResultModel.ParseRewardInfo(reward, null));
        if (finish.ExpChangeSummaryView is { } experience)
        {
            // Filled before HandlerRewards books the model, or OriginLevel could already be the
            // new level.
            model.UserLevelUpInfo = new()
            {
                AbsExp = experience.AbsXp,
                NewLevel = experience.Level,
                NewLevelExp = experience.LevelMaxXp,
                RelativeToOriginLevelExp = experience.LevelXp,
                OriginLevel = Player.Instance.Level,
            };
        }
        if (finish.RaidInfoView is { } raid) model.RaidState = RaidEventManager.Instance.Keep(raid);
        Player.Instance.HandlerRewards(model, "", isFree: true);
        // The rewards are booked, but with the scene gone both the tracking and the show are
        // skipped.
        if (!Node.IsAlive()) return;
        // TrackResult reads the stars from currentBattleResult, so both are set before
        // handlerStat.
        model.WinStars = winStars;
        currentBattleResult = model;
        handlerStat(parseToStatResult(reward?.Reward), parseToStatResult(drop?.Reward), battleId);
        HandleBattleResult(winStars, model);
    }

    /// <summary>The achievements that this battle lets the client claim.</summary>
    protected virtual List<string> Feats(bool isWin) =>
        isWin ? AchievementManager.GetClientClaimableIdsOfWin() : AchievementManager.GetClientClaimableIdsOfLose();

    /// <summary>A result call that the player can't give up on; when it is refused, they go home unless the mode knows better.</summary>
    protected void SendResult(string method, int stars, string battleId, Dictionary<string, object?> report, Action? refused = null)
    {
        // A shared switch, so the callback clears it first, whatever the answer.
        JRPC.JRPCErrorNotShowClose = true;
        JRPC.Call(method, report, (success, answer) =>
        {
            JRPC.JRPCErrorNotShowClose = false;
            // A success is passed on without asking whether the node lives, because the rewards
            // must be booked anyway; only the refusal's window needs the scene.
            if (success) HandleBattleResultData(answer, stars, battleId);
            else if (Node.IsAlive()) answer.ErrorWindowCloseCallback = refused ?? LeaveForHome;
        });
    }

    protected void LeaveForHome()
    {
        CloseBattle();
        NotificationCenter.RaiseChangeScene(GameState.GAME_HOME);
    }

    /// <summary>For the mode's usage tracking.</summary>
    protected virtual void handlerStat(BattleResultModel reward, BattleResultModel drop, string battleId) { }

    protected void TrackResult(BattleType type, BattleResultModel reward, BattleResultModel drop, string battleId)
    {
        StatNotification.SendBattleRewards(type, battleId, reward);
        StatNotification.SendBattleDrop(type, battleId, drop);
        // Null and negative both stop here, so a defeat sends its rewards and drops but no win. 0
        // stars still counts as a win.
        if (currentBattleResult?.WinStars is not >= 0) return;

        int fallen = players.Count - Units.LeftMonsters.Count;
        StatNotification.SendBattleWin(type, battleId, Player.Instance.Level, (int)manager.GetBattleTime(), fallen);
    }

    protected void HandleBattleResult(int stars, BattleResultModel result)
    {
        if (!Node.IsAlive()) return;
        currentBattleResult = result;
        result.WinStars = stars;
        MusicManager.ClearMusic();
        MusicManager.PlayUISound(stars < 0 ? "UI_battle_lose" : "UI_battle_win");
        manager.HUD?.SlideAway();
        if (stars < 0)
        {
            EndTheFight();
            ShowBattleLoseAnimations();
        }
        else ShowBattleWinAnimations();
    }

    /// <summary>Whoever is left lets go and breathes behind the result, also when the clock has stopped them in the middle of a blow.</summary>
    void EndTheFight()
    {
        BattleManager.ClearVFX();
        DamageLabel.ClearAllDamage();
        // The list is a copy, so StopFighting may change the registry during the walk.
        foreach (var unit in Units.Monsters.Values.Where(unit => !unit.Dead).ToList()) unit.StopFighting();
        // Slow motion and the stop may still stand from the last fall or the revive question, and
        // would keep the units slow or frozen.
        manager.ChangeForceSpeed(1);
        manager.ResumeBattle();
    }

    protected virtual void ShowBattleWinAnimations() => PlayWinMonsterAnimations();

    protected virtual void PlayWinEnd()
    {
        // The listener goes first, so that a repeated clip end can't start a second wait.
        winMonster?.MonsterAnim.ClearEventListener(MonsterAnimationState.Win);
        foreach (var unit in Team) unit.Play(MonsterAnimationState.Idle); // nobody stands frozen behind the rewards
        StartWaitMonsterAnimEnd();
    }

    protected virtual void StartWaitMonsterAnimEnd() => StartRoutine(HoldPose());

    protected virtual void PlayBattleWinAnim()
    {
        winAnim = SceneObjectHelper.CreateUI<BattleWinAnim>("UI/Battle/BattleWinAnim", SceneManager.Instance.sceneLayer)!;
        winAnim.Play(currentBattleData, BattleWinFirstStepFinished, ShowWinResultView);
    }

    protected void BattleWinFirstStepFinished()
    {
        animWinFirstFinished = true;
        if (monsterWinFinished) DoBattleWinNext();
    }

    protected virtual void ShowWinResultView()
    {
        // Comes first, so that a first-time reward is in the model when the view opens.
        PostHandleResultData();
        BattleEndView.ShowBattleEndView(currentBattleResult!).CloseDelegate = HandleFinishWinBattle;
    }

    /// <summary>Where a mode adds its first-time reward.</summary>
    protected virtual void PostHandleResultData() { }

    protected void AddFirstTimeReward(string? reward)
    {
        if (!string.IsNullOrEmpty(reward)) currentBattleResult?.SetFirstTimeReward(new() { FirstReward = BattleReward.Parse(reward) });
    }

    /// <summary>
    /// Only clears the stage; leading out of the battle is up to the mode's override.
    /// </summary>
    protected virtual void HandleFinishWinBattle() => RemoveWinAnim();

    protected void RemoveWinAnim()
    {
        // Both fields end as null, so a second call does nothing.
        winMonster?.Node.Destroy();
        winAnim?.Remove();
        winMonster = null;
        winAnim = null;
    }

    protected virtual void ShowBattleLoseAnimations()
    {
        loseAnim = SceneObjectHelper.CreateUI<BattleLoseAnim>("UI/Battle/BattleLoseAnim", SceneManager.Instance.sceneLayer)!;
        loseAnim.Play(ShowLoseResultView, manager.IsTimeOut);
    }

    protected virtual void ShowLoseResultView() => DoBattleLoseNext();

    protected virtual void DoBattleLoseNext()
    {
        var dialog = Notices.Insistent("battle_lose_title", "battle_lose_message", "btn_ok").SetButtonCallbacks(HandleFinishLoseBattle);
        dialog.dialogScrim?.Get<Box>()?.Alpha = 0.25f; // the banner has darkened the field already
    }

    protected virtual void HandleFinishLoseBattle() => RemoveLoseAnim();

    protected void RemoveLoseAnim()
    {
        loseAnim?.Remove();
        loseAnim = null;
    }

    /// <summary>The survivors step before the camera and cheer.</summary>
    protected void LineUpWinners()
    {
        // Team builds a new list each time, so sorting leaves the registry alone.
        var winners = Team;
        winners.Sort(SortCompare);
        foreach (var (unit, place) in winners.Zip(WinPlaces))
        {
            unit.Node.Position = place;
            unit.WinBattle();
        }
        manager.BattleCamera.LookAtWinMonster();
        // Null when nobody is left; then, as for a unit without a win clip, PlayWinEnd runs at
        // once instead of at the clip's end.
        winMonster = winners.FirstOrDefault();
        if (winMonster?.MonsterAnim.HasAnimState(MonsterAnimationState.Win) == true)
            winMonster.MonsterAnim.AddEventListener(MonsterAnimationState.Win, MonsterAnimationController.ClipEnd, PlayWinEnd);
        else PlayWinEnd();
    }

    void PlayWinMonsterAnimations()
    {
        // This may call PlayWinEnd straight away, but HoldPose still waits half a second, so the
        // banner exists before the pose counts as finished.
        LineUpWinners();
        PlayBattleWinAnim();
    }

    IEnumerator HoldPose()
    {
        yield return Wait.Seconds(PoseHold);
        monsterWinFinished = true;
        if (animWinFirstFinished) DoBattleWinNext();
    }

    void DoBattleWinNext()
    {
        if (showAddFriendFlag && CanAskFriendship) showAddFriendDialog(assistant!);
        else PlayRating();
    }

    /// <summary>
    /// Refusing, closing and the answer to the request all go on to PlayRating, whether the request
    /// succeeded or not, or the victory would stop here.
    /// </summary>
    void showAddFriendDialog(BattleFriendAssistantModel helper) =>
        Notices.Closable("add_friend_label", "add_friend_ask", "btn_cancel", "btn_ok")
        .SetLocReplacements(new() { ["playerId"] = helper.Name })
        .SetButtonCallbacks(PlayRating, () => SocialManager.Instance.SendFriendRequest(helper.PlayerId, _ => PlayRating()))
        .SetCloseCallback(PlayRating);

    void PlayRating()
    {
        // The friend request may be answered after the banner has been removed.
        if (winAnim.IsAlive()) winAnim.PlayNext(battleEndUseWinStar);
    }
}
