/*
 * Opens a battle against each given wave of the story, lets it run for the chosen time and saves
 * the snapshots as one strip. The waves are played one after another in the same Play, in the
 * order of their ids on the command line.
 */
using System.CommandLine;
using Stage.Screen;

namespace Pembra.Bench;

static class WaveTool
{
    [Tool]
    static Command WaveCommand()
    {
        var ids = new Argument<string[]>("waves") { Description = "Their ids in mainBattles.", Arity = ArgumentArity.OneOrMore };
        var left = new Option<string>("--left") { Description = "The team that meets them.", DefaultValueFactory = _ => Arena.Heroes };
        var time = new Option<float>("--time") { Description = "Seconds into the fight.", DefaultValueFactory = _ => 2.4f }.Within(0, 600);
        var png = new Option<string>("--png") { Description = "Gets them side by side.", HelpName = "file", Required = true };
        var command = new Command("wave", "Draws waves of the story as they stand on their field.") { ids, left, time, png };
        command.SetAction(given =>
        {
            using var play = Play.Start();
            // The spread plays all waves before Save is called, so an unknown id at the end still
            // means that no file is written.
            Strip.Save([.. given.GetValue(ids)!.Select(id =>
            {
                var row = GameConfig.MainBattlesMap.findById(id) ?? throw new FormatException($"No wave {id}.");
                // A fixed seed, so that a wave can be compared between runs.
                play.Open(given.GetValue(left)!, WaveData.EnemiesOf(row), seed: 1, background: row.Bgi);
                play.Wait(given.GetValue(time));
                return Snapshot.Take();
            })], given.GetValue(png)!);
        });
        return command;
    }
}
