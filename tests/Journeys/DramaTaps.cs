using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>Reading a drama as an impatient player does.</summary>
static class DramaTaps
{
    public static Play ReadTo(this Play play, string words) => play.ReadUntil(drama => drama.DramaLine.text.Contains(words));

    /// <summary>Ends with the last tap; what follows the drama is still to come.</summary>
    public static Play ReadToTheEnd(this Play play) => play.ReadUntil(drama => DramaScreen.IsShowingInstance != drama);

    /// <summary>A new manager has to fetch the files again, and refuses the name that it finds for this one.</summary>
    public static Play SpoilDramas(this Play play, Func<Rpc.Version, Rpc.CdnFile> file)
    {
        var home = DramaDownloadManager.Instance.Node;
        DramaDownloadManager.Instance.DestroyComponent();
        file(VersionManager.Instance.VersionInfo!).FileName = "../dramas.json";
        play.Step(2);
        home.Add<DramaDownloadManager>();
        return play;
    }

    static Play ReadUntil(this Play play, Func<DramaScreen, bool> done)
    {
        var drama = play.Find<DramaScreen>();
        for (int taps = 0; taps < 1000 && !done(drama); taps++) play.TapAt(Vector2.Zero);
        return play.Until(() => done(drama), seconds: 0);
    }
}
