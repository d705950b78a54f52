namespace Pembra;

/// <summary>Members of a team, standing ready or celebrating.</summary>
public class TeamParade : Component
{
    public SceneObject[] Members = [];
    public int FirstPlace;

    /// <summary>To be set before it is first shown; otherwise it is the team that fought last.</summary>
    public List<MonsterModel>? Team { get; set; }

    protected override void Started()
    {
        var all = Team ?? Player.Instance.Team.GetTeam(Player.Instance.LastPvETeam, TeamType.pve, isClone: false);
        var team = all.Skip(FirstPlace).ToList();
        foreach (var (place, member) in Members.Index())
        {
            member.SetActive(place < team.Count);
            if (place < team.Count) member.Child("Body")!.Get<Image>()!.Sprite = Portrait(team[place]);
        }
    }

    static Sprite? Portrait(MonsterModel monster) =>
        AssetManager.Load<Sprite>(MonsterImage.GetResourcePath(MonsterCardType.DRAMA, monster.Config.AssetID));
}
