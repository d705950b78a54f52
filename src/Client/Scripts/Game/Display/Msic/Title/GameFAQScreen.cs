/*
 * Builds one numbered text from the faq package, whose keys must run 1, 2, 3 without gaps because
 * only their count is read.
 */
namespace Pembra;

/// <summary>Questions that players ask, numbered.</summary>
public class GameFAQScreen : SceneScreen
{
    public Text FaqTxt = null!;

    public override void Init()
    {
        IsContentScreen = true;
        ShowBackBtn(true);
        ShowTitleBar(true);
        SetTitle(LocManager.DialogString("faq_title"));
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        // An empty package still asks for entry 1.
        var numbers = Enumerable.Range(1, Math.Max(1, VLoc.KeysOfPackage("faq").Count));
        FaqTxt.text = string.Join('\n', numbers.Select(i => $"{i}.{VLoc.T("faq", $"{i}").Replace("<br/>", "\n")}"));
    }
}
