/*
 * Shows the old and new level with the energy and friend limits that belong to them, and lets the
 * player close only after the entrance. Show opens the dialog and fills it through setData;
 * Started slides three rows in, and a pause after that leads to showTouchScreen, which sets
 * canBack and announces a newly opened feature. ShowAfter is the way in after a battle: it hands
 * the next step on as CloseDelegate, or runs it at once when no level was gained.
 */
namespace Pembra;

public record PlayerLevelUpViewModel(int OldLevel, int NewLevel, int OldEnergy, int NewEnergy, int OldFriend, int NewFriend);

/// <summary>Celebrates a new player level: what has grown, and which feature has opened.</summary>
public class PlayerLevelUpView : BaseDialog
{
    /// <summary>
    /// Level is a function, so the value in GameConst is read at each check and not frozen when the
    /// static table is built.
    /// </summary>
    record FeatureReleaseModel(string LocKey, Func<int> Level)
    {
        /// <summary>
        /// Only an exact match counts: a rise from 4 to 6 announces a feature of level 6, but not
        /// one of level 5.
        /// </summary>
        public bool IsNewRelease(int level) => level == Level();
    }

    const float SlideDelay = 0.3f, SlideTime = 0.3f, SettleTime = 0.5f;
    const int LastLevelWithoutRating = 10;

    static readonly FeatureReleaseModel[] featureReleaseInfo =
    [
        new("home_page_with_space_title", () => GameConst.NavHomeLockedLevel),
        new("story_with_space_title", () => GameConst.NavPVELockedLevel),
        new("merge_with_space_title", () => GameConst.NavMergeLockedLevel),
        new("gacha_with_space_title", () => GameConst.NavGachaLockedLevel),
        new("activity_with_space_title", () => GameConst.NavEventLockedLevel),
        new("more_options_with_space_title", () => GameConst.NavMoreLockedLevel),
        new("monster_menu_battle_team_label", () => GameConst.MoreTeamLockedLevel),
        new("monster_with_space_title", () => GameConst.MoreMonstersLockedLevel),
        new("collection_label", () => GameConst.MoreCollectLockedLevel),
        new("achievement_with_space_label", () => GameConst.MoreAchievementLockedLevel),
        new("inventory_with_one_space_label", () => GameConst.MoreItemsLockedLevel),
        new("buy_cash_with_space_label", () => GameConst.MoreGoldLockedLevel),
        new("friend_with_space_label", () => GameConst.MoreFriendsLockedLevel),
        new("mailbox_label", () => GameConst.MoreMailboxLockedLevel),
        new("setting_with_space_label", () => GameConst.MoreSettingLockedLevel),
        new("guild_with_space_label", () => GameConst.MoreGuildLockedLevel),
    ];

    public Text OldLevel = null!, NewLevel = null!, NewEnergy = null!, NewFriend = null!, MessageTxt = null!;
    public Button OkBtn = null!, ScreenOkBtn = null!;
    public SceneObject LevelRectT = null!, EnergyRectT = null!, FriendRectT = null!;

    /// <summary>
    /// Close does nothing until this is true, although ScreenOkBtn is wired from the start; the
    /// entrance can't be cut short by a tap.
    /// </summary>
    bool canBack;

    public PlayerLevelUpViewModel? Model { get; private set; }

    public static PlayerLevelUpView Show(int oldLvl, int lvl)
    {
        var player = Player.Instance;
        return PopupManager.Open<PlayerLevelUpView>("UI/Home/PlayerLevelUpView", view => view.setData(new(oldLvl, lvl,
            player.GetEnergyNumLimit(oldLvl), player.GetEnergyNumLimit(lvl),
            player.GetFriendNumLimit(oldLvl), player.GetFriendNumLimit(lvl))));
    }

    /// <summary>Celebrates the level that a booked result has brought, if any, and goes on.</summary>
    public static void ShowAfter(BattleResultModel result, Action? next)
    {
        if (result.LevelAfter > result.LevelBefore) Show(result.LevelBefore, result.LevelAfter).CloseDelegate = next;
        else next?.Invoke();
    }

    protected override void Created()
    {
        OkBtn.Click += Close;
        ScreenOkBtn.Click += Close;
        OkBtn.Node.SetActive(false);
        string message = LocManager.DialogString("player_levelup_congratulate_label");
        // Splits at a backslash followed by the letter n, two characters in the text itself, and
        // joins with real line breaks. Empty pieces are dropped, so two such marks in a row still
        // give one break.
        MessageTxt.text = string.Join('\n', message.Split(@"\n", StringSplitOptions.RemoveEmptyEntries));
    }

    protected override void Started()
    {
        var entrance = this.Sequence().InsertCall(SlideDelay, () => MusicManager.PlayUISound("UI_Player_LevelUp"));
        foreach (var row in (SceneObject[])[LevelRectT, EnergyRectT, FriendRectT])
        {
            // The goal is read while the row stands in its final place. Moved out first, the row
            // would take its position off the screen as the goal of the slide.
            entrance.Insert(SlideDelay, row.TweenAnchoredX(row.AnchoredX, SlideTime).Eased(Ease.OutBack));
            row.MoveContentOutOfScreen(left: false, animate: false);
        }
        entrance.OnComplete(() =>
        {
            NewLevel.Node.TweenScale(1, 0.4f).From(1.8f).Eased(Ease.OutBack);
            // Level 10 does not ask for a rating, 11 does; a Model that is still null makes the
            // comparison false.
            if (Model?.NewLevel > LastLevelWithoutRating) Game.DoRateGameAction();
            CallAfter(SettleTime, showTouchScreen);
        });
    }

    public void setData(PlayerLevelUpViewModel model)
    {
        Model = model;
        // Three digits give up the space before the arrow: 99 becomes "LV.99 →", 100 becomes
        // "LV.100→".
        OldLevel.text = model.OldLevel < 100 ? $"LV.{model.OldLevel} →" : $"LV.{model.OldLevel}→";
        NewLevel.text = $"{model.NewLevel}";
        NewEnergy.text = $"{model.OldEnergy} → {model.NewEnergy}";
        NewFriend.text = $"{model.OldFriend} → {model.NewFriend}";
    }

    void showTouchScreen()
    {
        OkBtn.Node.SetActive(true);
        // Set before the early return below, so that a level which opens no feature can be closed
        // as well.
        canBack = true;
        // The first match wins, so the order of featureReleaseInfo decides which feature is named
        // when two share a level.
        if (Model is null || Array.Find(featureReleaseInfo, feature => feature.IsNewRelease(Model.NewLevel)) is not { } opened) return;
        Notices.Insistent("feature_released_title_label", "new_feature_released_label", "btn_ok")
            .SetLocReplacements(new() { ["featureName"] = LocManager.DialogString(opened.LocKey) });
    }

    void Close()
    {
        if (canBack) PopupManager.RemoveDialog(this);
    }
}
