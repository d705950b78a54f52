/*
 * Adds the chat manager to the game once the user is loaded.
 */
namespace Pembra;

public class ChatInitAction() : InitAction(typeof(UserLoadInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        AddToGame<ChatManager>();
        yield break;
    }
}
