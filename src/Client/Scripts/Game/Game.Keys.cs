/*
 * Passes texts held in GameConst through KeyPieces.Complete, each with a piece delivered by an
 * event. The pre-init handler completes the asset texts with one prefix, the init handler the
 * others with a second prefix.
 */
namespace Pembra;

// The cipher texts are completed at each start, from their seeds and the pieces that the title's lock template hands over.
public partial class Game
{
    public static string GetEventKey(string baseText, string piece) => KeyPieces.Complete(baseText, piece, KeyPieces.AssetPrefix);

    public static string GetEventKey2(string baseText, string piece) => KeyPieces.Complete(baseText, piece, KeyPieces.RpcPrefix);

    /// <summary>
    /// Each result overwrites the text it was made from, so a further run would start from the
    /// completed text. The order of the pieces decides which text gets which.
    /// </summary>
    void GamePreInitCompleteEvent(string key1, string key2, string key3, string key4)
    {
        GameConst.AssetsSalt = GetEventKey(GameConst.AssetsSalt, key1);
        GameConst.AssetsPassword = GetEventKey(GameConst.AssetsPassword, key2);
        GameConst.AssetsPasswordSalt = GetEventKey(GameConst.AssetsPasswordSalt, key3);
        GameConst.AssetIV = GetEventKey(GameConst.AssetIV, key4);
    }

    void GameInitCompleteEvent(string key1, string key2, string key3, string key4)
    {
        GameConst.EncyptSalt = GetEventKey2(GameConst.EncyptSalt, key1);
        GameConst.DefaultPassword = GetEventKey2(GameConst.DefaultPassword, key2);
        GameConst.PasswordSalt = GetEventKey2(GameConst.PasswordSalt, key3);
    }
}
