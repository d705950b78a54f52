/*
 * Plays one entrance at a time on a portrait and calls back when the line may begin, which can be
 * before the movement ends. Excute stops the last entrance, resets position and colour, then
 * builds a sequence from Movement or Startle and sets the callback at a fixed time in it. inSeq
 * and ghost are kept so that RemoveTween can end both.
 */
namespace Pembra;

/// <summary>Brings a speaker's portrait in, and says when the line may begin. The portrait rests at its parent's origin.</summary>
public class DramaSpeakerEffect : Component
{
    const float Entrance = 0.3f;

    public Image SpeakerImg = null!;

    Sequence? inSeq;
    SceneObject? ghost;

    SceneObject Portrait => SpeakerImg.Node;

    public void Excute(SpeakerShown effect, Action? callback)
    {
        RemoveTween();
        Portrait.LocalPosition = default;
        SpeakerImg.Color = Color.White;
        // Without an effect the callback runs before Excute returns.
        if (effect == SpeakerShown.None)
        {
            callback?.Invoke();
            return;
        }

        inSeq = this.Sequence();
        if (effect == SpeakerShown.Surprised) Startle(inSeq);
        else
        {
            foreach (var step in Movement(effect)) inSeq.Append(step);
            // Inserted at 0 so that the fade runs beside the movement; an effect that Movement
            // doesn't list gets the fade alone.
            inSeq.Insert(0, SpeakerImg.TweenAlpha(1, Entrance).From(0));
        }
        // The words don't wait for slow movements: SlowMove takes 2 seconds, but the call comes at
        // 0.3.
        inSeq.InsertCall(effect == SpeakerShown.QuickShake ? 0.05f : Entrance, () => callback?.Invoke());
    }

    /// <summary>Stops the entrance; its callback never comes.</summary>
    public void RemoveTween()
    {
        inSeq?.Kill();
        // A killed sequence doesn't reach the call that destroys the ghost, so that is done here.
        ghost?.Destroy();
    }

    Tween[] Movement(SpeakerShown effect) => effect switch
    {
        SpeakerShown.FromLeft => [SlideFrom(-700, 0, Entrance)],
        SpeakerShown.FromRight => [SlideFrom(700, 0, Entrance)],
        SpeakerShown.FromDown => [SlideFrom(0, -1000, Entrance)],
        SpeakerShown.SlowMove => [SlideFrom(-50, 0, 2)],
        SpeakerShown.SlowMoveFromright => [SlideFrom(50, 0, 2)],
        SpeakerShown.QuickShake => [Portrait.ShakePosition(0.3f, new(10, 0, 0)).Looped(5, LoopKind.Yoyo)],
        SpeakerShown.ShakeOnce => [Portrait.ShakePosition(0.3f, new(20, 5, 0), 20, 0)],
        SpeakerShown.ShakeTwice => [Portrait.ShakePosition(0.3f, new(20, 5, 0), 20, 0).Looped(2, LoopKind.Yoyo)],
        SpeakerShown.Swing => [X(-20, 0.2f), X(10, 0.2f), X(-10, 0.2f), X(0, 0.1f)],
        SpeakerShown.SlowSwing => [X(-30, 0.5f), X(30, 1), X(0, 0.5f)],
        SpeakerShown.Updown => [Y(10, 0.2f), Y(0, 0.15f), Y(5, 0.1f), Y(0, 0.1f)],
        _ => [],
    };

    Tween X(float x, float seconds) => Portrait.TweenLocalX(x, seconds);

    Tween Y(float y, float seconds) => Portrait.TweenLocalY(y, seconds);

    Tween SlideFrom(float x, float y, float seconds)
    {
        // The jump to the start happens while the tween is being built; the tween then leads back
        // to the origin.
        Portrait.LocalPosition = new(x, y, 0);
        return Portrait.TweenLocalPosition(default, seconds);
    }

    /// <summary>A pale copy jumps out of the portrait.</summary>
    void Startle(Sequence sequence)
    {
        SpeakerImg.Alpha = 0.7f;
        ghost = new SceneObject("Ghost", Portrait);
        ghost.FillParent();
        ghost.Add(new Image { Sprite = SpeakerImg.Sprite, Fit = SpeakerImg.Fit, Alpha = 0.4f, TakesHits = false });
        sequence.Append(ghost.TweenScale(new Vector3(1.2f, 1.2f, 1), 0.1f)).AppendCall(() =>
        {
            ghost.Destroy();
            SpeakerImg.Alpha = 1;
        });
    }
}
