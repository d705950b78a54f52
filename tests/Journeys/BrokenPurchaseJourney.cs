/*
 * Breaks purchases off at different moments by stopping client or server, refusing the grant or
 * reporting a payment too early. Each test pays, disturbs the process, starts again where needed
 * and then checks through AssertSettled that the gems have grown by the right amount.
 */
using Pembra.Bench;
using static Pembra.Tests.PurchaseTaps;

namespace Pembra.Tests;

/// <summary>Whatever breaks off between the store's confirmation and the closing, the goods arrive exactly once.</summary>
public sealed class BrokenPurchaseJourney
{
    static Play StartQuickly()
    {
        var play = Play.Start();
        // Long frames let the many seconds of waiting pass in few steps.
        play.FrameTime = 0.2f;
        return play;
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void Client_or_server_stop_after_each_single_frame(bool clientStops, bool serverStops)
    {
        using var play = StartQuickly();
        int gems = play.Gems(), frames = 0;
        // Each round buys anew and breaks off one frame later than the last: at once, after one
        // frame, after two. It ends with the round whose purchase was already closed before the
        // break.
        for (bool wasOpen = true; wasOpen; frames++)
        {
            wasOpen = play.OpenGemShop().Pay("Pinch of Gems").Step(frames).OpenPurchases().Count > 0;
            // If only the server stops, the client gets a second to run into the outage; otherwise
            // it is restarted anyway.
            if (serverStops) play.StopServer().Wait(clientStops ? 0 : 1).StartServer();
            if (clientStops) play.Restart();

            for (int second = 0; second < 12; second++)
            {
                if (play.CanTap("Try again")) play.Tap("Try again");
                if (play.Wait(1).Sees("All yours!")) play.AcceptGoods();
            }
            play.AssertSettled(gems += 60);
        }
        // Three rounds mean that the purchase was still open after 0 and after 1 frame. With
        // fewer, the breaks would have missed the steps in between.
        Assert.True(frames > 2, "Verifying and granting are steps of their own.");
    }

    [Fact]
    public void The_client_stops_with_the_grant_made_and_its_answer_unread()
    {
        using var play = StartQuickly().OpenGemShop();
        int gems = play.Gems();
        play.Pay("Pinch of Gems").Until(() =>
        {
            Http.WaitForPending(); // the server has answered, and the client hasn't read it yet
            return play.Gems() > gems;
        });
        // The server has added the gems, but the client still holds the purchase as open and will
        // ask again after the restart. The second request must not add another 60.
        Assert.Single(play.OpenPurchases());

        play.Restart().UntilStoreOpens().AssertSettled(gems + 60);
        Assert.False(play.Sees("All yours!"));
    }

    [Fact]
    public void A_refused_grant_stays_open_until_the_next_start()
    {
        using var play = StartQuickly().OpenGemShop();
        int gems = play.Gems();
        play.Console.FailNextCall(GameErrorCodes.PreconditionFail, Rpc.Methods.Iap.Grant_MethodName);
        play.Pay("Pinch of Gems").UntilSees("couldn't be finished").Tap("OK").Wait(20);
        play.Tap("Pinch of Gems").UntilSees("couldn't be finished").Tap("OK"); // the store won't take a second payment meanwhile
        // Neither the twenty seconds nor the second tap may have granted or charged anything.
        Assert.Equal((gems, 1), (play.Gems(), play.OpenPurchases().Count));

        play.Restart().AcceptGoods().AssertSettled(gems + 60);
    }

    [Fact]
    public void An_outage_outlasts_all_retries()
    {
        using var play = StartQuickly().OpenGemShop();
        int gems = play.Gems();
        play.Pay("Pinch of Gems").StopServer();
        play.FrameTime = Clock.LongestFrame;
        // The server comes back only after the client has given up, and the next forty seconds
        // show that it doesn't try again by itself.
        play.UntilSees("couldn't be finished", seconds: 16 * VerifyJob.MAX_RETRY).StartServer().Wait(40);
        Assert.Equal((gems, 1), (play.Gems(), play.OpenPurchases().Count));

        play.Restart().AcceptGoods().AssertSettled(gems + 60);
    }

    [Fact]
    public void A_purchase_reported_before_the_store_is_ready_leaves_the_stored_ones_alone()
    {
        using var play = StartQuickly();
        int gems = play.Gems();
        MarketPurchase Paid(string id, string sku)
        {
            var (text, signature) = new Receipt(id, sku, play.Account.Id, 0).Sign(Deployment.Current.SimulatedStorePrivateKey);
            return new(sku, id) { ReceiptData = text, ReceiptSignature = signature };
        }
        var earlier = Paid("earlier", Pinch);
        // Written before the relaunch, so that the client finds an open purchase from an earlier
        // run in its queue.
        Settings.SetString("defaultQueue", $$"""[{"purchase":{{Json.Write(earlier)}},"State":1,"ID":"earlier"}]""");
        string stored = Settings.GetString("defaultQueue");

        play.Relaunch().Tap("StartBtn").Until(() => IapManager.Exists, 30);
        IapManager.Instance.Controller.VerifyMarketPurchase(Paid("early", Daily));
        // Dropping the opening bracket leaves the old entry with the closing one. The queue must
        // still end with it, as the new purchase goes in front: [early,earlier].
        Assert.EndsWith(stored[1..], Settings.GetString("defaultQueue"));
        play.AcceptGoods().AcceptGoods().AssertSettled(gems + 60 + 120);
    }
}
