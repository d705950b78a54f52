/*
 * Runs jobs in repeated passes until they are finished, and keeps the list as JSON in Settings
 * under persistKey, which has to be set before jobs are added or restored. AddJob and RestoreJobs
 * start the RunJobs coroutine through Kick, and it ends when the list is empty.
 */
using System.Text.Json;

namespace Pembra;

public enum JobState { Waiting, Running, Finished }

public interface RetryableJob
{
    string ID { get; set; }
    /// <summary>
    /// The job moves this on itself: tryRun is called in each pass while it is Waiting, Running is
    /// left alone, and Finished gets the job removed.
    /// </summary>
    JobState State { get; set; }

    void JobRemoved();
    void tryRun();
}

/// <summary>Jobs that outlive the program. Each pass runs those that wait, and the pause between passes grows.</summary>
public class RetryableJobQueue<T> : Component where T : class, RetryableJob
{
    public delegate void PostJobRestore(T job);

    const int DELAY = 3, MAX_DELAY = 15;

    List<T> jobs = [];
    string persistKey = "defaultQueue";
    bool running, isRestored;

    public string PersistKey { set => persistKey = value; }

    /// <summary>A second job with the same id is ignored.</summary>
    public void AddJob(T retryable)
    {
        if (Holds(retryable.ID)) return;

        jobs.Add(retryable);
        if (!running) Kick();
        Flush();
    }

    public void RestoreJobs(PostJobRestore postJobRestore)
    {
        isRestored = true;
        if (Stored() is not { } stored) return;

        jobs = stored;
        foreach (var job in jobs)
        {
            // A job stored as Running lost its work when the program ended, and would not be run
            // again in that state.
            job.State = JobState.Waiting;
            postJobRestore(job);
        }
        if (jobs.Count > 0) Kick();
    }

    public void Flush()
    {
        // Until RestoreJobs has run, the stored jobs of earlier runs are not in the list, and
        // writing the list alone would erase them. With a and b stored, adding c writes c, a, b.
        var ofEarlierRuns = isRestored ? null : Stored()?.FindAll(job => !Holds(job.ID));
        Settings.SetString(persistKey, Json.Write(jobs.Concat(ofEarlierRuns ?? [])));
        Settings.Save();
    }

    public void JobsForeach(Action<T> action) => jobs.ForEach(action);

    bool Holds(string id) => jobs.Exists(job => job.ID == id);

    List<T>? Stored()
    {
        try
        {
            return Settings.GetString(persistKey) is { Length: > 0 } text ? Json.Read<List<T>>(text) : null;
        }
        catch (JsonException)
        {
            Log.Warning($"The stored jobs of {persistKey} can't be read: going on without them");
            return null;
        }
    }

    void Kick()
    {
        running = true;
        StartRoutine(RunJobs());
    }

    IEnumerator RunJobs()
    {
        for (int pass = 1; jobs.Count > 0; pass++)
        {
            int before = jobs.Count;
            // Going backwards lets RemoveAt shift only entries already visited. A job that
            // finishes within tryRun is removed in the next pass.
            for (int i = jobs.Count - 1; i >= 0; i--)
            {
                if (jobs[i].State == JobState.Waiting) jobs[i].tryRun();
                else if (jobs[i].State == JobState.Finished)
                {
                    jobs[i].JobRemoved();
                    jobs.RemoveAt(i);
                }
            }
            if (jobs.Count < before) Flush();
            // The pause is 4 seconds after the first pass, 5 after the second, and 15 from the
            // twelfth on.
            yield return Wait.Seconds(Math.Min(pass + DELAY, MAX_DELAY));
        }
        running = false;
    }
}
