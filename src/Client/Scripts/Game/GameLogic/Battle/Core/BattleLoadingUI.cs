/*
 * Carries a battle from the request to the moment its scene can be built. Create hangs the loader
 * on a new loading screen, and LoadingBattle takes it through the downloads and the start call; a
 * local battle skips both. The server's agreement and the end of the screen's fade-in must both be
 * there before CheckPreActionDone has the unit pools made, and LoadComplete then hands over to the
 * loaded callback. A failed download, a refusal or an unusable answer ends the loading screen
 * instead and clears the battle.
 */
namespace Pembra;

/// <summary>What happens behind the loading screen: downloads, the start call, and one pool of units a frame.</summary>
public class BattleLoadingUI : AssetProgressLoader
{
    enum Rpc { Start, Success, Error }

    // The steps' shares of the bar.
    const float StartShare = 20, DownloadShare = 40, CallShare = 20, AnswerShare = 15, PoolShare = 5;

    bool startAnimDone;
    BattleParmas battleData = null!;
    Action? callbackAction;
    RPCResponse? serverCallback;
    Rpc rpc;

    /// <summary>
    /// The notification would keep hold of a loader that is gone, so Destroyed has to take off what
    /// is added here.
    /// </summary>
    protected override void Created() => NotificationCenter.OnStartRecording += OnStartRecording;

    protected override void Destroyed() => NotificationCenter.OnStartRecording -= OnStartRecording;

    public static BattleLoadingUI Create(BattleType battleType)
    {
        var screen = LoadingUI.Create(battleTypeMap(battleType));
        var loader = screen.Node.Add<BattleLoadingUI>();
        loader.loading = screen;
        screen.setPercentage(0);
        screen.StartAction = loader.CloseDone;
        MusicManager.ClearMusic();
        return loader;
    }

    public static LoadingUIType battleTypeMap(BattleType battleType) => BattleKind.Of(battleType).Loading;

    public void LoadingBattle(BattleParmas param, RPCResponse? callback, Action loadedCallback)
    {
        resetLoaderData();
        battleData = param;
        serverCallback = callback;
        callbackAction = loadedCallback;
        // A duel shows the enemy's team first, and Begin waits for that view to call back. The
        // fade may have ended by then, which CheckPreActionDone allows for.
        if (param.battleData is PVPBattleData duel)
        {
            loading!.SetPvPMode();
            PvPBattleLoadingView.Create(loading.PvPGroup.Node).Setup(duel.EnemyTeam, duel.EnemyData!, Begin);
        }
        else Begin();
    }

    void Begin()
    {
        AddProgress(StartShare);
        if (!battleData.Kind.IsLocal)
        {
            CheckMonsterAssetsExitsAndDownloads();
            return;
        }
        // No download and no call will report progress, so both shares are added at once: 20 + 40
        // + 20 makes 80, and the last two steps bring 15 and 5.
        AddProgress(DownloadShare + CallShare);
        rpc = Rpc.Success;
        CheckPreActionDone();
    }

    public override void resetLoaderData()
    {
        base.resetLoaderData();
        postPercent = DownloadShare / 100;
    }

    protected override void DownloadComplete(bool success)
    {
        // A download can outlast this screen, and a dead one must not send the start call.
        if (!this.IsAlive()) return;

        if (success) LoadServerData();
        else StartOpen(ShowDownloadError);
    }

    protected override void LoadComplete() => DoCallBack();

    public void DoCallBack()
    {
        // The end of loading and the start of a recording both lead here. The field is emptied
        // before the call, so whichever comes second finds null and does nothing.
        var action = callbackAction;
        callbackAction = null;
        action?.Invoke();
    }

    public void OnStartRecording() => DoCallBack();

    /// <summary>
    /// Without a loading screen nothing happens, and doneAction isn't run either.
    /// </summary>
    public void StartOpen(Action? doneAction) => loading?.EndLoading(doneAction);

    /// <summary>The loading screen has faded in.</summary>
    public void CloseDone()
    {
        startAnimDone = true;
        CheckPreActionDone();
    }

