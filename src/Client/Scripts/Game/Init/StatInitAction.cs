/*
 * Adds the StatManager to the game and finishes without waiting a frame.
 */
namespace Pembra;

public class StatInitAction() : InitAction(typeof(AnalyticsInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        AddToGame<StatManager>();
        yield break;
    }
}
