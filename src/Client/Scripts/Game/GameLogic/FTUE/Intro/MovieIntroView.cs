/*
 * Plays a timed chain: Black clears, a pause follows, Begin sets the background moving and shows
 * the first line, and the end of each line's fade-in calls NextLine for the next. When the words
 * run out, FadeOut darkens the screen and ends in Skip, the same exit that the button takes.
 * SetCallBack has to come before either way out, since Skip does nothing without a callback. The
 * chain shares activeTexts with Frame, which lifts the lines in it.
 */
namespace Pembra;

/// <summary>The opening: the view sinks from the dreams in the sky to the valley, while the tale rises line by line.</summary>
public class MovieIntroView : BaseView
{
    const int showLine = 3;
    /// <summary>
    /// A line climbs 50 during its own fade-in of 2 seconds, which makes 25 a second, so the next
    /// line starts 50 below it.
    /// </summary>
    const float wordFadeTime = 2, deltaMove = 50, moveSpeed = deltaMove / wordFadeTime;
    const float BlackFade = 2, Pause = 1;

    public SceneObject SakuraEffect = null!, RedLight = null!, BG_Content = null!, IntroTxtArea = null!;
    public Image Black = null!;
    public Button SkipBtn = null!;

    readonly List<Text> activeTexts = []; // the newest first
    List<TutorialIntromovieConfig> words = [];
    Action? callback;
    bool bgScroll, moveable;
    float bgScrollSpeed;
    int wordIndex;
    SoundEffectComponent? currentVoice;

    public override void CreateChildren()
    {
        words = GameConfig.GetIntroMovies();
        MusicManager.LoadAndPlay("BGM_Drama_Sad");
        SakuraEffect.SetActive(false);
        SkipBtn.Click += Skip;
        Black.TweenAlpha(0, BlackFade).OnComplete(() =>
        {
            SakuraEffect.SetActive(true);
            CallAfter(Pause, Begin);
        });
    }

    protected override void Frame()
    {
        if (bgScroll) BG_Content.LocalY = Math.Min(Globals.Height, BG_Content.LocalY + bgScrollSpeed * Clock.FrameTime);
        if (!moveable) return;

        foreach (var line in activeTexts) line.Node.LocalY += moveSpeed * Clock.FrameTime;
    }

    public void SetCallBack(Action ended) => callback = ended;

    void Begin()
    {
        bgScroll = moveable = true;
        // The background covers one screen height in the time that all the lines take to fade in:
        // ten lines need 20 seconds, so it moves a twentieth of the height each second.
        bgScrollSpeed = Globals.Height / (wordFadeTime * words.Count);
        CreateLine();
    }

    void CreateLine()
    {
        var row = words[wordIndex];
        var line = SceneObjectHelper.CreateUI<Text>("UI/FTUE/IntroTxtGo", IntroTxtArea)!;
        line.text = LocManager.IntroMovie(row.DescId);
        activeTexts.Insert(0, line);
        if (row.Voice != "")
        {
            if (currentVoice.IsAlive()) currentVoice.FinishNoCallback();
            currentVoice = MusicManager.PlayVoice(row.Voice, voiceInResources: true);
        }

        var fading = this.Sequence().Append(line.TweenAlpha(1, wordFadeTime).From(0)).OnComplete(NextLine);
        // The fourth line's arrival fades out the one at index 3, the oldest, over the same time.
        // NextLine then destroys it, so three remain.
        if (activeTexts.Count > showLine) fading.Join(activeTexts[showLine].TweenAlpha(0, wordFadeTime));
    }

    void NextLine()
    {
        if (activeTexts.Count > showLine)
        {
            activeTexts[showLine].Node.Destroy();
            activeTexts.RemoveAt(showLine);
        }
        wordIndex++;
        moveable = wordIndex < words.Count;
        if (moveable) CreateLine();
        else CallAfter(Pause, FadeOut);
    }

    void FadeOut()
    {
        SakuraEffect.SetActive(false);
        RedLight.SetActive(false);
        bgScroll = false;
        var fading = this.Sequence().Append(Black.TweenAlpha(1, BlackFade)).OnComplete(Skip);
        foreach (var line in activeTexts) fading.Join(line.TweenAlpha(0, BlackFade));
    }

    void Skip()
    {
        // The callback is taken and cleared before it runs, so a press on the button during the
        // closing fade and the end of that fade can't both run it.
        var ended = callback;
        callback = null;
        if (ended == null) return;

        MusicManager.ClearMusic();
        if (currentVoice.IsAlive()) currentVoice.DelayFinish();
        ended();
    }
}
