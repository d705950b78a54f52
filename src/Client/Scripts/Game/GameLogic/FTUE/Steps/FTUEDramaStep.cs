/*
 * Plays a drama and then acts on the step's FtueAction: it offers starters, asks for a name,
 * fetches team members or just reports the step. Excute waits for the dramas to load, keeps the
 * first one in beginDrama and has it call Act at its end. Except before the choice of a starter,
 * that drama stays on screen, and the branch that follows removes it with DelayDestroy.
 */
namespace Pembra;

/// <summary>A drama that ends in a choice or a gift: the first monster, a name, the rest of the team.</summary>
public class FTUEDramaStep : FTUEStep
{
    const float FromBlack = 2;

    DramaScreen beginDrama = null!;
    string begin = "", end = "";

    public override void Excute()
    {
        begin = m_data.Dramas[0];
        // The second drama is optional here; only AskName plays it, after the name is entered.
        end = m_data.Dramas.ElementAtOrDefault(1) ?? "";
        HideMenu();
        WhenDramasAreReady(() =>
        {
            bool isSelection = m_data.FtueAction == FtueAction.SelectCard;
            if (isSelection) BlackOutUI.Create().SetFadeOut(FromBlack, null);
            beginDrama = PlayDrama(begin, Act, stays: !isSelection);
            // The drama is the holder of the textures that Expect readies, so it has to exist
            // first.
            if (isSelection) MonsterSelectManager.Expect(beginDrama);
        });
    }

    void Act()
    {
        switch (m_data.FtueAction)
        {
            case FtueAction.SelectCard: FetchStarters(); break;
            case FtueAction.EnterNickName: AskName(); break;
            case FtueAction.GetTeamMember: GetTeamMembers(); break;
            default: UploadStepToServer(beginDrama.DelayDestroy); break;
        }
    }

    void FetchStarters()
    {
        var missing = AssetBundleHelper.GetMonsterNeedDownloadList([.. m_data.ActionParam.Split(';')]);
        if (missing.Count == 0)
        {
            OfferStarters();
            return;
        }
        // Held while the download runs and released on success and failure alike. A failure leads
        // through Apologize back to FetchStarters, which works out anew what is missing.
        var busy = TouchHold.Busy(Game.Instance.Node);
        AssetBundleDownloadManager.Create(missing, success =>
        {
            busy.Release();
            if (success) OfferStarters();
            else FTUECalls.Apologize(FetchStarters);
        }, null, needDownloadDependencies: false);
    }

    void OfferStarters()
    {
        var layer = SceneManager.Instance.sceneLayer;
        SceneObjectHelper.ClearUI(layer);
        NotificationCenter.RaiseShowMainBG(false);
        SceneObjectHelper.CreateUI<InitMonsterSelectView>("UI/FTUE/InitMonsterSelectView", layer)!.SetMonster(m_data.ActionParam, () =>
        {
            SceneObjectHelper.ClearUI(layer);
            NotificationCenter.RaiseShowMainBG(true);
            OnComplete();
        });
        // The models keep the order of ActionParam, because cards and models are both matched to
        // slots by position: with "4;9;2", 4 stands in front, 9 on the left and 2 on the right.
        var initMonsters = m_data.ActionParam.Split(';')
            .Select(kind => MonsterDetails3DModel.CreateModel(MonsterModelLoader.Load(EntityPool.GetMonsterTemplateKey(kind)), null)!);
        MonsterSelectManager.Create(m_data.ActionParam, [.. initMonsters]);
    }

    void AskName() => PopupManager.Open<EnterNickNameDialog>("UI/FTUE/EnterNickNameDialog", dialog =>
    {
        // The dialog closes first, then the kept drama gives way to the closing one, whose end
        // completes the step.
        dialog.SetCallBack(() =>
        {
            PopupManager.RemoveDialog(dialog);
            beginDrama.DelayDestroy();
            PlayDrama(end, OnComplete);
        });
    });

    void GetTeamMembers() => FTUECalls.GetTeamMembers(() =>
    {
        beginDrama.DelayDestroy();
        OnComplete();
    });
}
