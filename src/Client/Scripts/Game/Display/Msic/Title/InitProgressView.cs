/*
 * Leads start-up through two phases. In the first only an empty progress line shows; when
 * InitPhase1Finished fires, the line gives way to the start button and the terms toggle, and the
 * button works only while the toggle is on. Starting brings the progress line back, now with text,
 * and calls StartCallback.
 */
namespace Pembra;

public enum InitProgressPhase { Phase1, Phase2 }

/// <summary>A plain start-up view that goes on only once the terms of service are accepted.</summary>
public class InitProgressView : Component
{
    public Text progressField = null!, agreementToggleTxt = null!;
    public Button startBtn = null!, agreementBtn = null!;
    public Button? clearBtn;
    public Toggle agreementToggle = null!;

    public InitProgressPhase InitPhase { get; private set; }
    public Action? StartCallback { get; set; }

    protected override void Started()
    {
        NotificationCenter.InitProgress += ShowProgress;
        NotificationCenter.InitPhase1Finished += Phase1Finished;
        // The handler below covers later changes; this line covers the toggle's initial state.
        startBtn.Interactable = agreementToggle.IsOn;
        agreementToggle.Changed += on => startBtn.Interactable = on;
        agreementBtn.Click += () => GameServiceAgreementView.Show();
        startBtn.Click += StartGameHandler;
        AskForConsent(false);
    }

    protected override void Destroyed()
    {
        // Otherwise the events would keep calling a destroyed view.
        NotificationCenter.InitProgress -= ShowProgress;
        NotificationCenter.InitPhase1Finished -= Phase1Finished;
    }

    /// <summary>
    /// Reports in Phase1 blank the line instead.
    /// </summary>
    void ShowProgress(float percent, string? tips) => progressField.text = InitPhase == InitProgressPhase.Phase2 ? $"{tips} {percent}%" : "";

    void Phase1Finished()
    {
        InitPhase = InitProgressPhase.Phase2;
        agreementToggleTxt.text = LocManager.DialogString("agreement_term_label");
        AskForConsent(true);
    }

    void StartGameHandler()
    {
        AskForConsent(false);
        StartCallback?.Invoke();
    }

    void AskForConsent(bool asking)
    {
        progressField.Node.SetActive(!asking);
        startBtn.Node.SetActive(asking);
        agreementToggle.Node.SetActive(asking);
    }
}
