/*
 * Adds up frame time until the def's delay is reached and then calls OnEnter, from which
 * subclasses start their effect. SetActionDef must come first, as it sets the delay and rearms the
 * wait.
 */
namespace Pembra;

/// <summary>An action that waits out its delay and then enters, once.</summary>
public class DelayActionComponent : ActionComponent
{
    const float Entered = -1;

    bool m_EnterFlag;
    float m_Current, m_Delay;

    public override void SetActionDef(ActionComponentDef def)
    {
        base.SetActionDef(def);
        m_Delay = def.Delay;
        m_Current = 0;
        m_EnterFlag = false;
    }

    public override void Update(float dt)
    {
        // A negative delay never enters, while 0 enters on the first step. With 0.5 and steps of
        // 0.2 it enters on the third.
        if (m_Delay < 0 || m_EnterFlag) return;
        m_Current += dt;
        if (m_Current < m_Delay) return;
        m_EnterFlag = true;
        // Set before OnEnter, which can end in OnRemoved and so clear the flag; the negative delay
        // then still prevents a second entry.
        m_Delay = Entered;
        OnEnter();
    }

    public override void OnRemoved()
    {
        m_EnterFlag = false;
        base.OnRemoved();
    }

    protected virtual void OnEnter() { }
    protected virtual void Excute() { }
    protected virtual void OnExit() { }
}
