using System.Runtime.InteropServices;

namespace Stage;

/// <summary>The memory that pictures and drivers take from the C library. Only that of Linux needs telling what to do with it.</summary>
public static class Allocator
{
    /// <summary>Freed blocks up to a size are kept for the next use; larger ones go back to the system at once.</summary>
    public static void KeepBlocksUpTo(int bytes, int inAll)
    {
        const int keepsUpTo = -1, mapsFrom = -3;
        if (!OperatingSystem.IsLinux()) return;
        Set(mapsFrom, bytes);
        Set(keepsUpTo, inAll);
    }

    /// <summary>Later threads use the pools that there are. Each would else begin its own, and keep there what it has freed.</summary>
    public static void SharePools()
    {
        const int mostPools = -8;
        if (OperatingSystem.IsLinux()) Set(mostPools, 1);
    }

    /// <summary>Returns the freed memory that lies between blocks still in use. It takes a few milliseconds.</summary>
    public static void GiveBack()
    {
        if (OperatingSystem.IsLinux()) Trim(0);
    }

    [DllImport("libc", EntryPoint = "malloc_trim")]
    static extern int Trim(nuint spare);

    [DllImport("libc", EntryPoint = "mallopt")]
    static extern int Set(int option, int value);
}
