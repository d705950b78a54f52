/*
 * Checks where lines break, how a text fits its box, which signs the fonts can draw, and how input
 * fields take typing. Line tests read the laid-out letters, whose Index points back into the
 * source text, and join the lines with '|' for comparison. Field tests queue keys, text and
 * compositions and then call Step, which hands them over in the order they were queued.
 * Fonts.Language and Clipboard.Text are shared, so a test sets what it relies on.
 */
namespace Pembra.Tests;

public class TextTests : EngineTest
{
    [Theory]
    [InlineData("one two three", 90, "one two |three")]
    [InlineData("well-known", 90, "well-|known")]
    [InlineData("mmmmmm", 60, "mmm|mmm")]                            // a word wider than the line is cut
    [InlineData("one\n\ntwo", 500, "one||two")]
    [InlineData("一二三四五", 60, "一二三|四五")]
    [InlineData("一二三。四五", 60, "一二|三。|四五")]                      // no line begins with a closing mark
    [InlineData("一二「三」", 60, "一二|「三」")]                       // nor ends with an opening one
    [InlineData("一二三的四五六", 60, "一二|三的四|五六")]                 // nor begins with what hangs on the word before it
    [InlineData("一二三四。\n五", 60, "一二|三四。|五")]                // no character is left alone
    [InlineData("一二三四五，六七八九十。", 200, "一二三四五，|六七八九十。")] // and two get their phrase
    [InlineData("敵にかみついて自分を回復。", 220, "敵にかみついて|自分を回復。")]
    [InlineData("一二3天后", 60, "一二|3天后")]                        // a number keeps what it counts
    [InlineData("ベリートニック x 1", 165, "ベリートニック |x 1")]     // and an amount its sign
    [InlineData("森のモンスター", 120, "森の|モンスター")]               // Japanese breaks between its phrases
    [InlineData("報酬を受け取る", 100, "報酬を|受け取る")]
    [InlineData("次はお皿をえらぶ", 140, "次はお皿を|えらぶ")]
    [InlineData("あれ、くつ下がない", 140, "あれ、|くつ下がない")]
    [InlineData("今はもう何年も", 80, "今はもう|何年も")]
    [InlineData("限界突破の「絆」", 120, "限界突破の|「絆」")]
    [InlineData("ゴックン執行官", 120, "ゴックン|執行官")]
    [InlineData("今はバトル中です", 120, "今は|バトル中です")]
    [InlineData("確率で気絶（2秒）", 140, "確率で|気絶（2秒）")]
    [InlineData("友はTwo Spoonsさん", 180, "友は|Two Spoonsさん")]
    [InlineData("ゴールドチケット", 120, "ゴールドチ|ケット")]           // a phrase too long is cut, but not before a small kana
    [InlineData("モンスターたち", 80, "モンス|ターたち")]                // nor before a long vowel
    [InlineData("숲에서 기다려", 80, "숲에서 |기다려")]
    [InlineData("숲 Lv5에서ㅋㅋ", 120, "숲 |Lv5에서ㅋㅋ")]
    [InlineData("<color=#ff0000>a</color><b>b</b><size=9>c</size>", 500, "abc")]
    [InlineData("1 < 2 <i>x</i> <color=?>", 500, "1 < 2 <i>x</i> <color=?>")]
    public void Lines_break_where_a_reader_expects(string text, float width, string expected)
    {
        // The size is 20, so a full-width character takes 20 and a width of 60 holds three of
        // them: "一二三四五" becomes "一二三|四五".
        var layout = new TextLayout().Set(text, new(20, width));
        var letters = layout.Letters.ToArray();
        // End is exclusive. Tags and line feeds have no letters of their own, so they are missing
        // from the joined text: "one\n\ntwo" gives an empty line between the bars, and a tag that
        // is not understood shows up as plain text.
        var lines = layout.Lines.ToArray().Select(line => string.Concat(letters[line.Start..line.End].Select(letter => text[letter.Index])));
        Assert.Equal(expected, string.Join('|', lines));
    }

