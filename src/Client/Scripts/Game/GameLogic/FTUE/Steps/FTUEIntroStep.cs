/*
 * Hides the menu and plays the movie, which is destroyed only when the server call returns, just
 * before the next step starts.
 */
namespace Pembra;

/// <summary>The opening movie.</summary>
public class FTUEIntroStep : FTUEStep
{
    public override void Excute()
    {
        HideMenu();
        var movie = SceneObjectHelper.CreateUI<MovieIntroView>("UI/FTUE/MovieIntroView", SceneManager.Instance.sceneLayer)!;
        movie.SetCallBack(() => UploadStepToServer(movie.Node.Destroy));
    }
}
