/*
 * Builds a reward popup from three parallel lists, in which one index means one reward. Open
 * blanks both texts, fills a card group for as many rewards as the lists and the groups allow,
 * lets Fan lay it out and hides the groups left over. Title, message and OnClicked can be set on
 * the dialog it returns.
 */
namespace Pembra;

/// <summary>Up to four rewards, fanned out like cards.</summary>
public class GenericRewardDialog : BaseDialog
{
    static readonly Vector2[] positions_group4 = [new(-244, -8.5f), new(-84, -13), new(76.8f, -16), new(231.4f, -8.5f)];

    public SceneObject[] rewardGroups = null!;
    public Image[] spriteTypes = null!;
    public Text titleText = null!, messageText = null!;
    public Text[] nameLabels = null!, amountLabels = null!;
    public Button okBtn = null!;

    /// <summary>Without it the button closes the dialog.</summary>
    public Action? OnClicked { get; set; }

    public static GenericRewardDialog Open(Sprite?[] sprites, string[] names, int[] rewards) =>
        PopupManager.Open<GenericRewardDialog>("UI/Dialogs/GenericRewardsDialog", dialog =>
        {
            dialog.titleText.text = dialog.messageText.text = "";
            // The shortest one wins: three sprites and three names with two amounts show two
            // cards.
            int count = new[] { sprites.Length, names.Length, rewards.Length, dialog.rewardGroups.Length }.Min();
            for (int i = 0; i < count; i++)
            {
                dialog.nameLabels[i].text = names[i];
                dialog.amountLabels[i].text = $"{rewards[i]}";
                dialog.spriteTypes[i].Sprite = sprites[i];
                Fan(dialog.rewardGroups[i], i, count);
            }
            foreach (var unused in dialog.rewardGroups[count..]) unused.SetActive(false);
        });

    /// <summary>
    /// A set OnClicked replaces the closing, so it has to close the dialog itself if that is
    /// wanted.
    /// </summary>
    public void OnOK()
    {
        if (OnClicked is null) CloseDialog();
        else OnClicked();
    }

    /// <summary>
    /// The total decides the layout: of two cards the first lies at x -120 turned by -3, the second
    /// at 120 turned by 3. A count outside two to four keeps the group's own place.
    /// </summary>
    static void Fan(SceneObject group, int i, int count) => (group.AnchoredPosition, group.Turn, group.Scale) = count switch
    {
        2 => (new Vector2(240 * i - 120, -20), 6 * i - 3, 1),
        3 => (new Vector2(210 * i - 210, -20), 3 * i - 3, i == 1 ? 1 : 0.95f),
        4 => (positions_group4[i], 2 * i - 4, 0.8f),
        _ => (group.AnchoredPosition, group.Turn, group.Scale),
    };
}
