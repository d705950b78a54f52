using System.CommandLine;

namespace Pembra.Bench;

static class CardTool
{
    [Tool]
    static Command Card()
    {
        var kind = new Argument<string>("id") { Description = "A row of the monster table, such as 13." };
        var level = new Option<int>("--level") { DefaultValueFactory = _ => 1 };
        var exceed = new Option<int>("--exceed") { Description = "0 to 4; each raises the level limit by five." };
        var command = new Command("card", "Prints the numbers, skill and abilities of a player's card.") { kind, level, exceed };
        command.SetAction(given =>
        {
            using var play = Play.Start();
            var card = MonsterModel.Create(given.GetValue(kind)!, MonsterOwnerType.Player);
            if (!card.IsMonsterExsit)
            {
                Console.Error.WriteLine($"No monster \"{card.DescId}\".");
                return 1;
            }
            card.ExceedTime = Math.Clamp(given.GetValue(exceed), 0, MonsterModel.ExceedTimeLimit);
            card.Level = Math.Clamp(given.GetValue(level), 1, card.GetCardLevelLimit());
            MonsterCache.Instance.UpdateCollectMonster(card.DescId, card.Level, card.ExceedTime, isAdd: true);
            Print(card);
            return 0;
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
            string state = ability.IsActive ? "open" : ability.GetAbilityDescData();
            Console.WriteLine($"ability      {ability.Config.NameStr} ({state}): {ability.GetAbilityDesc()}");
        }
    }
}
