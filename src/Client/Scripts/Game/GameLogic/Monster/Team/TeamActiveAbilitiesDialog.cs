/*
 * Fills a dialog with the abilities that a team and its backs open together, and shows an empty
 * notice in their place when there are none.
 */
namespace Pembra;

/// <summary>Lists the abilities that work in a team as it stands.</summary>
public class TeamActiveAbilitiesDialog : BaseDialog, IHardwareBackButtonHandler
{
    public SceneObject EmptyGo = null!;
    public BaseList AbilitiesList = null!;

    public void setData(List<MonsterModel> team, List<MonsterModel> subTeam)
    {
        var abilities = AbilityActionHelper.GetTeamAllOpenAbilityBySub(team, subTeam);
        EmptyGo.SetActive(abilities.Count == 0);
        // The window stops growing at three entries, so 3 and 30 abilities both get 510.
        Node.Height = abilities.Count switch { <= 1 => 250, 2 => 350, _ => 510 };
        AbilitiesList.SetListData(abilities);
    }

    public void OnHardwareBackButtonPressed() => CloseDialog();
}
