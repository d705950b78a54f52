namespace Pembra;

/// <summary>A login to an outside account. For an e-mail address the token is the code that the player typed.</summary>
public class SnAccountSession(Rpc.SocialNetworks network, string userId, string token)
{
    public readonly SnAccount account = new(network, userId);
    public readonly string token = token;
    public string userName = "";

    public string UserName => userName != "" ? userName : account.Snuid ?? "";
}
