/*
 * Plays the game at random through the bench and writes down each deed, so that a failure can be
 * retraced. Act makes one move and GoThrough follows a row of targets, while ComeToRest and GoHome
 * find the way back to a known state. Input goes through Do, save for the banner swipes, and Do
 * also reopens a game that wants to quit. LookAround notes which views are open and fails on
 * unfilled text. Choices come from the one Random handed in, so adding, dropping or moving a draw
 * changes what a known seed plays.
 */
using System.Text.RegularExpressions;
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>A player without a plan: taps, holds, swipes, types and goes back at random, and likes best what it has touched least.</summary>
sealed class Monkey(Play play, Random random)
{
    const float Patience = 90; // a purchase that drags on offers a way out after a minute
    const int LongestWayOut = 600;

    /// <summary>
    /// Awkward input on purpose: markup with a placeholder, a lone space, Japanese with an emoji,
    /// separators with a backslash and a quote, and 300 letters in one word.
    /// </summary>
    static readonly string[] Scribbles =
        ["Zoë <b>{0}", "Wren", "Teapots", "1", "1007", " ", "月の兎🐇", "a;b[3]\\\"", new('W', 300), "SWEETDREAMS"];
    /// <summary>
    /// Finds named blanks such as {name}. The first character must be a letter, so the {0} among
    /// the scribbles raises no alarm when the game shows it again.
    /// </summary>
    static readonly Regex Blank = new(@"\{[a-zA-Z]\w*\}");

    /// <summary>
    /// Counted by the kind that KindOf gives, not by object, so the tally outlives the screens and
    /// even a relaunch.
    /// </summary>
    readonly Dictionary<string, int> touches = [];

    public List<string> Deeds { get; } = [];

    /// <summary>The kinds of screens and windows that were open after some step.</summary>
    public HashSet<Type> Seen { get; } = [];

    public static bool IsInTutorial => TutorialTaps.Step != null;

    static bool IsBusy => LockScreenManager.Instance != null || ShowLoadingManager.Instance is { Node.IsActive: true };

    bool IsAtRest => !BattleManager.Exists && !IsBusy && !IsInTutorial
        && !play.Shows<BaseDialog>() && !play.Shows<DramaScreen>() && play.CanTap("homeBtn");

    public void Act()
    {
        // In a tutorial two moves in three obey, in a drama one in two reads on, and in a battle
        // without a dialog three in four fight on. A move that loses its draw falls through to the
        // next case and at last to Fumble.
        if (IsInTutorial && random.Next(3) > 0) Do("do as asked", () => play.DoAsAsked());
        else if (play.Shows<DramaScreen>() && random.Next(2) == 0) ReadOn();
        else if (BattleManager.Exists && !play.Shows<BaseDialog>() && random.Next(4) > 0) FightOn();
        else Fumble();
        if (Keys.Focus is InputField field) Type(field);

        // Now and then too quick for whatever is moving.
        play.Wait(random.Next(5) == 0 ? 0.05f : 0.5f);
        LookAround();
    }

    /// <summary>Goes on until the menu bar is free and nothing has stirred for a second.</summary>
    public void ComeToRest()
    {
        for (int steps = 0; !StaysAtRest(); steps++)
        {
            // A check rather than a wait: it holds at once for the first 600 steps, and after that
            // it has no time left to come true.
            play.Until(() => steps < LongestWayOut, seconds: 0, "a way back to the menu bar");
            if (IsInTutorial) Do("follow the tutorial", () => play.Follow(() => !IsInTutorial));
            else if (random.Next(3) == 0) Do("back", () => play.Back());
            else if (play.Shows<DramaScreen>() && random.Next(2) == 0) ReadOn();
            else if (random.Next(4) == 0) TapAt(AnyPoint());
            else Touch("tap", target => play.Tap(target));
            play.Wait(BattleManager.Exists ? 2 : 0.5f);
            LookAround();
        }
    }

    public void GoHome()
    {
        // Something may open on the way home, so each tap is followed by coming to rest, five
        // times at most. Find then asks for the screen, whether or not the tries were enough.
        for (int tries = 0; tries < 5 && !play.Shows<HomeScreen>(); tries++)
        {
            Do("go home", () => play.Tap("homeBtn").Wait(1));
            ComeToRest();
        }
        play.Find<HomeScreen>();
    }

