/*
 * Opens a dialog on one ranked run, with its row, its team and the abilities listed for it. Show
 * does all the filling, and WithOwner turns each ability id into a pair of monster and ability.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The team behind a ranked run, and the abilities that it opened.</summary>
public class EndlessPlayerDetailDialog : BaseDialog, IHardwareBackButtonHandler
{
    public EndlessRankItemRender RankItem = null!;
    public EndlessTeamItemRender[] TeamList = null!;
    public BaseList AbilityList = null!;
    public SceneObject EmptyNote = null!;

    public static EndlessPlayerDetailDialog Show(EndlessRankInfoInList run) =>
        PopupManager.Open<EndlessPlayerDetailDialog>("UI/Event/Routine/EndlessPlayerDetailDialog", dialog =>
        {
            dialog.RankItem.setData(run);
            // Places beyond the team's size get null, which makes the cell hide its icon.
            foreach (var (place, cell) in dialog.TeamList.Index()) cell.setData(run.Team?.ElementAtOrDefault(place));

            var abilities = (run.TeamAbilities ?? []).SelectMany(WithOwner).ToList();
            dialog.EmptyNote.SetActive(abilities.Count == 0);
            dialog.AbilityList.SetListData(abilities);
        });

    public void OnHardwareBackButtonPressed() => Dismiss();

    // An ability's id is its monster's with two more digits.
    static IEnumerable<PairStruct<MonsterModel, AbilityModel>> WithOwner(string abilityId)
    {
        // The id "1234501" belongs to monster "12345". Ids that are too short or whose monster is
        // unknown are skipped, so the list can be shorter than the run's.
        if (abilityId.Length <= 2 || !GameConfig.HasMonsterID(abilityId[..^2])) yield break;
        var monster = MonsterModel.CreateLv1MonsterModel(abilityId[..^2], "endless", MonsterOwnerType.Npc);
        if (AbilityModel.Create(abilityId) is { } open) yield return new(monster, open);
    }
}
