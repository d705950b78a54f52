using System.Text.Json.Serialization;

namespace Pembra;

public enum DramaType { Pve_Drama, Raid_Drama, Tower_Drama, GuildRaid_Drama, Sub_Drama, Gacha_Drama, WorldBoss_Drama }

/// <summary>How a speaker's portrait enters.</summary>
public enum SpeakerShown
{
    None, FromLeft, FromRight, FromDown, FadeIn, QuickShake, SlowMove, Surprised, ShakeOnce, ShakeTwice, Swing, Updown, SlowSwing,
    SlowMoveFromright,
    PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9, PlaceHolder10, PlaceHolder11, PlaceHolder12,
}

/// <summary>The names are part of the portraits' file names.</summary>
public enum SpeakerEmotion
{
    None, Narutal, Surprised, Smile, Anger, Sad, Puzzled, Pain, Shy, Smile2, Narutal2,
    PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8,
    PlaceHolder9,
}

public enum BgEffect
{
    None, Black, White, Red, Danger, ShakeOnce, ShakeTwice, ShakeForever, Angry, Sad, Puzzled, Surprised, Smoke, FadeBlack,
    FadeWhite,
    PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8,
    PlaceHolder9,
}

public enum LineEffect { None, ShakeOnce, ShakeTwice, ShakeForever }

/// <summary>One line of a drama. Its id is also the key of its text.</summary>
public class DramaConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("dramaId")] public string DramaId { get; set; } = "";
    [JsonPropertyName("sid")] public string SpeakerId { get; set; } = ""; // "0": the player; empty: a narrator
    [JsonPropertyName("se")] public SpeakerEmotion SpeakerEmotion { get; set; }
    [JsonPropertyName("ss")] public SpeakerShown SpeakerShown { get; set; }
    [JsonPropertyName("hsn")] public bool HideSpeakerName { get; set; } // shown as "???"
    [JsonPropertyName("hn")] public bool HideName { get; set; } // no name box at all
    [JsonPropertyName("le")] public LineEffect LineEffect { get; set; }
    [JsonPropertyName("bgi")] public string BgImg { get; set; } = ""; // empty keeps the background
    [JsonPropertyName("bge")] public BgEffect BgEffect { get; set; }
    [JsonPropertyName("bgm")] public string Bgm { get; set; } = ""; // empty keeps the music, "BGM_Drama_Clear" stops it
    [JsonPropertyName("voice")] public string Voice { get; set; } = "";
    [JsonPropertyName("deleted")] public bool Deleted { get; set; }
    [JsonPropertyName("chapterId")] public string ChapterId { get; set; } = "";
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";
}
