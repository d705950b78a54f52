namespace Pembra;

/// <summary>A PvP team as a row of slim cards.</summary>
public static class DuelTeam
{
    /// <summary>A holder beyond the last member shows an empty place.</summary>
    public static void Fill(SceneObject[] holders, List<MonsterModel> team)
    {
        foreach (var (place, holder) in holders.Index()) Fill(holder, team.ElementAtOrDefault(place));
    }

    public static void Fill(SceneObject holder, MonsterModel? member) =>
        SceneObjectHelper.CreateScaleToParentUI<ItemRender>("UI/Monster/MonsterTeamItemRender", holder)!.setData(member);
}
