/*
 * Opens the Workbench/Gallery exhibit as the state registered under Theme.Path.
 */
namespace Pembra.Bench;

static class GalleryStates
{
    [State(Theme.Path)]
    static void Styles() => new Exhibit("Workbench/Gallery").Open();
}