    [Theory]
    [InlineData("応募はしてないわ。荷物にいるだけ。", "応募はしてないわ。|荷物にいるだけ。")]
    [InlineData("睡覺沒什麼。看我，好久沒睡了。", "睡覺沒什麼。|看我，好久沒睡了。")]
    [InlineData("起來，小飼養員。夢外有個傢伙，還備了餐巾。", "起來，小飼養員。|夢外有個傢伙，|還備了餐巾。")] // the box has room for it
    [InlineData("敵3体をていねいに打って175ダメージ。自分の被ダメージ減。", "敵3体をていねいに|打って175ダメージ。|自分の被ダメージ減。")]
    [InlineData("でも、ベッドで寝られるのは一匹。", "でも、ベッドで|寝られるのは一匹。")] // one word alone is no line
    [InlineData("가방 볼까요? <color=#D8365D>와,</color> 안목이 좋네요.", "가방 볼까요? |와, 안목이 좋네요.")]
    [InlineData("She just said “we know” to us.", "She just said “we |know” to us.")] // but English has its words
    public void An_eastern_line_ends_where_a_reader_pauses(string words, string expected)
    {
        var text = Open("""<Text name="T" size="220,100" Align="TopLeft" Wrap="true" />""").Get<Text>()!;
        text.text = words;
        // Shown is up to date as soon as the text is set; no step is needed in between.
        var letters = text.Shown.Letters.ToArray();
        var lines = text.Shown.Lines.ToArray().Select(line => string.Concat(letters[line.Start..line.End].Select(letter => words[letter.Index])));
        Assert.Equal(expected, string.Join('|', lines));
    }

    /// <summary>
    /// The first line's End is the number of letters on it, marks included. In the first text the
    /// comma is the fourth letter, in the second the seventh. In the third a break after the comma
    /// would leave ten letters, too many for one line of 170, so the twelve are halved into six and
    /// six.
    /// </summary>
    [Theory]
    [InlineData("一二三，四五六七八九。", 4)]
    [InlineData("一二三四五六，七八九。", 7)] // equal lines would cut the longer clause
    [InlineData("一，二三四五六七八九十。", 6)] // breaking at the comma would take a third line
    public void Centred_Chinese_breaks_at_a_comma_or_else_in_the_middle(string words, int firstLine)
    {
        var text = Open("""<Text name="T" size="170,100" Wrap="true" />""").Get<Text>()!;
        text.text = words;
        Assert.Equal((2, firstLine), (text.Shown.Lines.Length, text.Shown.Lines[0].End));
    }

    [Theory]
    [InlineData("en_US"), InlineData("zh_CN"), InlineData("zh_TW"), InlineData("ja_JP"), InlineData("ko_KR")]
    public void Every_language_draws_every_script_and_sign(string language)
    {
        const string characters = "éßñ→※秒：—×…€£¥₩兽獸の몬";
        Fonts.Language = language;
        var standIn = Fonts.Find(0x1F600);
        string missing = string.Concat(characters.Where(character => Fonts.Find(character) == standIn));
        // The language is shared by the tests, so it is put back before the assertion, which may
        // throw.
        Fonts.Language = "en_US";
        Assert.Equal("", missing);
    }

    [Fact]
    public void A_text_knows_its_size_at_once_and_shrinks_or_grows_to_fit()
    {
        var text = Open("""<Text name="T" size="100,24" Wrap="true" />""").Get<Text>()!;
        text.text = "one two three four";
        // The preferred height is that of the text at full size, whatever the box: 72, although
        // the box is 24 high and the shown text has shrunk to fit it.
        Assert.Equal(72, text.PreferredHeight, 0.01);
        Assert.True(text.Shown.Height < 30);

        text.Grow = Grow.Height;
        // Growing changes the object itself and takes a step; the text then has room and returns
        // to its full size.
        Step();
        Assert.Equal((72, 72), (MathF.Round(text.Node.Height), MathF.Round(text.Shown.Height)));
    }

    /// <summary>
    /// The line shrinks from 24 down to 18 at the least. "The Late Again" fits at 19; the longest
    /// one does not fit even at 18 and is cut, its three dots counting as letters.
    /// </summary>
    [Theory]
    [InlineData("Late Again", "Late Again", 24)]
    [InlineData("The Late Again", "The Late Again", 19)]      // a little smaller will do
    [InlineData("The Late Again Club", "The Late Aga...", 18)]
    public void A_typed_line_shrinks_while_it_can_be_read_and_is_then_cut(string words, string shown, float size)
    {
        var text = Open("""<Text name="T" size="140,30" FontSize="24" Rich="false" />""").Get<Text>()!;
        text.text = words;
        var letters = text.Shown.Letters.ToArray();
        Assert.Equal((shown.Length, size), (letters.Length, MathF.Round(letters[0].Size)));
        Assert.True(text.Shown.Width <= 140.5f);
    }

