namespace Pembra.Server;

/// <summary>The way back into an account whose secrets are lost, for whoever has the server's own folder.</summary>
public static class Recovery
{
    /// <summary>Gives the device a new login for that player. Whatever secrets it had are put aside.</summary>
    /// <param name="playerId">May be left empty when the server has only one player.</param>
    public static void LetIn(LocalServer server, string playerFolder, string playerId)
    {
        var store = server.Get<Store>();
        var ids = store.Transact(() => store.PeekAll<Account>(ServerConsole.RealPlayers)).ConvertAll(player => player.Id);
        if (playerId == "" && ids is [var only]) playerId = only;
        if (ids is []) throw new ServerStartException("This saved game has no player to recover.");
        if (!ids.Contains(playerId)) throw new ServerStartException($"Name one of these after --recover:\n{server.Console.Players()}");

        string password = Guid.NewGuid().ToString();
        string userId = store.Transact(() => server.Get<Auth>().AddLogin(playerId, password));
        Folders.Persistent = Directory.CreateDirectory(playerFolder).FullName;
        DeviceManager.Instance.DeleteUser();
        DeviceManager.Instance.SaveUidAndPassword(userId, password);
    }
}
