/*
 * Draws a stretch as a row of stones, adding missing ones from the template and hiding surplus
 * ones, so one trail can show stretches of different length in turn.
 */
namespace Pembra;

/// <summary>The picture above a chapter's lists: the team's leader faces the boss across a trail with a stone for every step.</summary>
public class StoryTrail : StoryMarks
{
    public Text NameTxt = null!;
    public MonsterImage HeroImg = null!;
    public SceneObject Stones = null!, Walked = null!;
    public Template StoneTemplate = null!;

    public override void Show(StoryStretch stretch)
    {
        base.Show(stretch);
        var player = Player.Instance;
        ShowMonster(HeroImg, stretch.HeroId ?? player.Team.GetTeamLeader(player.LastPvETeam, TeamType.pve)?.DescId);

        while (Stones.Children.Count < stretch.Steps) StoneTemplate.Instantiate(Stones);
        // Five steps on a width of 400 lie at 0, 100, 200, 300 and 400; a single one lies in the
        // middle. The cap keeps surplus stones, and the walked trail, from passing the end.
        float PlaceOf(int step) =>
            stretch.Steps > 1 ? Stones.Width * Math.Min(step, stretch.Steps - 1) / (stretch.Steps - 1) : Stones.Width / 2;
        foreach (var (step, stone) in Stones.Children.Index())
        {
            stone.SetActive(step < stretch.Steps);
            stone.AnchoredX = PlaceOf(step);
            stone.Child("Done")!.SetActive(step < stretch.StepsDone);
            stone.Child("Here")!.SetActive(step == stretch.StepsDone);
        }
        // Stops a tween still running from an earlier Show, which would otherwise compete for the
        // same width.
        Tween.KillAll(Walked);
        Walked.TweenWidth(stretch.IsFinished ? Stones.Width : PlaceOf(stretch.StepsDone), 0.4f);
    }
}
