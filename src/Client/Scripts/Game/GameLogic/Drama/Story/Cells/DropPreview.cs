namespace Pembra;

/// <summary>The cards that the waves of a battle may leave behind, rarest first.</summary>
public class DropPreview : Component
{
    public SceneObject[] Places = [];

    public void Show(IEnumerable<MainBattlesConfig> waves)
    {
        var kinds = waves.SelectMany(wave => wave.Rewards.Split(';'))
            .Select(entry => BattleReward.Parse(entry.Split('{')[0])).Where(drop => drop?.Type == RewardType.Monster)
            .Select(drop => GameConfig.MonsterMap.findById(drop!.RewardItem)).OfType<MonsterConfig>()
            .Distinct().OrderByDescending(kind => kind.Rarity).ToList();
        Node.SetActive(kinds.Count > 0);
        foreach (var (index, place) in Places.Index())
        {
            place.SetActive(index < kinds.Count);
            if (index >= kinds.Count) continue;
            var kind = kinds[index];
            place.GetInChildren<MonsterImage>()!.SetIDData(kind.AssetID);
            // A coin magatama has no attribute, and so no small frame.
            place.Child("Border")!.Get<Image>()!.Sprite = kind.GetMonsterTypeFrameSmallSprite() ?? kind.GetMonsterTypeFrameSprite();
        }
    }
}