    /// <summary>From anywhere with the menu bar: taps these one after the other, those that are within reach.</summary>
    public void GoThrough(string door)
    {
        // Goes back at most three times, and only while a dialog covers the menu bar. If the home
        // button is still out of reach, the whole door is dropped.
        for (int tries = 0; tries < 3 && !play.CanTap("homeBtn") && play.Shows<BaseDialog>(); tries++) Do("back", () => play.Back().Wait(0.5f));
        if (!play.CanTap("homeBtn")) return;
        foreach (string target in door.Split(' '))
        {
            // There is no else after this: once the right banner is in front, the same target is
            // tapped further down. Scroll and SitOut are no nodes and only run their own step.
            if (target == Troop.EventBanner) TurnToEventBanner();
            if (target == Troop.Scroll) Do("scroll on", () => play.Drag(new(0, -350), new(0, 300), 0.5f).Wait(0.5f));
            else if (target == Troop.SitOut) SitOut();
            else if (ComesWithinReach(target)) Do($"go through {target}", () => play.Tap(target).Wait(1));
            if (Keys.Focus is InputField field) Type(field);
            LookAround();
        }
    }

    public void Do(string deed, Action action)
    {
        // Noted before acting, so a deed that throws is the last one on the list.
        Deeds.Add(deed);
        action();
        if (!World.WantsToQuit) return;

        Deeds.Add("open again");
        play.Relaunch();
    }

    static string NameOf(SceneObject node) => $"{node.Parent?.Name}/{node.Name}";

    /// <summary>
    /// Only letters are kept, so numbered siblings make one kind: Cell0 and Cell12 of the same
    /// table both end in Cell.
    /// </summary>
    static string KindOf(SceneObject node) =>
        string.Concat($"{node.GetInParents<BaseView>()?.GetType().Name}{NameOf(node)}".Where(char.IsLetter));

    // The ways out are always there and would otherwise cut every errand short.
    static bool LeadsAway(SceneObject node) => node.GetInParents<GameMenu>() != null || node.GetInParents<BannerView>() != null
        || node.Name is "BackBtn" or "CancelBtn" or "CloseBtn" || node.Name.EndsWith("Scrim)");

    void Fumble()
    {
        // Eight of the 24 equal draws go to the odd gestures: back, hold, two for swipes, a blind
        // tap, two for double taps, and tap and back. The other 16 are plain taps. The second half
        // of a double tap goes to the pointer's position, whatever the first has put there.
        switch (random.Next(24))
        {
            case 0: Do("back", () => play.Back()); break;
            case 1: Touch("hold", target => play.Hold(target)); break;
            case 2 or 3: Swipe(new Vector2(Spread(700), Spread(900))); break;
            case 4: TapAt(AnyPoint()); break;
            case 5 or 6: Touch("tap twice", target => play.Tap(target).TapAt(Pointer.Position)); break;
            case 7: Touch("tap and go back", target => play.Tap(target).Back()); break;
            default: Touch("tap", target => play.Tap(target)); break;
        }
    }

    void ReadOn() => Do("read on", () =>
    {
        for (int taps = 0; taps < 30 && play.Shows<DramaScreen>(); taps++) play.TapAt(Vector2.Zero);
    });

    void FightOn() => Do("fight on", () =>
    {
        // Auto play lets a battle go on without further input. One call watches for eight seconds
        // at most and leaves early for a dialog or the end; callers come back for a longer battle.
        if (World.Find<BattleHUD>()?.autoToggle is { IsOn: false } auto && play.CanTap(auto.Node)) play.Tap(auto.Node);
        for (int seconds = 0; seconds < 8 && BattleManager.Exists && !play.Shows<BaseDialog>(); seconds++) play.Wait(1);
    });

    /// <summary>
    /// Allows a target 1.5 seconds to turn up. GoThrough skips one that doesn't and carries on with
    /// the rest of the door.
    /// </summary>
    bool ComesWithinReach(string target)
    {
        for (int waits = 0; waits < 3 && !play.CanTap(target); waits++) play.Wait(0.5f);
        return play.CanTap(target);
    }

    /// <summary>Lets a drama, a battle or a summon run to its end.</summary>
    void SitOut()
    {
        // Stops at a dialog, a free menu bar or a summon's results, and after 40 turns in any
        // case, so a scene that hangs cannot hold the monkey here.
        for (int turns = 0; turns < 40 && !play.Shows<BaseDialog>() && !play.CanTap("homeBtn") && !play.Shows<GachaResultScreen>(); turns++)
        {
            if (play.Shows<DramaScreen>()) ReadOn();
            else if (BattleManager.Exists) FightOn();
            else if (play.CanTap("GachaAnimationView/SkipBtn")) Do("skip", () => play.Tap("GachaAnimationView/SkipBtn"));
            play.Wait(0.5f);
        }
        play.Wait(1);
    }

