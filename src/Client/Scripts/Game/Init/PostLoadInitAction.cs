namespace Pembra;

/// <summary>Fetches friends, mail and achievements in one request. The game starts without them too: each loads again when opened.</summary>
public class PostLoadInitAction() : InitAction(typeof(UserLoadInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        var latch = new CountDownLatch(3);
        AddToGame<SocialManager>().InitFriendsList(() => latch.CountDown(), init: true);
        AddToGame<MailBoxManager>().InitMessages(() => latch.CountDown());
        AddToGame<AchievementManager>().InitStateInfo(() => latch.CountDown());
        bool failed = false;
        JRPC.SendBatch(() => failed = true);
        while (latch.Remains() && !failed) yield return null;
        if (failed) Log.Warning("Friends, mail and achievements did not arrive; they are loaded when they are opened");
    }
}
