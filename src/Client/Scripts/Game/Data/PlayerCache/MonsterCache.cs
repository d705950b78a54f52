namespace Pembra;

/// <summary>The player's cards, with their locks, the bag's size, the album and the recent merge targets.</summary>
public class MonsterCache : DataCache<MonsterModel, MonsterCache>
{
    /// <summary>The id of a card that the server only counts; the cache gives it one of its own.</summary>
    public const string NoId = "-1";
    const int MergeHistoryLength = 10;

    static int nextGenerateKey = -5;

    readonly Dictionary<CardType, OrderedDictionary<string, MonsterModel>> CachedMonstersByCardType = [];
    readonly HashSet<string> lockedMonsters = [];
    readonly Dictionary<string, MonsterModel> allConfigMonsters = [];
    readonly List<string> collectedMonsters = [];
    readonly List<string> collectedMagas = [];
    int cardbagCapacity;
    int nextBuyCardbagTimes;

    public List<string> albumAbilityList { get; private set; } = [];
    public bool CacheInited { get; set; }
    public List<MonsterModel> MonstersList => GetMonstersByCardType(CardType.Monster);
    public List<MonsterModel> MagatamasList => GetMonstersByCardType(CardType.Magatama);
    /// <summary>The album: one card of each kind, at the best level and exceed count ever reached.</summary>
    public Dictionary<string, MonsterModel> AllConfigMonsters => allConfigMonsters;
    public List<string> CollectedMonsters => collectedMonsters;

    /// <summary>The bag never shrinks.</summary>
    public int CardbagCapacity
    {
        get => cardbagCapacity = Math.Max(cardbagCapacity, GameConst.FirstLevelCardbagCapacity);
        set => cardbagCapacity = Math.Max(cardbagCapacity, value);
    }

    public int NextBuyCardbagTimes
    {
        get => nextBuyCardbagTimes;
        set => nextBuyCardbagTimes = value;
    }

    /// <summary>The cards merged into last, newest first.</summary>
    public List<MonsterModel> MergeHistories => LocalData.HasKey(LocalDataType.Monster_Merge_Histories)
        ? [.. LocalData.Get<string>(LocalDataType.Monster_Merge_Histories).Split(',').Select(_GetValue).OfType<MonsterModel>()]
        : [];

    public static int getNextGenerateKey() => nextGenerateKey--;

    public static MonsterModel? AddMonsterFromRPC(Rpc.Monster record, bool isNew)
    {
        var model = UserBlobParser.ParseMonsterModel(record);
        model?.IsNew = isNew;
        Add(model);
        return model;
    }

    public override void _Add(MonsterModel? obj)
    {
        if (obj == null) return;

        if (obj.Id == NoId) obj.Id = $"{getNextGenerateKey()}";
        base._Add(obj);
        addToCache(obj);
        addToCollectCache(obj);
    }

    public override bool _Remove(string key) => _GetValue(key) is { } model && Remove(model);

    public override void _Clear()
    {
        base._Clear();
        CachedMonstersByCardType.Clear();
    }

    public bool Remove(MonsterModel obj)
    {
        CachedMonstersByCardType.GetValueOrDefault(obj.CardType)?.Remove(obj.Id);
        return base._Remove(obj.Id);
    }

    public List<MonsterModel> GetMonstersByCardType(CardType type) =>
        CachedMonstersByCardType.TryGetValue(type, out var cards) ? [.. cards.Values] : [];

    /// <summary>The player's cards of one kind.</summary>
    public List<MonsterModel> GetMonsterCount(MonsterConfig config) =>
        GetMonstersByCardType(config.Type).FindAll(model => model.DescId == config.DescId);

    public bool LockMonster(MonsterModel model)
    {
        if (model.IsMaga()) return false;

        model.IsLock = true;
        return lockedMonsters.Add(model.Id);
    }

    public bool UnlockMonster(MonsterModel model)
    {
        model.IsLock = false;
        return lockedMonsters.Remove(model.Id);
    }

    public bool IsMonsterLocked(string id) => lockedMonsters.Contains(id);

    public HashSet<string> GetLockedMonsters() => [.. lockedMonsters];

    public void UpdateLockedMonsters(HashSet<string> willLock)
    {
        foreach (var model in willLock.Union(GetLockedMonsters()).Select(_GetValue).OfType<MonsterModel>())
        {
            if (willLock.Contains(model.Id)) LockMonster(model);
            else UnlockMonster(model);
        }
    }

    public void IncreaseBuyCardbagTimes() => nextBuyCardbagTimes++;

    public void InitAllConfigMonsters()
    {
        foreach (var row in GameConfig.GetMonsterConfigs(CardType.Monster).Where(row => row.Album))
        {
            var model = MonsterModel.Create(row.DescId, MonsterOwnerType.Player);
            model.Level = 1;
            allConfigMonsters[row.DescId] = model;
        }
    }

    public bool HasCollected(string descId) => collectedMonsters.Contains(descId);

    public bool HasMagaCollected(string descId) => collectedMagas.Contains(descId);

    public void AddCollectMaga(string descId)
    {
        if (!HasMagaCollected(descId)) collectedMagas.Add(descId);
    }

    public void UpdateCollectMonster(string descId, int level, int exceedTime, bool isAdd)
    {
        if (!allConfigMonsters.TryGetValue(descId, out var best)) return;

        best.SetAlbumData(Math.Max(best.Level, level), Math.Max(best.GetExceedTime(), exceedTime));
        if (isAdd && !HasCollected(descId)) collectedMonsters.Add(descId);
    }

    public void UpdateCollectMonsterExceedTime(string descId, int exceedTime) => UpdateCollectMonster(descId, 1, exceedTime, isAdd: false);

    public void InitAblumAbility(List<string>? list) => albumAbilityList = [.. list ?? []];

    public void AddOpenAbilityToCache(string abilityId)
    {
        if (!IsAbilityStoryOpen(abilityId)) albumAbilityList.Add(abilityId);
    }

    public bool IsAbilityStoryOpen(string abilityId) => albumAbilityList.Contains(abilityId);

    public bool IsAbilityLevelOpen(string descId, int abilityLv) => allConfigMonsters.GetValueOrDefault(descId)?.Level >= abilityLv;

    public void AddMergeHistories(MonsterModel model)
    {
        var ids = MergeHistories.Prepend(model).Select(card => card.Id).Distinct().Take(MergeHistoryLength);
        LocalData.SaveData(LocalDataType.Monster_Merge_Histories, string.Join(',', ids));
    }

    void addToCache(MonsterModel model)
    {
        if (!CachedMonstersByCardType.TryGetValue(model.CardType, out var cards)) CachedMonstersByCardType[model.CardType] = cards = [];
        cards.TryAdd(model.Id, model);
        if (model.IsLock) LockMonster(model);
    }

    void addToCollectCache(MonsterModel model)
    {
        model.IsNewGacha = model.IsMaga()
            ? !HasMagaCollected(model.DescId)
            : model.CardType == CardType.Monster && !HasCollected(model.DescId);

        // A kind that is known already counts too: a card from the auction may be the best yet, and open abilities and side stories.
        if (model.IsMaga()) AddCollectMaga(model.DescId);
        else UpdateCollectMonster(model.DescId, model.Level, model.GetExceedTime(), isAdd: true);
    }
}
