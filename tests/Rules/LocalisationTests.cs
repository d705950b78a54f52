/*
 * Tests how texts are chosen, filled and formatted for a language. A test calls Begin first, which
 * fixes the clock and the machine's locale and then creates the LocManager; the static calls on
 * LocManager and VLoc work after that. Locale, clock and the remembered default are static state,
 * so Dispose puts them back for the tests that follow.
 */
namespace Pembra.Tests;

public sealed class LocalisationTests : EngineTest
{
    readonly TempFolder temp = new();

    public LocalisationTests() => Folders.Persistent = temp.Folder;

    public override void Dispose()
    {
        Platform.Locale = Fonts.Language = "en_US";
        LocManager.ForgetDefaultLocale();
        Clock.FollowDevice();
        temp.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// A value that opens the text gets a capital ("Ann"), but a single letter does not. A name
    /// that was not passed keeps its braces, while a null value leaves nothing. In a reference,
    /// "id" stands for the key being looked up, here "line", hence Posy. Broken or unknown
    /// references vanish, and a text that refers to itself stops after a limited number of turns.
    /// </summary>
    [Theory]
    [InlineData("Hello {name}", "Hello ann")]
    [InlineData("{ name } says", "Ann says")]
    [InlineData("{letter} says", "a says")]
    [InlineData("{ later } and {nothing}.", "{later} and .")]
    [InlineData("A{nl}B{zwsp}", "A\nB\u200B")]
    [InlineData("Meet {#Names#id} and {#names#7}", "Meet Posy and Vex")]
    [InlineData("{#a#b#c}{#a#}{#names#none}!", "!")]
    [InlineData("{count} and {unclosed", "1.5 and {unclosed")]
    [InlineData("la{#test#line}", "lalalalalalalalala")]
    [InlineData("Dear {friend}, {empty}", "Dear Old\nPip, {empty}")]
    public void Placeholders_and_references_are_filled(string text, string expected)
    {
        // The names go through a dictionary because "7" cannot be a property of an anonymous type.
        // The lookup below asks for "TEST" while the bundle is "Test", so case must not matter.
        Begin("en_US").addBundleString(Json.Write(new
        {
            bundles = new
            {
                Test = new { strings = new { line = text } },
                names = new { strings = JsonUtils.JsonToDictionary("""{"line": "Posy", "7": "Vex"}""") }
            },
        }));
        Assert.Equal(expected, VLoc.T2("TEST", "line",
            "name", "ann", "letter", "a", "nothing", null, "count", 1.5, "friend", VLoc.TN("Old{nl}Pip"), "empty", VLoc.TK("names", "7")));
    }

    [Fact]
    public void A_token_keeps_its_grammar_through_its_encoded_form()
    {
        // The unknown word is dropped without an error, and the case that is set separately comes
        // back as the last of the attributes.
        var token = VLoc.TK("names", "7", "masc,definite,plural,nonsense");
        token.cases = "dative";
        token.index = 2;
        Assert.Equal("a424", token.Encode());

        var decoded = new LocalizerToken { count = 3 };
        decoded.Decode("a424");
        Assert.Equal("masc,definite,plural,dative", decoded.Attributes);
    }

    /// <summary>
    /// Both "-" and "_" may part the locale. Chinese is chosen here by its script, so a bare "zh"
    /// gets English, as does a language without texts.
    /// </summary>
    [Theory]
    [InlineData("en-GB", "Tap to begin")]
    [InlineData("fr-FR", "Tap to begin")]
    [InlineData("zh", "Tap to begin")]
    [InlineData("zh-Hans-CN", "点击开始")]
    [InlineData("zh-Hant-TW", "點擊開始")]
    [InlineData("ja_JP", "タップしてはじめる")]
    [InlineData("ko", "터치하여 시작")]
    public void The_machine_chooses_the_language_and_English_fills_its_gaps(string machine, string expected)
    {
        Begin(machine);
        Assert.Equal(expected, LocManager.DialogString("tap_to_start_label"));
        // The reference comes from the English texts but is resolved in the chosen language, so
        // both labels must agree there too.
        Assert.Equal(LocManager.DialogString("btn_cancel"), LocManager.DialogString("cancel_label")); // a reference that only English has
    }

    [Fact]
    public void A_package_that_cannot_be_read_changes_nothing()
    {
        var texts = Begin("en_US");
        JsonLanguage sound = new("sound", """{"bundles": {"dialog": {"strings": {"btn_ok": "Aye"}}}}"""u8.ToArray());
        // The sound package stands first, so it would already be in force if packages were applied
        // one by one as they are read.
        Assert.ThrowsAny<Exception>(() => texts.addBundles([sound, new JsonLanguage("cut", sound.data[..20])]));
        Assert.Equal("OK", LocManager.DialogString("btn_ok"));

        texts.addBundles([sound]);
        Assert.Equal(("Aye", "Cancel"), (LocManager.DialogString("btn_ok"), LocManager.DialogString("btn_cancel")));
    }

    /// <summary>
    /// The rough form moves to a larger unit only beyond one whole of it: 3,600 seconds are still
    /// "60m", and 60 are "60s". The exact form shows 7,505 as 2 × 3,600 + 5 × 60 + 5, but 25 hours
    /// as just "1d". The clock form drops the seconds and lets hours run past 24.
    /// </summary>
    [Theory]
    [InlineData("en_US", 90_000, "1d", "1d", "25:00")]
    [InlineData("en_US", 7_505, "2h", "2h5m5s", "02:05")]
    [InlineData("en_US", 3_600, "60m", "1h0m0s", "01:00")]
    [InlineData("en_US", 60, "60s", "0h1m0s", "00:01")]
    [InlineData("en_US", 0, "0s", "0h0m0s", "Over")]
    [InlineData("ja_JP", 7_505, "2時間", "2時間5分5秒", "02:05")]
    public void A_count_down_runs_through_days_hours_minutes_and_seconds(string locale, int seconds, string rough, string exact, string clock)
    {
        Begin(locale);
        var left = TimeSpan.FromSeconds(seconds);
        Assert.Equal((rough, exact, clock), (LocManager.FormatTimeCountdown(left), LocManager.FormatTimeInterval(left),
            LocManager.FormatTimeLeft(ZonedDateTime.UtcNow().Add(left))));
    }

    /// <summary>
    /// Server times are eight hours ahead of UTC, so 04:05 on the 8th falls on the evening of the
    /// 7th. A time that cannot be parsed, or a tag that is not closed, leaves the text as it is.
    /// </summary>
    [Theory]
    [InlineData("From <time>2027-03-08 04:05</time> to <time>2027-03-09 20:00</time>", "From 3/7(Sun)-20:05 to 3/9(Tue)-12:00")]
    [InlineData("<time>soon</time> or <time>never", "<time>soon</time> or <time>never")]
    public void Server_times_in_a_text_are_shown_in_the_devices_zone(string text, string expected)
    {
        Begin("en_US");
        Platform.Zone = TimeZoneInfo.Utc;
        Assert.Equal(expected, LocManager.ReplaceTimeFormat(text));
    }

    [Theory]
    [InlineData("en_US", "8 Mar 2027 04:05")]
    [InlineData("zh_CN", "2027年3月8日 04:05"), InlineData("zh_TW", "2027年3月8日 04:05"), InlineData("ja_JP", "2027年3月8日 04:05")]
    [InlineData("ko_KR", "2027년 3월 8일 04:05")]
    public void The_date_of_news_reads_in_the_languages_order(string locale, string expected)
    {
        Begin(locale);
        Platform.Zone = TimeZoneInfo.Utc;
        Assert.Equal(expected, new AnnouncementContent(new() { Show = "2027-03-08 12:05:00" }).Date);
    }

    static LocManager Begin(string machineLocale)
    {
        Clock.UtcNow = new DateTime(2027, 3, 8);
        Platform.Locale = machineLocale;
        // The remembered default must go before the LocManager is created, or the language of an
        // earlier call could outlive the new locale.
        LocManager.ForgetDefaultLocale();
        return new SceneObject("Texts").Add<LocManager>();
    }
}
