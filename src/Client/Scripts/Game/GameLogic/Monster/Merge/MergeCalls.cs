/*
 * Sends a merge, an enhancement or a split to the server and, once that succeeds, applies the
 * answer to the player's monsters and wallet; before then no monster or coin changes. The public
 * calls go through Call, which holds the back key, locks the screen and deals with failure, and
 * each gives it a callback for the local changes. Merge needs a result that
 * calculateMergeResultModel has filled, since it pays result.cost and grows the target to
 * result.exceed. Whoever shows the outcome must call ReleaseBackKey.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Card;

namespace Pembra;

/// <summary>The three calls that use monsters up or split them, and what their answers change in the player's bag and wallet.</summary>
public static class MergeCalls
{
    const string Reason = "merge";

    /// <param name="result">Holds the preview, and gets the outcome.</param>
    public static void Merge(MonsterModel target, List<MonsterModel> materials, MergeResultModel result, Action merged)
    {
        foreach (var material in materials) StatNotification.SendDoMerge(target.DescId, material.DescId);

        // Magas go by count per DescId, other monsters by their own Id: two magas of kind a and
        // one of b become a = 2, b = 1.
        Dictionary<string, object?> parameters = new()
        {
            [Merge_Param_baseMonsterId] = target.Id,
            [Merge_Param_sacMagas] = CountMagas(materials),
        };
        // The call for a new user goes to another method and carries no sacMonsters.
        if (!FTUEManager.IsNewUser)
            parameters[Merge_Param_sacMonsters] = materials.Where(card => !card.IsMaga()).Select(card => card.Id).ToList();
        Call<MergeSummary>(FTUEManager.IsNewUser ? Methods.Ftue2.FirstEnhance_MethodName : Merge_MethodName, parameters, summary =>
        {
            // The owners of equipped materials are noted before UseUp clears the slots and removes
            // the cards; their strength is reported along with the target's.
            List<string> changed = [target.Id, .. materials.Where(card => card.IsEquiped).Select(card => card.SlotOwnerID)];
            result.materialsCount = materials.Count;
            Grow(target, summary, result);
            UseUp(materials);
            Pay(result.cost);
            MonsterCache.Instance.AddMergeHistories(target);
            Entanglement.ReportStrength(changed, merged);
        });
    }

    /// <param name="enhanced">Gets the new maga.</param>
    public static void EnhanceMaga(MonsterModel target, List<MonsterModel> materials, Action<MonsterModel> enhanced)
    {
        // Without a next maga nothing is sent, and enhanced isn't called.
        if (MergeRules.NextMaga(GameConfig.Tables, target.Config) is not { } next) return;

        foreach (var material in materials) StatNotification.SendDoMerge(target.DescId, material.DescId);
        Call<int>(MagaEnhance_MethodName, new()
        {
            [MagaEnhance_Param_baseMaga] = target.DescId,
            [MagaEnhance_Param_sacMagas] = CountMagas(materials),
        }, spent =>
        {
            Pay(spent);
            // The target is used up as well: the outcome is a new maga, not a grown one.
            UseUp([.. materials, target]);

            // The answer is just the coins spent, so the new maga is built here from the next
            // kind, with NoId for its Id and no experience.
            var maga = MonsterModel.Create(next.DescId, MonsterOwnerType.Player);
            maga.Id = MonsterCache.NoId;
            maga.Exp = 0;
            MonsterCache.Add(maga);
            enhanced(maga);
        });
    }

    /// <param name="split">Gets the card that was split off.</param>
    public static void Unmerge(MonsterModel target, Action<MonsterModel?> split) =>
        Call<Unmerge>(Unmerge_MethodName, new() { [Unmerge_Param_monsterId] = target.Id }, answer =>
        {
            // Exceed and Xp are new totals and replace the old ones, whereas the wallet change
            // below is a difference.
            target.ExceedTime = answer.Exceed;
            target.Exp = answer.Xp;
            Player.Instance.Wallet.UpdateWalletChanges(answer.ChangeView?.WalletChange, isDelta: true);
            var cards = answer.ChangeView?.Monsters?.ConvertAll(record => MonsterCache.AddMonsterFromRPC(record, isNew: true));
            // The caller gets the last card of the answer, or null if it lists none.
            Entanglement.ReportStrength([target.Id], () => split(cards?.LastOrDefault()));
        });

    public static void ReleaseBackKey()
    {
        HardwareUtil.IsBackButtonCanChange = true;
        HardwareUtil.IsBackButtonEnabled = true;
    }

    /// <summary>After a success the back key stays held until the ceremony begins.</summary>
    static void Call<T>(string method, Dictionary<string, object?> parameters, Action<T> apply)
    {
        HardwareUtil.IsBackButtonEnabled = false;
        HardwareUtil.IsBackButtonCanChange = false;
        JRPC.Call(method, parameters, (success, response) =>
        {
            // An answer that yields no object counts as a failure. A new user's call is then
            // repeated with the same parameters after the message; anyone else gets the back key
            // again.
            if (success && response.DataAsObject<T>() is { } answer)
            {
                MusicManager.PlayMusic("BGM_Merge");
                apply(answer);
            }
            else if (FTUEManager.IsNewUser) FTUECalls.AfterTelling(response, () => Call(method, parameters, apply));
            else ReleaseBackKey();
        }, lockScreen: true);
    }

    static Dictionary<string, int> CountMagas(List<MonsterModel> materials) =>
        materials.Where(material => material.IsMaga()).CountBy(maga => maga.DescId).ToDictionary();

    static void Grow(MonsterModel target, MergeSummary summary, MergeResultModel result)
    {
        // The highest of the server's cards and the preview: cards at 1 and 3 with a preview of 2
        // give 3. The appended preview also keeps Max from failing on an empty list.
        int exceed = (summary.MergedCardList ?? []).Select(card => card.Exceed).Append(result.exceed).Max();
        result.finalExp = target.Exp + summary.TotalExp;
        result.bigSucess = summary.BigSuccess ? 1 : 0;
        result.sliceOffset = summary.SliceOffset;
        // Read while the target still has its old values. The counterpart is read at the end, and
        // the result screen compares the two to find opened pages.
        result.oldSnapScrollSource = SkillSnapModel.GetSkillSnapSource(target);
        // finalExp goes by ref, so what the simulation leaves in it is what target.Exp gets below.
        target.SimulateMergeData(
            ref result.finalExp, out result.finalLevel, out result.finalAttack, out result.levelLimit, out result.finalHp, exceed);

        target.ExceedTime = result.exceed;
        target.Exp = result.finalExp;
        target.SliceOffset = result.sliceOffset;
        MonsterCache.Instance.UpdateCollectMonster(target.DescId, target.Level, target.GetExceedTime(), isAdd: false);
        result.newSnapScrollSource = SkillSnapModel.GetSkillSnapSource(target);
    }

    static void UseUp(List<MonsterModel> materials)
    {
        foreach (var material in materials)
        {
            material.ClearAllSlot();
            MonsterCache.Remove(material.Id);
        }
    }

    static void Pay(int coins)
    {
        Player.Instance.Wallet.Coin -= coins;
        StatNotification.SendCoinsChange(-coins, Reason);
        StatNotification.SendConsumeCoin(coins);
    }
}
