/*
 * Drives the table baker and the table checker over real content, which is copied first so that a
 * test can spoil it freely. The tests of mistakes write extra files, call Bake and look through
 * bakery.Problems, whose lines begin with file and line number. One test goes the whole way
 * instead: it bakes a drama without mistakes, finds the results through the baked version file and
 * loads them as tables and texts. The formula test calls Formula directly and bakes nothing.
 */
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Pembra.Content;

namespace Pembra.Tests;

/// <summary>Bakes a copy of the real tables, texts and dramas, with one file added.</summary>
public sealed class TableBakeTests : IDisposable
{
    readonly Bakery bakery = new();

    public TableBakeTests()
    {
        // Runs before each test case, since xUnit makes a new instance for each. The checks follow
        // ids from table to table and on to texts and dramas, so the added rows need real ones
        // around them.
        foreach (string kind in new[] { "tables", "texts", "dramas" })
            bakery.CopyFrom(Path.Join(Folders.Content, kind), $"content/{kind}");
    }

    string Baked => bakery.PathOf("baked");

    public void Dispose() => bakery.Dispose();

    /// <summary>
    /// A name such as tips.x.csv adds rows to the table tips, so its ids must not clash with the
    /// real ones. Line numbers count blank lines and remarks too: the row after an empty line is
    /// reported as (3). Columns within a cell count from 1: in HEAL&lt;5&gt;;ATK&lt;x&gt; the x is
    /// the thirteenth character.
    /// </summary>
    [Theory]
    [InlineData("tables/tips.x.csv", "descId,bsw\n\n900,1", "(3): 900: no text in texts/en_US/tips.txt")]
    [InlineData("tables/tips.x.csv", "# more\ndescId,bws", "(2): tips has no column \"bws\"")]
    [InlineData("tables/tips.x.csv", "descId,bsw\n900,1.5", "(2): 900.bsw: expected a whole number")]
    [InlineData("tables/tips.x.csv", "descId\n1", "(2): the id 1 is taken")]
    [InlineData("tables/tips.x.csv", "descId;bsw\n900;1", "(1): expected commas between the columns")]
    [InlineData("dramas/pve/9.txt", "== 90\nPippa: Hello, {username}", "(2): the game fills in no {username}; nearest \"{Username}\"")]
    [InlineData("tables/tip.csv", "descId", ": no table \"tip\"; nearest \"tips\"")]
    [InlineData("tables/gachaPromo.x.csv", "descId,mid\n900,999", "(2): 900.mid: no monster \"999\"")]
    [InlineData("tables/gachaPromo.x.csv", "descId,start\n900,soon", "(2): 900: the game can't load this row")]
    [InlineData("tables/mainSection.x.csv", "descId,cid\n900,3", "(2): expected the id")]
    [InlineData("tables/mainBattles.x.csv", "descId,msts,boss,tl\n9,\"[13,1,1]\",\"2,1.3\",60",
        "(2): 9.boss: expected a position from 1 to 1")]
    [InlineData("tables/wbSkill.x.csv", "descId,ie\n900,ATTACK<5>", "(2): 900.ie: no ImmediateEffectType \"ATTACK\"")]
    [InlineData("tables/wbSkill.x.csv", "descId,ie\n900,HEAL<5>;ATK<x>", "(2): 900.ie: expected a number, found \"x\" at column 13")]
    [InlineData("tables/loginBonus.x.csv", "d,r\n900,item_999[1]", "(2): 900.r: no items \"999\"")]
    [InlineData("tables/constant.x.csv", "n,v\nskill_pts_mx,3",
        "(2): the game reads no constant \"skill_pts_mx\"; nearest \"skill_pts_max\"")]
    [InlineData("tables/cardbag.x.csv", "t,c\n900..901,$(2 *)", "(2): expected a number or n")]
    [InlineData("texts/ja_JP/tips.x.txt", "900 = ?", "(1): \"900\" has no English text")]
    [InlineData("texts/en_US/tips.x.txt", "# Thai\n900 = ก", "(2): no font draws \"ก\" (U+0E01)")]
    [InlineData("texts/en_US/dialog.x.txt", "x = One\ny = Two", "(1): \"x\" has no text in texts/ko_KR, nor have 1 more")]
    [InlineData("texts/en_US/tips.x.txt", "1 = again", "(1): \"1\" has a text already")]
    [InlineData("texts/en_US/tips.x.txt", "900 = We have learnt it", "(1): \"learnt\" is written \"learned\"")]
    [InlineData("dramas/pve/9.txt", "== 90\nPipa: Hello", "(2): nobody is called \"Pipa\"; nearest \"Pippa\"")]
    [InlineData("dramas/pve/9.txt", "== 90\nPippa (Smirk): Hello", "(2): 90001.se: no SpeakerEmotion \"Smirk\"")]
    [InlineData("dramas/pve/9.txt", "== 90\n@effect FadeBlack\nPippa: Hello",
        "(2): FadeBlack shows nothing; a scene comes out of the dark with FadeWhite")]
    [InlineData("dramas/pve/9.txt", "== 90\nPippa: Hello?", "(2): 90: nothing leads here; expected it in mainEpisode.did")]
    [InlineData("tables/subBattles.x.csv", "descId,bid,msts,tl\n9,9,\"[13,1,1]\",60", "(2): 9: nothing leads here")]
    [InlineData("tables/monster.x.csv", "descId,type\n900,1", "(2): 900: no reward, summon, trade, wave or drama leads to this monster")]
    [InlineData("tables/monster.x.csv", "descId,type,album\n900,1,true", "(2): 900.album: nobody can complete the album")]
    [InlineData("tables/banner.x.csv", "descId,end\n900,2027-01-01 00:00:00", "(2): 900.end: this row would run out for good")]
    [InlineData("tables/subSection.x.csv", "descId,mid,uc\n900,13,monster_40001", "(2): 900: never opens")]
    public void A_mistake_is_refused_with_file_and_line(string file, string source, string expected)
    {
        bakery.Write(file, source);
        Bake();
        // One mistake may bring further complaints with it, so the expected one has to be among
        // them but need not be alone.
        Assert.Contains(bakery.Problems, line => line.StartsWith($"content/{file}{expected}"));
    }

