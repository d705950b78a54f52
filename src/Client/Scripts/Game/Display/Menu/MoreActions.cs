/*
 * Offers twelve shortcuts to other screens and looks after their lock and selection marks. One
 * table, Shortcuts, ties each type to its button, its two marks and its level, and the other
 * methods loop over it. A click runs Go, which calls Open to mark the shortcut and show the
 * screen, and then asks the owner through MoveOutAction to close the panel. Locks and selection
 * are redrawn when renderLockedBtns and changeSelectedState are called; a change of level alone
 * does not refresh them.
 */
namespace Pembra;

/// <summary>The panel behind the menu bar's More button: twelve shortcuts in two rows.</summary>
public class MoreActions : Component, IHardwareBackButtonHandler
{
    public enum ActionType { Team, Collection, Monsters, Achievement, Inventory, Cash, Friend, Mail, Info, Guild, Announcement, Auction }

    /// <summary>
    /// Also fixes the rows: indexes 0 to 5 of the table fill the first and 6 to 11 the second, so
    /// the table's order is the order on screen.
    /// </summary>
    const int Columns = 6;
    const float ButtonWidth = 80, Margin = 15;

    public SceneObject BGRectT = null!;
    public Button TeamBtn = null!, CollectionBtn = null!, MonstersBtn = null!;
    public Button AchievementBtn = null!, InventoryBtn = null!, AddCashBtn = null!;
    public Button FriendsBtn = null!, MailBoxBtn = null!, InfoBtn = null!, GuildBtn = null!, AuctionBtn = null!, AnnouncementBtn = null!;
    public Image TeamBtnSelectedImg = null!, TeamBtnLockImg = null!, CollectionBtnSelectedImg = null!, CollectionBtnLockImg = null!;
    public Image MonstersBtnSelectedImg = null!, MonstersBtnLockImg = null!;
    public Image AchievementBtnSelectedImg = null!, AchievementBtnLockImg = null!;
    public Image InventoryBtnSelectedImg = null!, InventoryBtnLockImg = null!, AddCashBtnSelectedImg = null!, AddCashBtnLockImg = null!;
    public Image FriendsBtnSelectedImg = null!, FriendsBtnLockImg = null!, MailBoxBtnSelectedImg = null!, MailBoxBtnLockImg = null!;
    public Image InfoBtnSelectedImg = null!, InfoBtnLockImg = null!, GuildBtnSelectedImg = null!, GuildBtnLockImg = null!;
    public Image AuctionBtnSelectedImg = null!, AuctionBtnLockImg = null!;
    public Image AnnouncementBtnSelectedImg = null!, AnnouncementBtnLockImg = null!;

    /// <summary>Closes the panel, with a tween or at once.</summary>
    public Action<bool>? MoveOutAction { get; set; }

    /// <summary>Row by row, from the left.</summary>
    Shortcut[] Shortcuts => field ??=
    [
        new(ActionType.Team, TeamBtn, TeamBtnSelectedImg, TeamBtnLockImg, GameConst.MoreTeamLockedLevel),
        new(ActionType.Collection, CollectionBtn, CollectionBtnSelectedImg, CollectionBtnLockImg, GameConst.MoreCollectLockedLevel),
        new(ActionType.Monsters, MonstersBtn, MonstersBtnSelectedImg, MonstersBtnLockImg, GameConst.MoreMonstersLockedLevel),
        new(ActionType.Achievement, AchievementBtn, AchievementBtnSelectedImg, AchievementBtnLockImg, GameConst.MoreAchievementLockedLevel),
        new(ActionType.Inventory, InventoryBtn, InventoryBtnSelectedImg, InventoryBtnLockImg, GameConst.MoreItemsLockedLevel),
        new(ActionType.Cash, AddCashBtn, AddCashBtnSelectedImg, AddCashBtnLockImg, GameConst.MoreGoldLockedLevel),
        new(ActionType.Friend, FriendsBtn, FriendsBtnSelectedImg, FriendsBtnLockImg, GameConst.MoreFriendsLockedLevel),
        new(ActionType.Mail, MailBoxBtn, MailBoxBtnSelectedImg, MailBoxBtnLockImg, GameConst.MoreMailboxLockedLevel),
        new(ActionType.Info, InfoBtn, InfoBtnSelectedImg, InfoBtnLockImg, GameConst.MoreSettingLockedLevel),
        new(ActionType.Guild, GuildBtn, GuildBtnSelectedImg, GuildBtnLockImg, GameConst.MoreGuildLockedLevel),
        new(ActionType.Auction, AuctionBtn, AuctionBtnSelectedImg, AuctionBtnLockImg, GameConst.AuctionLevelLimit),
        new(ActionType.Announcement, AnnouncementBtn, AnnouncementBtnSelectedImg, AnnouncementBtnLockImg, 0),
    ];

