using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Getting into an event of any kind, and through its hours.</summary>
static class EventTaps
{
    /// <summary>Lets time pass until an event of this kind is an hour old, and starts the game again.</summary>
    public static Play SkipToEvent(this Play play, EventType type) =>
        play.SkipTo(play.Server.Get<Calendar>().NextEvent(type).Start + TimeSpan.SecondsPerHour).Restart();

    /// <summary>The same, unless such an event is on already.</summary>
    public static Play During(this Play play, EventType type) =>
        play.CurrentEvent().Event!.EventType == type ? play : play.SkipToEvent(type);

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
