namespace Pembra.Server;

/// <summary>Stand-in until announcements are built: there is no news.</summary>
sealed class Announcements
{
    [Method("announcement.load")]
    public List<Rpc.Announcement> Load(Account player) => [];
}
