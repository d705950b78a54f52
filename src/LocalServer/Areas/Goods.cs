namespace Pembra.Server;

/// <summary>Stand-in until the shop is built: no goods are rationed.</summary>
sealed class Goods
{
    [Method("goods.filter")]
    public Dictionary<string, int> Filter(Account player) => [];
}
