using Pembra.Rpc;
using static Pembra.Rpc.PushNotificationType;

namespace Pembra;

/// <summary>A switch for each kind of notification. The server hears of the changes when the player leaves, be it for a while.</summary>
public class NotificationSettingView : BaseView
{
    static readonly PushNotificationType[] Kinds =
        [EnergyFull, FreeGachaAndRoutine, BossEscape, NewFriendRequest, JoinGuildRequest, GuildChat, PvpDefense, PushNotificationType.Auction];

    public SlidingSwitch[] Switches = null!;
    public Text ReminderNoteTxt = null!;
    bool hasChanged;

    static PushNotificationManager Manager => PushNotificationManager.Instance;

    public override void Init()
    {
        ReminderNoteTxt.text = LocManager.DialogString(Platform.Notifier is null ? "reminders_unavailable_note" : "reminders_note");
        foreach (var (knob, kind) in Switches.Zip(Kinds))
        {
            knob.Show(Manager.IsPnOpened(kind));
            knob.Button.Click += () => Flip(knob, kind);
        }
    }

    protected override void AppPaused(bool paused)
    {
        if (paused) Save();
    }

    protected override void AppQuitting()
    {
        Save();
        hasChanged = false; // when the view goes, the line to the server is gone already
    }

    public override void OnExit() => Save();

    void Save()
    {
        if (!hasChanged || !Game.CanPauseGameFlag) return; // on the way back to the title no call can go out
        FinishSlide();
        Manager.SavePnSettingToServer(saved: () => hasChanged = false);
    }

    void Flip(SlidingSwitch knob, PushNotificationType kind)
    {
        hasChanged = true;
        FinishSlide();
        bool wanted = !Manager.IsPnOpened(kind);
        knob.Slide(wanted, () => Manager.ChangePnSetting(kind, wanted));
    }

    void FinishSlide() => Array.ForEach(Switches, knob => knob.Finish());
}
