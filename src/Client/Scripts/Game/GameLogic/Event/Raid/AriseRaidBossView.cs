namespace Pembra;

/// <summary>Stand-in until raid events are built: no boss appears.</summary>
public class AriseRaidBossView : BaseDialog
{
    public static void Show(RaidStateModel state, Action? cancel) => cancel?.Invoke();
}
