namespace Pembra;

/// <summary>Keys and codes of the account calls.</summary>
public static class ServerKeyDictionary
{
    public const string USER_ID = "userId";
    public const string PASSWORD = "passwd";
    public const string TOKEN = "token";
    public const int NETWORK_ERROR = -2;
    public const int UNKOWN_SERVER_SIDE_ERROR = -1;
}
