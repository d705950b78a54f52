/*
 * Checks the machine, defines the command line and hands the parsed values to Launcher.Run, whose
 * result becomes the exit code. The game begins only in Invoke at the end, which parses and
 * validates before it calls the action, so a refused --server address ends the run before any
 * window opens.
 */
using System.CommandLine;
using System.CommandLine.Help;
using Pembra;
using Pembra.Desktop;

if (!Machine.CanRunAtAll()) return Machine.Refuse(Machine.MissingLibraries()!);
Machine.JoinTerminal();

var server = new Option<string>("--server")
{
    Description = "Plays on this server instead of the game's own, with a separate account. Only https protects it on its way through a network.",
    HelpName = "URL",
};
var data = new Option<string>("--data") { Description = "The folder for settings, downloads and the saved game.", HelpName = "DIR" };
var recover = new Option<string>("--recover")
{
    Description = "Leads back into an account on the game's own server when its secrets are lost. Name the player if there are several.",
    HelpName = "PLAYER",
    Arity = ArgumentArity.ZeroOrOne,
};
var verbose = new Option<bool>("--verbose") { Description = "Prints milestones as well as warnings and errors." };
// DoNotVerify yields the path even when the folder does not exist yet; without it the result would
// be empty.
data.DefaultValueFactory = _ =>
    Path.Join(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "Pembra");
server.Validators.Add(given =>
{
    if (Deployment.FaultIn(given.GetValueOrDefault<string>()) is { } fault) given.AddError(fault);
});

var command = new Command("play", "Pembra: collect monsters and lead them into battle. The mouse is the finger; Escape goes back.")
{
    server, data, recover, verbose, new HelpOption(), new VersionOption(),
};
command.SetAction(given =>
{
    if (given.GetValue(verbose)) Log.Echo = LogLevel.Info;
    // Three cases: no --recover gives null and an ordinary start, a bare --recover gives "" for
    // the only player, and "--recover Ann" gives "Ann".
    string? player = given.GetResult(recover) is null ? null : given.GetValue(recover) ?? "";
    return Launcher.Run(given.GetValue(data)!, given.GetValue(server) is { } address ? new(address) : null, player);
});
return command.Parse(args).Invoke();
