/*
 * Runs the builder as a separate process, kills it several times on its way, then lets two
 * processes finish the same folder together. The content already baked by the build is the
 * reference: files are compared with it by relative path and length.
 */
using System.Diagnostics;
using Pembra.Bench;
using Pembra.Content;

namespace Pembra.Tests;

/// <summary>The real builder on the real content, into a folder of its own. The build has just filled its cache.</summary>
public sealed class BuilderTests : IDisposable
{
    readonly TempFolder baked = new();

    public void Dispose() => baked.Dispose();

    [Fact]
    public void Killed_bakes_leave_only_whole_files_and_two_at_once_finish_the_work_in_turns()
    {
        var whole = Files(Folders.Baked);
        int kills = Runs.Count(2, 20);
        for (int kill = 0; kill < kills; kill++)
        {
            using var builder = Start();
            // Waits for at least one new file, plus a share that leaves work for later kills: with
            // 400 files and 2 kills, 51 new ones each time.
            int enough = Files(baked.Folder).Count + 1 + whole.Count / (4 * kills);
            // WaitForExit paces the polling at 5 ms and also ends it if the builder finishes
            // before enough files are there.
            SpinWait.SpinUntil(() => builder.WaitForExit(5) || Files(baked.Folder).Count >= enough);
            builder.Kill();
            builder.WaitForExit();
            Assert.All(Files(baked.Folder), IsWhole);
        }

        using Process first = Start(), second = Start();
        // Both processes are already running when the first one's output is read.
        string[] said = [.. new[] { first, second }.Select(Finish)];
        Assert.InRange(said.Count(words => words.Contains("Content:")), 0, 1); // neither, where the last kill came after the work
        Assert.Equal(whole, Files(baked.Folder));
        Assert.All(whole, IsWhole);
        Assert.Empty(Directory.GetFiles(baked.Folder, ".copy-*"));
    }

    static List<string> Files(string folder) =>
        [.. Output.Roots.SelectMany(root => Workshop.FilesIn(Path.Join(folder, root))).Select(file => Workshop.Relative(folder, file))];

    static string Finish(Process builder)
    {
        string said = builder.StandardError.ReadToEnd() + builder.StandardOutput.ReadToEnd();
        builder.WaitForExit();
        Assert.True(builder.ExitCode == 0, said);
        return said;
    }

    Process Start() => Process.Start(new ProcessStartInfo(VirtualScreen.Program("ContentBuilder"), ["--into", baked.Folder])
    {
        RedirectStandardOutput = true,
        RedirectStandardError = true,
    })!;

    void IsWhole(string file) => Assert.Equal(new FileInfo(Path.Join(Folders.Baked, file)).Length, new FileInfo(baked.PathOf(file)).Length);
}
