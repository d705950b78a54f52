/*
 * Connects taps and long presses on the cards with the selection of the tab that shows. Target and
 * Materials map currentIndex to the right fields, so picking, inspecting and automatic filling
 * share their code. Changes made here end in OnRefresh, while a picker screen writes its choice
 * back through a callback. During a ceremony UnlessSkipping turns either kind of press into a call
 * to skipAnimate.
 */
namespace Pembra;

// Taps and long presses on the cards of the tab that shows.
public partial class MonsterMergeScreen
{
    MonsterModel? Target
    {
        get =>
            currentIndex switch { EnhanceTab => selectTargetMonster, MagaTab => selectMagaTargetMonster, _ => selectUnmergeTargetMonster };
        set
        {
            if (currentIndex == EnhanceTab) selectTargetMonster = value;
            else if (currentIndex == MagaTab) selectMagaTargetMonster = value;
            else selectUnmergeTargetMonster = value;
        }
    }

    /// <summary>
    /// Every tab but maga uses the merge materials, unmerge included.
    /// </summary>
    Dictionary<string, MonsterModel> Materials
    {
        get => currentIndex == MagaTab ? selectedMagaMaterials : selectedMonsterMaterials;
        set
        {
            if (currentIndex == MagaTab) selectedMagaMaterials = value;
            else selectedMonsterMaterials = value;
        }
    }

    public void ShowHistory() => MonsterMergeHistoryDialog.Show(MonsterCache.Instance.MergeHistories).MonsterSelectedAction = monster =>
    {
        selectTargetMonster = monster;
        OnRefresh();
    };

    void WireCells()
    {
        foreach (var area in Areas)
        {
            area.TargetCell.onPress += _ => UnlessSkipping(PickTarget);
            area.TargetCell.onLongPress += _ => UnlessSkipping(InspectTarget);
            foreach (var cell in area.Materials)
            {
                // The model is read at the tap, not when wired, because setData changes it.
                cell.Touch.onPress += _ => UnlessSkipping(() => PickMaterials(cell.Model));
                cell.Touch.onLongPress += _ => UnlessSkipping(() => InspectMaterial(cell.Model));
            }
        }
    }

    void UnlessSkipping(Action action)
    {
        if (animationStarted) skipAnimate();
        else action();
    }

    void PickTarget()
    {
        MusicManager.PlayUISound("SE_UI_Button_Click");
        // The order must follow the tab indexes, as currentIndex picks from it.
        TargetSelectScreenType[] types = [TargetSelectScreenType.Merge, TargetSelectScreenType.Maga, TargetSelectScreenType.Unmerge];
        var picker = PushScreen(MonsterSceneType.Target_Select_SCREEN, types[currentIndex]) as TargetSelectScreen;
        // Runs when a monster is chosen and writes to the tab that is current then.
        picker?.TargetSelectedAction = monster => Target = monster;
    }

    /// <summary>A filled place gives its material back; an empty one opens the picker.</summary>
    void PickMaterials(MonsterModel? tapped)
    {
        // Places don't react to a tap until a target is chosen.
        if (Target is not { } target) return;

        MusicManager.PlayUISound(tapped == null ? "SE_UI_Button_Click" : "SE_UI_Button_Back");
        if (tapped != null)
        {
            Materials.Remove(tapped.Id);
            OnRefresh();
        }
        else if (PushScreen(MonsterSceneType.Materials_Select_SCREEN, currentIndex == MagaTab) is MaterialsSelectScreen picker)
        {
            picker.SelectedTarget = target;
            picker.SelectedMaterials = Materials;
            picker.MaterialsSelectedAction = chosen => Materials = chosen;
        }
    }

    void InspectTarget() => Inspect(Target, modified =>
    {
        if (modified) Target = null;
        OnRefresh();
    });

    void InspectMaterial(MonsterModel? material) => Inspect(material, modified =>
    {
        // A material found locked when its details close is dropped too. It can't be null here, as
        // Inspect returns early without a monster.
        if (modified || material!.IsLock) Materials.Remove(material!.Id);
        OnRefresh();
    });

    void Inspect(MonsterModel? monster, Action<bool> closed)
    {
        if (monster == null || MonsterDetailsView.ShowDetails(monster, isCollect: false, isInitSelect: false) is not { } details) return;

        details.CloseDelegate = () =>
        {
            // If this screen is gone or another is current when the details close, the selection
            // stays as it is.
            if (this.IsAlive() && Scene.CurrentScreen == this) closed(details.MonsterModified);
        };
    }

    void Take(AutoMaterials.Choice? choice)
    {
        // A null choice and an empty list alike leave the selection untouched.
        if (choice is not { Materials.Count: > 0 })
        {
            CurrentArea.ButtonTxt.Node.ShakePosition(0.25f, new(8, 0, 0));     // nothing fits
            return;
        }

        Target = choice.Target;
        Materials = ById(choice.Materials);
        OnRefresh();
    }

    void onAutoExceedBreak()
    {
        Take(AutoMaterials.ExceedBreak(
            MonsterCache.Instance.MonstersList, Player.Instance.Team.GetTeamSet(), MonsterCache.Instance.GetLockedMonsters(),
            Player.Instance.CaptainMonsterId));
        // onMerge comes here without a target, so one that is still null means that nothing was
        // found.
        if (Target == null) EnhanceArea.Prompt("merge_no_twins_label");
    }

    void onAutoMagaFill(MonsterModel target)
    {
        var magas = MonsterCache.Instance.MagatamasList;
        Take(new(target, AutoMaterials.MagaFill(target, magas, Runtime.TurnOnMergeAutoMagaFilter)));
        // onMerge comes here without materials, so any present now were just filled in.
        if (Materials.Count > 0) return;

        // Tells maga of the target's attribute that were passed over from having none at all.
        bool hasAny = magas.Exists(maga => maga.Attribute == target.Attribute);
        EnhanceArea.Prompt(hasAny ? "merge_maga_wasted_label" : "merge_no_maga_label");
    }

    void onAutoMagaSelect()
    {
        // The target may be null here, since onMergeMaga also calls this when none is chosen; Take
        // then sets both target and materials from the choice.
        Take(AutoMaterials.MagaSelect(selectMagaTargetMonster, MonsterCache.Instance.MagatamasList));
        if (Materials.Count == 0) MagaArea.Prompt("merge_no_maga_set_label");
    }
}