    void ShowDownloadError()
    {
        var notice = Notices.Closable("title_notice", ErrorHandlers.Explain("battle_download_error_label"), "btn_ok");
        // The battle is cleared while the notice is still open. Failed waits until the player
        // closes it, and gets true because the notice has told them.
        notice.CloseDelegate = () => battleData.Failed?.Invoke(true);
        BattleManager.Instance.ClearBattle();
    }

    void CheckMonsterAssetsExitsAndDownloads()
    {
        var team = battleData.GetPlayerIDS();
        List<AssetBundleData> missing =
        [
            .. AssetBundleHelper.GetMonsterImageNeedDownlist(team, MonsterCardType.DRAMA),
            .. AssetBundleHelper.GetMonsterNeedDownloadList(battleData.GetMonstersIDS()),
            .. AssetBundleHelper.GetMonsterVoiceNeedDownlist(team),
            .. AssetBundleHelper.GetBattleSceneNeedDownlist(battleData.battleBG),
        ];
        if (missing.Count == 0) LoadServerData();
        else AssetBundleDownloadManager.Create(missing, DownloadComplete, Progress, false);
    }

    void LoadServerData()
    {
        // Sets the full 40 even when nothing was missing and no download has reported progress.
        percentProgress = DownloadShare;
        AddProgress(CallShare);
        rpc = Rpc.Start;
        battleData.Send(OnStartAnswer);
    }

    void OnStartAnswer(bool success, RawResponse answer)
    {
        if (!this.IsAlive()) return;

        rpc = success ? Rpc.Success : Rpc.Error;
        if (!success)
        {
            // This refusal leads home without a window whose closing could be waited for.
            bool leadsHome = answer.errCode == (int)GameErrorCodes.PleaseReturnToMainPage && !FTUEManager.IsNewUser;
            // The way home clears the battle without calling Failed. Other refusals keep the
            // loading screen until the error window closes.
            if (leadsHome) StartOpen(BattleManager.Instance.ClearBattle);
            else answer.ErrorWindowCloseCallback = () => StartOpen(() => LeaveRefusedBattle(answer.HasErrorWindow));
            return;
        }
        // The server has agreed, so a counter that is behind must not stop the battle.
        var energy = Player.Instance.PlayerEnergyData;
        // With a price of 10 and a counter at 7, 7 is spent.
        energy.ExpendEnergy(Math.Min(battleData.preUseEnergy, energy.Available));
        try
        {
            serverCallback?.Invoke(true, answer);
        }
        catch (FormatException unusable)
        {
            Log.Error(unusable.Message);
            rpc = Rpc.Error;
            StartOpen(() => LeaveRefusedBattle(wasTold: false));
        }
        // After an unusable answer rpc is Error, so this call does nothing.
        CheckPreActionDone();
    }

    void LeaveRefusedBattle(bool wasTold)
    {
        // Comes before Failed because LoadBattle ignores a new battle while isLoad is set, and a
        // retry from there would be lost.
        BattleManager.Instance.ClearBattle();
        battleData.Failed?.Invoke(wasTold);
        battleData.Kind.ShowAfterRefusal();
    }

    // The answer and the end of the fade come in either order.
    void CheckPreActionDone()
    {
        // The first of the two to arrive stops here, and the second goes on to make the pools.
        if (!startAnimDone || rpc != Rpc.Success) return;

        AddProgress(AnswerShare);
        NotificationCenter.RaiseChangeScene(GameState.GAME_BATTLE, null, null);
        EntityPool.CreatePool("VFX/VFXShareAtlas", drawable: false);
        EntityPool.ClearMonsterTemplateCache();
        StartRoutine(CreateMonsterPool(battleData.GetMonstersIDS()));
    }

    IEnumerator CreateMonsterPool(List<string> idDatas)
    {
        yield return null;
        foreach (string id in idDatas)
        {
            EntityPool.CreateMonsterPool(EntityPool.GetMonsterTemplateKey(id), drawable: true);
            yield return null;
        }
        // Added once for the pools together, however many there are; an empty list gets here after
        // a single frame.
        AddProgress(PoolShare);
        LoadALLComplete = true;
    }
}
