[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)] // the client lives in statics: one to a process

namespace Pembra.Tests;

public static class Runs
{
    /// <summary>How many cases a random or kill test runs: few, or all under <c>./test --long</c>.</summary>
    public static int Count(int few, int all) => Environment.GetEnvironmentVariable("PEMBRA_LONG_TESTS") == "1" ? all : few;
}
