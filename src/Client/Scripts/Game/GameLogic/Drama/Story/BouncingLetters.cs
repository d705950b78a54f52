/*
 * Animates a row of letter images in two steps: Prepare hides them and picks those to use, and
 * Spell then shows them one by one on a single sequence. Prepare has to come first, and its result
 * is what Spell should get, since outside US English the word may use fewer images than the
 * template has.
 */
namespace Pembra;

/// <summary>Spells out the word of a celebration: each letter lands, and hops when the one after next does.</summary>
public static class BouncingLetters
{
    public const float LetterTime = 0.18f;

    const float Hop = 10, LastHopTime = 0.1f, EasternWidth = 96, BangWidth = 56;

    /// <summary>Hides the template's English letters, and gives those that will spell the word in the player's language.</summary>
    public static Image[] Prepare(this Image[] letters, string wordKey)
    {
        foreach (var letter in letters) letter.Node.SetActive(false);
        if (LocManager.IsEnUsLocalCode) return letters;

        string word = LocManager.DialogString(wordKey);
        // Centres the word on zero: two wide letters and a bang take 96 + 96 + 56 = 248, so x
        // starts at -124 and the letters' centres fall at -76, 20 and 96.
        float x = -word.Sum(WidthOf) / 2;
        foreach (var (character, letter) in word.Zip(letters))
        {
            letter.Sprite = Sprite.Find(character == '!' ? "story-letter-bang" : $"story-letter-{character}");
            letter.Node.LocalPosition = letter.Node.LocalPosition with { X = x + WidthOf(character) / 2 };
            x += WidthOf(character);
        }
        // The word may not have more characters than the template has images; the images left over
        // stay hidden.
        return letters[..word.Length];
    }

    /// <summary>
    /// Needs at least two letters, because the closing hops reach back to count - 2.
    /// </summary>
    public static Sequence Spell(this Image[] letters, Component owner)
    {
        MusicManager.PlayUISound("UI_Player_LevelUp");
        var spelling = owner.Sequence();
        Tween HopOf(int index, float seconds, int loops) => letters[index].Node.TweenLocalY(Hop, seconds).Looped(loops, LoopKind.Yoyo);
        foreach (var (index, letter) in letters.Index())
        {
            spelling.InsertCall(index * LetterTime, () => letter.Node.SetActive(true));
            spelling.Insert(index * LetterTime, letter.Node.TweenScale(1, LetterTime));
            if (index >= 2) spelling.Insert(index * LetterTime, HopOf(index - 2, LetterTime, 2));
        }
        int count = letters.Length;
        return spelling
            .Insert(count * LetterTime, HopOf(count - 2, LastHopTime, 4))
            .Insert((count + 1) * LetterTime - LastHopTime, HopOf(count - 1, LastHopTime, 4));
    }

    static float WidthOf(char character) => character == '!' ? BangWidth : EasternWidth;
}
