/*
 * Plays the tutorial by looking at the screen instead of following a script. Asked inspects the
 * open dialog, guide, drama and battle, and returns a name for the sight together with the action
 * that answers it. DoAsAsked performs one such action, while Follow repeats them until a condition
 * holds or the real-time clock runs out. StartAt brings a player to a given step by server calls,
 * after which either can take over.
 */
using System.Text.RegularExpressions;
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>A stranger in the tutorial, who does only what the screen asks.</summary>
static class TutorialTaps
{
    /// <summary>The id of the running step; none outside a series.</summary>
    public static string? Step => FTUEManager.GetStepData()?.DescId;

    /// <summary>A new player who has just come to this step, by the server's own calls.</summary>
    public static Play StartAt(int step, int seed = 1)
    {
        // The steps are passed on the server's side, so the client has to be relaunched to pick
        // them up. At step 1 nothing has been passed and the first launch serves. A refused call
        // fails the assertion instead of looping on.
        var play = Play.Launch(seed, tutorial: true);
        play.Resume();
        while (play.Account.Tutorial["1"] != $"{step}") Assert.True(TutorialCalls.PassStep(play.Console).Success);
        return step == 1 ? play : play.Relaunch().Resume();
    }

    /// <summary>From the title into the tutorial.</summary>
    public static Play Resume(this Play play) => play.Tap("StartBtn").Until(() => Step != null, 30);

    /// <param name="read">Gets a name for each new sight, before it is tapped.</param>
    public static Play Follow(this Play play, Func<bool> done, Action<string>? read = null, float seconds = 900)
    {
        string last = "";
        for (double end = Clock.RealTime + seconds; !done() && Clock.RealTime < end;)
        {
            // A new sight is only read in its first round; the next round finds the same name in
            // last and taps. An empty sight is tapped unread and leaves last alone, so "drama A",
            // "", "drama A" is read once.
            var (sight, act) = Asked(play);
            if (read != null && sight != last && sight != "") read(last = sight);
            else act();
        }
        return play.Until(done, seconds: 0);
    }

    public static void DoAsAsked(this Play play) => Asked(play).Act();

    /// <summary>
    /// The first match wins, so the order is a rule: a notice goes before the guide's hand, and the
    /// dialogs with their own answer go before the tap meant for whatever other window is open.
    /// </summary>
    static (string Sight, Action Act) Asked(Play play)
    {
        var window = PopupManager.Exists ? PopupManager.Instance.GetOpenDialogs().LastOrDefault() : null;
        if (window is GenericDialog) return ("notice", TapAny("Button1"));
        if (play.Shows<GameInitLoadingView>()) return ("", TapAny("StartBtn"));
        if (World.Find<GuideTouchNode>() is { } hand) return (hand.Node.Name, () => play.TapAt(hand.Node.Position.XY()));
        if (World.Find<StoryGuideView>() is { } bubble) return ($"bubble {Regex.Replace(bubble.TipTxt.text, "<.*?>", "")}", TapMiddle);
        if (window is EnterNickNameDialog { ConfirmContent.ActiveSelf: true }) return ("name-confirm", TapAny("OKBtn"));
        // A name that fails the rules is only retyped here; the next look judges it again and then
        // taps the button.
        if (window is EnterNickNameDialog { NameInput.text: var name })
            return ("name", TextRules.IsName(name, AccountRules.NameWidth) ? TapAny("ModifyNameBtn") : () => play.Retype("NameInput", "Wren"));
        if (window is MonsterSaleNoticeDialog) return ("starter-confirm", TapAny("OkBtn"));
        if (window is MonsterDetailsView && MonsterSelectManager.Exists) return ("", TapAny("closeBtn"));
        if (window != null) return (window.GetType().Name, TapMiddle);
        if (DramaScreen.IsShowingInstance != null && play.CanTap("LogCloseBtn")) return ("", TapAny("LogCloseBtn"));
        if (DramaScreen.IsShowingInstance is { } drama) return (drama.DramaLine.text == "" ? "" : $"drama {drama.DramaLine.text}", TapMiddle);
        if (play.Shows<MovieIntroView>()) return ("intro", TapAny("SkipBtn"));
        if (MonsterSelectManager.Exists) return ("starters", TapAny("SelectBtn"));
        if (play.Shows<MergeResultScreen>()) return ("merged", TapMiddle);
        if (World.Find<BattleWinAnim>() is { ShowScreenImg.Node.ActiveSelf: true }) return ("victory", TapMiddle);
        if (play.All<MonsterUIController>().Find(card => card.SkillReadyEffect.ActiveSelf) is { } ready && !FTUEManager.IsInGuide)
            return ("fight", () => play.TapAt(ready.Node.Position.XY()).Wait(1));
        return ("", () => play.Step(4));

        void TapMiddle() => play.TapAt(Vector2.Zero).Step(2);

        // The target is sought when the action runs, not when the screen is read. Time moves on
        // even if nothing could be tapped, so a caller's loop does not stand still.
        Action TapAny(params string[] targets) => () =>
        {
            if (Array.Find(targets, play.CanTap) is { } target) play.Tap(target);
            play.Step(2);
        };
    }
}
