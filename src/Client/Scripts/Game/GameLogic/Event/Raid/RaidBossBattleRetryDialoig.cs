/*
 * Fills a question with the last battle's damage, the energy involved and the boss's remaining
 * health, and leaves the answer to QuestionDialog through Confirm and CancelDialog.
 */
namespace Pembra;

/// <param name="FirstTime">It follows the battle itself, not a retry.</param>
public record RaidBossBattleRetryDataModel(
    int BossLv, string BossName, int BossDamage, int OldEnergy, int NewEnergy, int BossOriginHP, int BossRestHP, bool FirstTime);

/// <summary>Offers to deal the last battle's damage once more, for energy and without a fight.</summary>
public class RaidBossBattleRetryDialoig : QuestionDialog
{
    public Button OkBtn = null!, CancelBtn = null!;
    public LocText TitleTxt = null!, Message1Txt = null!, Message2Txt = null!;
    public Text HPTxt = null!;
    public ProgressPercentBar HpBar = null!;

    public void Setup(RaidBossBattleRetryDataModel model)
    {
        // FirstTime changes the title alone; the messages are the same after a battle and after a
        // retry.
        TitleTxt.SetLocale(model.FirstTime ? "raid_retry_confirm_title" : "raid_retry_success_title");
        Message1Txt.SetLocale("raid_retry_confirm_message1",
            "level", model.BossLv, "boss", model.BossName, "damage", Numbers.Amount(model.BossDamage), "energy", model.OldEnergy);
        Message2Txt.SetLocale("raid_retry_confirm_message2", "boss", model.BossName, "energy", model.NewEnergy);
        HPTxt.text = Numbers.Amount(model.BossRestHP);
        // An original health of 0 would make the division meaningless, so the bar is empty then;
        // 250 of 1000 gives 0.25.
        HpBar.Set(model.BossOriginHP > 0 ? (float)model.BossRestHP / model.BossOriginHP : 0);
        OkBtn.Click += Confirm;
        CancelBtn.Click += CancelDialog;
    }

    /// <summary>
    /// Deliberately empty: the back button does nothing here, and the player has to choose one of
    /// the two buttons.
    /// </summary>
    public override void OnHardwareBackButtonPressed() { }
}
