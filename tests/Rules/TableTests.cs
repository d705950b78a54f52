/*
 * Checks how configuration rows become the game's tables, constants and texts. Load sends the
 * required constants and then the test's own JSON through Use, which completes the tables and
 * makes them the ones GameConfig answers from; Dispose puts empty tables back. Merge adds a
 * further file after that completion, which is how the first and third tests tell a replaced row
 * from a rebuilt index. The remaining tests compare one small input with one result.
 */
namespace Pembra.Tests;

public sealed class TableTests : TableTest
{
    /// <summary>
    /// These rows are loaded before the test's own, so a test can send one of the keys again, such
    /// as merge_params with "2", and have its value count.
    /// </summary>
    const string Required = """
        {"constant":[{"n":"merge_params","v":"2,1.02"},{"n":"merge_multi_card","v":"1"},{"n":"merge_multi_card2","v":"1"},
                     {"n":"merge_multi_maga","v":"1"},{"n":"merge_multi_maga2","v":"1"}]}
        """;

    [Fact]
    public void A_later_file_replaces_rows_in_their_place_and_widens_no_range()
    {
        // The ids are out of order on purpose, and the unknown table "unheardOf" has to be passed
        // over without an error.
        var tables = Load("""
            {"mainBattles":[{"descId":"3","bid":"7"},{"descId":"1","bid":"7"},{"descId":"2","bid":"7"}],"unheardOf":[1],
             "mainEpisode":[{"descId":"103","secDescId":"3"},{"descId":"101","secDescId":"3"},{"descId":"104","secDescId":"3"}]}
            """);
        Merge(tables, """{"mainBattles":[{"descId":"3","bid":"7","tl":"90"}],"mainEpisode":[{"descId":"105","secDescId":"3"}]}""");

        // Battle 3 takes its new time limit but stays in front, so waves keep the order of the
        // file. Episodes are sorted by id instead, and the late 105 isn't among them.
        Assert.Equal([("3", 90), ("1", 0), ("2", 0)], tables.GetBattleConfigs("7").Select(wave => (wave.DescId, wave.TimeLimit)));
        Assert.Equal(["101", "103", "104"], tables.GetEpisodeConfigsBySectionId("3").Select(episode => episode.DescId));
        // Section 3 covers 101 to 104, so 102 belongs to it without having a row. 105 came after
        // the ranges were made and falls outside, which gives "1".
        Assert.Equal("3", tables.SectionToEpisode.GroupOf(102));
        Assert.Equal("1", tables.SectionToEpisode.GroupOf(105));
    }

    /// <summary>
    /// Each row tells what its level takes, not a total: level 2 begins at 100 and level 3 at 100 +
    /// 200 = 300. With 200 the bar is (200 - 100) / 200 = 0.5. The -1 marks the last level, whose
    /// bar stays empty.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(99, 1, 0.99f)]
    [InlineData(200, 2, 0.5f)]
    [InlineData(300, 3, 0)]
    public void Experience_gives_level_and_bar(long exp, int level, float bar)
    {
        var tables = Load("""
            {"userExpLevel":[{"lv":"1","xp":100},{"lv":"2","xp":200},{"lv":"3","xp":-1}],
             "cardExpLevel":[{"cl":"1","etn":100},{"cl":"2","etn":200},{"cl":"3","etn":-1}],
             "guildExpLevel":[{"l":"1","e":100},{"l":"2","e":200},{"l":"3","e":-1}]}
            """);
        Assert.All([tables.UserLevels, tables.CardLevels, tables.GuildLevels], levels =>
        {
            Assert.Equal((level, bar), (levels.LevelOf(exp), levels.Progress(level, exp)));
            Assert.Equal((3, 300), (levels.MaxLevel, levels.MaxExperience));
        });
        // The last player level is open upwards, while the last card level begins and ends at 300.
        Assert.Equal(((300, int.MaxValue), (300, 300)), (tables.UserLevels.Ranges[3], tables.CardLevels.Ranges[3]));
    }

    [Fact]
    public void A_player_level_sent_again_moves_those_above_it_and_a_guild_level_fails()
    {
        var tables = Load("""{"userExpLevel":[{"lv":"1","xp":100},{"lv":"2","xp":-1}],"guildExpLevel":[{"l":"1","e":-1}]}""");
        Merge(tables, """{"userExpLevel":[{"lv":"1","xp":40}]}""");
        // Level 1 now takes 40 instead of 100, so it ends at 39 and level 2 moves down to begin at
        // 40.
        Assert.Equal([(0, 39), (40, int.MaxValue)], tables.UserLevels.Ranges.Values);
        Assert.Throws<FormatException>(() => Merge(tables, """{"guildExpLevel":[{"l":"1","e":5}]}"""));
    }

