/*
 * Shows skills and lasting effects in battles where nothing else goes on. The command casts the
 * skill of each given monster and photographs the chosen moments, while CutIn and Signs set up
 * screens registered by State. All three start from Drill, whose list holds the left team first
 * and then the right.
 */
using System.CommandLine;

namespace Pembra.Bench;

static class SkillTool
{
    /// <summary>
    /// Friends fill the second and third place behind the caster, Sandbags the five places
    /// opposite.
    /// </summary>
    const string Friends = "10:40,15:40", Sandbags = "49:90,45:90,81:90,26:90,37:90";

    [Tool]
    static Command SkillCommand()
    {
        var kinds = new Argument<string[]>("monsters") { Description = "Their ids.", Arity = ArgumentArity.OneOrMore };
        var folder = new Option<string>("--folder") { Description = "Gets skill-ID.png for each.", Required = true };
        var times = new Option<float[]>("--time")
        {
            Description = "Seconds after the tap; the cut-in takes 1.2, the blow comes at 2.",
            AllowMultipleArgumentsPerToken = true,
            DefaultValueFactory = _ => [0.6f, 1.7f, 2.2f, 2.45f, 2.7f, 3.4f],
        }.Within(0, 600);
        var command = new Command("skill", "Lets monsters cast their skills and writes the moments side by side.") { kinds, folder, times };
        command.SetAction(given =>
        {
            using var play = Play.Start();
            foreach (string kind in given.GetValue(kinds)!)
            {
                // The monster under test is named first on the left, so it is unit 0 of the list.
                play.Drill($"{kind}:20,{Friends}", Sandbags)[0].CastSkillAction(null);
                BattleTool.Photograph(play, given.GetValue(times)!, Path.Join(given.GetValue(folder), $"skill-{kind}.png"));
            }
        });
        return command;
    }

    [State("UI/Battle/SplashActionUI")]
    static void CutIn(Play play) => play.Drill($"47:20,{Friends}", Sandbags)[0].CastSkillAction(null);

    /// <summary>Every lasting sign at once.</summary>
    [State("UI/Scenes/BattleScene", "signs"), State("MonsterBuffs/")]
    static void Signs(Play play)
    {
        string[] effects =
        [
            "STUN<60>", "POISON<9,0,9>", "FROZEN<60>",
            "ATK<9%,0,60>;SHIELD<9%,0,60>;CHIT<9,0,60>;SPD<9%,0,60>;DEFENSE<9,0,60>", "SLEEP<60>",
            "BURN<9,0,9>", "STONE<60>", "NUMB<60>", "SILENCE<60>;ATK<-9%,0,60>;SHIELD<-9%,0,60>;SPD<-9%,0,60>", "DISAPPEAR<60>",
        ];
        // Pairs by position and without a caster: with five a side, SLEEP goes to the last on the
        // left and BURN to the first on the right.
        foreach (var (unit, effect) in play.Drill(Arena.Heroes, Arena.Rivals).Zip(effects)) unit.Lay(effect);
    }
}
