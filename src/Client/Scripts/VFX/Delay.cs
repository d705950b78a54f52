namespace Pembra;

/// <summary>Keeps its object hidden for a while after its start, in real time.</summary>
public class Delay : Component
{
    public float delayTime = 1;

    protected override void Started()
    {
        ShowAll(false);
        CallAfter(delayTime, DelayFunc);
    }

    public void DelayFunc() => ShowAll(true);

    void ShowAll(bool shown)
    {
        foreach (var part in Node.Tree()) part.SetActive(shown);
    }
}
