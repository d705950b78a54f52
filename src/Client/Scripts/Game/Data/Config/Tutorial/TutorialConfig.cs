/*
 * Carries one row of the tutorial table, filled by the JSON serializer through the short property
 * names. NextStep links a row to the one that follows, so the steps of a series form a chain
 * rather than relying on row order. The string properties start as "", so a key absent from the
 * JSON leaves empty text and not null.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>
/// Values count up from 0, so DramaGuide is 5 and PlaceHolder0 is 6. A member inserted in the
/// middle shifts those after it, and any number stored for them.
/// </summary>
public enum FtueStepType
{
    None, Drama, Battle, Guide, IntroImage, DramaGuide,
    PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8,
    PlaceHolder9,
}

/// <summary>
/// Numbered by position as well: FriendAssistant is 15 and PlaceHolder0 is 16.
/// </summary>
public enum FtueAction
{
    None, SelectCard, DreamBattle, EnterNickName, GetTeamMember, FirstBattle, SecondBattle, GachaFreeOne, SetTeamMember,
    ThirdBattle, GachaRareOne, FourthBattle, Enhance, FifthBattle, RaceRepress, FriendAssistant,
    PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8,
    PlaceHolder9,
}

/// <summary>One step of the tutorial.</summary>
public class TutorialConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("seryId")] public string SeryId { get; set; } = "";
    [JsonPropertyName("ns")] public string NextStep { get; set; } = ""; // "-1" ends the series
    [JsonPropertyName("ftueStepType")] public FtueStepType FtueStepType { get; set; }
    [JsonPropertyName("ftueAction")] public FtueAction FtueAction { get; set; }
    [JsonPropertyName("ap")] public string ActionParam { get; set; } = ""; // monster ids, joined by ";"
    [JsonPropertyName("did")] public string DramaId { get; set; } = ""; // before the action,after it
    [JsonPropertyName("battleId")] public string BattleId { get; set; } = "";
    [JsonPropertyName("gid")] public string GuideId { get; set; } = "";
    [JsonPropertyName("smid")] public string SelectMonsterId { get; set; } = "";
    [JsonPropertyName("dmid")] public string DefaultMonsterId { get; set; } = "";
    [JsonPropertyName("nick")] public string NickNameLine { get; set; } = "";
    [JsonPropertyName("gacha")] public string GachaId { get; set; } = "";
}
