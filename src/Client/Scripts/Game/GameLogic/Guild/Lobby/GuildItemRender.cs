/*
 * Fills one list cell from a guild each time setData runs: avatar, name with level, manifesto,
 * terms, and the member count against the limit for that level.
 */
namespace Pembra;

/// <summary>A guild in the lobby or among the results of a search.</summary>
public class GuildItemRender : ItemRender
{
    public PlayerAvatar CardItemCell = null!;
    public Text NameTxt = null!, EnounceTxt = null!, MemberCountTxt = null!;
    public GuildTerms Terms = null!;

    public GuildModel Model => (GuildModel)data!;

    protected override void Created() => CardItemCell.OnTouch(CardItemCell.ShowMonsterDetails);

    public override void setData(object? d)
    {
        base.setData(d);
        // Model would be null below, so an empty cell stops here and its texts stay as they were.
        if (d is null) return;
        CardItemCell.Show(Model.Avatar);
        NameTxt.text = $"{Model.GuildName}({Numbers.Level(Model.Level)})";
        EnounceTxt.text = Model.GuildEnounce;
        MemberCountTxt.text = Numbers.Share(Model.MemberCount, GuildExpLevelConfig.GetMemberLimit(Model.Level));
        Terms.Show(Model);
    }
}
