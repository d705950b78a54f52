namespace Pembra;

/// <summary>What a banner tells of its stretch of the story: the boss, the stars, and that there is something new in it.</summary>
public class StoryMarks : Component
{
    public MonsterImage? BossImg;
    public Text? StarsTxt;
    public SceneObject? NewMark;

    public static void ShowMonster(MonsterImage? image, string? kindId)
    {
        var kind = GameConfig.MonsterMap.findById(kindId ?? "");
        if (kind != null) image?.SetIDData(kind.AssetID);
        image?.Node.SetActive(kind != null);
    }

    public virtual void Show(StoryStretch stretch)
    {
        ShowMonster(BossImg, stretch.BossId);
        NewMark?.SetActive(!stretch.IsFinished);
        StarsTxt?.Node.Parent!.SetActive(stretch.StarsNeeded > 0);
        StarsTxt?.text = $"{stretch.Stars}/{stretch.StarsNeeded}";
    }
}
