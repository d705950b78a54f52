/*
 * Fetches the news from the server, claims its presents and loads its pictures. After a load the
 * caller passes each item to FilterReceivedReward, which sorts its id into one of two lists on the
 * player: received, or still showing a red point. ClaimReward moves an id from the second to the
 * first through MarkReceived once the server has agreed. Pictures take a path of their own, by way
 * of a cache. A load that brings no data ends in an empty list.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Announcement;
using static Pembra.Rpc.Methods.Inbox;

namespace Pembra;

/// <summary>Loads the news, claims its presents, and keeps its pictures until the game ends.</summary>
public class AnnouncementManager : SceneSingleton<AnnouncementManager>
{
    /// <summary>
    /// The key is the full address built in LoadPicture, so GetTexture and AddTextureToCache must
    /// be given that and not the bare path.
    /// </summary>
    readonly Dictionary<string, Texture> textureCache = [];

    static Player Me => Player.Instance;

    /// <summary>Calls back only when it succeeds.</summary>
    public void LoadAnnouncement(Action<List<AnnouncementContent>> callback) => JRPC.Request(Load_MethodName,
        new() { [Load_Param_platform] = (int)PlatformSku.GooglePlay, [Load_Param_locale] = (int)LocManager.DefaultLocaleCode },
        answer => callback((answer.DataAsObject<List<Announcement>?>() ?? []).ConvertAll(record => new AnnouncementContent(record))));

    /// <summary>Whether nothing is left to claim; the player's two lists follow.</summary>
    public bool FilterReceivedReward(AnnouncementContent content)
    {
        string id = content.DescId;
        if (content.Reward == "" || Me.ReceivedAnnouncements.Contains(id))
        {
            // News without a reward are booked as received too, which clears a red point left from
            // before.
            MarkReceived(id);
            return true;
        }
        if (!Me.RedPointAnnouncements.Contains(id)) Me.RedPointAnnouncements.Add(id);
        return false;
    }

    public void ClaimReward(string id, Action<bool> callback) =>
        JRPC.Call(GrantAnnouncementReward_MethodName, new() { [GrantAnnouncementReward_Param_id] = id }, (success, answer) =>
        {
            if (!success)
            {
                callback(false);
                return;
            }
            var change = answer.DataAsObject<UserPropertiesChange>();
            Me.HandlerRewards(change, null, nameof(ChangeReason.AnnouncementReward), isFree: true);
            // The lists are settled before the alert is raised, and the caller hears last, when
            // rewards and lists are in place.
            MarkReceived(id);
            AlertManager.RaiseAnnouncementAlert();
            CustomRewardView.Show(change, "claim_success_title");
            callback(true);
        }, lockScreen: true);

    /// <summary>Calls back with none when no picture arrives; the next one who asks tries again.</summary>
    public void LoadPicture(string path, Action<Texture?> callback)
    {
        string url = $"{ServerUrlManager.CDN_URL}adhoc/Announcement/{path}";
        if (GetTexture(url) is { } known) callback(known);
        else Http.Send(new WebRequest(url), request =>
        {
            if (request.IsSuccess && Texture.FromBytes(request.Data, path) is { } picture) AddTextureToCache(url, picture);
            // Read back from the cache: if two requests for one picture overlap, TryAdd keeps the
            // first and both callers get that one.
            callback(GetTexture(url));
        });
    }

    public Texture? GetTexture(string url) => textureCache.GetValueOrDefault(url);

    public void AddTextureToCache(string url, Texture texture) => textureCache.TryAdd(url, texture);

    static void MarkReceived(string id)
    {
        if (!Me.ReceivedAnnouncements.Contains(id)) Me.ReceivedAnnouncements.Add(id);
        Me.RedPointAnnouncements.Remove(id);
    }
}
