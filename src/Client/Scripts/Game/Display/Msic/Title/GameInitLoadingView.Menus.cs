/*
 * Opens two hidden settings dialogs by counting taps, one for the network region and one for the
 * CDN. Each counter restarts when its dialog opens, so the full number of taps is needed again. A
 * region choice is only stored, while a CDN choice is applied at once and stored if the player
 * confirms.
 */
namespace Pembra;

// The two menus that support can talk a player into: each opens after many taps on an unmarked corner.
public partial class GameInitLoadingView
{
    const int RegionTaps = 8, CdnTaps = 10;
    const int AwsCdn = 1, AliCdn = 2, AwsCdnHttps = 3;

    int toCnLocaleCounter, cdnClickTimes;

    void toCnLocale()
    {
        // Taps 1 to 7 only count; the eighth opens the dialog.
        if (++toCnLocaleCounter < RegionTaps) return;
        toCnLocaleCounter = 0;
        var dialog = Ask("if_in_cn_label", "check_if_use_cn_network_notice", "btn_cancel", "btn_ok");
        dialog.SetButtonCallbacks(
            () => LocalData.SaveData(LocalDataType.Force_Use_Cn_Network, 0), () => LocalData.SaveData(LocalDataType.Force_Use_Cn_Network, 1));
        dialog.SetCloseCallback(() =>
        {
            // Closing removes the key, leaving no stored choice, which differs from a stored 0 or
            // 1.
            LocalData.Delete(LocalDataType.Force_Use_Cn_Network);
            dialog.Close();
        });
    }

    void setCdnIp()
    {
        if (++cdnClickTimes < CdnTaps) return;
        cdnClickTimes = 0;
        Ask("game_cdn_setting_label", "cdn_settings_info", "aws_cdn", "ali_cdn", "aws_https")
            .SetButtonCallbacks(() => askToSaveCdn(AwsCdn), () => askToSaveCdn(AliCdn), () => askToSaveCdn(AwsCdnHttps));
    }

    static void askToSaveCdn(int choice)
    {
        // Applied before asking, so Cancel does not undo it and only leaves it unstored.
        setCdn(choice);
        Ask("title_notice", "save_cdn_setting_label", "btn_cancel", "btn_ok")
            .SetButtonCallbacks(() => { }, () => LocalData.SaveData(LocalDataType.GameCdn, choice));
    }

    static void setCdn(int choice)
    {
        switch (choice)
        {
            case AwsCdn: ServerUrlManager.Instance.SetGlobalAwsCdn(); break;
            case AliCdn: ServerUrlManager.Instance.SetGlobalAliCdn(); break;
            case AwsCdnHttps: ServerUrlManager.Instance.SetGlobalAwsCdnHttps(); break;
            // A number outside 1 to 3 clears the stored choice.
            default: LocalData.Delete(LocalDataType.GameCdn); break;
        }
    }

    static void showFaq()
    {
        if (Runtime.TurnOffSupportService) GameUtils.OpenNewSupportEmail();
    }

    static GenericDialog Ask(string titleKey, string messageKey, params string[] buttonKeys)
    {
        var dialog = Notices.Closable(titleKey, messageKey, buttonKeys);
        dialog.SwitchToTopLayer();
        return dialog;
    }
}
