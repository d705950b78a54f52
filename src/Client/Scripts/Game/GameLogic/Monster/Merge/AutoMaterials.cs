namespace Pembra;

/// <summary>What the merge buttons choose by themselves while nothing is chosen.</summary>
public static class AutoMaterials
{
    const int PreciousRarity = 4;

    public record Choice(MonsterModel Target, List<MonsterModel> Materials);

    /// <summary>The monster nearest to its last limit break that has spare twins, and as many of them as it can use.</summary>
    public static Choice? ExceedBreak(List<MonsterModel> cards, HashSet<string> inTeams, HashSet<string> locked, string captainId)
    {
        return cards.GroupBy(card => card.DescId).Select(Kin).Where(choice => choice.Materials.Count > 0)
            .OrderByDescending(choice => (choice.Target.GetExceedTime(), choice.Target.Rarity, choice.Target.Level))
            .ThenBy(choice => long.Parse(choice.Target.Id))
            .FirstOrDefault();

        Choice Kin(IEnumerable<MonsterModel> twins)
        {
            // The first eats the others: one from a team before a locked one, and that before whoever has grown most.
            List<MonsterModel> ranked =
            [
                .. twins.OrderByDescending(card => (IsBusy(card), locked.Contains(card.Id), card.GetExceedTime(), card.Level))
                    .ThenBy(card => long.Parse(card.Id)),
            ];
            var target = ranked[0];
            int exceed = target.GetExceedTime();
            List<MonsterModel> eaten = [];
            foreach (var card in ranked.Skip(1).Where(card => !IsBusy(card) && !locked.Contains(card.Id)))
            {
                if (exceed >= MonsterModel.ExceedTimeLimit) break; // a twin brings its own limit breaks too
                eaten.Add(card);
                exceed = MergeRules.ExceedAfter(target.Config, exceed, MergeResultModel.Material(card));
            }
            return new(target, eaten);
        }

        bool IsBusy(MonsterModel card) => inTeams.Contains(card.Id) || card.Id == captainId;
    }

    /// <summary>The cheapest magas of the target's attribute.</summary>
    /// <param name="thrifty">Stops at the level cap, and doesn't spill a precious maga over it.</param>
    public static List<MonsterModel> MagaFill(MonsterModel target, List<MonsterModel> magas, bool thrifty)
    {
        List<MonsterModel> trial =
            [.. magas.Where(maga => maga.Attribute == target.Attribute).OrderBy(maga => maga.Rarity).Take(MergeRules.MaxMaterials)];
        if (!thrifty) return trial;

        var preview = new MergeResultModel().calculateMergeResultModel(target, trial);
        if (preview.oldLevel >= preview.levelLimit) return [];
        if (preview.newLevel < preview.levelLimit) return trial;

        double sum = 0;
        foreach (var (index, maga) in trial.Index())
        {
            sum += MergeRules.Experience(GameConfig.Tables.Const, target.Config, MergeResultModel.Material(maga));
            if (sum <= preview.newExp - preview.oldExp) continue;
            int count = maga.Rarity < PreciousRarity ? index + 1 : index;
            return trial[..count];
        }
        return trial;
    }

    /// <summary>Five magas of one rarity, of one kind where that can be had.</summary>
    public static Choice? MagaSelect(MonsterModel? target, List<MonsterModel> magas)
    {
        var kinds = magas.Where(maga => maga != target && MergeRules.IsEnhanceable(maga.Config)).GroupBy(maga => maga.DescId)
            .Select(kind => kind.ToList()).OrderBy(kind => kind[0].Rarity).ToList();
        if (target != null)
        {
            var peers = kinds.Where(kind => kind[0].Rarity == target.Rarity)
                .OrderByDescending(kind => (kind[0].DescId == target.DescId, kind.Count)).SelectMany(kind => kind);
            return FirstFive([target, .. peers]);
        }

        var ofOneKind = kinds.Select(FirstFive);
        var ofOneRarity = kinds.GroupBy(kind => kind[0].Rarity)
            .Select(peers => FirstFive([.. peers.OrderByDescending(kind => kind.Count).SelectMany(kind => kind)]));
        return ofOneKind.Concat(ofOneRarity).FirstOrDefault(choice => choice != null);
    }

    static Choice? FirstFive(List<MonsterModel> magas) =>
        magas.Count > MergeRules.MagaMaterials ? new(magas[0], magas.GetRange(1, MergeRules.MagaMaterials)) : null;
}
