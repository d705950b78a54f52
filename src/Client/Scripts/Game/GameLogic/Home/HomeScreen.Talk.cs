/*
 * Keeps the guide talking through a ring of callbacks. Speak draws a line by weight,
 * setupDramaConfig stops the round before and swaps the portrait, Enter starts the speaker effect,
 * and Type writes the words and starts the voice. The later of typing and voice to end calls
 * DelayShowIdelDrama, which fades the bubble and leads back to Speak. Taps are shut out through
 * canShowNextLine from the choice of a line until its typing begins.
 */
namespace Pembra;

// The guide's round: enter, type a line, wait, fade, and again. A tap finishes the typing or asks for another line.
public partial class HomeScreen
{
    const string DefaultSpeaker = "140001";
    const float SecondsPerCharacter = 0.08f;

    public Text DramaLine = null!, SpeakerName = null!;
    public MonsterRawImage SpeakerImg = null!;
    public DramaSpeakerEffect dramaSpeakerEffect = null!;

    /// <summary>The speech bubble, with all that is written on it.</summary>
    public CanvasGroup DramaLineBG = null!;

    /// <summary>Squashes under a tap.</summary>
    public SceneObject SpeakerBody = null!;

    SoundEffectComponent? currentVoice;
    bool canShowNextLine = true;
    /// <summary>
    /// Zero until the first Enter, which lets the first line come in without fading a portrait out.
    /// </summary>
    int lastDramaSpeakerId;
    SpeakerEmotion lastSpeakerEmotion;
    Tween? fadeDramaLineSeq, dramaLineTween, speakerSequence;

    /// <summary>Spaces take no time, and a tag counts as one character.</summary>
    public static float TypingTime(string line) => DramaScreen.GetWordLength(line) * SecondsPerCharacter;

    void TapSpeaker()
    {
        if (!canShowNextLine) return;
        SpeakerBody.TweenScale(1, 0.5f).From(0.95f).Eased(Ease.OutElastic);
        // While the text is being typed, a tap only completes it; while the voice alone still
        // sounds, a tap does no more than the squash above.
        if (dramaLineTween is { IsDone: false }) dramaLineTween.Complete();
        else if (!currentVoice.IsAlive())
        {
            StatNotification.SendSingerEvent(StatsEventNames.SUNA_TAP);
            onUpate?.ResetNextCall();
            Speak(DramaActionType.Tap);
        }
    }

    void Speak(DramaActionType occasion)
    {
        var now = Me.timeZoneInfo.now();
        var lines = (HomeDramaConfig.homeDramasByActionType.GetValueOrDefault(occasion) ?? [])
            .FindAll(line => line.OpenTime.contains(now) && line.OpenTimeInADay.comepareToTime(now) == 0);
        if (GameUtils.randomByWeight(lines, line => line.Weight) is { } chosen) setupDramaConfig(chosen);
        else SpeakerImg.SetIDData(DefaultSpeaker);
    }

    void setupDramaConfig(HomeDramaConfig line)
    {
        StatNotification.SendSingerEvent(StatsEventNames.SUNA_CHAT);
        canShowNextLine = false;
        // Comes before any new tween: a waiting sequence would otherwise call Speak in the middle
        // of this line.
        Hush();
        DramaLine.text = "";

        int speaker = int.Parse(line.SpeakerId);
        if (lastDramaSpeakerId <= 0 || (speaker, line.SpeakerEmotion) == (lastDramaSpeakerId, lastSpeakerEmotion)) Enter(line, speaker);
        else speakerSequence = SpeakerImg.TweenAlpha(0, 0.3f).OnComplete(() => Enter(line, speaker));
    }

    void Enter(HomeDramaConfig line, int speaker)
    {
        (lastDramaSpeakerId, lastSpeakerEmotion) = (speaker, line.SpeakerEmotion);
        SpeakerImg.SetIDData(GameConfig.GetDramaSpeakerImg(speaker, line.SpeakerEmotion));
        SpeakerName.text = LocManager.MonsterName(line.SpeakerId);
        dramaSpeakerEffect.Excute(line.SpeakerShown, () => Type(line));
    }

    void Type(HomeDramaConfig line)
    {
        if (DramaLineBG.Alpha < 1) DramaLineBG.Node.TweenScale(1, 0.25f).From(0.85f).Eased(Ease.OutBack);
        DramaLineBG.Alpha = 1;
        canShowNextLine = true;

        string words = VLoc.T("home_drama", line.DescId).Replace("<br/>", "\n");
        // The typing time grows with the counted length: 50 characters at 0.08 seconds take 4
        // seconds.
        dramaLineTween = DramaLine.TweenText(words, TypingTime(words)).OnComplete(() =>
        {
            // A voice that still sounds takes over the job of ending the round, through its
            // PlayCompleteAction below.
            if (!currentVoice.IsAlive()) DelayShowIdelDrama(fadeDelay: 3, wait: 7);
        });
        currentVoice = line.Voice == "" ? null : MusicManager.PlayVoice(line.Voice, voiceInResources: false);
        currentVoice?.PlayCompleteAction = () =>
        {
            currentVoice = null;
            if (dramaLineTween.IsDone) DelayShowIdelDrama(fadeDelay: 1, wait: 5); // a short voice must not cut a long line off
        };
    }

    void DelayShowIdelDrama(float fadeDelay, float wait)
    {
        fadeDramaLineSeq?.Kill();
        // Both delays count from the start of the sequence, so fadeDelay 1 and wait 5 leave four
        // seconds between the start of the fade and the next line.
        fadeDramaLineSeq = this.Sequence()
            .Insert(fadeDelay, DramaLineBG.TweenAlpha(0, 0.1f).Eased(Ease.Linear))
            .InsertCall(wait, () => Speak(DramaActionType.Idle));
    }

    void Hush()
    {
        fadeDramaLineSeq?.Kill();
        dramaLineTween?.Kill();
        speakerSequence?.Kill();
        dramaSpeakerEffect.RemoveTween();
        // Ends the voice without its PlayCompleteAction, which could otherwise schedule another
        // round after everything here was stopped.
        if (currentVoice.IsAlive()) currentVoice.FinishNoCallback();
        currentVoice = null;
    }
}
