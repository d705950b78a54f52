using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Pembra.Server;

/// <summary>The server can't start. The message says where the trouble lies and what to do about it.</summary>
public sealed class ServerStartException(string message, Exception? cause = null) : Exception(message, cause);

/// <summary>Game server, content server and push channel, on this machine only.</summary>
public sealed class LocalServer : IDisposable
{
    readonly Services services;
    readonly Store store;
    readonly KestrelServer kestrel;
    readonly PeriodicTimer heartbeat = new(TimeSpan.FromSeconds(1));
    bool stopped, isFailing;

    /// <summary>Where calls and downloads go: hand it to <see cref="Deployment.UseServer"/>.</summary>
    public Uri Address { get; }

    public IPEndPoint PushAddress => Get<PushChannel>().Address;
    public bool IsRunning => !stopped;
    public ServerConsole Console => Get<ServerConsole>();

    LocalServer(Store store, Catalog catalog, ServerClock clock, Chance chance, Door door, int pushPort)
    {
        this.store = store;
        Address = door.Address;
        services = new Services(store, catalog, clock, chance);
        foreach (var type in ServerMethod.All.Values.Select(method => method.Area).Concat(Agenda.Workers)) services.Check(type);
        store.Saved = document =>
        {
            if (document is Account player) Get<Profiles>().Follow(player);
        };
        var push = Get<PushChannel>();
        var options = new KestrelServerOptions { AddServerHeader = false };
        options.Listen(door.EndPoint);
        options.Listen(IPAddress.Loopback, pushPort, listener =>
        {
            push.Listener = listener;
            listener.Run(push.Serve);
        });
        var sockets = new SocketTransportOptions
        {
            CreateBoundListenSocket = place => place.Equals(door.EndPoint) ? door.Socket : SocketTransportOptions.CreateDefaultBoundListenSocket(place),
        };
        var transport = new SocketTransportFactory(Options.Create(sockets), NullLoggerFactory.Instance);
        kestrel = new KestrelServer(Options.Create(options), transport, NullLoggerFactory.Instance);
    }

    /// <param name="folder">Where the players' state is kept.</param>
    /// <param name="port">For calls and downloads; 0 takes a free one.</param>
    /// <param name="now">The time, for a host with a clock of its own. That host also lets the <see cref="Agenda"/> catch up.</param>
    /// <param name="seed">Makes the server's luck repeatable.</param>
    /// <param name="content">The baked content; by default what was baked with the game.</param>
    /// <param name="pushPort">For pushes; 0 takes a free one.</param>
    /// <exception cref="ServerStartException">Nothing has been changed on the disk.</exception>
    public static LocalServer Start(
        string folder, int port = 0, Func<DateTimeOffset>? now = null, int? seed = null, string? content = null, int pushPort = 0)
    {
        var door = new Door(port);
        try
        {
            return Start(folder, door, now, seed, content, pushPort);
        }
        catch
        {
            door.Dispose();
            throw;
        }
    }

    /// <summary>Starts behind a door whose address has been handed out already. The door closes with the server.</summary>
    public static LocalServer Start(
        string folder, Door door, Func<DateTimeOffset>? now = null, int? seed = null, string? content = null, int pushPort = 0)
    {
        var catalog = Catalog.Of(content ?? Folders.Baked);
        var store = new Store(Database.Open(folder, Upgrades.Steps));
        var server = new LocalServer(store, catalog, new ServerClock(now, store), new Chance(seed), door, pushPort);
        try
        {
            var site = new Site(server.Get<CallEndpoint>(), catalog, server.Get<Editions>(), server.Get<Mishaps>());
            Task.Run(() => server.kestrel.StartAsync(site, CancellationToken.None)).GetAwaiter().GetResult();
            if (now is null) Task.Run(server.Live);
            return server;
        }
        catch (Exception error) when (error is IOException or System.Net.Sockets.SocketException)
        {
            server.Dispose();
            throw new ServerStartException($"The server can't listen: {error.Message} End the program that uses the port, or choose another.", error);
        }
    }

    /// <summary>The server's one object of this class: an area, a rule, its tables, its clock.</summary>
    public T Get<T>() where T : class => (T)services.Get(typeof(T));

    /// <summary>Breaks off whatever is under way, as a power cut would; nothing that was answered is lost.</summary>
    public void Dispose()
    {
        if (stopped) return;
        stopped = true;
        heartbeat.Dispose();
        Task.Run(kestrel.Dispose).GetAwaiter().GetResult();
        store.Dispose();
    }

    // The first beat makes the world, or catches up with it, while the player still looks at the logo.
    async Task Live()
    {
        do Beat();
        while (await heartbeat.WaitForNextTickAsync());
    }

    void Beat()
    {
        try
        {
            Get<Agenda>().CatchUp();
            isFailing = false;
        }
        catch (ObjectDisposedException)
        {
            // The server has just been stopped.
        }
        catch (Exception error)
        {
            if (!isFailing) Log.Error("Server: the agenda can't be saved; it is tried again every second", error);
            isFailing = true;
        }
    }
}
