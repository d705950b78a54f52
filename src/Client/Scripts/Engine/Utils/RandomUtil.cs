namespace Pembra;

/// <summary>The game's rules of chance, all drawn from <see cref="Dice"/>.</summary>
public static class RandomUtil
{
    const string Characters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>From <paramref name="min"/> up to, but never, <paramref name="max"/>.</summary>
    public static int Range(int min, int max) => Dice.Range(min, max);

    public static float Range(float min, float max) => Dice.Range(min, max);

    public static bool Percent(float percent) => percent >= 100 || percent > 0 && percent >= Range(0f, 100f);

    public static bool SampleRate(double rate) => Dice.Noise(10000) < Math.Truncate(rate * 10000);

    public static char GetRandomChar() => Characters[Dice.Noise(Characters.Length)];

    public static T? GetRandom<T>(IReadOnlyList<T> list) => list.Count == 0 ? default : list[Range(0, list.Count)];

    public static TValue? GetRandom<TKey, TValue>(Dictionary<TKey, TValue> dictionary) where TKey : notnull =>
        dictionary.Count == 0 ? default : dictionary.Values.ElementAt(Range(0, dictionary.Count));

    public static MonsterComponent? GetRandomMonster(IReadOnlyList<MonsterComponent> monsters) => GetRandom(monsters);

    public static T? GetRandomInArray<T>(T[] array) => GetRandom(array);

    public static T? GetRandomInList<T>(List<T> list) => GetRandom(list);

    /// <summary>Moves all elements into a new list in random order: the source is empty afterwards.</summary>
    public static List<T> GetRandomList<T>(List<T> source)
    {
        var shuffled = new List<T>(source.Count);
        while (source.Count > 0)
        {
            int index = Range(0, source.Count);
            shuffled.Add(source[index]);
            source.RemoveAt(index);
        }
        return shuffled;
    }
}
