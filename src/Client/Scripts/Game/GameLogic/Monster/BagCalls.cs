using Pembra.Rpc;
using static Pembra.Rpc.Methods.Card;

namespace Pembra;

/// <summary>The calls about the bag: its locks, its room and its history. A refused one changes nothing and doesn't call back.</summary>
public static class BagCalls
{
    static MonsterCache Bag => MonsterCache.Instance;

    public static void SetLock(MonsterModel monster, bool locked, Action done) => SendLocks(locked, [monster.Id], () =>
    {
        var card = MonsterCache.Get(monster.Id) ?? monster; // a view may have been given a copy
        if (locked) Bag.LockMonster(card);
        else Bag.UnlockMonster(card);
        done();
    });

    /// <summary>Afterwards these are locked and no others.</summary>
    public static void SetLocks(HashSet<string> locked, Action done) =>
        SendLocks(false, [.. Bag.GetLockedMonsters().Except(locked)], () => SendLocks(true, [.. locked], () =>
        {
            Bag.UpdateLockedMonsters(locked);
            done();
        }));

    public static void BuyRoom(CardbagConfig offer, Action? done) => JRPC.Request(ImproveCardBagCapacity_MethodName, null, _ =>
    {
        Bag.CardbagCapacity += offer.Improvement;
        Bag.IncreaseBuyCardbagTimes();
        Player.Instance.Wallet.Gold -= offer.Cash;
        StatNotification.SendConsumeGoldCardbag(offer.Cash, Bag.CardbagCapacity);
        done?.Invoke();
    });

    /// <param name="came">Those that came lately, or else those that left.</param>
    public static void GetHistory(bool came, Action<List<MonsterHistoryData>> done, Action<RawResponse> refused) =>
        JRPC.Call(came ? GetRecentComingMonsters_MethodName : GetRecentAwayMonsters_MethodName, [], (success, answer) =>
        {
            if (!success)
            {
                refused(answer);
                return;
            }
            var records = answer.DataAsObject<RecentMonsters>().List ?? [];
            done([.. records.Select(record => MonsterHistoryData.Create(record, came)).OfType<MonsterHistoryData>()]);
        });

    public static void Ransom(string monsterId) =>
        JRPC.Request(RansomMonster_MethodName, new() { [RansomMonster_Param_id] = monsterId }, answer =>
        {
            var change = answer.DataAsObject<UserPropertiesChange>();
            Player.Instance.TakeGoods(change, nameof(ChangeReason.Ransom), isFree: false);
            NotificationCenter.RaiseRefreshHistory();
        });

    static void SendLocks(bool locked, List<string> ids, Action done)
    {
        if (ids.Count == 0) done();
        else if (locked) JRPC.Call(LockMonsters_MethodName, new() { [LockMonsters_Param_monsterIds] = ids }, Answered);
        else JRPC.Call(UnlockMonsters_MethodName, new() { [UnlockMonsters_Param_monsterIds] = ids }, Answered);

        void Answered(bool success, RawResponse _)
        {
            if (success) done();
        }
    }
}
