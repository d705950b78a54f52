/*
 * Covers what depends on place and time in a scene: the camera's projection, animation clips with
 * their cues, and the length of sounds. Time passes only through Step, whose arguments are a count
 * of frames and the seconds of one frame, so the tests can stop just before or after a moment.
 */
namespace Pembra.Tests;

public class SpaceTests : EngineTest
{
    /// <summary>
    /// The camera is 8.3 up and looks 20 degrees down, so it meets the ground 8.3 / tan 20° =
    /// 22.804 ahead, at z 10.004. One unit is 284 / 3.25 = 87.4 on the canvas; a unit of height
    /// shows as 87.4 × cos 20° = 82, a unit of depth as 87.4 × sin 20° = 30.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 10.004f, 0, 0)]           // where the camera looks
    [InlineData(3.25f, 0, 10.004f, 284, 0)]     // half of the half height
    [InlineData(0, 1, 10.004f, 0, 82)]
    [InlineData(0, 0, 11.004f, 0, 30)]          // farther is higher
    public void The_camera_carries_the_field_to_the_canvas(float x, float y, float z, float canvasX, float canvasY)
    {
        Open("""<Camera name="C" at="0,8.3,-12.8" angles="20,0,0" />""");
        Assert.Equal(new(canvasX, canvasY), Vector2.Round(Camera.Main.WorldToCanvas(new(x, y, z))));
    }

    [Fact]
    public void A_clip_moves_calls_its_cues_in_order_and_begins_anew_when_shown_again()
    {
        var root = Open("""
            <Prompter name="R">
              <Animator><Track Of="Card" Move="0: -100,0; 1: 0,0" /><Cue At="0.2" Call="Enter" /><Cue At="0.25" Call="Leave" /></Animator>
              <Object name="Card" at="10,5" />
            </Prompter>
            """);
        var animator = root.Get<Animator>()!;
        var card = root.Child("Card")!;
        // A track's Move is added to the place the object was given: 10 - 100 = -90.
        Assert.Equal(new(-90, 5), card.AnchoredPosition);
        animator.Speed = 5;
        Step();
        Saw("enter leave");

        animator.IsEnabled = false;
        Step();
        animator.IsEnabled = true;
        // The clip goes on from where it was: halfway, the offset is -50 and 10 - 50 = -40. The
        // step taken while it was disabled did not count.
        Assert.Equal(-40, card.AnchoredX, 0.01);
        Step(5);
        Assert.Equal((10, false), (card.AnchoredX, animator.IsPlaying));

        root.SetActive(false);
        root.SetActive(true);
        Assert.Equal((-90, true), (card.AnchoredX, animator.IsPlaying));
        Saw("");
    }

    [Fact]
    public void A_cue_that_nobody_hears_is_reported_at_the_start()
    {
        // The cue lies at 9 and a single step is run, so the error cannot come from reaching it.
        Open("""<Animator name="A"><Cue At="9" Call="Missing" /></Animator>""");
        Step();
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void A_sound_lasts_as_long_as_its_clip_without_any_speakers()
    {
        var file = Assets.BuiltIn.Files.First(file => file.Extension == ".ogg");
        using var whole = new NVorbis.VorbisReader(file.Open());
        var source = new SceneObject("S").Add(new AudioSource { Clip = Assets.Load<AudioClip>(file.Path) });
        Assert.Equal(whole.TotalTime.TotalSeconds, source.Clip!.Length, 0.01);

        source.Play();
        source.Pause();
        Step(10);
        source.Resume();
        // 999 parts of 999.5 end just before the clip does, and one more passes its end. The ten
        // steps during the pause must not count, or the sound would stop too early.
        Step(999, source.Clip.Length / 999.5f);
        Assert.True(source.IsPlaying);
        Step(1, source.Clip.Length / 999.5f);
        Assert.False(source.IsPlaying);
        Assert.Null(AssetSource.FromMemory([new("Cut.ogg", file.ReadBytes()[..40])]).Load<AudioClip>("Cut"));
    }
}

public class Prompter : Component
{
    void Enter() => EngineTest.Diary.Add("enter");

    void Leave() => EngineTest.Diary.Add("leave");
}
