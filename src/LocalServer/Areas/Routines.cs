namespace Pembra.Server;

/// <summary>Stand-in until routine events are built: none is open.</summary>
sealed class Routines
{
    [Method("routine.load")]
    public Dictionary<string, Rpc.RoutineInfo> Load(Account player) => [];
}
