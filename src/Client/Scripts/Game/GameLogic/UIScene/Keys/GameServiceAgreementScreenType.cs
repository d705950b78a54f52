using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the service agreement, each with its template below "UI/".</summary>
public enum GameServiceAgreementScreenType
{
    [EnumMember(Value = "Msic/GameServiceAgresmentScreen")] AGREEMENT_SCREEN = 1,
}
