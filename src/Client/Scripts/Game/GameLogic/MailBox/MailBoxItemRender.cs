/*
 * Turns a RewardMessage into a row of the mailbox. MailBoxItemModel pairs the message with its
 * ordered rewards; setData names a single reward or lists several, and Sender and Note write the
 * texts. Both read Parameter according to Reason: star rewards carry a chapter and a percentage
 * parted by a semicolon, other mail may carry a text key and a number.
 */
using Pembra.Rpc;

namespace Pembra;

public class MailBoxItemModel(RewardMessage message) : RewardRowModel
{
    public RewardMessage RewardMessage => message;

    /// <summary>The one that stands for the mail comes first.</summary>
    public List<BattleReward> Rewards { get; } = RewardSlot.InOrder(message.Reward);

    public bool Holds(RewardType type) => Rewards.Exists(reward => reward.Type == type);
}

/// <summary>A mail: what it brings, its note, who sent it and when.</summary>
public class MailBoxItemRender : RewardRowRender
{
    public Text RewardTxt = null!, NoteTxt = null!, FromTxt = null!, TimeTxt = null!;
    public MailBoxSubSelectView AllRewards = null!;

    public override void setData(object? data)
    {
        base.setData(data);
        var mail = (MailBoxItemModel)data!;
        var message = mail.RewardMessage;
        Icon.Show(mail.Rewards.FirstOrDefault());
        RewardTxt.text = mail.Rewards is [var only] ? $"{only.GetItemLocName()} * {Numbers.Amount(only.RewardCount)}" : "";
        // With one reward or none an empty list is passed, so that a row given new data does not
        // keep the list of the mail before.
        AllRewards.Show(mail.Rewards.Count > 1 ? mail.Rewards : []);

        var sent = ZonedDateTime.ZonedFromUnixTime(message.EpochSec, GameTimeZoneInfo.Current.now().zoneOffset);
        TimeTxt.Follow(() => LocManager.TimeAgo(sent));
        FromTxt.text = Sender(message);
        NoteTxt.text = Note(message);
    }

    static string Sender(RewardMessage message)
    {
        string from = VLoc.T("reward_from", $"{(int)message.Reason}");
        if (message.Reason is not (ChangeReason.DramaChapterStarReward or ChangeReason.TowerDramaChapterStarReward))
            return string.Format("{0}: <color=#f8fe9a>{1}</color>", LocManager.DialogString("come_from_label"), from);
        // Needs exactly two pieces, the first a whole number: "3;50" passes, while "3", "3;50;1"
        // or a missing parameter falls back to the plain sender text.
        if (message.Parameter?.Split(';') is not [var chapter, var percent] || !int.TryParse(chapter, out _)) return from;

        string title = message.Reason == ChangeReason.DramaChapterStarReward
            ? LocManager.ChapterTitle(chapter)
            : LocManager.TowerChapterTitle("TowerChapter", chapter);
        return VLoc.T2("dialog", "story_achieved_percent_label", "chapter", title.Split("<br/>")[0], "percent", percent);
    }

    // The parameter may name a text and the number for it. Without one, the post office has a word of its own.
    static string Note(RewardMessage message)
    {
        // Split gives at least one piece, so the first and the last exist even without a
        // parameter. For "3;50" on a star reward the number shown is 50.
        string[] pieces = (message.Parameter ?? "").Split(';');
        // The star reasons are tested first, so that their chapter number is not looked up as a
        // text key.
        string key = message.Reason switch
        {
            ChangeReason.DramaChapterStarReward => "mail_story_stars",
            ChangeReason.TowerDramaChapterStarReward => "mail_tower_stars",
            _ when VLoc.Exists("dialog", pieces[0]) => pieces[0],
            _ => "mail_plain_note",
        };
        return VLoc.T2("dialog", key, "num", pieces[^1]);
    }
}
