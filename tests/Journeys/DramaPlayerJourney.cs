using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The drama screen by itself, over the home screen.</summary>
public class DramaPlayerJourney
{
    const string Morning = "2009";

    readonly List<bool> endings = [];

    [Fact]
    public void Taps_read_on_through_faces_places_and_music_and_the_log_remembers()
    {
        using var play = Play.Start();
        var drama = Open(play, Morning, isNew: true);
        var night = drama.DramaBytesBG.Sprite;
        play.UntilSees("every monster begins").TapAt(default).Wait(0.2f);
        Assert.True(play.Sees("every monster begins") && play.CanTap("SkipDrama")); // too early for a tap, but not for a skip
        Assert.False(drama.SpeakerImg.Node.IsActive || drama.DramaSpeakerNameGroup.IsActive);
        Assert.Equal("BGM_Drama_Normal", MusicManager.Instance.currentType);
        play.Until(() => drama.NextDramaLine.Node.IsActive).Wait(0.3f).Look("drama-narrator");

        play.ReadTo($"Morning, {Player.Instance.Name}.").Wait(1.6f).Look("drama-pippa");
        Assert.True(play.Sees("Pippa"));
        Assert.NotSame(night, drama.DramaBytesBG.Sprite);
        Assert.Equal(("Cards/Drama/140001_Smile", "BGM_Drama_Fool"), (drama.SpeakerImg.assetID, MusicManager.Instance.currentType));
        play.ReadTo("called in sick");
        Assert.Equal("Cards/Drama/140001_Sad", drama.SpeakerImg.assetID);
        play.ReadTo("DAYLIGHT").UntilSees("???").Wait(0.6f).Look("drama-stranger");

        play.Tap("DramaLogBtn").Step().Look("drama-log").TapAt(new(0, -540)).Wait(1);
        Assert.StartsWith("In the valley of Pembra", drama.LogView.LogTxt.text);
        Assert.EndsWith("DAYLIGHT?", drama.LogView.LogTxt.text);
        Assert.EndsWith("DAYLIGHT?", drama.DramaLine.text);
        play.Tap("LogCloseBtn").ReadToTheEnd();
        Assert.Equal([false], endings);
        Assert.Null(DramaScreen.IsShowingInstance);
    }

    [Fact]
    public void Automatic_reading_waits_for_the_log_and_is_remembered()
    {
        using var play = Play.Start();
        Open(play, Morning);
        play.Wait(6).Tap("AutoToggle");
        Assert.True(play.Sees("three nights"));
        play.Tap("DramaLogBtn").Wait(8).Tap("LogCloseBtn").Tap("DramaLogBtn").Back();
        Assert.False(play.Shows<DramaLogView>());
        Assert.Empty(endings);
        Assert.Contains("three nights", play.Find<DramaScreen>().DramaLine.text);

        play.Restart();
        Assert.True(Open(play, Morning).AutoToggle.IsOn);
        play.Until(() => endings.Count > 0, seconds: 150);
        Assert.Equal([false], endings);
    }

    [Fact]
    public void A_skip_ends_once_and_touches_neither_the_next_drama_nor_the_timers_of_others()
    {
        using var play = Play.Start();
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        bool rang = false;
        DramaScreen? next = null;
        DelayExecute.Perform(3, () => rang = true);
        DramaScreen.CreateDrama(DramaModel.Create(DramaType.Pve_Drama, Morning, null, false, null, skipped =>
        {
            endings.Add(skipped);
            next = DramaScreen.CreateDrama(DramaModel.Create(DramaType.Pve_Drama, "2014", null, false, null, endings.Add, false, false));
        }, black: true, delay: false));
        play.Tap("SkipDrama").Back().TapAt(default).UntilSees("Turnip Road").Until(() => rang);
        Assert.Same(next, DramaScreen.IsShowingInstance);
        play.Back();
        Assert.Equal([true, true], endings);
    }

    [Fact]
    public void A_voice_times_its_line_and_a_speaker_without_a_portrait_still_speaks()
    {
        using var play = Play.Start();
        List<DramaConfig> lines =
        [
            new() { DescId = "2009001", SpeakerId = "13", Voice = "vo_meet_100013", Bgm = "BGM_Drama_Sad" },
            new() { DescId = "2009002", SpeakerId = "99999" },
        ];
        string music = MusicManager.Instance.currentType;
        var drama = DramaScreen.CreateDrama(Improvised(lines), inBattle: true);
        play.Wait(0.4f).Look("drama-voice");
        Assert.True(drama.DramaSound.Node.IsActive && !drama.DramaBytesBG.Node.IsActive);
        play.Until(() => drama.NextDramaLine.Node.IsActive, seconds: 2.5f).ReadTo("three nights");
        Assert.False(drama.SpeakerImg.Node.IsActive);
        play.ReadToTheEnd();
        Assert.Equal(music, MusicManager.Instance.currentType);
    }

