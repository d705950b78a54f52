namespace Pembra;

/// <summary>An account on a social network that is bound to the player.</summary>
public record SnAccount(Rpc.SocialNetworks Sn, string? Snuid);
