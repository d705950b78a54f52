namespace Pembra;

/// <summary>Stand-in until mail is built: it asks for the messages and keeps none.</summary>
public class MailBoxManager : SceneSingleton<MailBoxManager>
{
    public int RewardMessageCount => 0;

    public bool CanRefreshMailbox() => false;

    public void LoadMessages(Action callback) => callback();

    public void InitMessages(Action callback) => JRPC.AddBatchCall(Rpc.Methods.Inbox.GetMessages_MethodName, null, (_, _) => callback());
}