    [Fact]
    public void Every_effect_plays_and_the_next_plain_line_finds_the_stage_clear()
    {
        using var play = Play.Start();
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        List<(string Name, DramaConfig Line)> effects =
        [
            .. Named<BgEffect>().Select(effect => ($"screen-{effect}", new DramaConfig { BgEffect = effect })),
            .. Named<SpeakerShown>().Select(effect => ($"speaker-{effect}", new DramaConfig { SpeakerShown = effect })),
            .. Named<LineEffect>().Select(effect => ($"box-{effect}", new DramaConfig { LineEffect = effect })),
        ];
        foreach (var (name, line) in effects)
        {
            line.DescId = "2009001";
            line.SpeakerId = "40001";
            List<DramaConfig> lines = [line, new() { DescId = "2009002", SpeakerId = "40001" }];
            var drama = DramaScreen.CreateDrama(Improvised(lines));
            var rest = drama.dramaLineEffect.DramaContent.LocalPosition;
            play.Step(3).Look($"effect-{name}-1").Step(3).Look($"effect-{name}-2").Step(22).Look($"effect-{name}-3");
            play.ReadTo("three nights").Wait(1);

            Assert.Equal((Vector3.Zero, 1f), (drama.SpeakerImg.Node.LocalPosition, drama.SpeakerImg.Alpha));
            Assert.Equal((rest, 0f), (drama.dramaLineEffect.DramaContent.LocalPosition, drama.DramaBytesBG.Node.LocalX));
            Assert.False(drama.dramaEffect.ColorBG.Node.IsActive || drama.dramaEffect.EffectImage.Node.IsActive, name);
            Assert.False(play.Shows<BlackOutUI>());
            Assert.Empty(drama.Node.GetAllInChildren<ParticleEmitter>());
            play.Tap("SkipDrama");
        }

        static IEnumerable<T> Named<T>() where T : struct, Enum =>
            Enum.GetValues<T>().Skip(1).Where(value => !$"{value}".StartsWith("PlaceHolder"));
    }

    [Fact]
    public void Every_line_of_the_story_has_its_portrait_and_fits_the_box()
    {
        using var play = Play.Start();
        var box = Open(play, Morning).DramaLine;
        foreach (string chapter in GameConfig.MainChapterMap.allIds)
            DramaDownloadManager.Instance.EnsurePveDramaDownloaded(chapter, endings.Add);
        foreach (string tale in GameConfig.SubSectionMap.allIds) DramaDownloadManager.Instance.EnsureSubDramaDownloaded(tale, endings.Add);
        play.Until(() => endings.Count == GameConfig.MainChapterMap.Count + GameConfig.SubSectionMap.Count);

        Assert.All(GameConfig.DramaMap.allValue, line => Check(line, LocManager.DramaLineString(line.DescId)));
        Assert.All(GameConfig.SubDramaMap.allValue, line => Check(line, LocManager.DramaLineForSub(line.DescId)));

        void Check(DramaConfig line, string text)
        {
            box.text = string.Join('\n', DramaScreen.extendDramaLine(text));
            Assert.True(box.text != "" && !box.text.Contains('{') && box.PreferredHeight <= box.Node.Height, $"{line.DescId}: {box.text}");
            if (line.SpeakerId is "" or "0") return;
            string portrait = GameConfig.GetDramaSpeakerImg(int.Parse(line.SpeakerId), line.SpeakerEmotion);
            Assert.NotNull(Assets.Load<TextAsset>("Cards/Drama/" + portrait));
        }
    }

    [Theory]
    [InlineData("<color=#ff0000>Hi</color> you", 7)]
    [InlineData("a b\nc", 4)]
    [InlineData("1 < 2", 3)]
    public void Spaces_take_no_time_to_read_and_a_tag_as_long_as_a_letter(string text, int length) =>
        Assert.Equal(length, DramaScreen.GetWordLength(text));

    static DramaModel Improvised(List<DramaConfig> lines) => new() { DramaLines = lines };

    DramaScreen Open(Play play, string id, bool isNew = false)
    {
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        play.Wait(0.5f);
        var drama = DramaScreen.CreateDrama(DramaModel.Create(DramaType.Pve_Drama, id, "9", isNew, null, endings.Add, false, false));
        play.Step();
        return drama;
    }
}
