namespace Pembra;

// What the player gains: currencies, experience, cards and items. It is booked with the answer that grants it, before any window opens:
// windows only show it, and whoever closes them loses nothing. "from" and "isFree" only serve usage tracking.
public partial class Player
{
    /// <summary>Every answer that grants something goes through here.</summary>
    public BattleResultModel HandlerRewards(Rpc.UserPropertiesChange? rewardsInfo, BattleResultModel? reward, string from, bool isFree)
    {
        var result = BattleResultModel.ParseRewardInfo(rewardsInfo, reward);
        HandlerRewards(result, from, isFree);
        return result;
    }

    /// <summary>Books goods that were paid for. The balances come last: they already hold whatever currency was bought.</summary>
    public BattleResultModel TakeGoods(Rpc.UserPropertiesChange change, string from = "", bool isFree = true)
    {
        var result = HandlerRewards(change, null, from, isFree);
        Wallet.UpdateWalletChanges(change.WalletChange, isDelta: false);
        return result;
    }

    public void HandlerRewards(BattleResultModel reward, string from, bool isFree)
    {
        reward.LevelBefore = Level;
        reward.ExpBefore = Exp;
        foreach (var gain in reward.PlayerRewards) ApplyReward(gain, from, isFree);
        foreach (var card in reward.MonsterModels) MonsterCache.Add(card);
        foreach (var item in reward.ItemRewards) AddItem(item, from, isFree);
        if (reward.FirstTimeReward is { FirstReward: { } first } firstTime)
        {
            if (first.Type == RewardType.Item) AddItem(first, from, isFree);
            else if (first.Type == RewardType.Monster) MonsterCache.Add(firstTime.MonsterReward);
            else ApplyReward(first, from, isFree);
        }
        MonsterCache.Instance.CardbagCapacity += reward.CardbagChange;
        reward.LevelAfter = Level;
    }

    public void ApplyReward(BattleReward reward, string from, bool isFree)
    {
        int count = reward.RewardCount;
        if (reward.Currency is { } currency) AddCurrency(currency, count);
        switch (reward.Type)
        {
            case RewardType.Xp: AddExperiment(count); break;
            case RewardType.Gold: StatNotification.SendGetGold(count, isFree, from); break;
            case RewardType.Coin: StatNotification.SendGetCoin(count, isFree, from); break;
            case RewardType.FreeSummonPoints: StatNotification.SendGetFreePt(count, isFree, from); break;
            case RewardType.GoldApple: StatNotification.SendGetGoldApple(count, isFree, from); break;
            case RewardType.PvpPoint: StatNotification.SendGetPvpPoint(count); break;
            case RewardType.EventSummonPoints when EventManager.IsCurrentEventActive(false):
                StatNotification.SendGetEventPt(count, isFree, EventManager.GetCurrentEventConfig(false)!.DescId);
                break;
        }
    }

    public void AddCurrency(Currency type, int amount)
    {
        if (amount <= 0 || !Enum.IsDefined(type)) return;

        Wallet[type] = (int)Math.Min(int.MaxValue, (long)Wallet[type] + amount); // the server stops there too
        if (type == Currency.Coin) StatNotification.SendCoinsChange(amount, KEY_REWARD);
    }

    /// <summary>Adds experience; true when the level changed.</summary>
    public bool AddExperiment(int exp)
    {
        if (exp <= 0) return false;

        int before = Level;
        Exp += exp;
        ResetPlayerLevel();
        NotificationCenter.RaiseUpdatePlayer(PlayerUpdateType.UPDATE_EXP);
        if (Level == before) return false;

        // Or it would stop refilling at the old limit. Since when it refills, the server says in the answer that brings the level.
        PlayerEnergyData.SetEnergy(CreateEnergy(PlayerEnergyData.ToRecord()));
        NotificationCenter.RaiseUpdatePlayer(PlayerUpdateType.LEVEL_UP);
        StatNotification.SendUserLevel(Level);
        return true;
    }

    public void ResetPlayerLevel() => Level = Exp <= 0 ? 1 : Math.Max(Level, GameConfig.Tables.UserLevels.LevelOf(Exp));

    static void AddItem(BattleReward item, string from, bool isFree)
    {
        ItemCache.ApplyReward(item);
        StatNotification.SendGetItem(item.RewardItem, item.RewardCount, isFree, from);
    }
}
