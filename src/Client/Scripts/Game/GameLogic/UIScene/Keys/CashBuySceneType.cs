using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the gold shop, each with its template below "UI/".</summary>
public enum CashBuySceneType
{
    [EnumMember(Value = "ShopAndInventory/CashBuyScreen")] CASH_BUY_SCREEN = 1,
}
