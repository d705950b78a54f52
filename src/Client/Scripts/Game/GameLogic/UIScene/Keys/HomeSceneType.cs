using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of home, each with its template below "UI/".</summary>
public enum HomeSceneType
{
    [EnumMember(Value = "Scenes/HomeScreen")] HOME_SCREEN = 1,
}
