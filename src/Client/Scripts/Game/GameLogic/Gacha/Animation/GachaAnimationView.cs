namespace Pembra;

/// <summary>
/// The toy box opens, a card flies out and bursts into a monster; then the next. A tap hurries a step, and skipping leads to the
/// monsters that are new. Only the timers here drive it: the effects are templates that play when they are switched on.
/// </summary>
public class GachaAnimationView : BaseDialog, IHardwareBackButtonHandler
{
    public enum AnimState { First, Second, Third, Idle }

    public const string TemplatePath = "UI/Gacha/GachaAnimationView";
    const float Opening = 0.7f, Flight = 1.7f, Burst = 0.1f, CardGrows = 0.2f, CardRests = 0.5f, VoiceAfter = 0.5f, SoundFade = 1;

    public SceneObject FirstAnim = null!, SecondRareAnim = null!, SecondFreeAnim = null!, ThirdAnim = null!;
    public SceneObject LightRareAnim = null!, LightFreeAnim = null!;
    public SceneObject Hilltop = null!, Reveal = null!, CardHolder = null!;
    public MonsterHDItemRender Card = null!;
    public Text NameTxt = null!, CountTxt = null!;
    public Button ClickBtn = null!, SkipBtn = null!;

    List<MonsterModel> monsters = [];
    Action<bool>? done;
    bool isRare, isFromFirst;
    int currentIndex = -1;
    Tween? cardTween;
    SceneObject? trail;
    SoundEffectComponent? voice, sound;

    public AnimState State { get; private set; }
    public MonsterModel? currentMonster => monsters.ElementAtOrDefault(currentIndex);

    bool isMulti => monsters.Count > 1;
    SceneObject FlightAnim => isRare ? SecondRareAnim : SecondFreeAnim;
    SceneObject LightAnim => isRare ? LightRareAnim : LightFreeAnim;

    protected override void Created()
    {
        ClickBtn.Click += clickGacha;
        SkipBtn.Click += skipGacha;
        CloseDelegate += () => ShowScreenBeneath(true);
    }

    /// <param name="callback">Hears at the end whether there was more than one monster.</param>
    public void SetData(GachaResultModel model, bool isRare, Action<bool> callback)
    {
        monsters = model.Cards();
        this.isRare = isRare;
        done = callback;
        Expect(Node, holder: this);
        createFirst();
    }

    public void OnHardwareBackButtonPressed() => skipGacha();

    public void clickGacha()
    {
        stopMonsterMeetVoice();
        if (State == AnimState.Idle) createSecond();
        else if (State != AnimState.Third) createThird();
    }

    public void skipGacha()
    {
        stopMonsterMeetVoice();
        if (State == AnimState.Third) return;

        if (State != AnimState.Idle && currentMonster is { IsNewGacha: true }) createThird();
        else JumpToNextNew();
    }

    protected override void afterTweenIn()
    {
        ShowScreenBeneath(false);
        ExpectCard(0);
    }

    /// <summary>The view covers everything, so what lies beneath needn't be drawn.</summary>
    static void ShowScreenBeneath(bool show)
    {
        if (SceneManager.Exists) SceneManager.Instance.sceneCanvas.Alpha = SceneManager.Instance.menuCanvas.Alpha = show ? 1 : 0;
    }

    /// <summary>Asks ahead for the pictures of images and effects: a frame that lacks one waits for it and is painted twice.</summary>
    static void Expect(SceneObject part, Component? holder)
    {
        foreach (var image in part.GetAllInChildren<Image>(hiddenToo: true)) image.Sprite?.Texture.Expect(holder);
        foreach (var picture in part.GetAllInChildren<PictureRenderer>(hiddenToo: true)) picture.Sprite?.Texture.Expect(holder);
    }

    void createFirst()
    {
        MoveTo(0);
        isFromFirst = true;
        Enter(AnimState.First, FirstAnim, "SE_UI_Gacha_1");
        LightAnim.SetActive(true);
        CallAfter(Opening, createSecond);
    }

    void createSecond()
    {
        if (!isFromFirst) MoveTo(currentIndex + 1);
        isFromFirst = false;
        if (currentMonster is null)
        {
            showResult();
            return;
        }
        Enter(AnimState.Second, FlightAnim, "SE_UI_Gacha_2");
        if (isRare) addTrail();
        CallAfter(Flight, createThird);
    }

