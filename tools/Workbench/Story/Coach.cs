using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>One merge: who eats which cards, and which magas by their kind.</summary>
public sealed record Meal(string Target, List<string> Cards, List<string> Magas);

/// <summary>What a sensible player does between two battles: raises the four most promising monsters evenly and fields the four best.</summary>
public sealed class Coach(Account player)
{
    const int Places = 4, DuelPlaces = 5;

    // A material is worth more to its own attribute, so it goes there unless another pupil lags far behind.
    const double OwnAttributeFavour = 0.75;

    static GameTables Tables => GameConfig.Tables;

    public static int Level(Monster card) => Tables.CardLevels.LevelOf(card.Experience);

    public static double Might(string kindId, int level)
    {
        var kind = Kind(kindId);
        return (double)CardRules.AtLevel(kind.BaseHp, kind.MaxHp, level, kind.MaxLevel)
            * CardRules.AtLevel(kind.BaseAtk, kind.MaxAtk, level, kind.MaxLevel);
    }

    /// <summary>Card ids. The strongest leads, unless the boss's attribute beats it.</summary>
    public List<string> Team(string? bossId)
    {
        return [.. Choose(Might, Places).OrderBy(IsBeaten).ThenByDescending(Might).Select(card => card.Id!)];

        bool IsBeaten(Monster card) =>
            bossId != null && MonsterManager.CompareMonsterType((MonsterAttribute)Kind(card.DescId!).Attr, (MonsterAttribute)Kind(bossId).Attr) < 0;
    }

    /// <summary>Card ids; none before a monster is old enough to duel.</summary>
    public List<string> DuelTeam() =>
        [.. Choose(Might, DuelPlaces, card => Level(card) >= Tables.Const.PvpMinCardLevelInTeam).Select(card => card.Id!)];

    public double TeamLevel() => Choose(Might, Places).Average(Level);

    /// <summary>
    /// Shares out the magas, the twins and the small fry, as far as the coins reach. One of each better kind is kept in reserve,
    /// and gets what the four can't use.
    /// </summary>
    /// <param name="team">Card ids, for a player who feeds only these.</param>
    public List<Meal> Meals(List<string>? team = null)
    {
        var pupils = team?.ConvertAll(id => player.Cards[id]) ?? Choose(card => Kind(card.DescId!).Rarity + Level(card) / 1000.0, Places);
        var reserves = Kept().Except(pupils).OrderByDescending(card => Kind(card.DescId!).Rarity).ToList();
        var experience = pupils.Concat(reserves).ToDictionary(pupil => pupil, pupil => (double)pupil.Experience);
        double coins = player.Wallet.GetValueOrDefault(Currency.Coin);
        List<(Monster Pupil, string? CardId, string Kind)> servings = [];
        foreach (var (cardId, material) in Larder(pupils).OrderByDescending(food => MergeRules.Value(Tables.Const, food.Material)))
        {
            double cost = MergeRules.Value(Tables.Const, material) * Tables.Const.MergeCoinsPerExp;
            var twin = pupils.Find(pupil => pupil.DescId == material.Kind.DescId);
            var neediest = pupils.Where(pupil => Wants(pupil, material.Kind))
                .MinBy(pupil => experience[pupil] * (Kind(pupil.DescId!).Attr == material.Kind.Attr ? OwnAttributeFavour : 1));
            var pupil = twin ?? neediest ?? reserves.Find(reserve => Wants(reserve, material.Kind));
            if (pupil is null || cost > coins) continue;

            coins -= cost;
            experience[pupil] += MergeRules.Experience(Tables.Const, Kind(pupil.DescId!), material);
            servings.Add((pupil, cardId, material.Kind.DescId));
        }
        return
        [
            .. servings.GroupBy(serving => serving.Pupil).SelectMany(all => all.Chunk(MergeRules.MaxMaterials)).Select(plate => new Meal(
                plate[0].Pupil.Id!,
                [.. plate.Select(serving => serving.CardId).OfType<string>()],
                [.. plate.Where(serving => serving.CardId is null).Select(serving => serving.Kind)])),
        ];

        bool Wants(Monster pupil, MonsterConfig food) => MergeRules.Feeds(Kind(pupil.DescId!), food) && (food.IsExceedCard()
            ? pupil.ExceedTime < MonsterModel.ExceedTimeLimit
            : Tables.CardLevels.LevelOf((long)experience[pupil]) < LevelLimit(pupil));
    }

    static int LevelLimit(Monster card) => MonsterModel.GetCardLevelLimit(Kind(card.DescId!).MaxLevel, card.ExceedTime);

    public static MonsterConfig Kind(string id) => Tables.MonsterMap.findById(id)!;

    public static double Might(Monster card) => Might(card.DescId!, Level(card));

    // One to stand in front and one to heal, whatever else is better.
    List<Monster> Choose(Func<Monster, double> worth, int places, Func<Monster, bool>? may = null)
    {
        var ranked = player.Cards.Values.Where(card => Kind(card.DescId!).Profession != Profession.Saver && may?.Invoke(card) != false)
            .OrderByDescending(worth).DistinctBy(card => card.DescId).ToList();
        return [.. Best(Profession.Melee).Concat(Best(Profession.Cure)).Union(Others()).Take(places)];

        IEnumerable<Monster> Best(Profession profession) => ranked.Where(card => Kind(card.DescId!).Profession == profession).Take(1);
        IEnumerable<Monster> Others() => ranked.Where(card => Kind(card.DescId!).Profession != Profession.Cure);
    }

    IEnumerable<Monster> Kept() =>
        player.Cards.Values.Where(card => Kind(card.DescId!).Rarity > 1).OrderByDescending(Level).DistinctBy(card => card.DescId);

    IEnumerable<(string? CardId, MergeMaterial Material)> Larder(List<Monster> pupils)
    {
        foreach (var card in player.Cards.Values.Except(Kept()).Except(pupils))
            if (Bags.IsSpare(player, card))
                yield return (card.Id, new(Kind(card.DescId!), Level(card), card.ExceedTime));
        foreach (var (kind, count) in player.Magas)
            for (int i = 0; i < count; i++) yield return (null, new(Kind(kind)));
    }
}
