/*
 * Takes one call from encrypted body to encrypted answer. Answer picks a password by the
 * authorization header, Read uses it to turn the body into JSON, the dispatcher works out the
 * reply, and Send writes it, encrypted with the same password. A body that Read can't make sense
 * of never reaches the dispatcher.
 */
using System.Buffers;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Unicode;
using Microsoft.AspNetCore.Http;

namespace Pembra.Server;

/// <summary>The server's end of the wire: deciphers and unpacks a call, and sends its answer back the same way.</summary>
sealed class CallEndpoint(Dispatcher dispatcher, Mishaps mishaps)
{
    const int LongestBody = 512 << 10;

    static readonly CypherHelper Cypher =
        new(Deployment.Current.RpcKeys.Salt, Deployment.Current.RpcKeys.DefaultPassword, Deployment.Current.RpcKeys.PasswordSalt);

    public async Task Answer(HttpContext http)
    {
        var headers = http.Request.Headers;
        string masked = headers[RpcWire.AuthorizationHeader].ToString();
        string password = masked.Length == 0 ? Cypher.computeDefaultPassword() : Cypher.computePasswordFromToken(masked);
        if (await Read(http.Request, password) is not { } body)
        {
            // In the clear: a caller whose cipher differs from ours could read nothing else.
            await Send(http.Response, new GameError(GameErrorCodes.BadRequestUnableToDecrypt).ToAnswer());
            return;
        }

        // A lost request is never dispatched. A lost answer has already been worked out, so
        // whatever the dispatcher did has happened, though the caller sees only a broken
        // connection.
        byte[]? answer = mishaps.RequestIsLost() ? null : dispatcher.Answer(body, headers[RpcWire.ServerVersionHeader].ToString());
        if (answer is null || mishaps.AnswerIsLost())
        {
            http.Abort();
            return;
        }
        // Packing comes before encryption because encrypted bytes hardly shrink. The headers must
        // be set before Send starts the response.
        if (answer.Length > RpcWire.LongestPlainBody)
        {
            answer = RpcWire.Pack(answer);
            http.Response.Headers[RpcWire.PackedAnswerHeader] = "t";
        }
        string signature = RandomNumberGenerator.GetHexString(16);
        http.Response.Headers[RpcWire.SignatureHeader] = signature;
        await Send(http.Response, Cypher.aes.Encrypt(answer, password, signature));
    }

    static async Task<JsonElement?> Read(HttpRequest request, string password)
    {
        try
        {
            // Asking for one byte above the limit tells a body of exactly 524288 bytes, which is
            // accepted, from a longer one, without buffering all of the latter. A shorter body
            // returns when it ends.
            var received = await request.BodyReader.ReadAtLeastAsync(LongestBody + 1);
            byte[] body = received.Buffer.ToArray();
            request.BodyReader.AdvanceTo(received.Buffer.End);
            if (body.Length > LongestBody) return null;

            body = Cypher.aes.Decrypt(body, password, request.Headers[RpcWire.SignatureHeader].ToString());
            if (request.Headers[RpcWire.PackedRequestHeader] == "t") body = RpcWire.Unpack(body, LongestBody);
            return Utf8.IsValid(body) ? JsonElement.Parse(body) : null;
        }
        catch (Exception error)
            when (error is IOException or CryptographicException or ArgumentException or InvalidDataException or JsonException)
        {
            return null;
        }
    }

    static async Task Send(HttpResponse response, byte[] body)
    {
        response.ContentType = RpcWire.ContentType;
        response.ContentLength = body.Length;
        await response.Body.WriteAsync(body);
    }
}