    protected override void Created()
    {
        // Shortcuts is built at its first reading and then kept, so the button and image fields
        // must be filled by now; a button assigned later would not reach the table.
        foreach (var shortcut in Shortcuts) shortcut.Button.Click += () => Go(shortcut.Type);
    }

    protected override void Started()
    {
        // The margin is taken as a share of the whole width, once for each side. With both widths
        // at 710 this leaves 710 * (1 - 30 / 710) = 680.
        float width = BGRectT.Width * (1 - 2 * Margin / Globals.Width);
        // Distance between the centres of neighbours: the space left by six buttons is split into
        // five gaps. For 680 that is (680 - 480) / 5 + 80 = 120.
        float step = (width - Columns * ButtonWidth) / (Columns - 1) + ButtonWidth;
        // Columns are counted from the middle, -2.5 to 2.5, so a step of 120 puts the centres at
        // -300 to 300 and the outer edges at -340 and 340. Only x is set; the height of each row
        // is left as it was.
        foreach (var (index, shortcut) in Shortcuts.Index()) shortcut.Button.Node.LocalX = (index % Columns - (Columns - 1) / 2f) * step;
    }

    public void OnHardwareBackButtonPressed() => MoveOutAction?.Invoke(true);

    public void renderLockedBtns()
    {
        foreach (var shortcut in Shortcuts)
        {
            // The level itself is enough, as the comparison is inclusive. The auction needs its
            // feature switch as well.
            bool open = Player.Instance.Level >= shortcut.Level && (shortcut.Type != ActionType.Auction || Runtime.TurnOnAuctionFeature);
            shortcut.Button.Interactable = open;
            shortcut.Button.Node.Find("Label")!.SetActive(open);
            shortcut.Lock.Node.SetActive(!open);
            // Names the level only while the level is what is missing. An auction that is merely
            // switched off shows its lock with no number.
            shortcut.Lock.Node.Find("OpensAt")!.Get<Text>()!.text = Player.Instance.Level < shortcut.Level ? Numbers.Level(shortcut.Level) : "";
        }
    }

    public void changeSelectedState(ActionType? type)
    {
        // A null type equals no shortcut, so passing null clears the marks.
        foreach (var shortcut in Shortcuts) shortcut.Selected.Node.SetActive(shortcut.Type == type);
    }

    /// <summary>
    /// Uses Open and not Go, so the panel is not asked to move out. With the shop closed, the
    /// player just gets the tip.
    /// </summary>
    public void SwitchToShowCashBuy() => Open(ActionType.Cash);

    public void SwitchToShowTeamEdit(bool eventTeams) => Open(ActionType.Team);

    public void SwitchToShowGoods() => Go(ActionType.Inventory);

    public void SwitchToShowGuild(int tab) => Go(ActionType.Guild);

    // The collection's screens are there at once, and so the panel is gone at once.
    void Go(ActionType type)
    {
        // A refused shortcut leaves the panel open, so the player can choose another.
        if (Open(type)) MoveOutAction?.Invoke(type is not (ActionType.Team or ActionType.Collection or ActionType.Monsters));
    }

    bool Open(ActionType type)
    {
        // The last arm serves Auction, the one type without an arm of its own. A new ActionType
        // would land there too until it gets one.
        return type switch
        {
            ActionType.Team => Enter(NewTeamEditScreen.Show),
            ActionType.Collection => Enter(MonstersCollectScreen.Show),
            ActionType.Monsters => Enter(ShowMyMonstersScreen.Show),
            ActionType.Achievement => Enter(AchievementScreen.Show),
            ActionType.Inventory => Enter(() => ShopAndIvyScreen.Show(ivyView: false)),
            ActionType.Cash => IapManager.IsOpen ? Enter(CashBuyScreen.Show) : Refuse("gem_shop_closed_label"),
            ActionType.Friend => Enter(() => ShowMyFriendsScreen.Show()),
            ActionType.Mail => Enter(MailBoxScreen.Show),
            ActionType.Info => Enter(() => SystemInfoScreen.Show()),
            ActionType.Guild => Enter(ShowGuild),
            ActionType.Announcement => Enter(AnnouncementScreen.Show),
            _ => Enter(MonsterAuctionScreen.Show),
        };

        bool Enter(Action show)
        {
            // Marks only what really opens: Refuse skips this, and the earlier selection stays.
            changeSelectedState(type);
            show();
            return true;
        }

        static bool Refuse(string reasonKey)
        {
            TipsField.ShowTips(LocManager.DialogString(reasonKey)).ReadingTime = 2;
            return false;
        }
    }

    /// <summary>
    /// The event is sent from here so that a tap and SwitchToShowGuild are both counted.
    /// </summary>
    static void ShowGuild()
    {
        GuildScreen.Show(0);
        StatNotification.SendSingerEvent(StatsEventNames.NAV_TAP_GUILD);
    }

    /// <summary>
    /// Level is the lowest player level at which the button opens; 0 sets no bar.
    /// </summary>
    sealed record Shortcut(ActionType Type, Button Button, Image Selected, Image Lock, int Level);
}
