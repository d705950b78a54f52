using Pembra.Rpc;
using static Pembra.Rpc.Methods.Ftue2;
using static Pembra.Rpc.Methods.Gacha;

namespace Pembra;

/// <summary>The calls of summons and trades. Each locks the screen, and one that fails changes nothing.</summary>
public static class GachaCalls
{
    public static string TicketId => GameConfig.GetItemsConfig(ItemType.GachaTicket)?.DescId ?? "";

    public static void Summon(string descId, int multi, bool free, Action<GachaResult> done) =>
        JRPC.Request(GachaV2_MethodName,
            new() { [GachaV2_Param_gachaId] = descId, [GachaV2_Param_multi] = multi, [GachaV2_Param_free] = free }, done);

    public static void SummonWithTickets(string ticketId, int multi, Action<GachaResult> done) =>
        JRPC.Request<GachaResult>(CouponGachaV3_MethodName, new() { [CouponGachaV3_Param_multi] = multi }, result =>
        {
            ItemCache.RemoveItem(ticketId, multi);
            done(result);
        });

    public static void FirstRareSummon(Action<UserPropertiesChange> done) => FTUECalls.Call(FirstRareGacha_MethodName, null, answer =>
    {
        done(answer.DataAsObject<UserPropertiesChange>());
        ItemCache.RemoveItem(TicketId, 1);
    });

    public static void FirstFreeSummon(Action<UserPropertiesChange> done) => FTUECalls.Call(FirstFreeGacha_MethodName, null, answer =>
    {
        AlertManager.Instance.RemoveAlertById("freeGachaNumIndicator", 1);
        AlertManager.Instance.RemoveAlertById("gachaNumIndicator", 1);
        done(answer.DataAsObject<UserPropertiesChange>());
    });

    public static void Trade(GachaTradeConfig trade, Action<RawResponse> done) =>
        JRPC.Request(GachaTrade_MethodName, new() { [GachaTrade_Param_gachaId] = trade.DescId }, answer =>
        {
            if (trade.CurrencyType == Currency.GoldApple)
                StatNotification.SendConsumeGoldApple(trade.GetCurrentPrice(), "monster_" + trade.MonsterId);
            trade.AddBuyCount(1);
            done(answer);
        });

    public static void Trade(GachaTradeItemConfig trade, Action<RawResponse> done) =>
        JRPC.Request(TradeItem_MethodName, new() { [TradeItem_Param_gachaId] = trade.DescId }, answer =>
        {
            StatNotification.SendConsumeGoldApple(trade.GetCurrentPrice(), trade.MonsterId);
            trade.AddBuyCount(1);
            done(answer);
        });

    /// <summary>Goes on whether the server answered or not.</summary>
    public static void RefreshGuarantee(Action then) => JRPC.Call(State_MethodName, [], (success, answer) =>
    {
        if (success && answer.DataAsObject<GachaState>() is { } state) StoreGuarantee(state.GaranteeId, state.GaranteeCount);
        then();
    }, lockScreen: true);

    /// <summary>The intro counts as seen even when the server didn't hear of it.</summary>
    public static void ReportIntro(string dramaId, Action then) =>
        JRPC.Call(AddGachaIntro_MethodName, new() { [AddGachaIntro_Param_dramaId] = dramaId }, (_, _) =>
        {
            Player.Instance.StoryData.CompleteGachaEpisode(dramaId);
            then();
        }, lockScreen: true);

    public static void StoreGuarantee(string? id, int left) => GameConfig.GachaGuarenteeMap.findById(id)?.SetLeftCount(left);

    /// <summary>Books the balances and cards of a summon, and gives the cards: monsters in their order, then magas.</summary>
    public static List<MonsterModel> Book(UserPropertiesChange change)
    {
        var cards = Player.Instance.TakeGoods(change, $"{change.Reason}").MonsterModels;
        foreach (var card in cards) card.IsNew = !card.IsMaga();
        return cards;
    }

    /// <summary>The cards of a change that someone else has booked. Local ids count down, so the newest magas have the lowest.</summary>
    public static List<MonsterModel> Booked(UserPropertiesChange change) =>
    [
        .. (change.Monsters ?? []).Select(record => MonsterCache.Get(record.Id)).OfType<MonsterModel>(),
        .. (change.Magas ?? []).SelectMany(kind => MonsterCache.Instance.MagatamasList
            .Where(maga => maga.DescId == kind.Key).OrderBy(maga => long.Parse(maga.Id)).Take(kind.Value).Reverse()),
    ];
}
