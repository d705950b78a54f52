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

    [DllImport("libc", EntryPoint = "mallopt")]
    static extern int Set(int option, int value);
}
