/*
 * Tests which jobs the content builder runs again, what it takes from its cache and what it leaves
 * after a failure. The constructor bakes the notes a and b once, so each test starts with
 * installed results and a filled cache, then changes a file and bakes again. Each run gets a new
 * Workshop and Cache on the same folders, so what one run knows of the last comes from the disk.
 */
using Pembra.Content;

namespace Pembra.Tests;

public sealed class BakeTests : IDisposable
{
    /// <summary>Copies notes in capitals, and breaks off after writing one that says "stop". One that says "much" finds no room.</summary>
    sealed class Shouter(string? codeOfA = null) : Baker
    {
        public override Phase Phase => Phase.Art;

        public override IEnumerable<Job> Jobs(Workshop shop) => shop.Sources("notes").Select(file => new Job(Path.GetFileName(file), output =>
        {
            var text = File.ReadAllText(file);
            // Written before the two checks below, so a job that breaks off already has output
            // that must not be installed.
            output.Write("builtin/" + Path.GetFileName(file), text.ToUpperInvariant());
            if (text == "much") throw new IOException("No space left", OperatingSystem.IsWindows() ? 112 : 28);
            if (text == "stop") throw new ContentException(new(file, 1), "broke off");
        })
        { Files = [file], Code = codeOfA != null && Path.GetFileName(file) == "a" ? [codeOfA] : [] });
    }

    readonly Bakery bakery = new();

    public BakeTests()
    {
        bakery.Write("notes/a", "one");
        bakery.Write("notes/b", "two");
        bakery.Run(new Shouter());
    }

    public void Dispose() => bakery.Dispose();

    [Fact]
    public void Only_what_changed_is_baked_and_what_is_gone_is_removed()
    {
        Assert.Equal(0, bakery.Run(new Shouter()).Baked);

        bakery.Write("notes/a", "three");
        Assert.Equal(1, bakery.Run(new Shouter()).Baked);
        Assert.Equal("THREE", Installed("a"));

        File.Delete(bakery.PathOf("content/notes/b"));
        bakery.Run(new Shouter());
        Assert.False(File.Exists(bakery.PathOf("baked/builtin/b")));
    }

    [Fact]
    public void Code_that_one_job_names_bakes_only_that_job_again()
    {
        // The painter file lies outside notes, so it counts only as code of job a and never
        // becomes a job itself.
        var shouter = new Shouter(codeOfA: bakery.PathOf("content/painter"));
        bakery.Write("painter", "round brush");
        // Bakes a with its code named, so that the next run differs only by the painter's text.
        bakery.Run(shouter);

        bakery.Write("painter", "a flat brush");
        Assert.Equal(1, bakery.Run(shouter).Baked);
    }

    [Fact]
    public void The_cache_serves_a_second_checkout_and_mends_a_damaged_file()
    {
        // Same sources and cache but an empty target folder, so both results are fetched and none
        // is baked.
        var second = bakery.Run(new Shouter(), into: "other");
        Assert.Equal((0, 2), (second.Baked, second.Fetched));

        File.WriteAllText(bakery.PathOf("baked/builtin/a"), "scribble");
        Assert.Equal(0, bakery.Run(new Shouter()).Baked);
        Assert.Equal("ONE", Installed("a"));
    }

    [Fact]
    public void Jobs_that_break_off_leave_nothing_behind_and_are_all_reported_every_time()
    {
        bakery.Write("notes/a", "stop");
        bakery.Write("notes/c", "stop");
        // The second run shows that a failed job isn't taken for done: it must fail and be
        // reported again.
        for (var run = 0; run < 2; run++)
        {
            bakery.Run(new Shouter());
            Assert.Equal(["content/notes/a(1): broke off", "content/notes/c(1): broke off"], bakery.Problems.Order());
        }
        // The earlier result of a survives its failed bake, while c never had one.
        Assert.Equal("ONE", Installed("a"));
        Assert.False(File.Exists(bakery.PathOf("baked/builtin/c")));
    }

    [Fact]
    public void A_full_disk_ends_the_bake_and_is_no_mistake_of_the_content()
    {
        bakery.Write("notes/a", "much");
        // Unlike a ContentException, which ends up in Problems, this error must leave Run.
        var error = Assert.ThrowsAny<Exception>(() => bakery.Run(new Shouter()));
        Assert.StartsWith("The content can't be baked: No space left\nMake room", DiskTrouble.Explain(error));
        Assert.Empty(Directory.GetDirectories(bakery.PathOf("cache"), "draft-*"));
    }

    string Installed(string name) => File.ReadAllText(bakery.PathOf("baked/builtin/" + name));
}
