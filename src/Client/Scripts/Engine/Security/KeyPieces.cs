namespace Pembra;

/// <summary>How a seed and its piece make a key text.</summary>
public static class KeyPieces
{
    public const int AssetPrefix = 5;
    public const int RpcPrefix = 20;

    /// <summary>Completing a completed text changes nothing, so a restart may do it again.</summary>
    public static string Complete(string text, string piece, int keep) => (text + piece)[..keep] + piece;
}
