/*
 * Keeps the menu's alerts current. initAlertItems raises them for the state at hand,
 * OnStoreInitialized adds the daily gold alert once the store is ready, and onWhipserMessage
 * reacts to chat messages unless the matching Block flag is set.
 */
namespace Pembra;

public partial class GameMenu
{
    static void initAlertItems()
    {
        AlertManager.RaiseFreeGachaNumAlert();
        AlertManager.RaiseGuildAlert();
        AlertManager.RaiseEventAlert();
        AlertManager.RaiseFriendMessageAlert();
        AlertManager.RaiseHalfPriceItemAlert();
        AlertManager.RaiseMailBoxCountAlert();
        AlertManager.RaiseAchievementAlert();
        AlertManager.RaiseAnnouncementAlert();
        if (Me.NewPvpRecord) AlertManager.Instance.SetAlert(PVPManager.ChallengedAlertKey, "", 1);
    }

    void OnStoreInitialized()
    {
        // The alert is wanted once, so the handler takes itself off.
        NotificationCenter.StoreInitialized -= OnStoreInitialized;
        AlertManager.RaiseDailyGoldAlert();
    }

    void onWhipserMessage(Whisper.Message message)
    {
        if (message.Channel == GuildManager.guildChatChannel && !BlockChatAlertUpdate)
        {
            // Payloads of another type and the player's own comments raise nothing.
            if (message.GetPayloadAs<Rpc.GuildBbsComment>() is not { } comment || GuildManager.parseChatView(comment).IsOwn) return;
            Me.LatestChatMessageId = comment.Id;
            AlertManager.RaiseGuildAlert();
        }
        else if (message.Channel == SocialManager.FriendChatChannel && !BlockFriendChatAlertUpdate)
        {
            // Only a message known to be the player's own is skipped; a payload that is no
            // TextMessage still adds 1.
            if (message.GetPayloadAs<Rpc.TextMessage>() is { SendBySelf: true }) return;
            AlertManager.Instance.AddAlert(AlertManager.FriendMessageAlertKey, AlertManager.MoreCategory, 1);
        }
    }
}
