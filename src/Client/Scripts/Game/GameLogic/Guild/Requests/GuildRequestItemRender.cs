/*
 * Words one request according to its kind, with the flag IsMerge deciding the label, the badge and
 * the line about time.
 */
namespace Pembra;

/// <summary>A player who asks to join, or a guild that asks to merge.</summary>
public class GuildRequestItemRender : RequestCell
{
    public SceneObject GuildReqBG = null!;
    public LocText GuildReqLabel = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        var request = (GuildRequestModel)d!;
        GuildReqBG.SetActive(request.IsMerge);
        GuildReqLabel.SetLocale(request.IsMerge ? "guild_merge_wish_label" : "guild_join_wish_label");
        if (request.IsMerge)
        {
            // For a merge the model's LastLoginTime goes into the text of the request, not into a
            // last login line, and no strength is passed.
            string asked = VLoc.T2("dialog", "apply_guild_merge_request_info", "time", LocManager.GetRalativeTimeText(request.LastLoginTime));
            ShowAsker(request.Avatar, request.Name, request.Level, strength: null, asked);
        }
        else ShowAsker(request.Avatar, request.Name, request.Level, request.Str, LocManager.LastLoginText(request.LastLoginTime));
    }
}
