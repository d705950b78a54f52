using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>A player as they stand before a battle that they have never fought.</summary>
public sealed record Attempt(MainEpisodeConfig Episode, bool IsSideStory, Account Player, List<string> Members, MonsterBattleData Helper)
{
    public bool IsTower { get; init; }

    public string Title()
    {
        if (IsTower) return LocManager.TowerEpisodeTitle("TowerEpisode", Episode.DescId);
        return IsSideStory ? LocManager.SubEpisodeTitle(Episode.DescId) : LocManager.MainEpisodeTitle(Episode.DescId);
    }

    public BattleData Battle()
    {
        if (IsTower) return TowerBattleData.Create(Episode, -1);
        return IsSideStory ? SubBattlePointData.Create(Episode, -1) : BattlePointData.Create(Episode, -1);
    }

    public List<MonsterModel> Team()
    {
        var guest = MonsterModel.CreateRPCMonster(Helper);
        guest.IsHelperMonster = guest.IsStrangerMonster = true;
        return [.. Members.Select(id => Fighter(Player.Cards[id])), guest];
    }

    // The running client belongs to another account, so the card is described as a helper's would be, with the abilities it has opened.
    static MonsterModel Fighter(Monster card)
    {
        var described = MonsterModel.CreateRPCConfigData(card.DescId!, Coach.Level(card), card.ExceedTime);
        described.UnlockAbility = [.. GameConfig.GetMonster(card.DescId!)!.AbilityIds.Split(';').Where(IsOpen)];
        return MonsterModel.CreateRPCMonster(described);

        bool IsOpen(string id) => AbilityOpenData.Create(GameConfig.MonsterAbilityMap.findById(id)?.UnlockCondition) is { openType: AbilityOpenType.Level } need
            && Coach.Level(card) >= int.Parse(need.openData);
    }
}
