using System.Text;

namespace Pembra.Tests;

/// <summary>Masked numbers, the small text helpers, JSON and the cipher.</summary>
public class ValueTests
{
    [Theory]
    [InlineData(7, 2, 3)]
    [InlineData(7, 0, 0)]
    [InlineData(int.MinValue, -1, int.MinValue)]
    public void Masked_division_never_throws(int a, int b, int expected) => Assert.Equal<int>(expected, (SafeInt)a / (SafeInt)b);

    [Fact]
    public void Masked_numbers_wrap_round_and_leave_the_dice_alone()
    {
        Dice.Seed(5);
        int first = Dice.Range(0, 1_000_000);
        Dice.Seed(5);
        Assert.Equal<int>(int.MinValue, (SafeInt)int.MaxValue + 1);
        Assert.Equal<long>(long.MinValue, (SafeLong)long.MaxValue + 1);
        Assert.Equal(0.1f, ((SafeFloat)0.1f).GetValue());
        Assert.Equal(1.234568f, ((SafeFloat)1.2345678f).GetValue());
        Assert.Equal(first, Dice.Range(0, 1_000_000));

        Assert.False(((SafeInt)4).Equals((object)4L));
        Assert.Throws<OverflowException>(() => (SafeFloat)1 / (SafeFloat)0);
    }

    [Theory]
    [InlineData(4, "abcdef", "abcd...")]
    [InlineData(4, "abcd", "abcd")]
    [InlineData(3, "小怪兽", "小怪...")]
    [InlineData(2, "🦊🦊", "🦊...")] // never through the middle of a character
    public void A_name_is_cut_at_its_width(int limit, string name, string expected) =>
        Assert.Equal(expected, GameUtils.formatLimitString(limit, name));

    [Theory]
    [InlineData("-10", "-5")]
    [InlineData("-1", "0")]
    [InlineData("9", "10")]
    [InlineData("99999999999999999998", "99999999999999999999")]
    public void Ids_compare_as_numbers(string smaller, string larger) =>
        Assert.True(GameUtils.stringIntCompare(smaller, larger) < 0 && GameUtils.stringIntCompare(larger, smaller) > 0);

    [Theory]
    [InlineData("pip.pa+1@barn-yard.example", true)]
    [InlineData("pippa@barn", false)]
    [InlineData("pip..pa@barn.example", false)]
    [InlineData("pippa@-barn.example", false)]
    [InlineData("pippa@barn.example\n", false)]
    public void Mail_addresses_are_told_from_other_text(string text, bool expected) => Assert.Equal(expected, GameUtils.IsEmail(text));

    [Theory]
    [InlineData("https://store.example/pembra", true)]
    [InlineData("mailto:help@barn.example?subject=Hi", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("calc.exe", false)]
    [InlineData("", false)]
    public void Only_web_and_mail_addresses_are_opened(string address, bool expected) =>
        Assert.Equal(expected, PluginFunctions.OpenUrl(address));

    [Fact]
    public void The_parser_reads_numbers_and_says_where_it_stumbled()
    {
        Assert.Equal("-12.5", new ParserBase(" -12.5 rest").readNumber());
        Assert.Equal("Unexpected character at: 0 'a' in a  Expected: x",
            Assert.Throws<ParseException>(() => new ParserBase("a").consume('x')).Message);
        Assert.Throws<ParseException>(() => new ParserBase("").consume('x'));
    }

    [Fact]
    public void Json_is_read_leniently_and_written_plainly()
    {
        var map = JsonUtils.JsonToDictionary("""{"n": 3, "inner": {"on": true}, "list": ["1", 2.0, null]}""");
        Assert.Equal(3L, map["n"]);
        Assert.True(DictionaryUtils.ConvertToDictionary(map["inner"])!.GetNullableBoolean("on"));
        Assert.Equal([1, 2, 0], map.GetList<int>("list"));

        var byLanguage = Json.Read<Dictionary<LocaleCode, string>>("""{"EN_US": 1, "4": "two"}""");
        Assert.Equal("""{"2":"1","4":"two"}""", Json.Write(byLanguage));
    }

    [Fact]
    public void The_cipher_matches_a_known_answer()
    {
        // printf monsters | openssl enc -aes-128-cbc -K <first half of the SHA-256 of "saltword"> -iv <0123456789abcdef as bytes>
        var cipher = new AES("salt");
        byte[] known = Convert.FromHexString("329c42bac3810e58028b2d8976257a13");
        Assert.Equal(known, cipher.Encrypt("..monsters"u8.ToArray(), 2, "word", "0123456789abcdef"));
        Assert.Equal("monsters", Encoding.UTF8.GetString(cipher.Decrypt(known, "word", "0123456789abcdef")));
    }

    [Theory]
    [InlineData(1080, 1920, 639, 639, 0)]    // a phone
    [InlineData(1080, 2340, 640, 640, 250)]  // a tall phone
    [InlineData(1536, 2048, 852, 757, 0)]    // a tablet
    [InlineData(1920, 1080, 2019, 757, 0)]   // a desktop window
    [InlineData(640, 1136, 640, 640, 0)]
    public void The_interface_fits_the_screen(int width, int height, int simWidth, int fixedWidth, int extraHeight)
    {
        Globals.Measure(width, height);
        var measured = (Globals.SimWidth, Globals.FixedWidth, Globals.LHeight, Globals.LScreenFlag);
        Globals.Measure(Globals.Width, Globals.Height);
        Assert.Equal((simWidth, fixedWidth, extraHeight, extraHeight > 0), measured);
    }
}
