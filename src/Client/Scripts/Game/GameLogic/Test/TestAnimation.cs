namespace Pembra;

/// <summary>Plays all clips of its model one after the other, round and round.</summary>
public class TestAnimation : Component
{
    public bool isRotate;
    int index;

    protected override void Started() => PlayNext();

    protected override void Frame()
    {
        if (isRotate) Node.LocalAngles += new Vector3(0, Clock.Thirtieths, 0);
    }

    void PlayNext()
    {
        if (Node.Get<Animation>() is not { Clips.Count: > 0 } anim) return;
        var clip = anim.Clips[index++ % anim.Clips.Count];
        anim.Play(clip.Name);
        CallAfter(clip.Length, PlayNext);
    }
}

/// <summary>Turns and enlarges a model so that it can be judged on the canvas.</summary>
public class Test3DInUI : Component
{
    protected override void Started()
    {
        Node.LocalAngles = new(0, 130, 0);
        Node.Scale = 3;
    }
}
