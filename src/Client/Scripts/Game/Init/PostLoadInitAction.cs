namespace Pembra;

/// <summary>
/// Fetches friends, mail and achievements in one request, and each alone when that is refused. The game starts without them too: each
/// loads again when opened.
/// </summary>
public class PostLoadInitAction() : InitAction(typeof(UserLoadInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        var friends = AddToGame<SocialManager>();
        var mail = AddToGame<MailBoxManager>();
        var achievements = AddToGame<AchievementManager>();
        Action<Action>[] requests = [done => friends.InitFriendsList(done, init: true), mail.InitMessages, achievements.InitStateInfo];

        var latch = new CountDownLatch(requests.Length);
        bool failed = false;
        foreach (var request in requests) request(() => latch.CountDown());
        JRPC.SendBatch(() => failed = true);
        while (latch.Remains() && !failed) yield return null;
        if (!failed) yield break;

        Log.Warning("Friends, mail and achievements did not arrive together; each is asked for alone");
        foreach (var request in requests)
        {
            bool settled = false;
            request(() => settled = true);
            JRPC.SendBatch(() => settled = true);
            while (!settled) yield return null;
        }
    }
}
