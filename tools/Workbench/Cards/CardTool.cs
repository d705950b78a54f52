/*
 * Builds one player's card from the command line and prints its values. The command creates the
 * card, checks the id, applies the exceed count and the level, enters the card in the collection
 * and hands it to Print, which only reads it. Wrong input ends in a FormatException that names
 * what was expected or not found.
 */
using System.CommandLine;

namespace Pembra.Bench;

static class CardTool
{
    [Tool]
    static Command Card()
    {
        var kind = new Argument<string>("id") { Description = "A row of the monster table, such as 13." };
        var level = new Option<int>("--level") { Description = "Up to the card's limit.", DefaultValueFactory = _ => 1 };
        var exceed =
            new Option<int>("--exceed") { Description = "Each raises the level limit by five." }.Within(0, MonsterModel.ExceedTimeLimit);
        var command = new Command("card", "Prints the numbers, skill and abilities of a player's card.") { kind, level, exceed };
        command.SetAction(given =>
        {
            using var play = Play.Start();
            var card = MonsterModel.Create(given.GetValue(kind)!, MonsterOwnerType.Player);
            // Create hands back a card even for an unknown id, so this has to be asked before its
            // numbers are used.
            if (!card.IsMonsterExsit) throw new FormatException($"No monster \"{card.DescId}\".");
            // Comes before the limit is read, because it raises it: with 2, the card may go ten
            // levels higher.
            card.ExceedTime = given.GetValue(exceed);
            var wanted = given.GetValue(level);
            var limit = card.GetCardLevelLimit();
            // The upper bound depends on the card, so it can't be set on the option as it is for
            // exceed.
            if (wanted < 1 || wanted > limit) throw new FormatException($"Expected a level from 1 to {limit}, found {wanted}.");
            card.Level = wanted;
            MonsterCache.Instance.UpdateCollectMonster(card.DescId, card.Level, card.ExceedTime, isAdd: true);
            Print(card);
        });
        return command;
    }

    static void Print(MonsterModel card)
    {
        card.GetSellPrice(out int coins, out int apples);
        Console.WriteLine($"""
            {card.Config.NameStr} ({card.DescId}): {card.Rarity} stars, {card.Attribute}, {card.Profession}
            level        {card.Level} of {card.GetCardLevelLimit()}, exceeded {card.ExceedTime} times
            attack       {card.SimAttack} ({card.Attack} a hit, every {card.Speed} s, {card.Critical} % critical)
            HP           {card.HP}
            strength     {card.GetStrength()}
            price        {coins} coins, {apples} gold apples
            energy cost  {card.GetEnergyCost()}
            skill        {(card.Skill is { } skill ? $"{skill.Config.NameStr}: {card.GetSkillDesc()}" : "none")}
            """);
        foreach (var ability in card.GetAbilities(false))
        {
            // An ability that isn't active shows its own text from GetAbilityDescData in place of
            // "open".
            string state = ability.IsActive ? "open" : ability.GetAbilityDescData();
            Console.WriteLine($"ability      {ability.Config.NameStr} ({state}): {ability.GetAbilityDesc()}");
        }
    }
}
