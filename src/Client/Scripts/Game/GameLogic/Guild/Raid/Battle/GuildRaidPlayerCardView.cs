/*
 * Lays out the team's cards and supplies the copies that are thrown. CreatePlayerCards must come
 * first, as it sets the count and spacing that the other methods use. For each attack,
 * GetCurrentAttackers copies the striking cards and parks the originals beyond the end of the row,
 * and DoListMove then slides the queue up. The captain's card hangs on this view's own node and
 * the others on TeamView, so the slide leaves the captain where it is.
 */
namespace Pembra;

/// <summary>The team's row of cards. The captain stays at its head; the others queue, and go to the back when they have struck.</summary>
public class GuildRaidPlayerCardView : BaseView
{
    const int ITEM_WIDTH = 120, HALF_WIDTH = 60, SPACE_WIDTH = 520, ITEM_PADDING = 7;
    const int MostSideBySide = 5;
    const float AttackerSpacing = 130, RowY = -380;

    public SceneObject TeamView = null!, EffectView = null!, VFXView = null!, TeamMask = null!;

    /// <summary>
    /// The followers in queue order, without the captain. The order changes with each attack.
    /// </summary>
    readonly List<GuildBattleItemRender> items = [];
    GuildBattleItemRender? captainItem;
    /// <summary>
    /// The step from one card to the next, and the size of the team with its captain.
    /// </summary>
    int addWidth, count;

    /// <summary>Where one of so many attackers stands.</summary>
    public static float EffectTarget(int place, int attackers) => (place - (attackers - 1) / 2f) * AttackerSpacing;

    /// <summary>How far it leans as it flies, in degrees.</summary>
    public static float AngleTarget(int place, int attackers) => attackers switch
    {
        1 => 0,
        2 => place == 0 ? -5 : 5,
        4 => ((float[])[-10, -5, 5, 10])[place],
        _ => float.Lerp(-10, 10, place / (attackers - 1f)),
    };

    public static void ShowNumber(int damage, bool isCritical, SceneObject parent, Vector3 place)
    {
        var number = DamageLabel.CreateDamageField();
        number.setData(damage, damage: true, isCritical ? CriticleType.CRITICLE : CriticleType.NONE, DamageColorType.Common, isKilled: false);
        number.label.Color = new(1, 0, 0);
        number.label.OutlineColor = number.CriticalOutline;
        number.label.Node.Scale = isCritical ? 1.4f : 1.1f; // this boss fills the screen
        SceneObjectHelper.AddChild(parent, number.Node).LocalPosition = place;
    }

    public override void Init()
    {
        TeamMask.SetActive(false);
        // Parked to the right of its place at -270, from where DoCardsInitMoveEffect brings it in.
        Node.AnchoredPosition = new(400, RowY);
    }

    public void DoCardsInitMoveEffect() => Node.TweenAnchored(new(-270, RowY), 0.6f).Eased(Ease.OutBack);

    public void MoveToMiddle(float rise)
    {
        // The centres run from 60 to 60 + (count - 1) * addWidth, so the middle lies half that
        // span past the first. Five cards at a step of 127 give 254, and the row is drawn left by
        // 60 + 254.
        float halfRow = (count - 1) * addWidth / 2f;
        Node.TweenAnchored(new(-Node.Parent!.AnchoredX - HALF_WIDTH - halfRow, RowY + rise), 0.5f).Eased(Ease.OutBack);
    }

    public void CreatePlayerCards(List<MonsterModel> monsterList)
    {
        count = monsterList.Count;
        if (count == 0) return;
        // Up to five cards stand clear of each other at 127. From six on they share 520, so six
        // get 520 / 5 = 104 and overlap, being 120 wide. The divisor is at least 5 here.
        addWidth = count <= MostSideBySide ? ITEM_PADDING + ITEM_WIDTH : SPACE_WIDTH / (count - 1);
        captainItem = CreateRender(monsterList[0], Node);
        captainItem.Node.LocalX = HALF_WIDTH;
        foreach (var monster in monsterList.Skip(1))
        {
            items.Add(CreateRender(monster, TeamView));
            // The count is taken after the card is added, so the first follower gets place 1;
            // place 0 is the captain's.
            SetItemPosition(items[^1], items.Count, isPending: false);
        }
    }

    /// <summary>A copy of each striking card, to be thrown. A blow whose card is not in the row gets none.</summary>
    public List<GuildBattleItemRender> GetCurrentAttackers(List<GuildRaidTurnTarget> targets)
    {
        List<GuildBattleItemRender> attackers = [];
        foreach (var (index, target) in targets.Index())
        {
            // A skipped blow still uses up its index, so copies can be fewer than targets and a
            // copy's place in the list may differ from its index.
            if (GetCardItem(target.monsterKey) is not { } card) continue;
            attackers.Add(CloneRender(card, index));
            attackers[^1].DamageData = target;
        }
        return attackers;
    }

    /// <summary>The queue closes up.</summary>
    public void DoListMove()
    {
        if (items is not [var first, ..]) return;
        // The strikers are at the back by now, so the first item is the next in line. With a step
        // of 127 and two followers gone it stands at 381, and the view moves by 127 - 381 = -254.
        TeamView.TweenLocalX(addWidth - first.Node.LocalX, 0.35f).Relative().Eased(Ease.Linear).OnComplete(() =>
        {
            // The slide is folded into the cards' own positions: the view returns to its start and
            // each card gets its place anew. Without this the offsets would add up from attack to
            // attack.
            TeamView.LocalPosition = new(HALF_WIDTH, 0, 0);
            foreach (var (place, card) in items.Index()) card.Node.LocalX = (place + 1) * addWidth;
        });
    }

    static GuildBattleItemRender CreateRender(MonsterModel monster, SceneObject parent)
    {
        var card = SceneObjectHelper.CreateUI<GuildBattleItemRender>("UI/Event/GuildRaid/GuildBattleItemRender", parent)!;
        card.SetMonsterData(monster);
        return card;
    }

    GuildBattleItemRender? GetCardItem(string? monsterKey) =>
        captainItem?.MonsterData.Id == monsterKey ? captainItem : items.Find(card => card.MonsterData.Id == monsterKey);

    GuildBattleItemRender CloneRender(GuildBattleItemRender item, int index)
    {
        var copy = CreateRender(item.MonsterData, EffectView);
        // The copy has another parent, so it takes the world position, to start exactly over its
        // card.
        copy.Node.Position = item.Node.Position;
        copy.Node.MoveToBack();
        copy.ShowHightLight(true);
        if (item == captainItem) return copy;

        // Taken out and added again, the card goes to the end of the queue; several strikers keep
        // their order among themselves.
        items.Remove(item);
        items.Add(item);
        SetItemPosition(item, index, isPending: true);
        return copy;
    }

    void SetItemPosition(GuildBattleItemRender item, int index, bool isPending)
    {
        item.Node.MoveToBack();
        // A pending card waits beyond the row: with five cards at a step of 127, index 1 gives 127
        // * 6 - 60 = 702, while the last regular place is 508.
        item.Node.LocalPosition = new(isPending ? addWidth * (index + count) - HALF_WIDTH : addWidth * index, 0, 0);
    }
}
