namespace Pembra;

/// <summary>A drama, and then a guide over the screen that it spoke of.</summary>
public class FTUEDramaGuideStep : FTUEStep
{
    public override void Excute()
    {
        HideMenu();
        WhenDramasAreReady(() => PlayDrama(m_data.DramaId, Guide));
    }

    void Guide()
    {
        ShowMenu();
        switch (m_data.FtueAction)
        {
            case FtueAction.GachaFreeOne or FtueAction.GachaRareOne:
                Manager.ShowGuide(m_data, OnComplete);
                Game.ShowGacha();
                break;
            case FtueAction.Enhance:
                Manager.ShowGuide(m_data, null); // leaving the merge's result completes the step
                Game.ShowMonster();
                break;
            default:
                Manager.ShowGuide(m_data, () => UploadStepToServer());
                break;
        }
    }
}