    void createThird()
    {
        isFromFirst = false;
        if (currentMonster is null)
        {
            showResult();
            return;
        }
        Enter(AnimState.Third, ThirdAnim, "SE_UI_Gacha_3");
        CallAfter(Burst, createCard);
    }

    void createCard()
    {
        Hilltop.SetActive(false); // the card brings a sky of its own
        Reveal.SetActive(true);
        PlaceLight(inFront: true);
        CardHolder.Scale = 0.9f;
        cardTween = this.Sequence().Append(CardHolder.TweenScale(1.2f, CardGrows).Eased(Ease.OutBack)).AppendPause(CardRests)
            .OnComplete(() =>
            {
                State = AnimState.Idle;
                ExpectCard(currentIndex + 1);
            });
        CallAfter(VoiceAfter, playMeetVioce);
    }

    void JumpToNextNew()
    {
        int next = monsters.FindIndex(Math.Min(currentIndex + 1, monsters.Count), monster => monster.IsNewGacha);
        MoveTo(next < 0 ? monsters.Count : next);
        createThird();
    }

    void showResult()
    {
        if (IsRemoved) return;
        CancelCalls();
        stopMonsterMeetVoice();
        cardTween?.Kill();
        MusicFade.CreateFade(sound, SoundFade, MusicFade.FadeType.Out);
        PopupManager.RemoveDialog(this, useEffect: true);
        done?.Invoke(isMulti);
    }

    /// <summary>Dresses the hidden card and all effects for that monster, so that its reveal has nothing left to do.</summary>
    void MoveTo(int index)
    {
        currentIndex = index;
        if (currentMonster is not { } monster) return;

        HideAll();
        bool isNew = monster.IsNewGacha && !monster.IsMaga();
        Card.setData(monster);
        Card.ShowCardInfo(show: isNew, showNew: isNew);
        Expect(Card.Node, holder: null);
        NameTxt.text = monster.Config.NameStr;
        CountTxt.text = isMulti ? Numbers.Share(index + 1, monsters.Count) : "";
        ForRarity.Show(Node, monster.Rarity);
    }

    /// <summary>Its large pictures take a frame to reach the screen, which is best spent while little moves.</summary>
    void ExpectCard(int index)
    {
        if (monsters.ElementAtOrDefault(index)?.Config is not { } kind) return;
        Assets.Optional<Texture>(MonsterImage.GetResourcePath(MonsterCardType.HD, kind.AssetID))?.Expect();
        Assets.Optional<Texture>(kind.GetMonsterTypeFrameBigSpriteBytesImagePath())?.Expect();
    }

    void Enter(AnimState state, SceneObject effect, string soundName)
    {
        CancelCalls();
        State = state;
        HideAll();
        Hilltop.SetActive(true);
        effect.SetActive(true);
        PlaceLight(inFront: false);
        sound = MusicManager.PlayFadeUISound(sound, soundName, SoundFade);
    }

    void HideAll()
    {
        foreach (var part in (SceneObject[])[FirstAnim, FlightAnim, ThirdAnim, Reveal]) part.SetActive(false);
        trail?.Destroy();
        trail = null;
    }

    void PlaceLight(bool inFront) => LightAnim.SiblingIndex = inFront ? Reveal.SiblingIndex : Hilltop.SiblingIndex + 1;

    void addTrail() => trail = SceneObjectHelper.CreateUI("UI/Gacha/TrailAnim", SecondRareAnim, new(0, -300, 674));

    void playMeetVioce() => voice = currentMonster?.PlayMeetVoice();

    void stopMonsterMeetVoice()
    {
        if (voice.IsAlive())
        {
            voice.Stop();
            voice.Finish();
        }
        voice = null;
    }

    // Cues of the effects.
    void SoundFourStars() => MusicManager.PlayUISound("SE_UI_Gacha_Climb4");
    void SoundFiveStars() => MusicManager.PlayUISound("SE_UI_Gacha_Climb5");
    void Quake() => CardHolder.Parent!.ShakePosition(0.3f, new(14, 22, 0));
    void SoundFanfare() => MusicManager.PlayUISound("SE_UI_Gacha_Fanfare");
}
