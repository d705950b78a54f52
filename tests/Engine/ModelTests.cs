/*
 * Plays the clips of one baked knight and checks time, blending and direction by the clip's clock
 * and by where the bones are. The base class has emptied the world before the constructor opens
 * the knight, so each test starts from the same stance. Bones are read through Socket, which poses
 * the model first; without that their places could be out of date.
 */
namespace Pembra.Tests;

public sealed class ModelTests : EngineTest
{
    readonly SceneObject knight;

    public ModelTests() => knight = Open("""<Object><Model figure="Monsters/Figures/M100013" /><Animation /></Object>""");

    Animation Clips => knight.Get<Animation>()!;

    /// <summary>
    /// Ten steps make one second, so the time equals the speed. It is neither wrapped nor held at
    /// the clip's length.
    /// </summary>
    [Theory]
    [InlineData("Pushback", 1, 1)] // a loop: whoever waits for its end must still see it pass
    [InlineData("Attack", 2, 2)]
    [InlineData("Death", 0, 0)]
    public void Time_runs_on_past_the_length_at_the_clips_own_speed(string name, float speed, float time)
    {
        Clips.Play(name);
        Clips[name]!.Speed = speed;
        Step(10);
        Assert.Equal(time, Clips[name]!.Time, 0.001f);
    }

    [Fact]
    public void Playing_rewinds_the_clip_before_and_ignores_unknown_ones()
    {
        Clips.Play("Attack");
        Step(3);
        Assert.False(Clips.Play("Juggle"));
        Assert.Equal("Attack", Clips.Current.Name);
        Clips.Play("Win");
        // Starting Win sets Attack back to 0, whereas the unknown name above left it playing.
        Assert.Equal(0, Clips["Attack"]!.Time);
    }

    [Fact]
    public void A_cross_fade_gets_up_gradually()
    {
        float standing = Socket("bone_head").Y;
        Clips.Play("Death");
        Step(10);
        float lying = Socket("bone_head").Y;
        Clips.CrossFade("Idle");
        Step();
        // After one step the head must have left the ground without being up yet; after four it
        // stands.
        Assert.InRange(Socket("bone_head").Y, lying + 0.1f, standing - 0.05f);
        Step(3);
        Assert.Equal(standing, Socket("bone_head").Y, 0.1f);
    }

    [Theory]
    [InlineData(90, 1)]
    [InlineData(-90, -1)]
    public void A_blow_goes_forward_and_a_little_towards_the_viewer(float yaw, int side)
    {
        knight.LocalAngles = new(0, yaw, 0);
        Clips.Play("Attack");
        Step(4);
        // Multiplying by side lets one comparison serve both directions. A negative Z is nearer to
        // the viewer.
        Assert.True(Socket("bone_head").X * side > 0.5f && Socket("bone_head").Z < 0);
    }

    [Fact]
    public void Facing_the_viewer_its_right_hand_is_on_the_left()
    {
        knight.LocalAngles = new(0, 180, 0);
        Assert.True(Socket("bone_right_hand").X < 0 && Socket("bone_left_hand").X > 0);
    }

    Vector3 Socket(string name)
    {
        knight.Get<Model>()!.Pose();
        return knight.Find(name)!.Position;
    }
}