    [Fact]
    public void A_field_takes_typing_paste_and_an_input_method_up_to_its_limit()
    {
        var field = Open("""
            <Canvas name="C"><Box name="F" size="300,50"><InputField CharacterLimit="8" /><Text name="Label" anchor="fill" /></Box></Canvas>
            """).GetInChildren<InputField>()!;
        field.EndEdit += text => Diary.Add(text);
        Tap(Vector2.Zero);
        // The sign is a surrogate pair, and one Backspace must remove both halves. The composition
        // then shows in the label but is not yet part of the field's text.
        Keys.QueueText("a😀");
        Keys.QueueDown(Key.Backspace);
        Keys.QueueComposition("nihao");
        Step();
        Assert.Equal(("a", "anihao"), (field.text, field.Label.text));

        Keys.QueueText("你好");
        // After Home the paste goes in front of "a你好", which leaves 8 - 3 = 5 places. "<b>" and
        // the line feed, turned into a space, take four; the next sign needs two and ends the
        // paste.
        Keys.QueueDown(Key.Home);
        Clipboard.Text = "<b>\n😀 and more";
        Keys.QueueDown(Key.Paste);
        Step();
        // A tap outside the field, which is 50 high, takes the focus away and so raises EndEdit.
        Tap(new(0, 300));
        Saw("<b> a你好"); // the pair that only half fits stays out
        // Seven letters are shown, so the typed "<b>" appears as it stands and is not read as a
        // tag.
        Assert.Equal((7, false), (field.Label.Shown.Letters.Length, field.IsFocused));

        // A composition replaces the selection in the label at once, before it is accepted.
        field.SelectAll();
        Keys.QueueComposition("你");
        Step();
        Assert.Equal("你", field.Label.text);
    }

    [Theory]
    [InlineData("", "old", "!")]
    [InlineData("\a", "old", "!")]   // nothing that a field takes
    [InlineData("new", "new", "new!")]
    public void Only_a_text_replaces_what_is_selected(string clipboard, string pasted, string typedNext)
    {
        var field = Open("""
            <Canvas><Box size="300,50"><InputField /><Text name="Label" anchor="fill" /></Box></Canvas>
            """).GetInChildren<InputField>()!;
        field.text = "old";
        Clipboard.Text = clipboard;
        Tap(Vector2.Zero);
        Keys.QueueDown(Key.SelectAll);
        Keys.QueueDown(Key.Paste);
        Step();
        Assert.Equal(pasted, field.text);
        // This shows whether the selection survived: after a paste of nothing "old" is still
        // selected and "!" replaces it, while after "new" the caret stands at the end.
        Keys.QueueText("!");
        Step();
        Assert.Equal(typedNext, field.text);
    }

    [Theory]
    [InlineData(3, "라", "가나다", "라")]
    [InlineData(2, "라", "가나", "라")]     // no more than fits
    [InlineData(3, "다", "가나다", "")]     // some input methods type it all the same
    public void What_is_still_being_composed_belongs_to_the_field_that_is_left(int limit, string next, string left, string entered)
    {
        var fields = Open("""
            <Canvas>
              <Box name="A" size="300,50"><InputField /><Text name="Label" anchor="fill" /></Box>
              <Box name="B" size="300,50" at="0,100"><InputField /><Text name="Label" anchor="fill" /></Box>
            </Canvas>
            """).GetAllInChildren<InputField>();
        fields[0].CharacterLimit = limit;
        Tap(Vector2.Zero);
        Keys.QueueText("가나");
        Keys.QueueComposition("다");
        Step();
        Tap(new(0, 100));
        // The second field has the focus by now. Leaving has already given "다" to the first field
        // if its limit allowed, so when the input method sends the same text again, the second
        // field must not take it; a different text such as "라" is its own.
        Keys.QueueComposition("");
        Keys.QueueText(next);
        Step();
        Assert.Equal((left, entered), (fields[0].text, fields[1].text));
    }

    static void Tap(Vector2 point)
    {
        Pointer.QueuePress(point);
        Pointer.QueueRelease(point);
        Step();
    }
}
