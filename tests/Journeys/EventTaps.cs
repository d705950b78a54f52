using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Getting into an event of any kind, and through its hours.</summary>
static class EventTaps
{
    /// <summary>Lets time pass until an event of this kind is an hour old, and starts the game again.</summary>
    public static Play SkipToEvent(this Play play, EventType type) =>
        play.SkipTo(play.Server.Get<Calendar>().NextEvent(type).Start + TimeSpan.SecondsPerHour).Restart();

    /// <summary>A new player at noon, while this event is less than a day old. The world is as young as they are.</summary>
    public static Play StartDuring(string assetsId, Action<ServerConsole> prepare, string? content = null)
    {
        var rota = Catalog.Of(content ?? Folders.Baked).Rota;
        var day = Play.FirstDay;
        while (!IsOn(DateTimeUtils.ToUnixTime(day))) day = day.AddDays(1);
        return Play.Start(prepare, content: content, firstDay: day);

        bool IsOn(long noon) => rota.Event(noon) is var turn && turn.Event!.AssetsId == assetsId && noon - turn.Start < TimeSpan.SecondsPerDay;
    }

    /// <summary>For a journey that reads this event's own texts.</summary>
    public static Turn NextEvent(this Play play, string assetsId)
    {
        var turn = play.CurrentEvent();
        do turn = play.Server.Get<Calendar>().Event(turn.Over);
        while (turn.Event!.AssetsId != assetsId);
        return turn;
    }

    public static Turn CurrentEvent(this Play play) => play.Server.Get<Calendar>().Event();

    /// <summary>From the home screen.</summary>
    public static Play TapEventBanner(this Play play)
    {
        var pager = play.Settle().Find<BannerView>().PromosSnap;
        bool IsInFront() => ((BannerItemRender)pager.GetFrontItemRender()).Model!.Config.ToPage == Navigation.Raid;
        for (int swipes = 0; swipes < 8 && !IsInFront(); swipes++) play.Swipe("PromosSnap", -300, 0).Wait(0.8f);
        return play.Until(IsInFront, seconds: 0).Tap(pager.Node);
    }

    /// <summary>By the banner, and through the opening drama if that is due.</summary>
    public static Play EnterEvent(this Play play) => play.TapEventBanner().PlayOn(play.Shows<BaseEventMainView>, seconds: 60).Wait(1);
}
