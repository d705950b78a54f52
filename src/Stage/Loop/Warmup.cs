using System.Reflection;
using System.Runtime.CompilerServices;

namespace Stage;

/// <summary>Does on another thread what would else stall the frame in which a screen first opens: reads templates, compiles code.</summary>
public static class Warmup
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    public static Task Start(IEnumerable<string> templates, params Assembly[] code) => Task.Factory.StartNew(() =>
    {
        foreach (string path in templates) Prepare(path);
        if (Folders.Project is null) return; // a packed game is compiled already
        foreach (var type in code.Append(typeof(Warmup).Assembly).SelectMany(assembly => assembly.GetTypes())) Compile(type);
    }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    static void Prepare(string path)
    {
        try { Assets.Load<Template>(path)?.Prepare(); }
        catch (TemplateException) { } // a part that cannot stand alone; any other is reported by whoever opens it
    }

    static void Compile(Type type)
    {
        foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
        {
            // Most of what the compiler wrote for records is never called.
            bool isBoilerplate = method.Name is "PrintMembers" or "Deconstruct" or nameof(ToString) or nameof(Equals) or nameof(GetHashCode);
            if (!isBoilerplate && !method.ContainsGenericParameters && method.GetMethodBody() != null) RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}
