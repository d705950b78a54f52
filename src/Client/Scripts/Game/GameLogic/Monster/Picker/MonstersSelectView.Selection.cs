/*
 * Keeps the player's choice as a dictionary by id and a list of the same ids in the order of
 * choosing, and changes both together. A tap goes through Accepts, then the screen's gate in
 * RaiseSelectAction, then Toggle, which checks the rules again, changes the selection and redraws
 * it through ShowSelection. The default drag feeds cards one by one into the same tap path, while
 * PresetSelectMonsters and Reset go round the rules.
 */
namespace Pembra;

// What taps, drags and long presses do.
public partial class MonstersSelectView
{
    /// <summary>
    /// With SelectCount 0 even an empty selection is full, so Accepts refuses a first monster.
    /// </summary>
    bool IsFull => selectedMonsters.Count >= viewModel.SelectCount;

    public Dictionary<string, MonsterModel> GetSelectResult() => selectedMonsters;

    public List<string> GetSelectMonsterIds() => selectMonsterIds;

    /// <summary>Adds them to the selection without asking any rule; before or after <see cref="Setup"/>.</summary>
    public void PresetSelectMonsters(Dictionary<string, MonsterModel>? selection)
    {
        // TryAdd keeps an earlier entry, and the list grows only with the dictionary, so an id
        // that is already chosen isn't listed twice.
        foreach (var (id, monster) in selection ?? [])
            if (selectedMonsters.TryAdd(id, monster)) selectMonsterIds.Add(id);
        ShowSelection();
    }

    public void Reset()
    {
        selectedMonsters.Clear();
        selectMonsterIds.Clear();
        ShowSelection();
    }

    /// <summary>A tap on the cell. The screen's gate is asked only about a tap that would change the selection.</summary>
    public void SelectMonsterItem(ItemRender cell)
    {
        var card = Card(cell);
        if (card.Model is not { } monster) return;

        if (Accepts(monster)) viewModel.RaiseSelectAction(monster, () => Toggle(monster));
        viewModel.MonsterSelected?.Invoke(card);
    }

    bool IsSelected(MonsterModel monster) => monster.Id != null && selectedMonsters.ContainsKey(monster.Id);

    /// <summary>Refused, and shown so.</summary>
    bool IsBarred(MonsterModel monster) =>
        viewModel.LockedMonsters?.Contains(monster.Id) == true
        || viewModel.NotSelectTeamLeaders && viewModel.BattleTeamLeaders.Contains(monster.Id)
        || teamDescIds.Contains(monster.DescId) && !viewModel.BattleTeamMonsters.Contains(monster.Id);

    bool Accepts(MonsterModel monster)
    {
        // A chosen monster skips the checks below, so a preset one that is barred isn't held back
        // by that.
        if (IsSelected(monster)) return !viewModel.SelectAnotherToDeselect || viewModel.CanDeselectSelf;
        if (IsBarred(monster) || !viewModel.CanReplaceTeamMember && viewModel.BattleTeamMonsters.Contains(monster.Id)) return false;
        return !IsFull || viewModel.SelectAnotherToDeselect && selectMonsterIds.Count > 0;
    }

    void Toggle(MonsterModel monster)
    {
        if (!Accepts(monster)) return;  // the gate may have taken its time

        bool leaves = IsSelected(monster);
        if (leaves) Drop(monster.Id);
        else
        {
            // Accepts lets a full selection get here only for a swap: with SelectCount 1 and A
            // chosen, a tap on B drops A, adds B and, the selection being full again, runs
            // SelectFinishAction.
            if (IsFull) Drop(selectMonsterIds[0]);
            selectedMonsters[monster.Id] = monster;
            selectMonsterIds.Add(monster.Id);
        }

        ShowSelection();
        MonsterList.UsedItems().Select(Card).FirstOrDefault(cell => cell.Model == monster)?.Pop(from: leaves ? 0.92f : 1.14f, DealSeconds);
        if (leaves ? viewModel.SelectAnotherToDeselect : IsFull) viewModel.SelectFinishAction?.Invoke();
    }

    void Drop(string id)
    {
        if (selectedMonsters.Remove(id)) selectMonsterIds.Remove(id);
    }

    void ShowSelection()
    {
        MarkDisabled();
        foreach (var cell in MonsterList.UsedItems().Select(Card))
        {
            cell.CheckMonster(IsSelected(cell.Model!));
            cell.SetDisableState(GetPayload(cell.Model!).Disabled);
        }
    }

    void DragOver(MonstersSelectItemRender cell)
    {
        viewModel.MonsterDragOver?.Invoke(cell);
        if (viewModel.MonsterDragOver != null || !viewModel.UseDefaultDragToSelect || cell.Model is not { } monster) return;

        if (savedSelected == null)
        {
            savedSelected = [.. selectMonsterIds];
            willDoRemove = savedSelected.Contains(monster.Id);
        }
        // Compares with the state before the drag: one begun on an unchosen card passes over those
        // that were chosen then. savedId stops repeated reports of the same card from toggling it
        // back.
        if (monster.Id == savedId || savedSelected.Contains(monster.Id) != willDoRemove) return;

        savedId = monster.Id;
        SelectMonsterItem(cell);
    }

    void LongPress(MonstersSelectItemRender cell)
    {
        if (viewModel.MonsterLongPressed != null) viewModel.MonsterLongPressed(cell);
        else if (viewModel.ShowDetailsLongPressed) MonsterDetailsView.ShowDetails(cell.Model!, viewModel.ShowCollectionTypeDetail, false);
    }
}
