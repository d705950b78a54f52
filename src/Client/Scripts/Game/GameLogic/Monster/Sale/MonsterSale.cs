/*
 * Prices monsters, finds the spare and the precious ones, and sells a list through an RPC call.
 * The class keeps no state of its own and works on MonsterCache and the player's wallet. On
 * success Sell lets Book clear the slots, empty the bag and pay, and only then runs the caller's
 * callback. Sell doesn't consult Precious, so a caller that wants the player warned must do so
 * first.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Card;

namespace Pembra;

/// <summary>Which monsters are spare, which are too good to go unasked, and the sale itself.</summary>
public static class MonsterSale
{
    const int PreciousRarity = 3, PreciousLevel = 10;
    /// <summary>
    /// A copy is worth its exceed count plus one, so a full monster is worth the limit plus one.
    /// </summary>
    const int CopiesForFullExceed = MonsterModel.ExceedTimeLimit + 1;

    public static (int Coins, int GoldApples) PriceOf(IEnumerable<MonsterModel> monsters)
    {
        (int Coins, int GoldApples) sum = default;
        foreach (var monster in monsters)
        {
            monster.GetSellPrice(out int coins, out int apples);
            sum = (sum.Coins + coins, sum.GoldApples + apples);
        }
        return sum;
    }

    /// <summary>Coin magas, and the untrained copies that no limit break will need.</summary>
    public static List<MonsterModel> Spare(IReadOnlyList<MonsterModel> listed)
    {
        // The surplus is reckoned over the whole bag, because a copy missing from the list may be
        // one that is kept. Intersect then narrows it to listed copies at level 1.
        var owned = MonsterCache.Instance.MonstersList.ToLookup(monster => monster.DescId);
        var untrained = listed.Where(monster => !monster.IsMaga() && monster.Level == 1).GroupBy(monster => monster.DescId);
        return [.. listed.Where(IsCoinMaga), .. untrained.SelectMany(kind => Surplus(kind.Key, owned[kind.Key]).Intersect(kind))];
    }

    /// <summary>
    /// Nobody lands in both lists: Rare starts at rarity 3, and Trained takes only those below it
    /// from level 10. A level 50 monster of rarity 4 is thus just Rare. In Rare, magas follow the
    /// monsters.
    /// </summary>
    public static (List<MonsterModel> Rare, List<MonsterModel> Trained) Precious(ICollection<MonsterModel> monsters) =>
    (
        [.. monsters.Where(monster => monster.Rarity >= PreciousRarity && !IsCoinMaga(monster)).OrderBy(monster => monster.IsMaga())],
        [.. monsters.Where(monster => !monster.IsMaga() && monster.Rarity < PreciousRarity && monster.Level >= PreciousLevel)]
    );

    /// <summary>Asks the player nothing. A failed call changes nothing.</summary>
    public static void Sell(List<MonsterModel> monsters, Action<bool> done)
    {
        // Monsters go by their own Id, magas as a count per kind: three copies of one maga make
        // one entry of 3.
        var parameters = new Dictionary<string, object?>
        {
            [Sell_Param_sellingMonsters] = monsters.Where(monster => !monster.IsMaga()).Select(monster => monster.Id).ToList(),
            [Sell_Param_sellingMagas] = monsters.Where(monster => monster.IsMaga()).CountBy(maga => maga.DescId).ToDictionary(),
        };
        foreach (var monster in monsters) StatNotification.SendSellMonster(monster.DescId);
        JRPC.Call(Sell_MethodName, parameters, (success, answer) =>
        {
            if (success) Book(monsters, answer.DataAsObject<UserPropertiesChange>());
            done(success);
        }, lockScreen: true);
    }

    static void Book(List<MonsterModel> sold, UserPropertiesChange change)
    {
        // The owners are gathered before the loop clears slots, and reported last, when bag and
        // wallet are up to date.
        List<string> weakened = [.. sold.Where(monster => monster.IsEquiped).Select(monster => monster.SlotOwnerID)];
        foreach (var monster in sold)
        {
            monster.ClearAllSlot();
            MonsterCache.Instance.Remove(monster);
        }
        Player.Instance.Wallet.UpdateWalletChanges(change.WalletChange, isDelta: true);
        MusicManager.PlayUISound("SE_UI_Battle_Result_Coin");
        if (weakened.Count > 0) Entanglement.ReportStrength(weakened);
    }

    static bool IsCoinMaga(MonsterModel monster) => monster.IsMaga() && monster.Config.IsProNone();

    /// <summary>The copies beyond the best ones, which together make one fully exceeded monster.</summary>
    static IEnumerable<MonsterModel> Surplus(string kind, IEnumerable<MonsterModel> copies)
    {
        // A kind without a config entry yields nothing, so its copies are not offered.
        if (!MonsterCache.Instance.AllConfigMonsters.TryGetValue(kind, out var best)) yield break;

        // If the config monster is already fully exceeded, the count starts full and each copy is
        // surplus. Otherwise, with a limit of 4, copies exceeded 2, 1 and 0 times bring it to 3,
        // then 5, and the third is surplus.
        int kept = best.GetExceedTime() >= MonsterModel.ExceedTimeLimit ? CopiesForFullExceed : 0;
        var bestFirst = copies.OrderByDescending(copy => copy.GetExceedTime()).ThenByDescending(copy => copy.Level)
            .ThenBy(copy => copy.Id, Comparer<string>.Create(GameUtils.stringIntCompare));
        foreach (var copy in bestFirst)
        {
            if (kept >= CopiesForFullExceed) yield return copy;
            else kept += copy.GetExceedTime() + 1;
        }
    }
}
