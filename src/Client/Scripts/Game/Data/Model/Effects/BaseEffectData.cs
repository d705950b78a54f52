namespace Pembra;

/// <summary>A parsed effect text: at most one item of each type, in the order written.</summary>
public class BaseEffectData<T> where T : struct, Enum
{
    /// <summary>The whole text of a list that has no effects.</summary>
    public const string NoEffects = "NONE";

    static readonly Dictionary<string, T> types = parseTypes();
    protected readonly OrderedDictionary<T, EffectTypeItemData> data = [];

    public OrderedDictionary<T, EffectTypeItemData>.ValueCollection Values => data.Values;

    public static T GetType(string name) => types.GetValueOrDefault(name);

    public void AddData(T key, EffectTypeItemData item) => data.Add(key, item);

    public EffectTypeItemData? GetData(T key) => data.TryGetValue(key, out var item) ? item : null;

    public EffectTypeItemData? GetDefaultData() => data.Count > 0 ? data.GetAt(0).Value : null;

    public List<EffectTypeItemData> GetApplyData(EffectTypeItemData? mainData)
    {
        var others = Values.Where(item => item != mainData).ToList();
        foreach (var item in others) item.abilityChecker = true;
        return others;
    }

    public void RemoveData(T key) => data.Remove(key);

    public virtual void SetLevel(int level)
    {
        foreach (var item in Values) item.level = level;
    }

    /// <summary>Reads the items of a text. An unknown name has type 0, which only target lists keep.</summary>
    protected void Read(string? text, bool keepUnknown)
    {
        if (text == null) throw new EffectFormatException("expected an effect text, found none", 1);

        int column = 1;
        foreach (string piece in text.Split(';'))
        {
            var item = EffectTypeItemData.parseItem(piece, column);
            var key = GetType(item.name);
            item.type = Convert.ToInt32(key);
            if ((item.type != 0 || keepUnknown) && !data.TryAdd(key, item))
                throw new EffectFormatException($"\"{key}\" stands twice in one list", column);
            column += piece.Length + 1;
        }
    }

    protected EffectTypeItemData? Take(T key) => data.Remove(key, out var item) ? item : null;

    static Dictionary<string, T> parseTypes() => Enum.GetValues<T>().ToDictionary(member => member.ToString());
}
