namespace Pembra;

/// <summary>Fetches friends, mail and achievements in one request.</summary>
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
        if (!failed) yield break;
        GiveUp("friends, mail or achievements did not arrive");
        yield return Halt();
    }
}
