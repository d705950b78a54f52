/*
 * Adds the helper and the manager of local notifications once the user is loaded.
 */
namespace Pembra;

public class LocalNotificationsInitAction() : InitAction(typeof(UserLoadInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        AddToGame<LocalNotificationsHelper>();
        AddToGame<LocalNotificationsManager>();
        yield break;
    }
}
