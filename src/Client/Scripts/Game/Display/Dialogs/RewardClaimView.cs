/*
 * Runs the claim of one reward as a chain of animations. OpenDialog creates the view transparent;
 * MoveRewardItem blinks the card and passes it to Fly, which carries it to the middle and passes
 * it to Land. Land fades the texts in, lays a MonsterReveal over them for a true monster and at
 * its end allows closing through canCloseDialog. CloseDialog then hands over to the monster's
 * details or fades the view away, and both ways end with CloseCompleteCallback.
 */
namespace Pembra;

/// <summary>Presents one claimed reward: its card flies from where it lies to the middle, where name and description appear.</summary>
/// <remarks>A monster gets a <see cref="MonsterReveal"/> over all that.</remarks>
public class RewardClaimView : BaseDialog
{
    const float Flight = 0.3f, Leaving = 0.6f, TextRoom = 200;

    public CanvasGroup TopCanvasGroup = null!, BottomCanvasGroup = null!;
    public Text ItemNameTxt = null!, ItemDescTxt = null!;
    public Image BGImg = null!;

    /// <summary>
    /// The card that flies: the given one, or one made in its place.
    /// </summary>
    SceneObject? rewardItem;
    MonsterReveal? reveal;
    FirstTimeRewardModel rewardModel = new();
    SoundEffectComponent? monsterMeetSec;
    /// <summary>
    /// canCloseDialog stays false until the landing has run out; dialogClosing stays true once
    /// closing has begun, so a second tap cannot start it again.
    /// </summary>
    bool canCloseDialog, dialogClosing, showDetail;

    public Action? BeforeItemMoveToPositionCallback { get; set; }
    public Action? RewardItemMovedToPositionCallback { get; set; }
    public Action? CloseCompleteCallback { get; set; }
    public bool MonsterDetailsCollectView { get; set; }

    BattleReward Reward => rewardModel.FirstReward!;
    MonsterModel? Monster => rewardModel.MonsterReward;
    /// <summary>
    /// Without a monster the comparison is null against false, which fails, so a missing monster is
    /// not a true one.
    /// </summary>
    bool IsTrueMonster => Reward.Type == RewardType.Monster && Monster?.IsMaga() == false;
    ItemType? Kind => Reward.Type == RewardType.Item ? GameConfig.GetItemsConfig(Reward.RewardItem)?.Type : null;
    bool CanBeUsed => Kind is ItemType.GutsRecovery or ItemType.GachaTicket;

    /// <summary>Set the callbacks, then call <see cref="MoveRewardItem"/>.</summary>
    public new static RewardClaimView OpenDialog() => PopupManager.Open<RewardClaimView>("UI/Dialogs/RewardClaimView");

    protected override void Created() => TopCanvasGroup.Alpha = BottomCanvasGroup.Alpha = BGImg.Alpha = 0;

    /// <param name="duplicate">A new card flies in the given one's place, which is only hidden.</param>
    /// <param name="showDetail">Closing the view opens the details of a monster first.</param>
    public void MoveRewardItem(SceneObject rewardItem, FirstTimeRewardModel rewardModel, bool duplicate, bool showDetail)
    {
        this.rewardModel = rewardModel;
        this.showDetail = showDetail;
        // A monster reward without its monster has nothing to fly. The moved callback still runs,
        // so a caller that waits for it can go on.
        if (Reward.Type == RewardType.Monster && Monster is null)
        {
            Moved();
            PopupManager.RemoveDialog(this);
            return;
        }
        var card = this.rewardItem = CardFor(rewardItem, duplicate);
        this.Sequence().Append(card.GetOrAdd<CanvasGroup>().TweenAlpha(0.5f, 0.2f).Looped(2, LoopKind.Yoyo)).OnComplete(() => Fly(card));
    }

    public override void CloseDialog(bool immediately = false)
    {
        if (!canCloseDialog || dialogClosing) return;
        dialogClosing = true;
        // Abilities ask for the details whatever showDetail says, true monsters only with it. If
        // ShowDetails returns null, the view fades away as it does for an item.
        bool hasDetails = Reward.Type == RewardType.Ability || showDetail && IsTrueMonster;
        if (hasDetails && Monster != null && MonsterDetailsView.ShowDetails(Monster, MonsterDetailsCollectView, false) is { } details)
            HandOver(details);
        else FadeAway();
    }

    public override void CloseDialogByClickingOutside() => CloseDialog();

    SceneObject CardFor(SceneObject given, bool duplicate)
    {
        if (duplicate)
        {
            // The copy is made inside the given card to lie at its place, and must be moved out
            // before that card is hidden, or it would vanish with it.
            var copy = NewCard(given);
            copy.SetParent(given.Parent, keepWorldPlace: true);
            given.SetActive(false);
            return copy;
        }
        bool lacksCard = Reward.Type == RewardType.Monster && given.GetInChildren<MonsterSDItemRender3>() is null;
        return lacksCard ? NewCard(given) : given;
    }

    SceneObject NewCard(SceneObject place)
    {
        var card = RewardIcon.Create(Reward, place).Node;
        card.AnchoredPosition = default;
        return card;
    }

    void Fly(SceneObject card)
    {
        BeforeItemMoveToPositionCallback?.Invoke();
        ShowTexts();
        if (!card.IsAlive()) card = rewardItem = NewCard(TopCanvasGroup.Node); // its screen has gone meanwhile

        // Centre and size are read first, because the new parent and anchors would change them.
        // With anchors and pivot in the middle, the zero position that the flight aims at is the
        // middle of this view.
        var middle = card.ToWorld(card.Rect.Center);
        var size = card.Size;
        var centre = new Vector2(0.5f);
        card.SetParent(Node, keepWorldPlace: true);
        card.SetRect(centre, centre, centre, Node.ToLocal(new Vector3(middle, 0)).XY(), size);
        this.Sequence().Append(card.TweenAnchored(default, Flight)).Join(card.TweenScale(1.3f, Flight)).OnComplete(() => Land(card));
    }

