using System.CommandLine;
using System.Globalization;
using Pembra.Content;

Allocator.KeepBlocksUpTo(32 << 20, inAll: 512 << 20); // picture after picture: memory that is given back only has to be fetched again
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture; // numbers are part of the cache's keys

var check = new Option<bool>("--check") { Description = "Only read the sources and check what is baked; write nothing." };
var fresh = new Option<bool>("--fresh") { Description = "Bake everything again, whatever the cache holds." };
var into = new Option<DirectoryInfo>("--into") { Description = "Another folder than build/content.", HelpName = "DIR" };
var root = new RootCommand("Bakes what changed in content/ into build/content.") { check, fresh, into };
root.SetAction(given =>
{
    var mode = given.GetValue(check) ? BakeMode.Check : given.GetValue(fresh) ? BakeMode.Fresh : BakeMode.Changed;
    return BakeConsole.Run(mode, given.GetValue(into)?.FullName);
});
return root.Parse(args).Invoke();
