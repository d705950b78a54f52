namespace Pembra.Server;

/// <summary>The latest answers of each caller, so that a call that comes again is answered again but not carried out again.</summary>
public sealed class StoredAnswers(Store store)
{
    // Of each method: while "Try again" waits for days, nothing but the game's own calls goes on, and they push out only their like.
    const int KeptPerPlayer = 10;
    const int KeptWithoutPlayer = 500;

    // An answer may hold a token. It is enciphered with the call's own content, which only the caller knows.
    static readonly AES Cipher = new("answer ");

    public byte[]? Find(string? playerId, string content)
    {
        string call = Sessions.Digest(content);
        return store.Database.Value("SELECT body FROM answers WHERE owner = ?1 AND call = ?2", playerId ?? "", call) is byte[] body
            ? Cipher.Decrypt(body, content, call[..16])
            : null;
    }

    public void Forget(string playerId) => store.Database.Run("DELETE FROM answers WHERE owner = ?1", playerId);

    public void Keep(string? playerId, string method, string content, byte[] answer)
    {
        string owner = playerId ?? "";
        string call = Sessions.Digest(content);
        store.Database.Run("INSERT INTO answers (owner, method, call, body) VALUES (?1, ?2, ?3, ?4)", owner, method, call,
            Cipher.Encrypt(answer, content, call[..16]));
        store.Database.Run(
            "DELETE FROM answers WHERE id IN (SELECT id FROM answers WHERE owner = ?1 AND method = ?2 ORDER BY id DESC LIMIT -1 OFFSET ?3)",
            owner, method, playerId is null ? KeptWithoutPlayer : KeptPerPlayer);
    }
}
