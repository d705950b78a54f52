namespace Pembra.Content;

/// <summary>The order of baking. A job may read what earlier phases made, never what its own phase makes.</summary>
public enum Phase
{
    /// <summary>Pictures, models, sounds and fonts.</summary>
    Art,

    /// <summary>Templates, tables and texts.</summary>
    Data,

    /// <summary>Bundles and the version record.</summary>
    Bundles,

    /// <summary>Jobs that write nothing.</summary>
    Checks,
}

/// <summary>Turns one kind of source into files of the game. Every subclass takes part, and lies in a folder with its helpers.</summary>
public abstract class Baker
{
    public abstract Phase Phase { get; }

    /// <summary>
    /// Code outside the baker's own folder that shapes its results, as files or folders from the project's root.
    /// A change in either bakes its jobs again.
    /// </summary>
    public virtual IEnumerable<string> Code => [];

    public static List<Baker> All() =>
    [
        .. typeof(Baker).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Baker)) && !type.IsAbstract)
            .OrderBy(type => type.Name)
            .Select(type => (Baker)Activator.CreateInstance(type)!),
    ];

    /// <summary>Reads the sources, reports their mistakes and says what is to be made. Runs at every bake, so it has to be quick.</summary>
    public abstract IEnumerable<Job> Jobs(Workshop shop);
}
