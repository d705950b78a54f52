namespace Pembra.Bench;

/// <summary>Playing the story and the side stories by taps alone. Episodes go by their id, be they of either.</summary>
public static class StoryTaps
{
    static readonly Vector2 FreeSpot = new(0, -300);

    /// <summary>From any screen with the menu bar to the end of the episode, and past all that follows it.</summary>
    public static Play PlayEpisode(this Play play, string episodeId) => play.OpenEpisodes(episodeId).StartEpisode(episodeId).Settle();

    /// <summary>From any screen with the menu bar into the episode's battle, until the start banner is over.</summary>
    public static Play Fight(this Play play, string episodeId)
    {
        play.OpenEpisodes(episodeId).StartEpisode(episodeId).PlayOn(play.Shows<BattleStartAnim>);
        return play.Until(() => !play.Shows<BattleStartAnim>());
    }

    /// <summary>To the rewards of a victory, past the question whether the helper should become a friend.</summary>
    public static BattleEndView UntilWon(this Play play, float seconds = 90)
    {
        play.Until(() => play.Shows<BattleEndView>() || play.Shows<GenericDialog>(), seconds);
        if (play.Shows<GenericDialog>()) play.Tap("Button1");
        return play.Find<BattleEndView>();
    }

    /// <summary>To the list that holds the episode, unless it shows already.</summary>
    public static Play OpenEpisodes(this Play play, string episodeId)
    {
        if (play.Cell(episodeId) is { } shown && play.CanTap(shown.Node)) return play;
        play.Tap("dramaBtn").Settle();
        if (GameConfig.SubEpisodeMap.findById(episodeId) is { } side)
        {
            play.Tap("SubTab").Settle();
            return play.TapRow<SubSectionItemRender>("SubSectionList", cell => cell.Config.DescId == side.SecDescId).Settle();
        }
        var section = GameConfig.MainSectionMap.findById(GameConfig.MainEpisodeMap.findById(episodeId)!.SecDescId)!;
        play.Tap("MainTab").TapRow<ChapterItemRender>("ChapterTable", cell => cell.ChapterConfig.DescId == section.ChapDescId).Settle();
        return play.TapRow<SectionItemRender>("SectionTable", cell => cell.SectionConfig == section).Settle();
    }

    public static Play TapEpisode(this Play play, string episodeId) =>
        play.TapRow<BaseEpisodeItemRender>("EpisodeTable", cell => cell.episodeConfig.DescId == episodeId);

    /// <summary>Taps the episode; for a battle also the team that is offered, and the helper of the highest level in sight.</summary>
    public static Play StartEpisode(this Play play, string episodeId)
    {
        play.TapEpisode(episodeId).Until(() => play.Shows<NewSelectTeamScreen>() || play.Shows<DramaScreen>());
        return play.Shows<DramaScreen>() ? play : play.Tap("GoBattleBtn").TakeHelper();
    }

    public static Play TakeHelper(this Play play) =>
        play.TapHelper().Until(() => BattleManager.Exists || play.Shows<DramaScreen>() || play.Shows<BaseDialog>());

    public static Play TapHelper(this Play play)
    {
        play.Find<FriendAssistantItemRender>();
        var helper = play.Wait(0.5f).All<FriendAssistantItemRender>().Last(cell => play.CanTap(cell.NameTxt.Node)).NameTxt.Node;
        return play.Tap(helper).Tap(helper);
    }

    /// <summary>Reads every drama, lets the team fight by itself and taps each window away, until this holds.</summary>
    public static Play PlayOn(this Play play, Func<bool> done, float seconds = 700)
    {
        for (float end = (float)Clock.RealTime + seconds; !done() && Clock.RealTime < end;) Nudge(play);
        return play.Until(done, seconds: 0);
    }

    /// <summary>Plays on until a screen has lain still for a moment.</summary>
    /// <param name="watch">Is called after every step on the way.</param>
    public static Play Settle(this Play play, Action? watch = null)
    {
        int stillFrames = 0;
        bool IsStill() => !BattleManager.Exists && !play.Shows<DramaScreen>() && !play.Shows<BaseDialog>() && play.CanTap("homeBtn");
        return play.PlayOn(() =>
        {
            watch?.Invoke();
            return (stillFrames = IsStill() ? stillFrames + 1 : 0) > 12;
        });
    }

    /// <summary>The episode's cell, while it is in sight.</summary>
    public static StoryEpisodeItemRender? Cell(this Play play, string episodeId) =>
        play.All<StoryEpisodeItemRender>().Find(cell => cell.episodeConfig.DescId == episodeId);

    // Scrolls down for as long as the row is out of reach.
    static Play TapRow<T>(this Play play, string list, Func<T, bool> isWanted) where T : ItemRender
    {
        T? Row() => play.All<T>().Find(cell => isWanted(cell) && play.CanTap(cell.Node));
        play.Until(() => play.CanTap(list)).Wait(0.4f);
        for (int swipes = 0; swipes < 10 && Row() is null; swipes++) play.Swipe(list, 0, 200, seconds: 0.6f).Wait(0.6f);
        return play.Until(() => Row() != null, seconds: 0).Tap(Row()!.Node);
    }

    static void Nudge(Play play)
    {
        var window = PopupManager.Instance.GetOpenDialogs().LastOrDefault();
        if (window is GenericDialog && play.CanTap("Button1")) play.Tap("Button1");
        else if (window is BattleReviveDialog && play.CanTap("CancelBtn")) play.Tap("CancelBtn");
        else if (window is PlayerLoginRewardView && play.CanTap("ExitBtn")) play.Tap("ExitBtn");
        else if (window is BaseBattleEndView or RaidBattleEndView) play.TapAt(FreeSpot).Step(3);
        else if (window is IHardwareBackButtonHandler) play.Back().Step(3);
        else if (window is PlayerLevelUpView or RewardClaimView or SectionFinishedView or ChapterFinishedView) play.TapAt(FreeSpot);
        else if (DramaScreen.IsShowingInstance != null) play.TapAt(Vector2.Zero);
        else if (!BattleManager.Exists) play.Step();
        else if (play.CanTap("OK")) play.Tap("OK");
        else if (World.Find<BattleHUD>()?.autoToggle is { IsOn: false } auto && play.CanTap(auto.Node)) play.Tap(auto.Node);
        else play.Step(4);
    }
}
