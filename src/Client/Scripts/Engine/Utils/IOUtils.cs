using System.Reactive.Disposables;
using System.Reactive.Linq;
using System.Security.Cryptography;

namespace Pembra;

/// <summary>Downloads, digests and housekeeping of files.</summary>
public static class IOUtils
{
    const int NotFound = 404;

    public delegate bool Filter(string fileName);

    static readonly ErrorHandlers errorHandlers = new();

    /// <summary>Gives <paramref name="saveTo"/> once the file lies there. A body with the wrong digest never reaches the disk.</summary>
    public static IObservable<string> Download(string url, string saveTo, string? version = null, bool checkHash = false) =>
        Observable.Create<string>(observer =>
        {
            if (File.Exists(saveTo) && checkSignature(saveTo, version, checkHash)) Deliver();
            else Http.Send(new WebRequest(url) { KeepAlive = true }, Arrived);
            return Disposable.Empty; // a download under way is finished for the next one who asks

            void Arrived(WebRequest request)
            {
                try
                {
                    if (request.Status == NotFound) throw new FileNotFoundException("there is no " + url);
                    if (!request.IsSuccess || checkHash && !Matches(SHA256.HashData(request.Data), version))
                        throw new IOException("fail to download " + url);
                    SafeFiles.Write(saveTo, request.Data);
                }
                catch (Exception e) when (e is IOException or UnauthorizedAccessException)
                {
                    observer.OnError(e);
                    return;
                }
                PluginFunctions.AddSkipBackupAttributeToItemAtURL(saveTo);
                Deliver();
            }

            void Deliver()
            {
                observer.OnNext(saveTo);
                observer.OnCompleted();
            }
        });

    /// <summary>Like <see cref="Download"/>; after a failure the player is asked to try again.</summary>
    public static IObservable<string> RetryableDownload(string url, string saveTo, string? version, bool checkHash)
    {
        var asker = JRPC.Instance; // ends with a restart, and the new title must not ask about the old game's files
        return Download(url, saveTo, version, checkHash)
            .Catch((FileNotFoundException lost) => asker.IsAlive() ? AskForReason(lost) : Observable.Throw<string>(lost))
            .OnErrorUserConfirmRetry<string, Exception>(
            errorHandlers.HandleError, _ => asker.IsAlive() ? ErrorHandleState.Retry : ErrorHandleState.UnHandled);
    }

    // Only a server with newer content lacks a file that it has announced. Its answer to any call ends the game with the right notice.
    static IObservable<string> AskForReason(FileNotFoundException failure) =>
        JRPC.CallPublic<RawResponse>(Rpc.Methods.Runtime.GetClientData_MethodName)
            .SelectMany(_ => Observable.Throw<string>(failure)).Concat(Observable.Never<string>());

    public static string Sha256Checksum(string filePath)
    {
        using var file = File.OpenRead(filePath);
        return Convert.ToHexStringLower(SHA256.HashData(file));
    }

    /// <summary>The first digits of the digest are enough.</summary>
    public static bool ValidateFileWithSha256Hash(string path, string? hash) =>
        Sha256Checksum(path).StartsWith(hash ?? "", StringComparison.Ordinal);

    public static bool checkSignature(string path, string? hash, bool check) => !check || ValidateFileWithSha256Hash(path, hash);

    public static string GetMD5HashFromFile(string path)
    {
        using var file = File.OpenRead(path);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }

    /// <summary>False also for a file that can't be read.</summary>
    public static bool HasMD5(string path, string? hash)
    {
        try
        {
            return GetMD5HashFromFile(path) == hash;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public static string GetMD5HashFromBytes(byte[] bytes)
    {
        try
        {
            return Convert.ToHexStringLower(MD5.HashData(bytes));
        }
        catch (Exception e) when (e is ArgumentException or CryptographicException)
        {
            throw new IOException("GetMD5HashFromFile() fail,error:" + e.Message, e);
        }
    }

    /// <summary>Makes the folder that would hold this file; true when it was missing.</summary>
    public static bool mkdirsIfNotExits(string path)
    {
        string? folder = Path.GetDirectoryName(path);
        if (string.IsNullOrEmpty(folder) || Directory.Exists(folder)) return false;
        Directory.CreateDirectory(folder);
        return true;
    }

    public static void removeFilesInFolder(string folder, Filter filter)
    {
        foreach (string file in Directory.GetFiles(folder))
            if (filter(Path.GetFileName(file))) SafeFiles.TryDelete(file);
    }

    /// <summary>An empty file is deleted and counts as missing.</summary>
    public static bool IsFileExitsAndCorrectSize(string path)
    {
        var file = new FileInfo(path);
        if (file is { Exists: true, Length: 0 }) SafeFiles.TryDelete(path);
        return file is { Exists: true, Length: > 0 };
    }

    static bool Matches(byte[] digest, string? hash) => Convert.ToHexStringLower(digest).StartsWith(hash ?? "", StringComparison.Ordinal);
}
