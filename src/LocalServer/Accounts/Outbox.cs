using System.Globalization;
using System.Text;

namespace Pembra.Server;

/// <summary>This server posts nothing: it leaves each e-mail as an .eml file in a folder beside its database.</summary>
public sealed class Outbox(Store store, ServerClock clock)
{
    const int MostKept = 100;

    public string Folder => Path.Join(Path.GetDirectoryName(store.Database.FilePath), "outbox");

    /// <param name="address">One that has been checked. It has no say in the file's name.</param>
    public void Send(string address, string subject, string body)
    {
        var now = DateTimeOffset.FromUnixTimeSeconds(clock.Seconds);
        string[] lines =
        [
            $"From: Pembra <{Deployment.Current.SupportEmail}>",
            $"To: {address}",
            $"Date: {now.ToString("ddd, dd MMM yyyy HH:mm:ss +0000", CultureInfo.InvariantCulture)}",
            $"Subject: {(Ascii.IsValid(subject) ? subject : $"=?utf-8?B?{Convert.ToBase64String(Encoding.UTF8.GetBytes(subject))}?=")}",
            "MIME-Version: 1.0",
            "Content-Type: text/plain; charset=utf-8",
            "Content-Transfer-Encoding: 8bit",
            "",
            body.ReplaceLineEndings("\r\n"),
            "",
        ];
        SafeFiles.Write(Path.Join(Folder, $"letter-{store.Next("letter"):D6}.eml"),
            Encoding.UTF8.GetBytes(string.Join("\r\n", lines)), ownerOnly: true);
        foreach (string old in Directory.GetFiles(Folder, "letter-*.eml").Order(StringComparer.Ordinal).SkipLast(MostKept)) SafeFiles.TryDelete(old);
    }
}
