using System.Reflection;

namespace Pembra.Server;

/// <summary>
/// Makes a method the job of this name, which stands in saved games. It may take a <c>string</c>, the subject that it was planned with,
/// and a <c>long</c>, the second at which it fell due: the clock may be a year further on.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class JobAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>Plans itself: at the first start, then so many seconds after each run. Rounds that were missed are not made up.</summary>
    public int Every { get; init; }

    /// <summary>Runs at every start, before all else that is due.</summary>
    public bool AtStart { get; init; }

    /// <summary>Among those that a start brings on, the lower runs first.</summary>
    public int Order { get; init; }
}

/// <param name="Since">From when its length counts; none for a date of the calendar.</param>
[Document("appointment"), Index(nameof(Due))]
public sealed record Appointment(string Job, string Subject, long Due, long? Since = null);

/// <summary>
/// All that falls due: an auction ends, a boss escapes, ranks are paid. Jobs run in the order of their times, each whole or not at all.
/// </summary>
public sealed class Agenda(Store store, ServerClock clock, Services services)
{
    const int RetrySeconds = 10 * 60;

    static readonly Dictionary<string, (MethodInfo Method, JobAttribute Mark)> Jobs = typeof(Agenda).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
        .SelectMany(method => method.GetCustomAttributes<JobAttribute>(), (method, mark) => (method, mark))
        .ToDictionary(job => job.mark.Name);

    long quietUntil = long.MinValue, lastRun = long.MaxValue;

    internal static IEnumerable<Type> Workers => Jobs.Values.Select(job => job.Method.DeclaringType!);

    /// <summary>Plans a job for a date of the calendar, in unix seconds. An earlier plan of that job and subject is dropped.</summary>
    public void At(long due, string job, string subject = "") => Plan(new(job, subject, due));

    /// <summary>Plans a job for so many seconds from now, or from a moment that has just been made up for.</summary>
    public void In(long seconds, string job, string subject = "", long? since = null)
    {
        long start = since ?? clock.Seconds;
        Plan(new(job, subject, start + seconds, start));
    }

    public void Cancel(string job, string subject = "") => store.Remove<Appointment>(IdOf(job, subject));

    public long? DueOf(string job, string subject = "") => store.Peek<Appointment>(IdOf(job, subject))?.Due;

    public List<string> SubjectsOf(string job) =>
        store.PeekAll<Appointment>("ORDER BY Due").FindAll(planned => planned.Job == job).ConvertAll(planned => planned.Subject);

    /// <summary>Runs what is due. Every call does so first; it costs nothing while nothing is.</summary>
    public void CatchUp()
    {
        long now = clock.Seconds;
        if ((lastRun <= now && now < quietUntil) || store.IsInTransaction) return;
        store.Transact(() =>
        {
            if (now < lastRun) PlanRounds(now);
            while (First() is { } next && next.Due <= now) Run(next, now);
            long until = First()?.Due ?? long.MaxValue;
            store.AfterCommit(() =>
            {
                lastRun = now;
                quietUntil = until;
            });
        });
    }

    static string IdOf(string job, string subject) => $"{job} {subject}";

    void Plan(Appointment appointment)
    {
        if (!Jobs.ContainsKey(appointment.Job)) throw new ArgumentException($"There is no [Job(\"{appointment.Job}\")]");
        store.Put(IdOf(appointment.Job, appointment.Subject), appointment);
        quietUntil = Math.Min(quietUntil, appointment.Due);
    }

    Appointment? First() => store.PeekAll<Appointment>("ORDER BY Due, Added LIMIT 1").FirstOrDefault();

    // After a start, and after the clock was set back.
    void PlanRounds(long now)
    {
        var marks = Jobs.Values.Select(job => job.Mark).OrderBy(mark => (mark.Order, mark.Name)).ToList();
        foreach (var mark in marks.Where(mark => mark.AtStart)) At(0, mark.Name);
        foreach (var mark in marks.Where(mark => mark.Every > 0))
            if (DueOf(mark.Name) is not { } due || clock.RanAhead(due - mark.Every)) At(now, mark.Name);

        // Whatever lasts a while has its whole length again; dates of the calendar stay.
        foreach (var (job, subject, due, since) in store.PeekAll<Appointment>("WHERE Due > ?1", now))
            if (since is { } start && clock.RanAhead(start)) In(due - start, job, subject);
    }

    void Run(Appointment appointment, long now)
    {
        var (job, subject, due, _) = appointment;
        Cancel(job, subject);
        if (!Jobs.TryGetValue(job, out var known)) return; // a later game no longer has it
        try
        {
            store.Transact(() =>
            {
                if (known.Mark.Every > 0) In(known.Mark.Every, job, since: now);
                object[] arguments =
                    [.. known.Method.GetParameters().Select(given => given.ParameterType == typeof(long) ? due : (object)subject)];
                known.Method.Invoke(services.Get(known.Method.DeclaringType!), BindingFlags.DoNotWrapExceptions, null, arguments, null);
                store.SaveAndForget();
            });
        }
        catch (Exception error)
        {
            if (!store.Database.IsInTransaction) throw; // a full disk ends the whole round
            Log.Error($"Server: the job {job} {subject} failed, changed nothing and will be tried again", error);
            In(RetrySeconds, job, subject, since: now);
        }
    }
}
