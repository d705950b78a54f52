namespace Pembra;

public enum PVPFrom { Guild = 1, PlayerRecord = 4, Default = 5 }

/// <summary>Stand-in until profiles are built: it holds how a profile was opened, and has no template.</summary>
public class FriendDetailScreen : SceneScreen
{
    public bool CaptainMode { get; set; }
    public bool OpenRecord { get; set; }
    public PVPFrom PvpFrom { get; set; } = PVPFrom.Default;
}
