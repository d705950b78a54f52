/*
 * Names the remote calls for cards and parts, and the keys of their parameters. Each call has an
 * X_MethodName constant with its "group.method" name, and an X_Param_y constant for each argument
 * it takes; a call without Param constants is listed with no arguments. A caller picks the method
 * name and builds its arguments under the matching keys, so both must come from the same X.
 * Methods is partial, and each nested class stands for one group of calls, matching the prefix
 * before the dot.
 */
namespace Pembra.Rpc;

public static partial class Methods
{
    public static class Card
    {
        /// <summary>
        /// These are compile-time constants, copied into the code that uses them. After a change
        /// here, any assembly that refers to them has to be rebuilt, or it goes on sending the old
        /// text.
        /// </summary>
        public const string AddAllMonster_MethodName = "card.addAllMonster";

        public const string AddMaga_MethodName = "card.addMaga";
        /// <summary>
        /// The key is the short "dId" here and in the AddMonster calls, but "descId" in the auction
        /// and price calls below. A key sent to the wrong call would name an argument it doesn't
        /// know.
        /// </summary>
        public const string AddMaga_Param_descId = "dId";
        public const string AddMaga_Param_count = "count";

        public const string AddMonster_MethodName = "card.addMonster";
        public const string AddMonster_Param_descId = "dId";

        public const string AddMonsterAndEnhance_MethodName = "card.addMonsterAndEnhance";
        public const string AddMonsterAndEnhance_Param_descId = "dId";

        public const string AuctionMonster_MethodName = "card.auctionMonster";
        public const string AuctionMonster_Param_monsterId = "monsterId";
        public const string AuctionMonster_Param_price = "price";

        /// <summary>
        /// Takes the same keys as AuctionMonster, so the two calls differ only in the method name
        /// that is sent.
        /// </summary>
        public const string AuctionMonsterV2_MethodName = "card.auctionMonsterV2";
        public const string AuctionMonsterV2_Param_monsterId = "monsterId";
        public const string AuctionMonsterV2_Param_price = "price";

        public const string AutoSetEntanglements_MethodName = "card.autoSetEntanglements";
        public const string AutoSetEntanglements_Param_monsterId = "monsterId";

        /// <summary>
        /// Has no parameters, unlike AutoSetEntanglements, which needs the id of one monster.
        /// </summary>
        public const string AutoSetEntanglementsForAllMainTeam_MethodName = "card.autoSetEntanglementsForAllMainTeam";

        public const string Bid_MethodName = "card.bid";
        public const string Bid_Param_auctionId = "auctionId";
        public const string Bid_Param_price = "price";

        public const string BidOver_MethodName = "card.bidOver";
        public const string BidOver_Param_auctionId = "auctionId";

        public const string GetAuctionsByDescId_MethodName = "card.getAuctionsByDescId";
        public const string GetAuctionsByDescId_Param_descId = "descId";

        public const string GetAuctionsSummary_MethodName = "card.getAuctionsSummary";
        public const string GetBiddings_MethodName = "card.getBiddings";

        /// <summary>
        /// Adds a page to the arguments of GetAuctionsByDescId, so the same descId must be passed
        /// again with each further page.
        /// </summary>
        public const string GetMoreAuctionsByDescId_MethodName = "card.getMoreAuctionsByDescId";
        public const string GetMoreAuctionsByDescId_Param_descId = "descId";
        public const string GetMoreAuctionsByDescId_Param_page = "page";

        public const string GetPriceInit_MethodName = "card.getPriceInit";
        public const string GetPriceInit_Param_descId = "descId";

        public const string GetPrices_MethodName = "card.getPrices";
        public const string GetPrices_Param_descId = "descId";

        public const string GetRecentAwayMonsters_MethodName = "card.getRecentAwayMonsters";
        public const string GetRecentComingMonsters_MethodName = "card.getRecentComingMonsters";
        public const string GetSales_MethodName = "card.getSales";
        public const string ImproveCardBagCapacity_MethodName = "card.improveCardBagCapacity";

        public const string IncExp_MethodName = "card.incExp";
        public const string IncExp_Param_id = "id";
        public const string IncExp_Param_exp = "exp";

        public const string List_MethodName = "card.list";

        public const string LockMonsters_MethodName = "card.lockMonsters";
        public const string LockMonsters_Param_monsterIds = "monsterIds";

        public const string MagaEnhance_MethodName = "card.magaEnhance";
        public const string MagaEnhance_Param_baseMaga = "baseMaga";
        public const string MagaEnhance_Param_sacMagas = "sacMagas";

        public const string Merge_MethodName = "card.merge";
        /// <summary>
        /// The key is just "id", though the constant speaks of a base monster. The cards and magas
        /// to be used up go separately under "monsters" and "magas".
        /// </summary>
        public const string Merge_Param_baseMonsterId = "id";
        public const string Merge_Param_sacMonsters = "monsters";
        public const string Merge_Param_sacMagas = "magas";

        public const string RansomMonster_MethodName = "card.ransomMonster";
        public const string RansomMonster_Param_id = "id";

        /// <summary>
        /// Takes a fee besides the auction id, while BidOver and SaleOver take the id alone.
        /// </summary>
        public const string Revoke_MethodName = "card.revoke";
        public const string Revoke_Param_auctionId = "auctionId";
        public const string Revoke_Param_fee = "fee";

        public const string SaleOver_MethodName = "card.saleOver";
        public const string SaleOver_Param_auctionId = "auctionId";

        public const string SaveEntanglements_MethodName = "card.saveEntanglements";
        /// <summary>
        /// Names the monster that receives the entanglements, while entanglementIds lists what it
        /// is to hold. UnsetEntanglements below has no parameters, so it can't be aimed at one
        /// monster through these constants.
        /// </summary>
        public const string SaveEntanglements_Param_monsterId = "monsterId";
        public const string SaveEntanglements_Param_entanglementIds = "entanglementIds";

        public const string Sell_MethodName = "card.sell";
        /// <summary>
        /// Uses the same wire keys as Merge, "monsters" and "magas", so the method name alone tells
        /// selling from merging.
        /// </summary>
        public const string Sell_Param_sellingMonsters = "monsters";
        public const string Sell_Param_sellingMagas = "magas";

        public const string UnlockMonsters_MethodName = "card.unlockMonsters";
        public const string UnlockMonsters_Param_monsterIds = "monsterIds";

        public const string Unmerge_MethodName = "card.unmerge";
        public const string Unmerge_Param_monsterId = "monsterId";

        public const string UnsetEntanglements_MethodName = "card.unsetEntanglements";
    }

    /// <summary>
    /// Its prefix is "parts", not "card", which is why it is a group of its own; the call's entries
    /// fit PartsSetSummary.
    /// </summary>
    public static class Parts
    {
        public const string GetAllSetsSummary_MethodName = "parts.getAllSetsSummary";
    }
}
