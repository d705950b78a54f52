/*
 * Carries an episode's battle from the tap to the server's answer. Introduce blacks out the
 * screen, has CheckBattleDrama get the drama ready, and then plays the opening or goes straight to
 * the fight. AddressStart later writes the episode, team and helper into the request, and
 * TakeStart passes the answer to LoadEnterEpisodeResult, which subclasses may replace. The battle
 * data must implement IEpisodeBattle, since it is cast to that without a check.
 */
using static Pembra.Rpc.Methods.Story;

namespace Pembra;

/// <summary>What the battles of the story, the side stories and the tower share: a drama may come first, and the start names the episode.</summary>
public abstract class EpisodeBattleKind(BattleType type, Func<Battle> createMode, DramaType dramaType, string startMethod)
    : BattleKind(type, createMode)
{
    const int LastBattleWithoutHelper = 4;

    /// <summary>
    /// Battle 4 is still fought without a helper, battle 5 is the first that takes one.
    /// </summary>
    public override bool TakesHelper(BattleData battle) => battle.BattleNumber > LastBattleWithoutHelper;

    /// <summary>A download that fails doesn't stop the battle.</summary>
    public override void Introduce(BattleData battle, Action fight)
    {
        // Remembered before the wait: if this screen is gone when the drama is ready, the player
        // has moved on and the fight isn't started.
        var screen = Game.Instance.CurrentScene?.CurrentScreen;
        BaseEpisodeItemRender.callBlackoutUI(() => CheckBattleDrama(battle, _ =>
        {
            if (!screen.IsAlive()) return;
            if (OpensWithDrama((IEpisodeBattle)battle)) PlayOpening((IEpisodeBattle)battle, fight);
            else fight();
        }), null, wait: true);
    }

    /// <summary>
    /// An override has to call ready in the end, even after a failed download, because both the
    /// opening and the fight start from that callback.
    /// </summary>
    protected abstract void CheckBattleDrama(BattleData battle, DownloadAssetCallback ready);

    protected virtual bool OpensWithDrama(IEpisodeBattle battle) => !string.IsNullOrEmpty(battle.BeforeBattleDramaId);

    protected override void AddressStart(BattleParmas order, bool above)
    {
        var battle = order.battleData!;
        var keys = order.param!;
        order.method = startMethod;
        keys[StartEpisode_Param_episodeDescId] = ((IEpisodeBattle)battle).EpisodeId;
        keys[StartEpisode_Param_isAbove] = above;
        keys[StartEpisode_Param_teamIndex] = battle.CurrentTeamNo;
        battle.CheckHasMonsterAbilityDrop(keys);
        // Both helper keys are left out when nobody assists; with a helper whose avatar data is
        // missing, the avatar key is sent as null.
        if (order.assistant is not { } helper) return;

        keys[StartEpisode_Param_helperUId] = helper.PlayerId;
        keys[StartEpisode_Param_helperAvatarId] = helper.Avatar?.BasicData?.DescId;
    }

    protected override void TakeStart(BattleParmas order, RawResponse answer) => LoadEnterEpisodeResult(order.battleData!, answer);

    protected virtual void LoadEnterEpisodeResult(BattleData battle, RawResponse answer)
    {
        // The answer gives the battle its control data, the race bonus id and the rewards worked
        // out for the waves.
        var start = answer.DataAsObject<Rpc.PveStart>();
        battle.TakeStart(start.BattleControlView, start.RaceOverBonusId, start.CalculatedWavesRewards);
    }

    /// <summary>
    /// The menus stay hidden for as long as the drama runs. Its callback restores the music and the
    /// menus before it calls fight, so the battle depends on the drama reporting its end.
    /// </summary>
    void PlayOpening(IEpisodeBattle battle, Action fight)
    {
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        DramaScreen.CreateDrama(DramaModel.Create(dramaType, battle.BeforeBattleDramaId!, battle.EpisodeId, battle.IsNewBattle(), null, _ =>
        {
            PlayMusic(force: true);
            NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
            fight();
        }, black: true, delay: false), false);
    }
}
