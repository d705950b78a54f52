/*
 * Tells from a program's first bytes which system it is for, and reads the fuller headers of
 * Windows programs.
 */
using System.Reflection.PortableExecutable;

namespace Pembra.Bench;

/// <summary>What the head of a program's file says about it.</summary>
static class ProgramFile
{
    public static string SystemOf(string file)
    {
        // Twenty bytes end with the ELF machine field, at offsets 18 and 19; a shorter file
        // throws.
        var head = new byte[20];
        using (var stream = File.OpenRead(file)) stream.ReadExactly(head);
        return head switch
        {
            [0x7F, (byte)'E', (byte)'L', (byte)'F', .., 0x3E, 0] => "linux-x64",
            [0x7F, (byte)'E', (byte)'L', (byte)'F', .., 0xB7, 0] => "linux-arm64",
            [0xCF, 0xFA, 0xED, 0xFE, 0x07, ..] => "osx-x64",
            [0xCF, 0xFA, 0xED, 0xFE, 0x0C, ..] => "osx-arm64",
            [(byte)'M', (byte)'Z', ..] => WindowsHead(file).CoffHeader.Machine == Machine.Arm64 ? "win-arm64" : "win-x64",
            _ => "no known system",
        };
    }

    /// <summary>
    /// Without a PE header the answer is true, since null differs from WindowsGui.
    /// </summary>
    public static bool OpensConsole(string file) => WindowsHead(file).PEHeader?.Subsystem != Subsystem.WindowsGui;

    static PEHeaders WindowsHead(string file)
    {
        using var stream = File.OpenRead(file);
        return new(stream);
    }
}
