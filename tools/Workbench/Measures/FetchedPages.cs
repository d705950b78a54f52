using System.Runtime.InteropServices;
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>The pages of memory that a frame fetches anew, because the one before gave them back. They count alike on a busy machine.</summary>
static class FetchedPages
{
    /// <summary>By one of several frames, more than with the C library left alone. Only Linux tells.</summary>
    public static double MoreThanAlone(Action frames, int count)
    {
        FillGaps();
        Allocator.KeepBlocksUpTo(32 << 20, inAll: 64 << 20); // what the library learns by itself
        double alone = Count(frames);
        Host.SaveMemory();
        return (Count(frames) - alone) / count;
    }

    /// <summary>Those of all threads together.</summary>
    static double Count(Action frames)
    {
        frames(); // until the memory is there
        long before = SoFar();
        frames();
        return SoFar() - before;

        static long SoFar()
        {
            const int faults = 7; // the place after the program's name
            return long.Parse(File.ReadAllText("/proc/self/stat").Split(") ")[^1].Split(' ')[faults]);
        }
    }

    /// <summary>What the driver takes for a frame then lies at the heap's end, from where it can go back to the system.</summary>
    static unsafe void FillGaps()
    {
        const int block = 60 << 10, blocks = 1000;
        for (int i = 0; i < blocks; i++) NativeMemory.Alloc(block); // until the process ends
    }
}
