using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A row of a feature that servers may still send and the game does not show: only its id is kept.</summary>
public abstract class DormantConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
}

public class PartsConfig : DormantConfig;
public class PartsNpcConfig : DormantConfig;
public class PartsNpcBattlesConfig : DormantConfig;
public class PartsSetRewardConfig : DormantConfig;
public class GameAnnouncementConfig : DormantConfig;
public class SealedstoneBattlesConfig : DormantConfig;
public class SealedstoneNpcConfig : DormantConfig;
public class SealedstonePartsConfig : DormantConfig;
public class SealedstoneRewardConfig : DormantConfig;
public class SealstoneRandomRewardConfig : DormantConfig;
