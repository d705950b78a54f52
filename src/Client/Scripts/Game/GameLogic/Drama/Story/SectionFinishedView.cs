/*
 * Plays the banner for a finished section: it unrolls, its decorations shake while the word is
 * spelt, and then the close hint appears. Created clears the music, and CloseDialog starts the
 * home theme again. canCloseDialog opens the way to closing once the word is out, and
 * dialogClosing lets that happen only once.
 */
namespace Pembra;

/// <summary>A banner that unrolls at the end of a section, and stays until its word is spelt out.</summary>
public class SectionFinishedView : BaseDialog
{
    const float UnrollTime = 0.2f;

    public Text SectionTitleTxt = null!;
    public Image[] CharImg = [];
    public Mask ViewMask = null!;
    public SceneObject TopDecorate = null!, BottomDecorate = null!, LeftDecorate = null!, RightDecorate = null!;
    public SceneObject CloseHint = null!;

    bool canCloseDialog, dialogClosing;
    Tween? topShakeSeq, bottomShakeSeq;

    SceneObject viewRectT => Node;

    public static SectionFinishedView OpenDialog(string title) =>
        PopupManager.Open<SectionFinishedView>("UI/Drama/SectionFinishedView", view => view.setData(title));

    protected override void Created()
    {
        base.Created();
        CharImg = CharImg.Prepare("section_finished_word");
        MusicManager.ClearMusic();
    }

    protected override void Started()
    {
        base.Started();
        // The full width is read as the target before From(0) makes the tween start at nothing.
        viewRectT.TweenWidth(viewRectT.Width, UnrollTime).From(0).OnComplete(Celebrate);
    }

    public void setData(string title) => SectionTitleTxt.text = title;

    public override void CloseDialog(bool immediately = false)
    {
        // Holds even when immediately is true, so a call made before the word is spelt out has no
        // effect.
        if (!canCloseDialog || dialogClosing) return;
        dialogClosing = true;
        base.CloseDialog(immediately);
        MusicManager.ForcePlayMusic(MusicManager.BGM_Home);
    }

    static Tween Shake(SceneObject decoration) =>
        decoration.ShakePosition(0.3f, new(5, 5, 0), swings: 20, randomness: 0).Looped(kind: LoopKind.Yoyo);

    void Celebrate()
    {
        // The mask is needed only for the unrolling; left on, it could cut off the decorations as
        // they shake.
        ViewMask.IsEnabled = false;
        topShakeSeq = Shake(TopDecorate);
        bottomShakeSeq = Shake(BottomDecorate);
        CharImg.Spell(this).OnComplete(() =>
        {
            canCloseDialog = true;
            // The shakes are looped, so they are stopped by hand once the word is out.
            topShakeSeq.Kill();
            bottomShakeSeq.Kill();
            CloseHint.SetActive(true);
        });
    }
}
