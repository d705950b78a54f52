/*
 * Once the user is loaded, gives analytics the player's id, unless it is null or empty.
 */
namespace Pembra;

public class AnalyticsInitAction() : InitAction(typeof(UserLoadInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        if (Player.Instance.PlayerId is { Length: > 0 } id) AnalyticsManager.Instance.LogUserID(id);
        yield break;
    }
}
