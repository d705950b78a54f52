using System.Text.Json.Serialization;
using static Pembra.Rpc.Methods.Iap;

namespace Pembra;

/// <summary>Answers "iap.verifyTransaction".</summary>
public class VerifyResult
{
    /// <summary>The first and the last are final.</summary>
    public const int NotLegal = 1, Undecided = 2, Unverifiable = 3;

    public bool success;
    public int status;
}

public class VerifyJobQueue : RetryableJobQueue<VerifyJob>;

/// <summary>
/// Shows one receipt to the server until that says yes or no. A job whose grant fails, or that runs out of tries, stays
/// <see cref="JobState.Running"/>: this run leaves it alone, and the next one takes it up again.
/// </summary>
public class VerifyJob() : RetryableJob
{
    public const int MAX_RETRY = 200;
    const string VerifyFail = "verify fail", UnableToVerify = "unable to verify transaction";

    [JsonPropertyOrder(-1)] public MarketPurchase purchase = null!;
    StoreController controller = null!;
    int retry;

    public VerifyJob(StoreController controller, MarketPurchase purchase, string id) : this()
    {
        this.controller = controller;
        this.purchase = purchase;
        ID = id;
    }

    public JobState State { get; set; }
    public string ID { get; set; } = "";

    public void SetStoreConstroller(StoreController controller) => this.controller = controller;

    public void JobRemoved() { }

    // The queue does the repeating, so a lost call asks the player nothing.
    public void tryRun()
    {
        State = JobState.Running;
        JRPC.CallUnReliable<VerifyResult?>(VerifyTransaction_MethodName, new()
        {
            [VerifyTransaction_Param_isSandbox] = false,
            [VerifyTransaction_Param_p] = (int)controller.StoreFront.Platform(),
            [VerifyTransaction_Param_itemSku] = purchase.ItemSku,
            [VerifyTransaction_Param_tId] = purchase.TransactionId,
            [VerifyTransaction_Param_receipt] = purchase.ReceiptData,
            [VerifyTransaction_Param_signature] = purchase.ReceiptSignature,
            [VerifyTransaction_Param_extra] = purchase.XData,
        }).Subscribe(OnAnswer, _ => OnAnswer(null));
    }

    void OnAnswer(VerifyResult? result)
    {
        if (!controller.IsAlive()) return;

        if (result is { success: true }) controller.ClosePurchase(purchase, closed: () => State = JobState.Finished);
        else if (result is { status: VerifyResult.Unverifiable }) Fail(VerifyFail, UnableToVerify);
        else if (result is { status: VerifyResult.NotLegal }) Fail("bad transaction", "not a legal purchase");
        else if (retry < MAX_RETRY) Retry();
        else controller.Listener.OnPurchaseError(purchase.RequestId, purchase.ItemSku, VerifyFail, UnableToVerify);
    }

    void Retry()
    {
        retry++;
        controller.TryPendingPurchase(purchase);
        State = JobState.Waiting;
    }

    void Fail(string code, string message)
    {
        controller.FailPurchase(purchase, code, message);
        State = JobState.Finished;
    }
}