    /// <summary>
    /// Fractions become whole percents with the rest cut off, 0.155 giving 15; 80 is divided by
    /// 1000, and 4.5 is multiplied by 60. The key "unread" sets nothing, so those rows show
    /// defaults. A speed of -2 gives 1, and a switch of "2" counts as off.
    /// </summary>
    [Theory]
    [InlineData("skill_pts_member_rate", "0.35", nameof(Tunables.SkillPointMemberRate), 35)]
    [InlineData("unread", "", nameof(Tunables.Shield_Max), -75)]
    [InlineData("unread", "", nameof(Tunables.Shield_Min), 75)]
    [InlineData("unread", "", nameof(Tunables.CamShakeSkillDamageMin), 250)]
    [InlineData("camShake_timePerShake", "80", nameof(Tunables.CamShakeTimePerShake), 0.08)]
    [InlineData("wb_kill_skill_start", "4.5", nameof(Tunables.WorldBossKillSkillStart), 270)]
    [InlineData("rp_times_p2", "0.155", nameof(Tunables.PVPBuffTopData), 15)]
    [InlineData("drama_line_speed_param", "-2", nameof(Tunables.DramaLineSpeakerSpeedParameter), 1)]
    [InlineData("disable_force_revoke", "2", nameof(Tunables.DisableForceRevoke), 0)]
    public void Constants_come_in_the_games_units(string key, string text, string name, double expected)
    {
        var tables = Load($$"""{"constant":[{"n":"{{key}}","v":"{{text}}"}]}""");
        // The property is found by name and converted to double, so that whole numbers, fractions
        // and switches fit one test.
        Assert.Equal(expected, Convert.ToDouble(typeof(Tunables).GetProperty(name)!.GetValue(tables.Const)), 0.001);
        // The rows don't stay in the map once their values are in Const.
        Assert.Equal(0, tables.ConstantMap.Count);
    }

    [Theory]
    [InlineData("skill_pts_max", "1.5")]
    [InlineData("criticle_1", "")]
    [InlineData("merge_params", "2")]
    [InlineData("merge_multi_card", "1,x")]
    public void An_unreadable_constant_fails_the_load_by_name(string key, string text) =>
        Assert.Contains(key, Assert.Throws<FormatException>(() => Load($$"""{"constant":[{"n":"{{key}}","v":"{{text}}"}]}""")).Message);

    /// <summary>
    /// The brackets may be missing. A level that can't be read gives 0 and keeps the id, but
    /// without a comma the whole text is dropped for no id and level 1.
    /// </summary>
    [Theory]
    [InlineData("[140001,30]", "140001", 30)]
    [InlineData("140001,30", "140001", 30)]
    [InlineData("[140001,abc]", "140001", 0)]
    [InlineData("[140001]", "", 1)]
    [InlineData("", "", 1)]
    public void Boss_texts(string text, string id, int level)
    {
        MainEpisodeConfig.ParseMonsterBoss(text, out var foundId, out var foundLevel);
        Assert.Equal((id, level), (foundId, foundLevel));
    }

    /// <summary>
    /// The player owns 13 and 5. The story's own monster must be owned even without conditions, and
    /// cardlv_30 is met from level 30 on. Conditions that can't be read, such as "bogus",
    /// "cardlv_x" or "monster_6_6", are skipped and don't keep the story closed.
    /// </summary>
    [Theory]
    [InlineData("", "13", 1, true)]
    [InlineData("", "99", 1, false)]
    [InlineData("cardlv_30", "13", 29, false)]
    [InlineData("cardlv_30;bogus;monster_5", "13", 30, true)]
    [InlineData("monster_6", "13", 30, false)]
    [InlineData("cardlv_x;monster_6_6", "13", 1, true)]
    public void Side_stories_open(string conditions, string monster, int bestLevel, bool open) =>
        Assert.Equal(open, UnlockConditions.Parse(conditions).Eval(monster, id => id is "13" or "5", bestLevel));

    /// <summary>
    /// The picture's number is 100000 plus the pictureId or, without one, the speaker's own: 8
    /// shows 3, and 9, which has no row, shows 9. Narutal adds no ending even for a main speaker.
    /// </summary>
    [Theory]
    [InlineData(7, SpeakerEmotion.Smile2, "100007_Smile2")]
    [InlineData(7, SpeakerEmotion.Narutal, "100007")]
    [InlineData(8, SpeakerEmotion.Smile, "100003")]
    [InlineData(9, SpeakerEmotion.Smile, "100009")]
    public void Only_main_speakers_change_their_face(int speaker, SpeakerEmotion emotion, string portrait)
    {
        Load("""{"npc":[{"descId":"7","main_speaker":true},{"descId":"8","pictureId":"3"}]}""");
        Assert.Equal(portrait, GameConfig.GetDramaSpeakerImg(speaker, emotion));
    }

    /// <summary>
    /// Progress is the way from the chapter's first to its last episode: (5 - 1) / (9 - 1) is 50%,
    /// though 5 has no row. In a chapter of one episode that distance is zero, and the answer is
    /// 0%, as for an episode beyond all chapters.
    /// </summary>
    [Theory]
    [InlineData(5, "50%")]
    [InlineData(9, "100%")]
    [InlineData(10, "0%")]  // a chapter of one episode
    [InlineData(77, "0%")]
    public void Tower_progress(int episode, string progress)
    {
        Load("""{"towerEpisode":[{"descId":"1","cdi":"1"},{"descId":"9","cdi":"1"},{"descId":"10","cdi":"2"}]}""");
        Assert.Equal(progress, GameConfig.GetTowerChapterProgress(episode));
    }

    static GameTables Load(string json) => Use(Required, json);
}
