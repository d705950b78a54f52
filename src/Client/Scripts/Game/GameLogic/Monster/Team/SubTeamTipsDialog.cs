namespace Pembra;

/// <summary>Explains what the backs of a team are for.</summary>
public class SubTeamTipsDialog : BaseDialog, IHardwareBackButtonHandler
{
    public SceneObject ActiveRect = null!, NoticeRect = null!, BGRect = null!;
    public Text ActiveDescLabel = null!, NoticeDescLabel = null!;

    /// <summary>Only the notice is shown: it moves up to the top, and the window closes around it.</summary>
    public void SetData()
    {
        float margin = BGRect.Height - ActiveRect.Height - NoticeRect.Height;
        ActiveRect.Height = ActiveDescLabel.PreferredHeight - ActiveDescLabel.Node.AnchoredY;
        NoticeRect.Height = NoticeDescLabel.PreferredHeight - NoticeDescLabel.Node.AnchoredY;
        ActiveRect.SetActive(false);
        NoticeRect.AnchoredY = ActiveRect.AnchoredY;
        BGRect.Height = NoticeRect.Height + margin;
    }

    public void OnHardwareBackButtonPressed() => CloseDialog();
}
