/*
 * Runs the side-story tab: it works out which stories are open, lists one row per monster and pays
 * out the story just finished. renderSubSections fills the list; once that is built,
 * subSectionListInited lets it enter and, if a reward is pending, continues with afterTweenEffect,
 * PayOut and TurnIntoNext. Those steps share pendingFirstRewardSubDescId, the finished story, and
 * pendingFirstRewardConfig, its successor, which ActiveSubSections sets. TurnIntoNext clears both.
 */
namespace Pembra;

public partial class StoryScreen
{
    const float SubRowHeight = 174;

    void renderSubSections()
    {
        var items = ActiveSubSections();
        savedSubtitleCount = items.Count;
        RenderSubTitle();
        SubSectionList.SetListData(items);
    }

    void RenderSubTitle()
    {
        // A negative count means nothing has been counted yet, so the tab can show its number
        // before its list was ever rendered.
        if (savedSubtitleCount < 0) savedSubtitleCount = ActiveSubSections().Count;
        SubTitle.text = SubTitleHL.text = $"{LocManager.DialogString("sub_story_title")}({savedSubtitleCount})";
    }

    // Each monster's next open side story. One that was just finished keeps its successor's place until it has paid out.
    List<SubSectionItemRenderModel> ActiveSubSections()
    {
        subSectionConfigs ??= Sorted(GameConfig.SubSectionMap.allValue).GroupBy(row => row.MonsterDescId)
            .ToDictionary(monster => monster.Key, monster => monster.ToList());
        // Both conditions are tested on the same row, so a story that cannot be shown yet does not
        // block a later one: with 1 seen, 2 not showable and 3 showable, the monster offers 3.
        var active = subSectionConfigs.Values
            .Select(rows => rows.Find(row => !Progress.IsSubSectionSeen(row.DescId) && row.CanShow())).OfType<SubSectionConfig>().ToList();
        pendingFirstRewardConfig = null;
        if (GameConfig.SubSectionMap.findById(pendingFirstRewardSubDescId ?? "") is { } finished)
        {
            pendingFirstRewardConfig = active.Find(row => row.MonsterDescId == finished.MonsterDescId);
            active = [.. active.Where(row => row != pendingFirstRewardConfig), finished];
        }
        return [.. Sorted(active).Select(row => new SubSectionItemRenderModel { Config = row })];
    }

    void subSectionListInited() => Enter(SubSectionList, pendingFirstRewardSubDescId is null ? null : afterTweenEffect);

    void afterTweenEffect()
    {
        // Looks the row up in the list's data rather than among its cells, as it may lie out of
        // sight until the scroll below.
        int index = SubSectionList.getDataProvider()
            .FindIndex(item => ((SubSectionItemRenderModel)item).Config.DescId == pendingFirstRewardSubDescId);
        if (index < 0) return;
        // Input stays held during the scroll and is given back before the payout opens its dialog.
        var release = HoldInput();
        SubSectionList.ScrollToItemWithEffect(index, top: false, () =>
        {
            release();
            if (SubSectionList.CellAtIndex(index) is SubSectionItemRender cell) PayOut(cell);
        });
    }

    void PayOut(SubSectionItemRender cell)
    {
        // A row without a reward icon has nothing to fly into the dialog, so it changes at once.
        if (cell.RewardGroup is not { } icon)
        {
            TurnIntoNext(cell);
            return;
        }
        var reward = BattleReward.Parse(cell.Config.CompleteReward)!;
        string kind = reward.Type == RewardType.Monster ? reward.RewardItem : cell.Config.MonsterDescId;
        var monster = MonsterCache.Instance.AllConfigMonsters.GetValueOrDefault(kind)
            ?? MonsterModel.CreateLv1MonsterModel(kind, "reward", MonsterOwnerType.Npc);
        var view = RewardClaimView.OpenDialog();
        view.MonsterDetailsCollectView = true;
        view.BeforeItemMoveToPositionCallback = () => cell.FadeTo(0, 0.5f);
        view.RewardItemMovedToPositionCallback = () => TurnIntoNext(cell);
        view.MoveRewardItem(icon, new() { FirstReward = reward, MonsterReward = monster }, duplicate: true, showDetail: true);
    }

    // The reward view reports a second time after it has shown a monster's details.
    void TurnIntoNext(SubSectionItemRender cell)
    {
        if (!cell.IsAlive()) return;
        if (pendingFirstRewardSubDescId != null)
        {
            pendingFirstRewardSubDescId = null;
            // Has to be read before the successor is cleared below: no successor means that the
            // monster has no open story left and its row closes.
            cell.Model.ItemRemoved = pendingFirstRewardConfig is null;
            cell.Model.Config = pendingFirstRewardConfig ?? cell.Config;
            pendingFirstRewardConfig = null;
            if (cell.Model.ItemRemoved) CloseRow(cell);
            else cell.setModel(cell.Model);
        }
        if (!cell.Model.ItemRemoved) cell.FadeTo(1, 1.5f);
    }

    void CloseRow(SubSectionItemRender cell)
    {
        cell.FadeTo(0, 0);
        SubSectionList.ExpandCellValue(cell.idx, null);
        // Lowered by hand, because the list is not built anew here; title and party both go by
        // this number.
        savedSubtitleCount--;
        RenderSubTitle();
        RenderParty();
    }

    void subSectionItemSelected(ItemRender cell)
    {
        var model = new ChapterScreenModel { sectionDescId = ((SubSectionItemRender)cell).Config.DescId };
        SlideAway(SubSectionListRectT, left: true, () => PushScreen(DramaSceneType.SUBSECTION_SCREEN, model));
    }
}
