using System.CommandLine;
using Stage.Screen;

namespace Pembra.Bench;

static class BattleTool
{
    [Tool]
    static Command BattleCommand()
    {
        var left = new Option<string>("--left")
        {
            Description = "Kind, level and count: 13:30,20017:25x3.",
            DefaultValueFactory = _ => Arena.Heroes,
        };
        var right = new Option<string>("--right") { Description = "The other team.", DefaultValueFactory = _ => Arena.Rivals };
        var seed = new Option<int>("--seed") { Description = "Each further run takes the next one.", DefaultValueFactory = _ => 1 };
        var runs = new Option<int>("--runs") { Description = "Battles to average.", DefaultValueFactory = _ => 1 }.Within(1, 100_000);
        var field = new Option<int>("--field") { Description = "The background.", DefaultValueFactory = _ => 1 };
        var speed = new Option<SpeedType>("--speed") { Description = "Of the battle.", DefaultValueFactory = _ => SpeedType.NORMAL }
            .AcceptOnlyFromAmong(Enum.GetNames<SpeedType>()[1..]);
        var fps = new Option<int>("--fps") { Description = "Frames a second.", DefaultValueFactory = _ => 30 }.Within(3, 1000);
        var limit = new Option<float>("--limit") { Description = "Seconds on its clock.", DefaultValueFactory = _ => 180 }.Within(1, 3600);
        var plain = new Option<bool>("--plain") { Description = "Without abilities, as monsters fight in the game's battle editor." };
        var png = new Option<string>("--png") { Description = "Writes moments of the first run side by side.", HelpName = "file" };
        var times = new Option<float[]>("--time")
        {
            Description = "Those moments, in seconds.",
            AllowMultipleArgumentsPerToken = true,
            DefaultValueFactory = _ => [0.5f, 3, 8, 15],
        }.Within(0, 600);
        var command = new Command("battle", "Lets two teams fight without a window; \"show UI/Scenes/BattleScene\" shows a fight in one.")
        {
            left, right, seed, runs, field, speed, fps, limit, plain, png, times,
        };
        command.SetAction(given =>
        {
            using var play = Play.Start();
            play.FrameTime = 1f / given.GetValue(fps);
            string background = $"{given.GetValue(field)}";
            if (Assets.Load<Template>($"BattleScenes/S{background}") is null) throw new FormatException($"No background {background}.");
            Print([.. Enumerable.Range(0, given.GetValue(runs)).Select(run =>
            {
                var battle = play.Open(given.GetValue(left)!, given.GetValue(right)!, given.GetValue(seed) + run,
                    given.GetValue(limit), given.GetValue(speed), background, abilities: !given.GetValue(plain));
                if (run == 0 && given.GetValue(png) is { } file) Photograph(play, given.GetValue(times)!, file);
                return play.Finish(battle);
            })]);
        });
        return command;
    }

    [State("UI/Scenes/BattleScene")]
    static void FiveAgainstFive(Play play) => play.Open(Arena.Heroes, Arena.Rivals, seed: 1);

    [State(TestArtBattleManager.Scene)]
    static void ArtTest(Play play) => TestArtBattleManager.Open();

    [State(TestVFXBattleManager.Scene)]
    static void EffectTest(Play play) => TestVFXBattleManager.Open();

    [State("UI/BattleTestEditor/BattleTestEditorView")]
    static void Editor(Play play) => play.Tap(SystemInfoView.Show().battleEditorBtn.Node);

    [State("UI/BattleTestEditor/BattleTestEditorSimpleView")]
    static void SimpleEditor(Play play) => play.Tap(SystemInfoView.Show().battleEditorForMobileBtn.Node);

    public static void Photograph(Play play, float[] moments, string file)
    {
        double start = Clock.Time;
        Strip.Save([.. moments.Order().Select(moment =>
        {
            play.Until(() => Clock.Time - start >= moment - play.FrameTime / 2, moment + 1);
            return Snapshot.Take();
        })], file);
    }

    static void Print(List<Sparring> battles)
    {
        int won = battles.Count(battle => battle.Winner == BattleSide.LEFT), timedOut = battles.Count(battle => battle.TimedOut);
        var lengths = battles.ConvertAll(battle => battle.Seconds);
        Console.WriteLine($"{battles.Count} battles: left won {won}, right won {battles.Count - won - timedOut}, {timedOut} timed out");
        Console.WriteLine($"length {lengths.Average():0.00} s, from {lengths.Min():0.00} to {lengths.Max():0.00}\n");
        Console.WriteLine($"{"on average",-34}{"damage",9}{"by skill",10}{"casts",7}{"healing",9}{"taken",9}{"survived",10}");
        foreach (var (place, unit) in battles[0].Tallies.Index())
        {
            string name = $"{unit.Side,-5} {GameConfig.GetMonster(unit.Kind)!.NameStr} {unit.Kind}:{unit.Level}";
            Console.WriteLine(
                $"{name,-34}{Mean(t => t.Damage + t.SkillDamage),9:0.0}{Mean(t => t.SkillDamage),10:0.0}{Mean(t => t.Casts),7:0.00}"
                + $"{Mean(t => t.Healing),9:0.0}{Mean(t => t.Taken),9:0.0}{Mean(t => t.Survived ? 100 : 0),8:0} %");

            double Mean(Func<Tally, long> number) => battles.Average(battle => number(battle.Tallies[place]));
        }
    }
}
