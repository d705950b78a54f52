/*
 * Routes each HTTP request by method and path. A POST to the call path goes to the CallEndpoint; a
 * GET is looked up among the editions first and then, through FileAt, among the files on disk.
 * Whatever matches none of these gets an empty 404.
 */
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Pembra.Server;

/// <summary>Everything that HTTP reaches: one path for calls, and the folder of downloads.</summary>
sealed class Site(CallEndpoint calls, Catalog catalog, Editions editions, Mishaps mishaps) : IHttpApplication<HttpContext>
{
    public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    public void DisposeContext(HttpContext context, Exception? exception) { }

    public Task ProcessRequestAsync(HttpContext http)
    {
        string path = http.Request.Path.Value ?? "";
        if (HttpMethods.IsPost(http.Request.Method) && path == RpcWire.Path) return calls.Answer(http);
        // Editions come from memory and win over a file at the same path. They also skip the Hold
        // that Send waits for.
        if (HttpMethods.IsGet(http.Request.Method) && editions.Find(path) is { } edition)
        {
            http.Response.ContentType = RpcWire.ContentType;
            http.Response.ContentLength = edition.Length;
            return http.Response.Body.WriteAsync(edition).AsTask();
        }
        if (HttpMethods.IsGet(http.Request.Method) && FileAt(path) is { } file) return Send(http, path, file);
        http.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }

    /// <summary>
    /// Null means not found, whether the path doesn't resolve, the file is missing, or it lies
    /// directly in the served folder; only files in subfolders go out.
    /// </summary>
    string? FileAt(string path)
    {
        if (!SafeFiles.TryResolve(catalog.Served, path.TrimStart('/'), out string file)) return null;

        // Earlier versions, unpacked beneath this one, left the gift codes there.
        if (Path.GetDirectoryName(file) == catalog.Served) return null;
        return File.Exists(file) ? file : null;
    }

    async Task Send(HttpContext http, string path, string file)
    {
        // The wait is tied to the request, so a client that hangs up can end it early.
        await mishaps.Hold(path, http.RequestAborted);
        http.Response.ContentType = RpcWire.ContentType;
        http.Response.ContentLength = new FileInfo(file).Length;
        await http.Response.SendFileAsync(file);
    }
}
