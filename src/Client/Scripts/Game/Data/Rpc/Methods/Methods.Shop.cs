/*
 * Holds the wire names and argument keys for the gacha, goods, item, in-app purchase and player
 * log calls. The nested classes only group constants, and a call is put together from the entries
 * with a common prefix. Constant names and their strings differ in several places, so the string
 * has to be read, not inferred from the identifier.
 */
namespace Pembra.Rpc;

public static partial class Methods
{
    public static class Gacha
    {
        public const string AddGachaIntro_MethodName = "gacha.addGachaIntro";
        public const string AddGachaIntro_Param_dramaId = "dramaId";

        public const string CouponGachaV2_MethodName = "gacha.couponGachaV2";

        public const string CouponGachaV3_MethodName = "gacha.couponGachaV3";
        public const string CouponGachaV3_Param_multi = "multi";

        public const string GachaTrade_MethodName = "gacha.gachaTrade";
        /// <summary>
        /// The identifier says gachaId but the key is "tradeId", so GachaV2_Param_gachaId, whose
        /// value is "gachaId", can't stand in for it.
        /// </summary>
        public const string GachaTrade_Param_gachaId = "tradeId";

        public const string GachaV2_MethodName = "gacha.gachaV2";
        public const string GachaV2_Param_gachaId = "gachaId";
        public const string GachaV2_Param_multi = "multi";
        public const string GachaV2_Param_free = "free";

        public const string State_MethodName = "gacha.state";

        /// <summary>
        /// The wire name ends in V2 although the identifier doesn't. Building it from the
        /// identifier would give "gacha.tradeItem", a different call.
        /// </summary>
        public const string TradeItem_MethodName = "gacha.tradeItemV2";
        public const string TradeItem_Param_gachaId = "tradeId";
    }

    public static class Goods
    {
        public const string BuyV3_MethodName = "goods.buyV3";
        /// <summary>
        /// Goes out as a bare "id", as does descId in Item.Use; only the identifier records that a
        /// description id is meant.
        /// </summary>
        public const string BuyV3_Param_goodsDescId = "id";
        public const string BuyV3_Param_count = "count";

        public const string Filter_MethodName = "goods.filter";
    }

    public static class Item
    {
        public const string Use_MethodName = "item.use";
        public const string Use_Param_descId = "id";
        public const string Use_Param_count = "count";
    }

    public static class Iap
    {
        public const string GetActiveItemIds_MethodName = "iap.getActiveItemIds";
        /// <summary>
        /// In this class the identifier is short and the key long, the reverse of
        /// Announcement.Load, where platform is sent as "p".
        /// </summary>
        public const string GetActiveItemIds_Param_p = "platform";

        public const string GetItemIds_MethodName = "iap.getItemIds";
        public const string GetItemIds_Param_p = "platform";

        public const string GetItemIdsV2_MethodName = "iap.getItemIdsV2";
        public const string GetItemIdsV2_Param_p = "platform";

        public const string Grant_MethodName = "iap.grant";
        public const string Grant_Param_transactionId = "transactionId";
        public const string Grant_Param_platform = "platform";

        public const string PrePlaceOrder_MethodName = "iap.prePlaceOrder";
        public const string PrePlaceOrder_Param_p = "platform";
        public const string PrePlaceOrder_Param_itemSku = "itemSku";
        /// <summary>
        /// Shortened on the wire to "promoId", while itemSku beside it keeps its full spelling.
        /// </summary>
        public const string PrePlaceOrder_Param_promotionId = "promoId";

        public const string VerifyTransaction_MethodName = "iap.verifyTransaction";
        /// <summary>
        /// Three keys of this call differ from their identifiers: isSandbox becomes "sandbox", tId
        /// becomes "transactionId" (the key Grant also uses) and extra becomes "extraData".
        /// </summary>
        public const string VerifyTransaction_Param_isSandbox = "sandbox";
        public const string VerifyTransaction_Param_p = "platform";
        public const string VerifyTransaction_Param_itemSku = "itemSku";
        public const string VerifyTransaction_Param_tId = "transactionId";
        public const string VerifyTransaction_Param_receipt = "receipt";
        public const string VerifyTransaction_Param_signature = "signature";
        public const string VerifyTransaction_Param_extra = "extraData";
    }

    public static class PlayerLog
    {
        public const string GoldLog_MethodName = "playerLog.goldLog";
        public const string MochiLog_MethodName = "playerLog.mochiLog";
    }

    public static class Iaphandler;
}
