namespace Pembra.Tests;

/// <summary>While it lasts the game is listed in a store, and so asks for ratings.</summary>
sealed class InStore : IDisposable
{
    public InStore() => Deployment.Current.PackageId = "example.pembra";

    public void Dispose() => Deployment.Current.PackageId = "";
}
