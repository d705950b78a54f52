using System.Security.Cryptography;

namespace Pembra.Server;

/// <summary>Tells this world from all others, whatever address leads to it. It stays with the saved game, and is no secret.</summary>
[Document("mark")]
public sealed record ServerMark(string Text)
{
    const string Only = "server";

    public static string Of(Store store) =>
        (store.Peek<ServerMark>(Only) ?? store.Add(Only, new ServerMark(RandomNumberGenerator.GetHexString(32, lowercase: true)))).Text;
}
