using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the summon tests, each with its template below "UI/".</summary>
public enum GachaTestScreenType
{
    [EnumMember(Value = "Test/GachaTestScreen")] GACHA_TEST_SCREEN = 1,
    [EnumMember(Value = "Test/GachaDetailTestScreen")] GAcha_DETAIL_TEST_SCREEN = 2,
    [EnumMember(Value = "Test/GachaResultTestScreen")] GACHA_RESULT_TEST_SCREEN = 3,
}
