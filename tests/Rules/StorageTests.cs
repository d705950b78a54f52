/*
 * Checks that preferences and secrets survive a restart or damage as intended, and that folders,
 * addresses and file names resolve where they should. xUnit builds a new instance for each test
 * case, so each one gets its own temporary folder, which the constructor sets as
 * Folders.Persistent before anything is saved. A restart is played by Settings.Reload, which reads
 * back what SaveToDisk wrote.
 */
namespace Pembra.Tests;

public sealed class StorageTests : IDisposable
{
    readonly TempFolder temp = new();

    public StorageTests() => Folders.Persistent = temp.Folder;

    public void Dispose() => temp.Dispose();

    [Theory]
    [InlineData(7)]
    [InlineData(-1)]
    [InlineData(uint.MaxValue)]
    [InlineData((1L << 32) + 5)]
    public void What_was_saved_is_there_at_the_next_start(long id)
    {
        // The largest long goes in first, so that saving 7 over it passes only if nothing of the
        // bigger number remains.
        LocalData.SaveData(LocalDataType.Guild_Chat_HighId, long.MaxValue);
        LocalData.SaveData(LocalDataType.Guild_Chat_HighId, id);
        LocalData.SaveData(LocalDataType.Setting_Music, 1f);
        LocalData.SaveToDisk();
        // This comes after SaveToDisk, so the reload has to forget it.
        LocalData.SaveData(LocalDataType.Player_Name, "never saved");

        Settings.Reload();
        Assert.Equal(id, LocalData.GetLongValue(LocalDataType.Guild_Chat_HighId));
        // One key is read as two types: the float gives the saved 1, the int its default 0, so a
        // number isn't converted between types.
        Assert.Equal((1f, 0), (LocalData.Get<float>("k20"), LocalData.Get<int>("k20")));
        Assert.False(LocalData.HasKey(LocalDataType.Player_Name));
    }

    [Fact]
    public void Damaged_settings_are_put_aside_and_damaged_secrets_are_left_alone()
    {
        Secrets.Set("word", "swordfish");
        File.WriteAllText(temp.PathOf("preferences.json"), "{\"Ints\": {\"k7");
        File.WriteAllText(temp.PathOf("secrets.bin"), "torn");

        Settings.Reload();
        // A single file is put aside, the preferences; the torn secrets keep their name, and
        // writing to them throws instead of replacing them.
        Assert.Single(Directory.GetFiles(temp.Folder, "*.damaged"));
        Assert.Throws<DamagedFileException>(() => Secrets.Set("word", "another"));
        Assert.Equal("torn", File.ReadAllText(temp.PathOf("secrets.bin")));
    }

    [Fact]
    public void A_secret_is_never_on_the_disk_in_the_clear()
    {
        Secrets.Set("word", "swordfish");
        Assert.Equal("swordfish", Secrets.Get("word"));
        Assert.All(Directory.GetFiles(temp.Folder), file => Assert.DoesNotContain("swordfish", File.ReadAllText(file)));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(temp.PathOf("secrets.key")));
    }

    [Theory]
    [InlineData("player", true)]
    [InlineData("server", false)] // the account is that of the game's own server
    public void A_pack_for_another_s_server_takes_over_the_account_that_it_kept_as_the_game_s_own(string neighbour, bool isTaken)
    {
        string before = Deployment.Current.GameServer;
        Deployment.Current.GameServer = "https://pembra.example";
        foreach (string folder in (string[])["player", neighbour]) Directory.CreateDirectory(temp.PathOf(folder));

        Assert.Equal(isTaken, Directory.Exists(ServerFolders.For(temp.Folder, new Uri("https://pembra.example"))));
        Deployment.Current.GameServer = before;
    }

    [Fact]
    public void A_space_behind_the_server_s_address_doesn_t_matter()
    {
        string before = Deployment.Current.GameServer;
        Deployment.Current.GameServer = "https://pembra.example ";
        string calls = ServerUrlManager.SERVER_API_ENDPOINT;
        // The setting is static, so it is put back before the assertion can throw.
        Deployment.Current.GameServer = before;
        Assert.Equal("https://pembra.example" + RpcWire.Path, calls);
    }

    /// <summary>
    /// "a/../b" leaves and comes back, so it is allowed. "a/../../cache-two/x" ends in a neighbour
    /// whose path begins with the same letters as the cache folder, which a bare comparison of
    /// prefixes would let through.
    /// </summary>
    [Theory]
    [InlineData("monsters/m1_ab", true)]
    [InlineData("a/../b", true)]
    [InlineData("../x", false)]
    [InlineData("a/../../cache-two/x", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData(@"..\x", false)]
    [InlineData("C:x", false)]
    [InlineData(".", false)]
    [InlineData("", false)]
    public void A_name_stays_inside_its_folder(string name, bool allowed) =>
        Assert.Equal(allowed, SafeFiles.TryResolve(temp.PathOf("cache"), name, out _));
}
