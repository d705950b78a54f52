using System.Text.RegularExpressions;

namespace Pembra.Tests;

/// <summary>Does something from within its hooks, or from one of them, and remembers their order.</summary>
class Meddler : Component
{
    public string? Hook { get; init; }
    public required Action Deed { get; init; }
    public string Life { get; private set; } = "";

    /// <summary>Created and destroyed once, on and off in turns, started once and before its first frame.</summary>
    public bool LivedInOrder => Regex.IsMatch(Life, "^(created (on off )*(on start (frame |late )*off (on (frame |late )*off )*)?gone )?$");

    protected override void Created() => Meddle("created");
    protected override void Enabled() => Meddle("on");
    protected override void Started() => Meddle("start");
    protected override void Frame() => Meddle("frame");
    protected override void LateFrame() => Meddle("late");
    protected override void Disabled() => Meddle("off");
    protected override void Destroyed() => Meddle("gone");

    void Meddle(string hook)
    {
        Life += hook + " ";
        if (Hook is null || Hook == hook) Deed();
    }
}
