namespace Pembra;

/// <summary>Members of the team that fought last, standing ready.</summary>
public class TeamParade : Component
{
    public SceneObject[] Members = [];
    public int FirstPlace;

    protected override void Started()
    {
        var team = Player.Instance.Team.GetTeam(Player.Instance.LastPvETeam, TeamType.pve, isClone: false).Skip(FirstPlace).ToList();
        foreach (var (place, member) in Members.Index())
        {
            member.SetActive(place < team.Count);
            if (place < team.Count) member.Child("Body")!.Get<Image>()!.Sprite = Portrait(team[place]);
        }
    }

    static Sprite? Portrait(MonsterModel monster) =>
        AssetManager.Load<Sprite>(MonsterImage.GetResourcePath(MonsterCardType.DRAMA, monster.Config.AssetID));
}
