namespace Pembra;

/// <summary>Endpoints that take turns: after so many network errors the next one is tried.</summary>
public class CnProxy(List<Func<ServerUrl>> providers, int switchOnError)
{
    int currentProviders;
    int errors;

    public ServerUrl ServerEndpoint() => providers[currentProviders]();

    public void OnNetworkError()
    {
        errors++;
        if (switchOnError != 0 && errors % switchOnError == 0) currentProviders = (currentProviders + 1) % providers.Count;
    }
}
