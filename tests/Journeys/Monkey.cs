/*
 * Plays the game at random from a seed. Act makes one move, ComeToRest keeps moving until the menu
 * bar is free, and GoHome goes on from there to the home screen. Choose picks what to touch and
 * counts it, which steers later picks towards the unfamiliar. Moves pass through Do, which logs
 * them in Deeds and reopens the game if it wanted to quit.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>A player without a plan: taps, holds, swipes and goes back at random, and likes best what it has touched least.</summary>
sealed class Monkey(Play play, int seed)
{
    /// <summary>
    /// Seconds to wait for something that can be touched, enough to outlast loading and animations.
    /// </summary>
    const float Patience = 30;

    readonly Random random = new(seed);
    readonly Dictionary<string, int> touches = [];

    public bool MeetsMishaps { get; init; }

    public List<string> Deeds { get; } = [];

    static bool IsBusy => LockScreenManager.Instance != null || ShowLoadingManager.Instance is { Node.IsActive: true };

    bool IsAtRest => !BattleManager.Exists && !IsBusy && !play.Shows<BaseDialog>() && !play.Shows<DramaScreen>() && play.CanTap("homeBtn");

    public void Act()
    {
        // Without mishaps the draw is left out altogether, so the same seed takes another course
        // with them.
        if (MeetsMishaps && random.Next(12) == 0) Mishap();
        if (random.Next(150) == 0) Do("close and come back", () => play.Relaunch());
        // Up to 1499 minutes, almost 25 hours, so a nap can run past midnight.
        if (random.Next(100) == 0) Do("doze off", () => play.SkipTime(TimeSpan.FromMinutes(random.Next(1500))).Step());
        // Chosen only now, because a relaunch or a nap may have replaced the nodes on the screen.
        var target = Choose();
        // Out of twenty moves, fourteen are plain taps on the target, two are holds, and back,
        // swipe, stray tap and double tap have one each.
        switch (random.Next(20))
        {
            case 0: Do("back", () => play.Back()); break;
            case 1 or 2: Do($"hold {NameOf(target)}", () => play.Hold(target)); break;
            case 3: Swipe(new Vector2(Spread(500), Spread(700))); break;
            case 4: TapAt(AnyPoint()); break;
            case 5: TapTwice(target); break;
            default: Do($"tap {NameOf(target)}", () => play.Tap(target)); break;
        }
        // Holds an accent, an unclosed tag and a placeholder, which trip up careless formatting.
        if (Keys.Focus != null) play.Type("Zoë <b>{0}");

        // Now and then too quick for whatever is moving.
        play.Wait(random.Next(5) == 0 ? 0.05f : BattleManager.Exists ? 1.5f : 0.5f);
    }

    /// <summary>Goes on until the menu bar is free and nothing has stirred for a second.</summary>
    public void ComeToRest()
    {
        for (int steps = 0; !StaysAtRest(); steps++)
        {
            // Serves as a limit on steps: it passes at once up to 399 and fails at 400.
            play.Until(() => steps < 400, seconds: 0, "a way back to the menu bar");
            var target = Choose();
            if (random.Next(3) == 0) Do("back", () => play.Back());
            else if (random.Next(4) == 0) TapAt(AnyPoint());
            else Do($"tap {NameOf(target)}", () => play.Tap(target));
            play.Wait(BattleManager.Exists ? 2 : 0.5f);
        }
    }

    public void GoHome()
    {
        for (int tries = 0; tries < 5 && !play.Shows<HomeScreen>(); tries++)
        {
            play.Tap("homeBtn").Wait(1);
            ComeToRest();
        }
        play.Find<HomeScreen>();
    }

    static string NameOf(SceneObject node) => $"{node.Parent?.Name}/{node.Name}";

    /// <summary>
    /// Only letters count, so MonsterList/Cell3 and MonsterList/Cell7 are one kind and share their
    /// touches.
    /// </summary>
    static string KindOf(SceneObject node) => string.Concat(NameOf(node).Where(char.IsLetter));

    bool StaysAtRest()
    {
        // Looks twice, a second apart, as a dialog may still be on its way.
        if (IsAtRest) play.Wait(1);
        return IsAtRest;
    }

    // A list takes the touches of its cells.
    IEnumerable<SceneObject> Cells() => play.All<ItemRender>().Select(cell => cell.Node).Where(play.CanTap);

    SceneObject Choose()
    {
        List<SceneObject> reach = [];
        play.Until(() => (reach = [.. play.WithinReach().Concat(Cells())]).Count > 0, Patience, "anything to touch");

        // The menu bar is always there and would otherwise cut every errand short.
        double Appeal(SceneObject node) => random.NextDouble() / Math.Sqrt(1 + touches.GetValueOrDefault(KindOf(node)))
            * (node.GetInParents<GameMenu>() is null ? 1 : 0.4);
        // Kinds compete first and a member is drawn afterwards, so fifty cells weigh no more than
        // one button. A kind touched three times has its draw halved, as the root of 1 + 3 is 2.
        var chosen = random.GetItems(reach.GroupBy(KindOf).MaxBy(kind => Appeal(kind.First()))!.ToArray(), 1)[0];
        touches[KindOf(chosen)] = touches.GetValueOrDefault(KindOf(chosen)) + 1;
        return chosen;
    }

    void TapTwice(SceneObject target) => Do($"tap twice {NameOf(target)}", () => play.Tap(target).TapAt(Pointer.Position));

    void TapAt(Vector2 point) => Do($"at {point}", () => play.TapAt(point));

    void Swipe(Vector2 way) => Do($"swipe {way}", () => play.Drag(AnyPoint(), way, 0.2f));

    void Mishap()
    {
        string line = random.GetItems(["fail-next-call", "lose-next-request", "lose-next-answer"], 1)[0];
        Do(line, () => play.Console.Run(line));
    }

    void Do(string deed, Action action)
    {
        // Logged before it runs, so a deed that throws is the last in the list.
        Deeds.Add(deed);
        action();
        if (!World.WantsToQuit) return;

        Deeds.Add("open again");
        play.Relaunch();
    }

    Vector2 AnyPoint() => new(Spread(600), Spread(1100));

    /// <summary>
    /// Centres the range on zero: a width of 600 gives -300 to 299.
    /// </summary>
    float Spread(int width) => random.Next(width) - width / 2;
}
