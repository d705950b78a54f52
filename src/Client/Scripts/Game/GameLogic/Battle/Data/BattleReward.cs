namespace Pembra;

/// <summary>One reward as the whole game writes it: "item_101[3]", "monster_13", "coin[500]".</summary>
public class BattleReward
{
    public int multiDrop = 1;

    public string RewardItem { get; set; } = "";
    public int RewardCount { get; set; }
    public RewardType Type { get; set; }
    /// <summary>The text before the count; rewards of one name are merged.</summary>
    public string FullName { get; set; } = "";

    /// <summary>The balance this reward adds to, if any.</summary>
    public Currency? Currency => Type switch
    {
        RewardType.Gold => Pembra.Currency.Gold,
        RewardType.Coin => Pembra.Currency.Coin,
        RewardType.FreeSummonPoints => Pembra.Currency.FreeSummonPoints,
        RewardType.EventSummonPoints => Pembra.Currency.EventSummonPoints,
        RewardType.GoldApple => Pembra.Currency.GoldApple,
        RewardType.PvpPoint => Pembra.Currency.PvpPoint,
        _ => null,
    };

    /// <summary>Null when the count is no integer; an unknown word gives <see cref="RewardType.None"/>.</summary>
    public static BattleReward? Parse(string str)
    {
        string[] pieces = str.Trim(']').Split('[');
        int count = 1;
        if (pieces.Length > 1 && !int.TryParse(pieces[1], out count)) return null;

        string[] head = pieces[0].Split('_');
        return new()
        {
            Type = RewardletParser.mapping.GetValueOrDefault(head[0]),
            RewardItem = head.Length > 1 ? head[1] : head[0],
            RewardCount = count,
            FullName = pieces[0],
        };
    }

    /// <summary>The first thing that a change brings.</summary>
    public static BattleReward? FirstOf(Rpc.UserPropertiesChange? change) => change?.Reward?.Select(Parse).FirstOrDefault(reward => reward != null);

    /// <summary>The readable rewards of a text that joins them with ';'.</summary>
    public static List<BattleReward> ParseList(string? text) =>
        [.. (text ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries).Select(Parse).OfType<BattleReward>()];

    public static BattleReward Create(string item, int count, RewardType type) =>
        new() { RewardItem = item, RewardCount = count, Type = type, FullName = $"{type.ToString().ToLowerInvariant()}_{item}" };

    public string GetItemLocName() => Type switch
    {
        RewardType.Monster => LocManager.MonsterName(RewardItem),
        RewardType.Item => LocManager.ItemName(RewardItem),
        RewardType.Gacha10 => VLoc.T("dialog", "cash_gacha_gacha10"),
        _ => Currency is { } currency ? LocManager.CurrencyName(currency) : "",
    };

    public string GetItemLocDesc() => Type switch
    {
        RewardType.Item => LocManager.ItemDescription(RewardItem),
        RewardType.Gacha10 => "Gacha10",
        _ => Currency is { } currency ? VLoc.T("currency_desc", $"{(int)currency}") : "",
    };
}
