using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the summons, each with its template below "UI/".</summary>
public enum GachaSceneType
{
    [EnumMember(Value = "Gacha/GachaScreen")] Gacha_SCREEN = 1,
    [EnumMember(Value = "Gacha/GachaResultScreen")] Gacha_Result_SCREEN = 2,
    [EnumMember(Value = "Gacha/GachaRarityScreen")] Gacha_Rarity_SCREEN = 3,
    [EnumMember(Value = "Gacha/GachaRarityDetailScreen")] Gacha_Rarity_Detail_SCREEN = 4,
}
