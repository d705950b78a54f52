/*
 * Runs the dialog at a chapter's end: the word is spelt, the message fades in, and then the button
 * appears and closing is allowed. OpenDialog passes the flags, and the caller sets a finished
 * chapter id on the view it gets back. Confirm may pass by the duel unlock before Close, which
 * removes the dialog, starts music again after Created cleared it, and may ask for a rating.
 */
namespace Pembra;

/// <summary>Celebrates the end of a chapter, and stays until its word is spelt out.</summary>
public class ChapterFinishedView : BaseDialog
{
    const float OkDelay = 0.3f;

    public Image[] CharImg = [];
    public Text MessageTxt = null!;
    public Button OkBtn = null!, ScreenOkBtn = null!;

    bool canCloseDialog, canShowAppRate = true, isTower;
    string? finishedChapterId, finishedTowerChapterId;

    public string? FinishedChapterId
    {
        set
        {
            finishedChapterId = value;
            // Only the final chapter changes the message; for the others the text stays as the
            // dialog has it.
            if (value == MainSectionConfig.FinalChapterId) Say(VLoc.T2("dialog", "new_chapter_will_coming_late_label", "id", value));
        }
    }

    public string? TowerFinishedChapterId
    {
        set
        {
            finishedTowerChapterId = value;
            if (finishedTowerChapterId == MainEpisodeConfig.TowerFinalChapterId)
                Say(LocManager.DialogString("tower_all_chapter_finish_message"));
        }
    }

    public static ChapterFinishedView OpenDialog(bool canShowAppRate, bool isTower) =>
        PopupManager.Open<ChapterFinishedView>("UI/Drama/ChapterFinishedView",
            view =>
            {
                view.canShowAppRate = canShowAppRate;
                view.isTower = isTower;
            });

    protected override void Created()
    {
        base.Created();
        CharImg = CharImg.Prepare("chapter_finished_word");
        OkBtn.Click += Confirm;
        ScreenOkBtn.Click += Confirm;
        OkBtn.Node.SetActive(false);
        MessageTxt.Alpha = 0;
        MusicManager.ClearMusic();
    }

    protected override void Started()
    {
        base.Started();
        // The message starts to fade in at letter count times LetterTime, so ten letters put it at
        // ten LetterTimes. The button waits another 0.3 seconds after the whole sequence.
        CharImg.Spell(this).Insert(CharImg.Length * BouncingLetters.LetterTime, MessageTxt.TweenAlpha(1, 0.5f)).OnComplete(() =>
        {
            CallAfter(OkDelay, () =>
            {
                OkBtn.Node.SetActive(true);
                canCloseDialog = true;
            });
        });
    }

    void Say(string message) => MessageTxt.text = LocText.WithLineBreaks(message);

    void Confirm()
    {
        // ScreenOkBtn is not hidden in Created as OkBtn is, so early taps do reach this point and
        // are dropped.
        if (!canCloseDialog) return;
        // Needs a story chapter whose id is a number of at least UnlockChapter. An unset id or one
        // that isn't a number fails to parse and leads straight to Close; otherwise Close is
        // handed on as the callback.
        bool opensDuels = !isTower && int.TryParse(finishedChapterId, out int chapter) && chapter >= PVPManager.UnlockChapter;
        if (opensDuels) PVPManager.CheckUnlockPvP(Close);
        else Close();
    }

    void Close()
    {
        PopupManager.RemoveDialog(this);
        if (isTower) EventManager.PlayEventMusic(force: true);
        else MusicManager.ForcePlayMusic(MusicManager.BGM_Home);
        if (canShowAppRate) Game.DoRateGameAction();
    }
}