    [Fact]
    public void A_placeholder_on_which_the_translations_agree_is_blamed_on_the_English()
    {
        // English says {nmae} and all the other languages say {name}. Blaming each translation
        // would give a complaint per language; the exact comparison below allows a single one,
        // against the English file.
        foreach (string locale in TextBook.Locales.Keys)
            bakery.Write($"texts/{locale}/dialog.x.txt", locale == TextBook.English ? "x = {nmae}" : "x = {name}");
        Bake();
        Assert.Equal(["content/texts/en_US/dialog.x.txt(1): \"x\" has {nmae} where its translations have {name}"], bakery.Problems);
    }

    [Theory]
    [InlineData("{n} times", "{m}回", "has {m} where English has {n}")]
    [InlineData("Victory", "<b>勝利", "has <b> where English has no placeholders or tags")]
    public void A_translation_keeps_the_placeholders_and_tags(string english, string japanese, string expected)
    {
        // The English text has to exist before the Japanese can be compared with it. The other
        // test is then called as a plain method on the same instance, so it bakes both files
        // together.
        bakery.Write("texts/en_US/tips.x.txt", $"900 = {english}");
        A_mistake_is_refused_with_file_and_line("texts/ja_JP/tips.x.txt", $"900 = {japanese}", $"(1): \"900\" {expected}");
    }

    /// <summary>
    /// Here n is 4. The first gives 100 + 40 * 3 = 220. In the second, the power comes before the
    /// product, 4 * 8 = 32, and floor(4 / 3) is 1. The third runs from left to right: 10 - 4 - 1 =
    /// 5, plus 4 % 3 / 8 = 0.125.
    /// </summary>
    [Theory]
    [InlineData("$(100 + 40 * (n - 1))", "220")]
    [InlineData("coin[$(round(4 * n ^ 1.5))];gold[$(floor(n / 3))]", "coin[32];gold[1]")]
    [InlineData("$(10 - n - 1 + n % 3 / 8)", "5.125")]
    public void Formulas_count_with_the_id(string cell, string filled) => Assert.Equal(filled, Formula.Fill(cell, 4, default));

    [Fact]
    public void The_game_loads_a_drama_from_its_own_download_in_its_language()
    {
        bakery.Write("dramas/pve/99.txt", "== 90 A test\n@background 2\nPippa (Smile, enter FromLeft, unknown): Well: hello.\n> She left.");
        // Something must lead to scene 90, or the checker would refuse it; this tutorial row does.
        bakery.Write("tables/tutorial2.x.csv", "descId,did\n900,90");
        // A text missing in any language is a mistake, so all of them get both lines. The ids are
        // the scene's number followed by a line number of three digits: 90001, 90002.
        foreach (string locale in TextBook.Locales.Keys.Except([TextBook.English]))
            bakery.Write($"texts/{locale}/Drama.x.txt", locale == "ko_KR" ? "90001 = 안녕\n90002 = 떠났다" : "90001 = 1\n90002 = 2");
        Bake();
        Assert.Empty(bakery.Problems);

        var version = Json.Read<Rpc.Version>(File.ReadAllText(Path.Join(Baked, GameTables.VersionFile)))!;
        var tables = GameTables.LoadBaked(Baked);
        // The tables loaded at the start hold no drama lines; those come with the separate
        // download that LoadAdditional reads next.
        Assert.Equal(0, tables.DramaMap.Count);
        Assert.Equal(1.5f, tables.Const.CommonCritArg);

        tables.LoadAdditional(Checked("config", version.PveDramaConfig!["99"]));
        // The spoken line carries the speaker's id, face, entrance and hidden name, along with the
        // background set before it. The line after > is narration: it has no speaker, and the
        // background is not repeated on it.
        Assert.Equal(
            [("40001", SpeakerEmotion.Smile, SpeakerShown.FromLeft, true, "2"), ("", SpeakerEmotion.None, SpeakerShown.None, false, "")],
            tables.DramaMap.allValue.Select(line =>
                (line.SpeakerId, line.SpeakerEmotion, line.SpeakerShown, line.HideSpeakerName, line.BgImg)));

        var package = JsonNode.Parse(File.ReadAllText(Checked("loc", version.PveDramaBundles![LocaleCode.KO_KR]["99"])))!;
        Assert.Equal(["안녕", "떠났다"], package["bundles"]!["drama"]!["strings"]!.AsObject().Select(text => (string?)text.Value));
        // Loading with a key that does not fit has to fail loudly rather than return tables full
        // of nonsense.
        Assert.ThrowsAny<Exception>(() => new GameTables()
            .LoadAndDecrypt(Checked("config", version.EncryptedConfigs![0]), "0123456789abcdef"));
    }

    /// <summary>
    /// Finds the served file of an entry and proves that its version is the SHA-256 of its bytes in
    /// lower-case hex, so that a changed file can't keep its old version.
    /// </summary>
    string Checked(string kind, Rpc.CdnFile entry)
    {
        var path = Path.Join(Baked, "served", kind, entry.FileName);
        Assert.Equal(Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(path))), entry.Version);
        return path;
    }

    /// <summary>
    /// Both run in one call, so Problems holds the complaints of either.
    /// </summary>
    void Bake() => bakery.Run([new TableBaker(), new TableChecker()]);
}