    void Land(SceneObject card)
    {
        MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
        // A card 160 high opens the view to a height of 360. Closing has to wait for the end of
        // this, as FadeAway takes the same TextRoom off again.
        Resize(card.Height + TextRoom, alpha: 1, Flight).Insert(0, card.TweenScale(1, 0.2f)).OnComplete(() => canCloseDialog = true);
        card.GetOrAdd<CanvasGroup>().TakesHits = CanBeUsed; // any other would swallow the taps in the middle
        if (CanBeUsed)
        {
            // A press needs something to hit, so a card without a graphic that takes hits gets a
            // HitArea that fills it.
            if (!card.Tree().Any(node => node.Get<Graphic>() is { TakesHits: true }))
                new SceneObject("Touch", card).Add<HitArea>().Node.FillParent();
            card.Add(new CanPressComponent { itemRender = card.GetInChildren<ItemRender>() }).onPress += _ => AskToUse();
        }
        if (IsTrueMonster) reveal = MonsterReveal.Show(Node, Monster!, ItemNameTxt.text, ItemDescTxt.text);
        Moved();
    }

    /// <summary>
    /// Runs at the landing and again when handed-over details close. For a true monster with
    /// details, BeforeItemMoveToPositionCallback runs three times, counting the call in Fly, and
    /// RewardItemMovedToPositionCallback twice, so both must bear repetition.
    /// </summary>
    void Moved()
    {
        if (IsTrueMonster) BeforeItemMoveToPositionCallback?.Invoke();
        RewardItemMovedToPositionCallback?.Invoke();
    }

    void ShowTexts()
    {
        string name = Reward.GetItemLocName();
        ItemDescTxt.text = Reward.GetItemLocDesc();
        if (Reward.Type == RewardType.Ability)
        {
            name = LocManager.DialogString("ability_reward_title_label");
            // Without the monster, or when the ability is not among those it lists, the
            // description stays empty.
            ItemDescTxt.text = Monster?.GetAbilities(false).Find(ability => ability.AbilityID == Reward.RewardItem) is { } learnt
                ? VLoc.T2("dialog", "ability_reward_desc_label", "monster", Monster.Config.NameStr, "abilityname", learnt.Config.NameStr)
                : "";
        }
        else if (Reward.Type == RewardType.Monster) ItemDescTxt.text = Introduce(Monster!);
        ItemNameTxt.text = Numbers.Counted(name, Reward.RewardCount);
    }

    /// <summary>
    /// The first test that fits decides the text. The voice is played only for a monster that fits
    /// none of the three, so monsterMeetSec is null for the others.
    /// </summary>
    string Introduce(MonsterModel monster)
    {
        if (monster.Config.IsExceedCard()) return VLoc.T2("dialog", "exceedcard_short_desc_label2", "rarity", monster.Config.Rarity);
        if (monster.Config.IsProNone()) return LocManager.DialogString("soulstone_short_desc_label");
        if (monster.IsMaga()) return LocManager.DialogString("maga_desc_label");
        monsterMeetSec = monster.PlayMeetVoice();
        return LocText.WithLineBreaks(monster.Config.FirstObtainStr);
    }

    void AskToUse()
    {
        if (dialogClosing) return;
        Notices.Closable("use_with_space_label", "user_item_now_label", "btn_cancel", "btn_ok").SetButtonCallbacks(null, () =>
        {
            CloseDialog();
            if (Kind == ItemType.GachaTicket) Game.ShowGacha();
            else ShopAndIvyManager.Instance.UseRecoveryItem(Reward.RewardItem, null);
        });
    }

    void HandOver(MonsterDetailsView details)
    {
        // Hidden and not yet removed: when the details close, this view still has the voice to
        // stop and the callbacks to run.
        Node.SetActive(false);
        if (Reward.Type == RewardType.Ability) details.DoAbilityRewardAnimation(Reward);
        details.CloseDelegate += () =>
        {
            if (monsterMeetSec.IsAlive()) monsterMeetSec.FinishNoCallback();
            PopupManager.RemoveDialog(this);
            Moved();
            CloseCompleteCallback?.Invoke();
        };
    }

    void FadeAway()
    {
        if (reveal != null)
        {
            // Only the reveal is faded, so what lies beneath it is hidden first; otherwise it
            // would show through as the reveal turns transparent.
            foreach (var covered in Node.Children.Where(child => child != reveal.Node)) covered.SetActive(false);
        }
        Resize(Node.Height - TextRoom, alpha: 0, Leaving)
            .Insert(0, (reveal?.Node ?? rewardItem!).GetOrAdd<CanvasGroup>().TweenAlpha(0, Leaving))
            .OnComplete(() =>
            {
                PopupManager.RemoveDialog(this); // nothing is left to see of a closing transition
                CloseCompleteCallback?.Invoke();
            });
    }

    /// <summary>
    /// Height and the three alphas move together over the same time. The background goes to three
    /// quarters of the alpha, so it stays translucent at 1.
    /// </summary>
    Sequence Resize(float height, float alpha, float seconds) => this.Sequence()
        .Append(Node.TweenHeight(height, seconds))
        .Join(TopCanvasGroup.TweenAlpha(alpha, seconds))
        .Join(BottomCanvasGroup.TweenAlpha(alpha, seconds))
        .Join(BGImg.TweenAlpha(alpha * 0.75f, seconds));

    void Tap() => CloseDialog();
}
