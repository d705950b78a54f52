using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of shop and inventory, each with its template below "UI/".</summary>
public enum ShopAndIvySceneType
{
    [EnumMember(Value = "ShopAndInventory/ShopAndIvyScreen")] SHOP_INVENTORY_SCREEN = 1,
}
