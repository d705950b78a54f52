namespace Pembra;

/// <summary>The page of a raid or tower, under the event's name and with its music. Its data is the tab to open on.</summary>
public abstract class BaseEventScreen : SceneScreen
{
    public static string EventTitle => LocManager.EventName(EventManager.GetCurrentEventConfig(true)?.DescId);

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        SetTitle(EventTitle);
    }

    public override void PlayBGM() => EventManager.PlayEventMusic(force: false);

    public override void OnRefresh() => PlayBGM();

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();
}
