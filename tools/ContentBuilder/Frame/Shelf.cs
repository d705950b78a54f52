/*
 * Keeps a folder of installed build results in step with the jobs that make them. The constructor
 * loads the ledger into `entries`, which maps each job to its key, its files and a stamp of those
 * files on disk. Holds checks a job against that map, Install copies a result in and records it,
 * and Tidy drops vanished jobs and then deletes files nobody claims. These changes reach the
 * ledger only through Save, so it has to be called after them.
 */
using System.Collections.Concurrent;

namespace Pembra.Content;

/// <summary>The installed content, and which job's result each of its files is.</summary>
sealed class Shelf
{
    /// <summary>
    /// Files are relative to the shelf's folder, with forward slashes. Their order counts, since
    /// the stamp is computed over them in sequence.
    /// </summary>
    sealed record Entry(Phase Phase, string Key, string[] Files, string Stamp);

    readonly string folder;
    readonly ConcurrentDictionary<string, Entry> entries = [];

    public Shelf(string folder)
    {
        this.folder = folder;
        // The columns must match the order that Save writes. A row with fewer than four columns or
        // an unknown phase is skipped, so its job counts as not installed.
        foreach (var row in Ledger.Read(Notes))
            if (row is [var job, var phase, var key, var stamp, .. var files] && Enum.TryParse<Phase>(phase, out var known))
                entries[job] = new(known, key, files, stamp);
    }

    string Notes => Path.Join(folder, ".installed");

    /// <summary>Whether this result of the job is installed, and untouched since.</summary>
    public bool Holds(string job, string key) =>
        entries.TryGetValue(job, out var entry) && entry.Key == key && entry.Stamp == Stamp(entry.Files);

    public void Install(string job, Phase phase, string key, string result)
    {
        var files = Workshop.FilesIn(result).Select(file => Workshop.Relative(result, file)).ToArray();
        foreach (var file in files)
        {
            var target = Path.Join(folder, file);
            // The copy lies in the shelf's own folder and is then moved over the target, so a copy
            // that breaks off leaves the old file as it was.
            var copy = Path.Join(folder, $".copy-{Guid.NewGuid():N}");
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            try
            {
                File.Copy(Path.Join(result, file), copy);
                File.SetLastWriteTimeUtc(copy, DateTime.UtcNow);
                File.Move(copy, target, overwrite: true);
            }
            finally
            {
                SafeFiles.TryDelete(copy); // half of one, on a full disk
            }
        }
        entries[job] = new(phase, key, files, Stamp(files));
    }

    /// <summary>Forgets the jobs of a phase that are gone, and removes every file that no job makes.</summary>
    public void Tidy(Phase phase, IReadOnlySet<string> jobs)
    {
        foreach (var (job, entry) in entries)
            if (entry.Phase == phase && !jobs.Contains(job)) entries.TryRemove(job, out _);

        // Elsewhere "textures" and "Textures" are one folder, under whichever name came first.
        var spelling = OperatingSystem.IsLinux() ? StringComparer.Ordinal : StringComparer.OrdinalIgnoreCase;
        // Collected after the removal above and over all phases, so another phase's files stay.
        var made = entries.Values.SelectMany(entry => entry.Files).ToHashSet(spelling);
        foreach (var file in Output.Roots.SelectMany(root => Workshop.FilesIn(Path.Join(folder, root))))
            if (!made.Contains(Workshop.Relative(folder, file))) File.Delete(file);
        // Must not overlap with an Install, whose unfinished copy bears the same prefix.
        foreach (var leftover in Directory.GetFiles(folder, ".copy-*")) File.Delete(leftover);
    }

    public void ReportClashes(Problems problems)
    {
        var makers = entries.SelectMany(pair => pair.Value.Files.Select(file => (File: file, Job: pair.Key)));
        foreach (var clash in makers.GroupBy(maker => maker.File).Where(group => group.Count() > 1))
            problems.Add($"{clash.Key}: made twice, by {string.Join(" and ", clash.Select(maker => maker.Job).Order())}");
    }

    /// <summary>
    /// The last Prepend comes first: job, phase, key, stamp, then the files.
    /// </summary>
    public void Save() => Ledger.Write(Notes, entries.Select(pair =>
        pair.Value.Files.Prepend(pair.Value.Stamp).Prepend(pair.Value.Key).Prepend($"{pair.Value.Phase}").Prepend(pair.Key)));

    string Stamp(string[] files) => Digests.OfText(string.Join(' ', files.Select(file => Digests.Stamp(Path.Join(folder, file)))));
}
