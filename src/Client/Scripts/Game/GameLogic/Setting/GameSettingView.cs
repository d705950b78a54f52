/*
 * Lets the player set volumes, language and endless preloading. Init shows the current values and
 * then attaches the handlers. A volume takes effect as its slider moves and is saved through
 * LocalData, which OnExit writes to disk. A new language needs a confirmation and reloads the
 * game, and the endless switch applies its change through the callback of its slide.
 */
namespace Pembra;

/// <summary>Volumes, language and preloading. All of it belongs to the device, not to the account.</summary>
public class GameSettingView : BaseView
{
    const string TestVoice = "cv_velkora2";

    /// <summary>
    /// The order must match LanguageToggles, since toggles and languages are paired by index: the
    /// toggle at index 2 stands for ja_JP.
    /// </summary>
    static readonly (string Locale, string Label)[] Languages =
        [("zh_CN", "简体中文"), ("zh_TW", "繁體中文"), ("ja_JP", "日本語"), ("en_US", "English"), ("ko_KR", "한국어")];

    public Slider MusicSlider = null!, VoiceSlider = null!, SfxSlider = null!;
    public Toggle[] LanguageToggles = null!;
    public SlidingSwitch EndlessSwitch = null!;
    SoundEffectComponent? testVoice;

    static VolumeData Volumes => MusicManager.Instance.volumeData;

    public override void Init()
    {
        MusicSlider.SetSilently(Volumes.music);
        VoiceSlider.SetSilently(Volumes.voice);
        SfxSlider.SetSilently(Volumes.sfx);
        MusicSlider.Changed += SetMusic;
        VoiceSlider.Changed += SetVoice;
        SfxSlider.Changed += volume => LocalData.SaveData(LocalDataType.Setting_SFX, Volumes.sfx = volume);

        // A player without a preference gets the current default stored as one.
        if (LocManager.Instance.UserPreferedLocale == "") LocManager.Instance.UserPreferedLocale = LocManager.DefaultLocale;
        ShowLanguage();
        LanguageToggles.OnChosen(index =>
        {
            // Tapping the language already in use asks nothing.
            if (Languages[index].Locale != LocManager.DefaultLocale) AskToChange(Languages[index].Locale, Languages[index].Label);
        });

        EndlessSwitch.Show(EndlessEventManager.IsEndlessWaveAllLoad());
        EndlessSwitch.Button.Click += SwitchEndless;
    }

    public override void OnExit() => LocalData.SaveToDisk();

    public void ShowModelOutLine(bool show)
    {
        MonsterModelComponent.SetUseOutline(show);
        // Stored the other way round: 0 means that outlines are shown, 1 that they are not.
        LocalData.SaveData(LocalDataType.Setting_Outline, show ? 0 : 1);
    }

    // The volume comes first here and below: at 0 nothing would start to play.
    static void SetMusic(float volume)
    {
        LocalData.SaveData(LocalDataType.Setting_Music, Volumes.music = volume);
        MusicManager.PlayMusic(MusicManager.BGM_Home);
        MusicManager.Instance.CurrentMusic?.SetAudiovolume(volume);
    }

    void SetVoice(float volume)
    {
        LocalData.SaveData(LocalDataType.Setting_Voicle, Volumes.voice = volume);
        // A sample that is still alive is kept and only changes its volume; otherwise every move
        // of the slider would start another.
        if (!testVoice.IsAlive()) testVoice = MusicManager.PlayVoice(TestVoice, voiceInResources: true);
        testVoice?.SetAudiovolume(volume);
    }

    void SwitchEndless()
    {
        // The setting changes only in the slide's callback, so until then it still reads as the
        // old value. Clicks during a slide are ignored for that reason.
        bool wanted = !EndlessEventManager.IsEndlessWaveAllLoad();
        if (!EndlessSwitch.IsSliding) EndlessSwitch.Slide(wanted, () => EndlessEventManager.SetEndlessWaveAllLoad(wanted));
    }

    void ShowLanguage()
    {
        // Set silently, or putting the mark back would count as a choice and ask again.
        foreach (var (toggle, language) in LanguageToggles.Zip(Languages)) toggle.SetSilently(language.Locale == LocManager.DefaultLocale);
    }

    /// <summary>
    /// The tapped toggle is already marked when the question appears. Cancelling or closing it runs
    /// ShowLanguage, which moves the mark back to the language in use.
    /// </summary>
    void AskToChange(string locale, string label) =>
        Notices.Closable("change_lang_title", "change_lang_notice_label", "btn_cancel", "btn_ok")
            .SetLocReplacements(new() { ["lang"] = label })
            .SetCloseCallback(ShowLanguage)
            .SetButtonCallbacks(ShowLanguage, () =>
            {
                LocManager.Instance.SelectUserPreferedLocale(LocManager.localeToLangCode[locale]);
                Game.Reload();
            });
}
