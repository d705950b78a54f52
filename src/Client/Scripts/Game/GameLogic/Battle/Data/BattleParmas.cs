namespace Pembra;

/// <summary>The order for one battle: who fights, against which waves, and which call opens it.</summary>
public class BattleParmas
{
    public string method = "";
    public Dictionary<string, object?>? param;
    /// <summary>Copies of the player's cards: a battle writes into them.</summary>
    public List<MonsterModel> playerData = [];
    public BattleData? battleData;
    public BattleFriendAssistantModel? assistant;
    public string battleBG = "1";
    /// <summary>Taken from the player when the server accepts the start.</summary>
    public int preUseEnergy;
    public object? extraData;
    public BattleType battleType;
    public BattleKind Kind => BattleKind.Of(battleType);
    public BattleRules Rules => field ??= Kind.Rules;
    /// <summary>Runs when the battle couldn't start and its scene is gone, with whether a window has told the player so.</summary>
    public Action<bool>? Failed;

    public static BattleParmas Create(string method, Dictionary<string, object?>? param, BattleType type) =>
        new() { method = method, param = param, battleType = type };

    public void SetBattleData(List<MonsterModel> player, BattleData? battleData, BattleFriendAssistantModel? friend, object? extra)
    {
        playerData = player;
        this.battleData = battleData;
        assistant = friend;
        extraData = extra;
    }

    public void SetExtraData(object? extra) => extraData = extra;

    /// <summary>Asks the server to open the battle. The loading screen is up, so nothing else is locked.</summary>
    public void Send(RPCResponse answered) => JRPC.Call(method, param, answered, lockScreen: false);

    /// <summary>Lets the team fight with the numbers the server holds.</summary>
    public void CheckPlayerData(Dictionary<string, Rpc.BattleTeamCheck>? monsterLevelData)
    {
        foreach (var card in playerData)
        {
            if (card.Id == null || monsterLevelData?.GetValueOrDefault(card.Id) is not { } held) continue;

            card.MonsterConfig.SetData(held.BaseHp, held.MaxHp, held.BaseAtk, held.MaxAtk, held.Chit, held.Speed);
            card.DoSetLevelData(held.Level, held.ExceedTimes);
        }
    }

    public List<string> GetPlayerIDS() => [.. playerData.Select(card => card.DescId).Distinct()];

    public List<string> GetMonstersIDS() => [.. GetPlayerIDS().Union(battleData?.GetAllIDS() ?? [])];

    public List<string> GetAllIDS() => GetMonstersIDS();

    public List<string> GetTeamDesID() => battleData?.CurrentTeamDesIDList ?? [];
}
