/*
 * Turns the bag into the list the grid shows. showMonsters sorts the monsters into groups, and
 * SortAndShow orders each group by itself, joins them, filters the result and hands it to the
 * grid. Draw then dresses a single cell. The groups stay in fields, so SortAndShow can run again
 * without grouping anew.
 */
namespace Pembra;

// From the bag to the grid: who is listed, in which group and order, and what each card wears.
public partial class MonstersSelectView
{
    void showMonsters(Predicate<MonsterModel> predicate)
    {
        var model = viewModel;
        var locked = GetLockedMonsters();
        List<MonsterModel> source = model.UseMonstersCollectionSource ? [.. Bag.AllConfigMonsters.Values] : Bag.MonstersList;
        // Team members and chosen monsters leave the source here because they are put back as
        // groups of their own at the front.
        if (model.ShowTeamMembersFirst) source.RemoveAll(monster => model.BattleTeamMonsters.Contains(monster.Id) || IsSelected(monster));
        if (model.IncludeMagas) source.AddRange(Bag.MagatamasList);

        List<MonsterModel> sameKind = [], fullRank = [];
        sourceNeedSort = [];
        foreach (var monster in source)
        {
            if (!predicate(monster) || model.ExcludeMonsters.Contains(monster.Id)) continue;
            // Locked monsters are passed over here, since they return as the last group.
            if (model.ShowLockedCardLast && locked.Contains(monster.Id)) continue;

            // The order of the tests matters: a card at full rank goes to the end even if it is of
            // the kind to be shown first. Magas never count as full rank here.
            if (model.ShowFullRankCardLast && !monster.IsMaga() && monster.IsCardReachFullRank(fullExceed: true)) fullRank.Add(monster);
            else if (monster.DescId == model.ShowSameDescIdFirst) sameKind.Add(monster);
            else sourceNeedSort.Add(monster);
        }

        // A monster stands in the first group that claims it.
        HashSet<string> placed = [];
        // Add returns false for an id already placed. A chosen team leader therefore stands among
        // the chosen and is missing from the leaders and the team, so the order of the calls to
        // Group decides who gets whom.
        List<MonsterModel> Group(IEnumerable<MonsterModel> members) =>
            [.. members.Where(monster => predicate(monster) && placed.Add(monster.Id))];

        sourceNoSortBefore.Clear();
        if (model.ShowTeamMembersFirst)
        {
            sourceNoSortBefore.Add(Group(selectedMonsters.Values));
            sourceNoSortBefore.Add(Group(Cached(model.BattleTeamMonsters.Where(model.BattleTeamLeaders.Contains))));
            sourceNoSortBefore.Add(Group(Cached(model.BattleTeamMonsters)));
        }
        sourceNoSortBefore.Add(sameKind);
        sourceNoSortAfter.Clear();
        sourceNoSortAfter.Add(fullRank);
        // A locked team member that already stands at the front isn't repeated here.
        if (model.ShowLockedCardLast) sourceNoSortAfter.Add(Group(Cached(locked.Except(model.ExcludeMonsters))));
        SortAndShow();
    }

    void SortAndShow()
    {
        List<List<MonsterModel>> groups = [.. sourceNoSortBefore, sourceNeedSort, .. sourceNoSortAfter];
        // Sorting group by group keeps a strong card of a later group from passing a weak one of
        // an earlier group.
        monsterTileListSource = selector!.DoFilter([.. groups.SelectMany(selector.DoSort)]);
        MarkDisabled();
        if (viewModel.UseMonstersCollectionSource) ShowCollectedShare(monsterTileListSource);
        EmptyNote.SetActive(monsterTileListSource.Count == 0);

        // The position is read before the new data goes in and is then limited to the new height:
        // 900 in a list now 600 high becomes 600. Before the grid has a table view it counts as 0.
        float scrolled = MonsterList.tableView?.ContentPosition.Y ?? 0;
        MonsterList.SetListData(monsterTileListSource);
        if (scrolled > 0) MonsterList.ScrollToEnd(new(0, Math.Clamp(MonsterList.tableView!.m_Content!.SizeDelta.Y, 0, scrolled)));
    }

    void MarkDisabled()
    {
        // Once all places are taken, unchosen monsters are disabled while chosen ones stay
        // enabled, so they can be given back. This doesn't apply if choosing another replaces the
        // choice. Barred monsters are disabled either way.
        bool noRoom = viewModel.SelectCount > 0 && IsFull && !viewModel.SelectAnotherToDeselect;
        foreach (var monster in monsterTileListSource) GetPayload(monster).Disabled = IsBarred(monster) || noRoom && !IsSelected(monster);
    }

    void Draw(MonstersSelectItemRender cell)
    {
        var monster = cell.Model!;
        // The check for an empty id keeps a monster without one from passing as captain when no
        // captain is set.
        bool isCaptain = !string.IsNullOrEmpty(monster.Id) && monster.Id == Player.Instance.CaptainMonsterId;
        bool inMain = viewModel.BattleMainTeamMonsters.Contains(monster.Id), inSub = viewModel.BattleSubTeamMonsters.Contains(monster.Id);
        cell.CheckMonster(IsSelected(monster));
        cell.SetState(viewModel.RenderType);
        // At most one of these four marks shows, in the order captain, main team, sub team, slot.
        // A captain in the main team wears only the first. Each is also switched off explicitly,
        // because a cell may have shown another monster before.
        cell.ShowMark(MonsterItemRenderAction.ShowTeamAssistant, isCaptain);
        cell.ShowMark(MonsterItemRenderAction.ShowTeamMember, inMain && !isCaptain);
        cell.ShowMark(MonsterItemRenderAction.ShowTeamSubMember, inSub && !inMain && !isCaptain);
        cell.ShowMark(MonsterItemRenderAction.ShowSlotMember, monster.IsEquiped && !inMain && !inSub && !isCaptain);
        cell.ShowMark(MonsterItemRenderAction.ShowNewIcon, false);
        if (FTUEManager.IsInGuide) OfferToGuides(cell, monster);
    }

    void OfferToGuides(MonstersSelectItemRender cell, MonsterModel monster)
    {
        var teams = Player.Instance.Team;
        if (!teams.IsTeamMember(monster.Id))
        {
            Offer(GuideConst.M_MONSTER_VIEW, GuideConst.T_MONSTER_SELECT, ready: true);
            Offer(GuideConst.M_MONSTER_VIEW_SECOND, GuideConst.T_MONSTER_SELECT, ready: true);
        }
        if (teams.IsTeamLeader(0, monster.Id, TeamType.pve))
            Offer(GuideConst.M_ENHANCE_MONSTER_VIEW, GuideConst.T_MONSTER_VIEW_SELECT, ready: true);
        // The maga is offered without declaring the module ready; that is left to other code.
        if (viewModel.RenderType == MonsterViewRenderType.MERGE_SELECT_MATERIALS && monster.IsMaga())
            Offer(GuideConst.M_ENHANCE_MATERIAL_VIEW, GuideConst.T_MATERIAL_VIEW_SELECT, ready: false);

        void Offer(string moduleKey, string touchKey, bool ready)
        {
            if (FTUEManager.GetGuideModule(moduleKey) is not { } module) return;
            module.AddGuide(touchKey, cell.Node);
            // Readiness is only ever added, so an offer with false can't take back what an earlier
            // cell has set.
            module.IsModuleReady |= ready;
        }
    }
}
