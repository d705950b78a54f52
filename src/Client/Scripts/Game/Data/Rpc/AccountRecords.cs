using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "auth.registerDevice".</summary>
public class DeviceAccount
{
    [JsonPropertyName("userId")] public string? userId { get; set; }
    [JsonPropertyName("aid")] public string? aid { get; set; }
}

/// <summary>Answers "auth.proveAccount": only who knows the account can tell it. It gives away neither the password nor its hash.</summary>
public class AccountProof
{
    [JsonPropertyName("salt")] public byte[]? Salt { get; set; } // none when the server doesn't know the account
    [JsonPropertyName("proof")] public byte[]? Proof { get; set; }

    // Devices make their passwords at random, so few rounds are enough.
    public static byte[] Hash(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, 2000, HashAlgorithmName.SHA256, 32);

    public static AccountProof For(byte[] passwordHash, byte[] salt, string challenge) =>
        new() { Salt = salt, Proof = HMACSHA256.HashData(passwordHash, Encoding.UTF8.GetBytes(challenge)) };

    public bool Holds(string password, string challenge) =>
        Salt != null && Proof != null && Proof.AsSpan().SequenceEqual(For(Hash(password, Salt), Salt, challenge).Proof);
}

/// <summary>Answers "auth.issueToken".</summary>
public class IssueToken
{
    [JsonPropertyName("token")] public string? token { get; set; }
    [JsonPropertyName("aid")] public string? aid { get; set; }
    [JsonPropertyName("playerId")] public string? playerId { get; set; }
    [JsonPropertyName("expires")] public long expires { get; set; } // unix seconds
}

/// <summary>A social account that can log in as this player.</summary>
public class SnBind
{
    [JsonPropertyName("snName")] public string? SnName { get; set; }
    [JsonPropertyName("sn")] public SocialNetworks Sn { get; set; }
    [JsonPropertyName("snuid")] public string? Snuid { get; set; }
}

/// <summary>An entry in the answer to "auth.snLookup".</summary>
public class UserProgress
{
    [JsonPropertyName("lv")] public int Level { get; set; }
    [JsonPropertyName("nm")] public string? Nickname { get; set; }
}

/// <summary>Answers "user.inviteCodeInfo".</summary>
public class InviteCode
{
    [JsonPropertyName("count")] public int InviteCodeUsedCount { get; set; }
    [JsonPropertyName("codeUsed")] public bool InviteCodeUsed { get; set; }
    [JsonPropertyName("code")] public string? Code { get; set; }
}

/// <summary>Answers "ftue2.firstLoginBonus" and "user.autoLoad".</summary>
public class LoginBonus
{
    [JsonPropertyName("reward")] public string? Reward { get; set; }
    [JsonPropertyName("loginDays")] public int LoginDays { get; set; }
}

/// <summary>The address and pass of a push channel.</summary>
public class WhisperConnect
{
    [JsonPropertyName("port")] public int Port { get; set; }
    [JsonPropertyName("host")] public string? Host { get; set; }
    [JsonPropertyName("topic")] public string? Topic { get; set; }
    [JsonPropertyName("token")] public string? Token { get; set; }
}

public enum SocialNetworks
{
    None, Facebook, Mirror, GameCenter, GooglePlay, Email, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4,
    PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9,
}
