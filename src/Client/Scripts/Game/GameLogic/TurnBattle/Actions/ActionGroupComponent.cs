namespace Pembra;

/// <summary>An action that starts others on its entity: some as it enters, some when it is complete.</summary>
public class ActionGroupComponent : DelayActionComponent
{
    List<ActionComponent>? enterData, exitData;
    bool m_CompleteFlag;

    public void AddPreComponent(ActionComponent component) => (enterData ??= []).Add(component);

    public void AddPostComponent(ActionComponent component) => (exitData ??= []).Add(component);

    protected override void OnEnter()
    {
        if (entity != null) enterData?.ForEach(entity.AddEntityComponent);
        enterData = null;
        Excute();
    }

    /// <summary>The action's own effect. It ends with <see cref="OnExit"/>, at once or when its animation does.</summary>
    protected override void Excute() => OnExit();

    protected override void OnExit()
    {
        OnComplete();
        entity?.RemoveEntityComponent(this);
    }

    protected virtual void OnComplete()
    {
        if (m_CompleteFlag) return;
        m_CompleteFlag = true;
        if (entity != null) exitData?.ForEach(entity.AddEntityComponent);
        exitData = null;
    }
}