    void Type(InputField field)
    {
        string outbox = Path.Join(play.Folder, "server", "outbox");
        // The first arm draws before the names are looked at, so even a field with a fitting
        // answer gets a scribble one time in four. The code field also gets one while the outbox
        // folder does not exist.
        string text = field.Node.Name switch
        {
            _ when random.Next(4) == 0 => Any(Scribbles),
            "PlayerIdInput" => Player.Instance.PlayerId,
            "EmailInput" => "monkey@example.org",
            "CodeInput" when Directory.Exists(outbox) => SettingsTaps.CodeIn(outbox),
            _ => Any(Scribbles),
        };
        Do($"type {text[..Math.Min(text.Length, 20)]}", () =>
        {
            // One time in four the old content stays and the text is added to it. The closing key
            // is Enter or End in two of six draws each, otherwise Left or Backspace.
            if (random.Next(4) > 0) play.Press(Key.SelectAll);
            play.Type(text).Press(Any([Key.Enter, Key.Enter, Key.End, Key.End, Key.Left, Key.Backspace]));
        });
    }

    void TurnToEventBanner()
    {
        bool IsInFront() =>
            World.Find<BannerView>()?.PromosSnap.GetFrontItemRender() is BannerItemRender { Model.Config.ToPage: Navigation.Raid };
        // If no raid banner comes to the front within eight swipes, GoThrough taps whichever one
        // is there.
        for (int swipes = 0; swipes < 8 && !IsInFront() && play.CanTap(Troop.EventBanner); swipes++)
            play.Swipe(Troop.EventBanner, -300, 0).Wait(0.8f);
    }

    void LookAround()
    {
        var parts = World.Roots.SelectMany(root => root.GetAllInChildren<Component>(hiddenToo: false));
        Seen.UnionWith(parts.Where(part => part is BaseView or BaseDialog).Select(view => view.GetType()));
        if (Play.ShownTexts().FirstOrDefault(label => Blank.IsMatch(label.text)) is { } unfilled)
            Assert.Fail($"{unfilled.Node} shows a blank that nobody filled: {unfilled.text}");
    }

    /// <summary>
    /// Looks twice, a second apart, because a window may open just after the menu bar became free.
    /// </summary>
    bool StaysAtRest()
    {
        if (IsAtRest) play.Wait(1);
        return IsAtRest;
    }

    // A list takes the touches of its cells.
    IEnumerable<SceneObject> Cells() => play.All<ItemRender>().Select(cell => cell.Node).Where(play.CanTap);

    /// <summary>
    /// Chooses a kind first and one of its members second, so a list of forty cells weighs no more
    /// than a single button.
    /// </summary>
    void Touch(string how, Action<SceneObject> touch)
    {
        List<SceneObject> reach = [];
        // Looks again every quarter of a second until Patience runs out. LookAround runs in
        // between, so views that pass by during the wait count as seen.
        for (float waited = 0; (reach = [.. play.WithinReach().Concat(Cells())]).Count == 0; waited += 0.25f)
        {
            play.Until(() => waited < Patience, seconds: 0, "anything to touch").Wait(0.25f);
            LookAround();
        }

        // A random number, divided by a power of the touches so far: after 31 touches the divisor
        // is 32 to the power 0.3, about 2.83, which leaves a kind roughly a third of its appeal
        // but never rules it out. Ways out are cut to 0.45 on top, as judged by the first member
        // of the kind.
        double Appeal(IGrouping<string, SceneObject> kind) =>
            random.NextDouble() / Math.Pow(1 + touches.GetValueOrDefault(kind.Key), 0.3) * (LeadsAway(kind.First()) ? 0.45 : 1);
        var chosen = reach.GroupBy(KindOf).MaxBy(Appeal)!;
        touches[chosen.Key] = touches.GetValueOrDefault(chosen.Key) + 1;
        var target = Any([.. chosen]);
        Do($"{how} {NameOf(target)}", () => touch(target));
    }

    void TapAt(Vector2 point) => Do($"at {point}", () => play.TapAt(point));

    void Swipe(Vector2 way) => Do($"swipe {way}", () => play.Drag(AnyPoint(), way, 0.2f));

    T Any<T>(T[] choices) => choices[random.Next(choices.Length)];

    Vector2 AnyPoint() => new(Spread(600), Spread(1100));

    /// <summary>
    /// Centres the range on zero: 600 gives -300 to 299.
    /// </summary>
    float Spread(int width) => random.Next(width) - width / 2;
}
