/*
 * Covers the wait with a weighted random tip and a percentage. Create builds the screen and sets
 * its type; once started it fades in, draws a tip and then runs StartAction. The loader reports
 * through setPercentage and finishes with EndLoading, which fades the screen out, destroys it and
 * calls back. Tips already seen are remembered across screens.
 */
namespace Pembra;

public enum LoadingUIType { Battle, Drama, Raid, Tower, Daily }

/// <summary>The screen before a battle or a drama: a tip to read and a percentage.</summary>
public class LoadingUI : Component, ITouchHolder
{
    const string ImagePathFormat = "Textures/LoadingTips/{0}";
    const float Fade = 0.5f;

    /// <summary>
    /// Static, so it outlives each screen and is shared by the loading types.
    /// </summary>
    static readonly HashSet<string> told = [];  // the tips that wait until the others have had their turn

    public SceneObject PercentGo = null!;
    public SceneObject TipGo = null!;
    public CanvasGroup PvPGroup = null!;
    public CanvasGroup TipCanvasGroup = null!;
    public SceneObject NormalGo = null!;
    public Text NormalTipTxt = null!;
    public BytesImage NormalImage = null!;
    public Image DefaultNormalImage = null!;
    public SceneObject VerticalGo = null!;
    public Text VerticalTipTxt = null!;
    public BytesImage VerticalImage = null!;
    public SceneObject MonsterGo = null!;
    public SceneObject MonsterHolder = null!;
    public Text MonsterTipTxt = null!;
    public Text PercentTxt = null!;
    public Image PercentOuterImg = null!;
    public Image PercentInnerImg = null!;
    public OnUpdateComponent OnUpdate = null!;

    /// <summary>
    /// Starts at -1 so that the first report, even 0, is written.
    /// </summary>
    int shownPercent = -1;

    /// <summary>Runs when the screen has faded in.</summary>
    public Action? StartAction { get; set; }
    /// <summary>
    /// Decides which weight admits a tip, so it has to be set before the first tip is drawn.
    /// </summary>
    public LoadingUIType UIType { get; set; }

    protected override void Created()
    {
        PercentOuterImg.Alpha = PercentInnerImg.Alpha = TipCanvasGroup.Alpha = 0;
        // Lets OnUpdate ask for another tip while the screen is up.
        OnUpdate.OnUpdateAction = RenderTip;
        PvPGroup.Node.SetActive(false);
    }

    protected override void Started()
    {
        FadeTo(1, this.Sequence()).OnComplete(() =>
        {
            PercentInnerImg.Node.Spin(180, 1);
            // Read only when the fade ends, so it can still be set after Create returns.
            StartAction?.Invoke();
        });
        RenderTip();
    }

    public static LoadingUI Create(LoadingUIType type)
    {
        var screen = SceneObjectHelper.CreateUI<LoadingUI>("UI/Msic/LoadingUI", SceneManager.Instance.tipsLayer)!;
        screen.Node.MoveToBack();
        screen.UIType = type;
        return screen;
    }

    public void setPercentage(int percent)
    {
        // Loaders may overshoot; 101 is shown as 100.
        percent = Math.Min(percent, 100);
        if (percent != shownPercent) PercentTxt.text = $"{percent}%";
        shownPercent = percent;
    }

    public void EndLoading(Action? endAction)
    {
        setPercentage(100);
        // Holds the full 100% for half a second, then fades for another half, so endAction comes
        // about a second after the call.
        FadeTo(0.2f, this.Sequence().AppendPause(Fade)).OnComplete(() =>
        {
            Node.Destroy();
            endAction?.Invoke();
        });
    }

    public void SetPvPMode()
    {
        TipGo.SetActive(false);
        PvPGroup.Node.SetActive(true);
    }

    static void ShowPicture(BytesImage image, string path)
    {
        image.SetBytesFilePath(path);
        image.SetNativeSize();
    }

    /// <summary>
    /// The first tween is appended and the others join it, so they run side by side after whatever
    /// the given sequence already holds.
    /// </summary>
    Sequence FadeTo(float alpha, Sequence sequence)
    {
        sequence.Append(TipCanvasGroup.TweenAlpha(alpha, Fade).Eased(Ease.Linear))
            .Join(PvPGroup.TweenAlpha(alpha, Fade).Eased(Ease.Linear));
        foreach (var graphic in (Graphic[])[PercentTxt, PercentOuterImg, PercentInnerImg])
            sequence.Join(graphic.TweenAlpha(alpha, Fade).Eased(Ease.Linear));
        return sequence;
    }

    /// <summary>
    /// Before there is a player, tips are chosen as for level 1. A weight of 0 keeps a tip out of
    /// this type of screen.
    /// </summary>
    bool Admits(TipConfig tip) => tip.PlayerLevel <= (Player.Exists ? Player.Instance.Level : 1) && WeightOf(tip) > 0;

    int WeightOf(TipConfig tip) => UIType switch
    {
        LoadingUIType.Battle => tip.BattleShowWeight,
        LoadingUIType.Drama => tip.DramaShowWeight,
        LoadingUIType.Raid => tip.RaidShow,
        LoadingUIType.Tower => tip.TowerShow,
        _ => tip.DailyEventShow,
    };

    void RenderTip()
    {
        var admitted = GameConfig.TipsMap.allValue.Where(Admits).ToList();
        // When each admitted tip has been told, the round starts again: with only A and B admitted
        // and both told, either may come next. An empty list passes this test too and also clears
        // the memory.
        if (admitted.TrueForAll(row => told.Contains(row.DescId))) told.Clear();
        var tip = GameUtils.randomByWeight(admitted.Where(row => !told.Contains(row.DescId)),
            row => UIType == LoadingUIType.Battle ? row.BattleShowWeight : row.DramaShowWeight);
        // With no tip to draw, what is on the screen stays as it is.
        if (tip == null) return;
        told.Add(tip.DescId);

        MonsterGo.SetActive(tip.DisplayMode == TipsDisplayMode.Monster);
        VerticalGo.SetActive(tip.DisplayMode == TipsDisplayMode.Vertical);
        NormalGo.SetActive(tip.DisplayMode == TipsDisplayMode.Default);
        string picture = string.Format(ImagePathFormat, tip.DescId);
        if (MonsterGo.ActiveSelf) ShowMonster(tip.MonsterId);
        else if (VerticalGo.ActiveSelf) ShowPicture(VerticalImage, picture);
        else if (NormalGo.ActiveSelf) ShowNormal(picture);

        // The three layouts get the same words, as only one is visible. A missing or empty text
        // leaves the previous words.
        if (VLoc.Exists("tips", tip.DescId) && VLoc.T("tips", tip.DescId) is { Length: > 0 } words)
            NormalTipTxt.text = VerticalTipTxt.text = MonsterTipTxt.text = LocText.WithLineBreaks(words);
    }

    void ShowMonster(string id)
    {
        // Tips change while the screen is up, so the last monster must go before the next is
        // added.
        SceneObjectHelper.ClearImmediateUI(MonsterHolder);
        SceneObjectHelper.CreateScaleToParentUI<ItemRender>("UI/Monster/MonsterSDItemRender3", MonsterHolder, true)
            ?.setData(MonsterModel.CreateLv1MonsterModel(id, "tip_" + id, MonsterOwnerType.Npc));
    }

    void ShowNormal(string picture)
    {
        // A tip without a picture of its own falls back to the default image.
        bool exists = Assets.Exists(picture);
        NormalImage.Node.SetActive(exists);
        DefaultNormalImage.Node.SetActive(!exists);
        if (exists) ShowPicture(NormalImage, picture);
    }
}
