namespace Pembra;

/// <summary>Stand-in until teams can be edited: there is never anything to save.</summary>
public class NewTeamEditScreen : SceneScreen
{
    public void UpdateTeams(Action done) => done();
}
