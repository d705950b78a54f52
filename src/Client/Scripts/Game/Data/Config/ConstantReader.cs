using System.Globalization;

namespace Pembra;

/// <summary>Reads the constant table by key. A missing row gives the default; without a table everything is zero or empty.</summary>
public sealed class ConstantReader(ConfigMap<ConstantConfig>? table)
{
    /// <summary>The keys asked for so far; the last is the one that a failure belongs to.</summary>
    public List<string> Asked { get; } = [];

    public int GetIntValue(string key, int dValue = 0) => Read(key, dValue, row => row.GetIntValue());
    public float GetFloatValue(string key, float dValue = 0) => Read(key, dValue, row => row.GetFloatValue());
    public double GetDoubleValue(string key, double dValue = 0) => Read(key, dValue, row => row.GetDoubleValue());
    public string GetValue(string key, string dValue = "") => Read(key, dValue, row => row.Value) ?? "";

    public string[] Texts(string key, string dValue = "") => GetValue(key, dValue) is { Length: > 0 } text ? text.Split(',') : [];

    /// <summary>A list of at least one number.</summary>
    public T[] Numbers<T>(string key, string dValue = "") where T : INumber<T> =>
        table is null ? [] : [.. GetValue(key, dValue).Split(',').Select(ConfigNumber.Parse<T>)];

    public double NumberAt(string key, int index)
    {
        if (table is null) return 0;
        double[] numbers = Numbers<double>(key);
        return index < numbers.Length ? numbers[index] : throw new FormatException($"expected {index + 1} numbers, found {numbers.Length}");
    }

    public int[] OptionalNumbers(string key) => [.. Texts(key).Where(part => part != "").Select(ConfigNumber.Parse)];

    /// <summary>Exactly <paramref name="count"/> numbers; those that are missing or unreadable are 0.</summary>
    public double[] LooseNumbers(string key, int count, string dValue)
    {
        var numbers = new double[count];
        foreach (var (index, part) in GetValue(key, dValue).Split(',', count).Index())
            double.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[index]);
        return numbers;
    }

    T? Read<T>(string key, T dValue, Func<ConstantConfig, T> parse)
    {
        Asked.Add(key);
        if (table is null) return default;
        return table.findById(key) is { } row ? parse(row) : dValue;
    }
}
