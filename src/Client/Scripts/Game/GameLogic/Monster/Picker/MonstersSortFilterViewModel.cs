/*
 * Holds the filter sets and sort order of a monster list, decides whether a monster shows, and
 * compares two of them. A monster must match the sets for stars, attribute and profession, and the
 * type set too unless the caller waives it. GetSortLocalDataJson and ParseJsonData carry the state
 * to JSON and back through Stored, with the sets only while canSaveFiltering is on. Equality goes
 * by content, so an edited Clone can be checked against its source.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>
/// These numbers are stored on the device and index the button's labels, so a new order would
/// change what old data means.
/// </summary>
public enum SortMonstersState { ATK, HP, Level, Rarity, Id }

/// <summary>Monsters, exceed cards, coin magas and all other magas.</summary>
public enum MonsterFilterTypes { Monster, Exceed, NoPro, Maga }

/// <summary>Which monsters a list shows and in what order, and the text in which the device remembers that.</summary>
public sealed class MonstersSortFilterViewModel
{
    public HashSet<MonsterAttribute> FilteringAttrs = [];
    public HashSet<Profession> FilteringPros = [];
    public HashSet<MonsterFilterTypes> FilteringMonsterTypes = [];
    public HashSet<int> FilteringStars = [];
    public SortMonstersState SortState;
    public bool SortAsc;

    public MonstersSortFilterViewModel() => Reset();

    public static bool canSaveFiltering => Runtime.getOrDefaultBool("save_monster_filtering", true);

    /// <summary>Everything shows, the rarest first.</summary>
    public void Reset()
    {
        // UnionWith adds in place: the set objects stay the same, and values they hold beyond
        // these lists remain.
        FilteringAttrs.UnionWith(
            [MonsterAttribute.Anima, MonsterAttribute.Divina, MonsterAttribute.Phantom,
                MonsterAttribute.None, MonsterAttribute.ExceedCard]);
        FilteringPros.UnionWith([Profession.Melee, Profession.Cure, Profession.Ranged, Profession.None, Profession.Saver]);
        FilteringMonsterTypes.UnionWith(Enum.GetValues<MonsterFilterTypes>());
        FilteringStars.UnionWith([1, 2, 3, 4, 5]);
        SortState = SortMonstersState.Rarity;
        SortAsc = false;
    }

    /// <summary>
    /// The sets are copied, not shared, so edits to the clone don't reach this model.
    /// </summary>
    public MonstersSortFilterViewModel Clone() => new()
    {
        FilteringAttrs = [.. FilteringAttrs],
        FilteringPros = [.. FilteringPros],
        FilteringMonsterTypes = [.. FilteringMonsterTypes],
        FilteringStars = [.. FilteringStars],
        SortState = SortState,
        SortAsc = SortAsc,
    };

    /// <summary>
    /// SetEquals ignores order: stars 1, 2 equal stars 2, 1.
    /// </summary>
    public override bool Equals(object? obj) => obj is MonstersSortFilterViewModel other
        && SortState == other.SortState && SortAsc == other.SortAsc
        && FilteringAttrs.SetEquals(other.FilteringAttrs) && FilteringPros.SetEquals(other.FilteringPros)
        && FilteringMonsterTypes.SetEquals(other.FilteringMonsterTypes) && FilteringStars.SetEquals(other.FilteringStars);

    /// <summary>
    /// Leaving out the sets is allowed, since equal models still get equal hashes. The two fields
    /// can change, so a model must not be altered while it is a key in a hash table.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(SortState, SortAsc);

    /// <summary>A set that the text lacks shows everything; a text that can't be read changes nothing.</summary>
    public void ParseJsonData(string text)
    {
        // Key and direction must both be there; a text with ss but no sa is passed over whole.
        if (Read(text) is not { State: { } state, Ascending: { } ascending } stored) return;
        // Checked before Reset, so a key outside 0 to 4 leaves the present state untouched.
        if (!Enum.IsDefined((SortMonstersState)state)) return;

        // Must come before the sets are read, because each stored set replaces a default and a
        // missing one relies on it.
        Reset();
        SortState = (SortMonstersState)state;
        SortAsc = ascending;
        // With saving off, sets from an earlier text are ignored, but its key and direction have
        // been taken.
        if (!canSaveFiltering) return;

        // Only null keeps the default. An empty array is taken as it stands and lets no attribute
        // through.
        if (stored.Attrs != null) FilteringAttrs = [.. stored.Attrs.Select(value => (MonsterAttribute)value)];
        if (stored.Pros != null) FilteringPros = [.. stored.Pros.Select(value => (Profession)value)];
        if (stored.Stars != null) FilteringStars = [.. stored.Stars];
        if (stored.Types != null) FilteringMonsterTypes = [.. stored.Types.Select(value => (MonsterFilterTypes)value)];

        // Savers are hidden only by a player who has said so.
        if (!LocalData.HasKey(LocalDataType.Monsters_PlayerControlSaverFilter)) FilteringPros.Add(Profession.Saver);
    }

    public string GetSortLocalDataJson()
    {
        var stored = new Stored { State = (int)SortState, Ascending = SortAsc };
        // The sets are still null here and are left out of the text, so just ss and sa are
        // written, such as 3 and false after a Reset.
        if (!canSaveFiltering) return Json.Write(stored);

        stored.Attrs = [.. FilteringAttrs.Select(value => (int)value)];
        stored.Pros = [.. FilteringPros.Select(value => (int)value)];
        stored.Stars = [.. FilteringStars];
        stored.Types = [.. FilteringMonsterTypes.Select(value => (int)value)];
        return Json.Write(stored);
    }

    public bool Shows(MonsterModel monster, bool anyType) =>
        FilteringStars.Contains(monster.Rarity) && FilteringAttrs.Contains(monster.Attribute) && FilteringPros.Contains(monster.Profession)
        && (anyType || ShowsTypeOf(monster.Config));

    /// <summary>
    /// The direction turns the key, the rarity behind it and the final level, but not the maga
    /// order or DescId, which stay the same when the player flips the arrow.
    /// </summary>
    public int Compare(MonsterModel a, MonsterModel b, bool magasFirst)
    {
        int direction = SortAsc ? 1 : -1;
        int order = direction * CompareBy(SortState, a, b);
        // False sorts before true, so magas come last among equals unless magasFirst turns the
        // sign.
        if (order == 0) order = a.IsMaga().CompareTo(b.IsMaga()) * (magasFirst ? -1 : 1);
        if (order == 0) order = string.CompareOrdinal(a.DescId, b.DescId);
        // Only copies of one kind get this far. Descending, level 10 against level 4 gives -1 * 1,
        // so the 10 comes first.
        if (order == 0 && SortState == SortMonstersState.Rarity) order = direction * a.Level.CompareTo(b.Level);
        return order;
    }

    /// <summary>Ascending by the key, and among equals by rarity.</summary>
    public static int CompareBy(SortMonstersState key, MonsterModel a, MonsterModel b)
    {
        // Rarity has no arm of its own: it falls to 0 and is settled by the return below.
        int order = key switch
        {
            SortMonstersState.ATK => ((int)a.SimAttack).CompareTo(b.SimAttack),
            SortMonstersState.HP => ((int)a.SimHP).CompareTo(b.SimHP),
            SortMonstersState.Level => a.Level.CompareTo(b.Level),
            SortMonstersState.Id => GameUtils.stringIntCompare(a.Id, b.Id),
            _ => 0,
        };
        return order != 0 ? order : a.Rarity.CompareTo(b.Rarity);
    }

    /// <summary>
    /// A JsonException becomes null, which ParseJsonData treats like a text without a key; other
    /// exceptions pass through.
    /// </summary>
    static Stored? Read(string text)
    {
        try
        {
            return Json.Read<Stored>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    bool ShowsTypeOf(MonsterConfig kind)
    {
        // With Monster chosen, whatever is not a maga shows, even if TypeOf calls it Exceed or
        // NoPro. Without it, such a card shows only when its own type is chosen.
        if (!kind.IsMaga() && FilteringMonsterTypes.Contains(MonsterFilterTypes.Monster)) return true;
        return FilteringMonsterTypes.Contains(TypeOf(kind));
    }

    /// <summary>
    /// The order of the tests decides: a maga without a profession is NoPro, so IsProNone must be
    /// asked before IsMaga.
    /// </summary>
    static MonsterFilterTypes TypeOf(MonsterConfig kind)
    {
        if (kind.IsExceedCard()) return MonsterFilterTypes.Exceed;
        if (kind.IsProNone()) return MonsterFilterTypes.NoPro;
        return kind.IsMaga() ? MonsterFilterTypes.Maga : MonsterFilterTypes.Monster;
    }

    /// <summary>
    /// The stored shape. Its properties are nullable so that a missing value differs from a given
    /// one, and a changed JSON name would lose what devices already hold.
    /// </summary>
    sealed class Stored
    {
        const JsonIgnoreCondition Unset = JsonIgnoreCondition.WhenWritingNull;

        [JsonPropertyName("attrs"), JsonIgnore(Condition = Unset)] public int[]? Attrs { get; set; }
        [JsonPropertyName("pros"), JsonIgnore(Condition = Unset)] public int[]? Pros { get; set; }
        [JsonPropertyName("stars"), JsonIgnore(Condition = Unset)] public int[]? Stars { get; set; }
        [JsonPropertyName("types"), JsonIgnore(Condition = Unset)] public int[]? Types { get; set; }
        [JsonPropertyName("ss")] public int? State { get; set; }
        [JsonPropertyName("sa")] public bool? Ascending { get; set; }
    }
}
