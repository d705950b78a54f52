namespace Pembra;

/// <summary>Spells out the word of a celebration: each letter lands, and hops when the one after next does.</summary>
public static class BouncingLetters
{
    public const float LetterTime = 0.18f;

    const float Hop = 10, LastHopTime = 0.1f;

    public static void Hide(this Image[] letters) => Array.ForEach(letters, letter => letter.Node.SetActive(false));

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
}
