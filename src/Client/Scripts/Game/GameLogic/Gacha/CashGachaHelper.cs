using Pembra.Rpc;

namespace Pembra;

/// <summary>Shows a bought or mailed reward as a summon.</summary>
public static class CashGachaHelper
{
    public const string CachaGachaBannerID = "9";

    /// <param name="userchange">The caller has applied it to the player already.</param>
    public static void ShowCashGacha(UserPropertiesChange userchange, bool isFromBanner)
    {
        if (isFromBanner) RemoveCashGachaBanner();
        GachaCalls.RefreshGuarantee(() =>
            NotificationCenter.RaiseChangeScene(GameState.GAME_GACHA, GachaSceneType.Gacha_SCREEN, userchange));
    }

    public static void RemoveCashGachaBanner() => Player.Instance.BannerIds.Remove(CachaGachaBannerID);
}
