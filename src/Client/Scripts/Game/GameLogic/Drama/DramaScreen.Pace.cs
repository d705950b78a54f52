/*
 * Times the line in view and leads on to the next. startVoice or StartTimer begins the wait; when
 * a voice ends, its callback starts a short timer, so Frame is where a line runs out in both
 * cases. There canAutoPlay chooses between MoveOn and the arrow. setupDramaConfig stops voice and
 * timer before it presents a line.
 */
namespace Pembra;

// How long a line stays: as long as its voice or its reading takes. Then it goes on by itself, or an arrow asks for a tap.
public partial class DramaScreen
{
    const string MeetVoice = "vo_meet_";
    const float SecondsPerLetter = 0.08f, HornStep = 0.34f;
    static readonly Vector2 ArrowRest = new(-16, 20);

    protected override void Frame()
    {
        // Time adds up while the timer is on, since the first test cuts the second short.
        if (!AutoPlayNextDramaInDelay || (currentDelayTime += Clock.FrameTime) < delayPlayTime) return;
        StopTimer();
        isDramaLinePlayComplete = true;
        if (canAutoPlay) MoveOn();
        else ShowArrow();
    }

    public void doAutoDisplayDrama(bool on)
    {
        canAutoPlay = on;
        LocalData.SaveData(LocalDataType.Drama_Auto_Read, on ? 1 : 0);
        if (on && isDramaLinePlayComplete) MoveOn();
    }

    void MoveOn()
    {
        canShowNextLine = true;
        ShowNextDramaLine();
    }

    float ReadingTime(string words)
    {
        float pace = GameConst.DramaLineSpeakerSpeedParameter is > 0 and var set ? set : 1;
        // A parameter of zero or less counts as 1. At that pace 50 counted characters make 4
        // seconds: 6.8 with auto play, 4.2 without.
        float reading = GetWordLength(words) * SecondsPerLetter * pace;
        return canAutoPlay ? reading * 1.5f + 0.8f : reading + 0.2f;
    }

    void StartTimer(float seconds) => (AutoPlayNextDramaInDelay, currentDelayTime, delayPlayTime) = (true, 0, seconds);

    void StopTimer() => (AutoPlayNextDramaInDelay, currentDelayTime, delayPlayTime) = (false, 0, 0);

    void ShowArrow()
    {
        HideArrow();
        NextDramaLine.Node.SetActive(true);
        NextDramaLine.TweenAlpha(1, 0.25f).From(0.2f);
        nextDramaLineImageTween = NextDramaLine.Node.TweenAnchoredY(10, 0.3f).Relative().Eased(Ease.InOutQuad).Looped(kind: LoopKind.Yoyo);
    }

    void HideArrow()
    {
        nextDramaLineImageTween?.Kill();
        NextDramaLine.Node.SetActive(false);
        NextDramaLine.Node.AnchoredPosition = ArrowRest;
    }

    /// <summary>False when there is nothing to hear yet; the text then times the line.</summary>
    bool startVoice(string voice)
    {
        if (voice == "") return false;
        // A meet voice is played by the part after its last underscore: vo_meet_12 becomes 12.
        currentVoice = voice.StartsWith(MeetVoice)
            ? MusicManager.PlayMonsterVoiceFullID(voice[(voice.LastIndexOf('_') + 1)..], MonsterVoiceType.Meet, Node)
            : MusicManager.PlayVoice(voice, voiceInResources: false, Node);
        if (currentVoice?.SourceAudio.Clip is null) return false;

        currentVoice.PlayCompleteAction = () =>
        {
            StartTimer(canAutoPlay ? 0.3f : 0.02f);
            currentVoice = null;
            DramaHornOnUpdate.IsEnabled = false;
            DramaSoundHorn.FillAmount = 1;
        };
        DramaSound.Node.SetActive(true);
        DramaHornOnUpdate.IsEnabled = true;
        return true;
    }

    void StopVoice()
    {
        // Ended without its callback, which would start a timer for a line that is already gone.
        if (currentVoice.IsAlive()) currentVoice.FinishNoCallback();
        currentVoice = null;
    }

    /// <summary>
    /// From 0 the horn goes to 0.34, 0.68 and full, and the next step empties it.
    /// </summary>
    void StepHorn() => DramaSoundHorn.FillAmount = DramaSoundHorn.FillAmount > 0.999f ? 0 : DramaSoundHorn.FillAmount + HornStep;
}
