namespace Pembra.Bench;

static class PlayerMeasure
{
    [Measure("player")]
    static IEnumerable<Reading> LoadingCards()
    {
        using var play = Play.Start();
        byte[] few = Answer(300), many = Answer(3000);
        var times = Enumerable.Range(0, 60).Select(_ => (Few: Load(few), Many: Load(many))).ToList()[30..];
        double seconds = MeasureTool.Median(times.Select(time => time.Many));
        yield return new("loading a player with 3,000 cards, against 300",
            seconds / MeasureTool.Median(times.Select(time => time.Few)), 12);
        yield return new("loading a player with 3,000 cards, ms", seconds * 1000, 100);
    }

    // Cards of every kind and level; every tenth holds the next in a slot.
    static byte[] Answer(int cards)
    {
        var kinds = GameConfig.GetMonsterConfigs(CardType.Monster);
        var records = Enumerable.Range(0, cards).Select(i => new Rpc.Monster
        {
            Id = $"m{i}",
            DescId = kinds[i % kinds.Count].DescId,
            Experience = i * 97,
            Entanglements = i % 10 == 0 ? [$"m{i + 1}"] : [],
        });
        return Json.Bytes(new Rpc.UserLoad { Inventory = new() { MonsterViewList = [.. records] } });
    }

    // From the answer's bytes to the filled cache, without the garbage of the load before.
    static double Load(byte[] answer)
    {
        MonsterCache.Clear();
        GC.Collect();
        return MeasureTool.Seconds(() => UserBlobParser.loadFromServer(Json.Read<Rpc.UserLoad>(answer)));
    }
}
