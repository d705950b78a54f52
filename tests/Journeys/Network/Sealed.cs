/*
 * Builds encrypted requests by hand and opens those that an Impostor has caught, so that tests can
 * go round the client. Of encrypts a text, SendTo posts it with the record's headers and decodes
 * the answer, and Open undoes a request from the client. Both directions take their password from
 * PasswordFor.
 */
using System.Text;

namespace Pembra.Tests;

/// <summary>A call without a token, made by hand and sent past the client.</summary>
sealed record Sealed(byte[] Body, string Signature = Sealed.SomeSignature, bool Packed = false, string? Authorization = null)
{
    /// <summary>
    /// The signature takes part in the encryption, so a body made by Of opens only with this one.
    /// </summary>
    public const string SomeSignature = "6B2F9E10-K7Q2M4Z";

    static readonly HttpClient Web = new(new SocketsHttpHandler { UseProxy = false });

    public static AES Cipher { get; } = new(Deployment.Current.RpcKeys.Salt);
    public static string Password => Deployment.Current.RpcKeys.DefaultPassword;

    public static Sealed Of(string json) => Of(Encoding.UTF8.GetBytes(json));
    public static Sealed Of(byte[] plain) => new(Cipher.Encrypt(plain, Password, SomeSignature));

    /// <summary>The text of a request that an <see cref="Impostor"/> has caught.</summary>
    public static string Open(List<string> head, byte[] body)
    {
        bool hasToken = head.Exists(line => line.StartsWith("Authorization"));
        body = Cipher.Decrypt(body, PasswordFor(hasToken ? Impostor.Header(head, "Authorization") : null),
            Impostor.Header(head, "x-request-signature"));
        // Unpacked after decryption, because packing comes first on the sending side.
        return Encoding.UTF8.GetString(head.Contains("x-rc1: t") ? RpcWire.Unpack(body, int.MaxValue) : body);
    }

    public RawResponse SendTo(Uri server)
    {
        using var message = new HttpRequestMessage(HttpMethod.Post, new Uri(server, "/game/sapi2")) { Content = new ByteArrayContent(Body) };
        message.Headers.TryAddWithoutValidation("x-request-signature", Signature);
        if (Packed) message.Headers.Add("x-rc1", "t");
        if (Authorization != null) message.Headers.TryAddWithoutValidation("Authorization", Authorization);

        // A connection that breaks comes out of Result as an AggregateException, which the kill
        // test relies on to end its threads.
        using var answer = Web.SendAsync(message).Result.EnsureSuccessStatusCode();
        byte[] body = answer.Content.ReadAsByteArrayAsync().Result;
        // An answer without a signature isn't encrypted and is taken as it is.
        if (answer.Headers.TryGetValues("x-request-signature", out var signature))
            body = Cipher.Decrypt(body, PasswordFor(Authorization), signature.Single());
        return RPCLoader.Decode(answer.Headers.Contains("x-rc2") ? RpcWire.Unpack(body, int.MaxValue) : body);
    }

    static string PasswordFor(string? masked) => masked is null ? Password : masked + Deployment.Current.RpcKeys.PasswordSalt;
}
