/*
 * Checks how the timed, tiled and sounding parts of effect templates behave while a battle runs.
 * Each test gets its own drill battle, builds its subject from a few lines of XML, lets time pass
 * on the bench and then reads the parts' state. Two of them stop and resume the battle, to tell a
 * part's own clock from the battle's or to see what outlives a pause.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The small components that effect and sound templates may carry, in a running battle.</summary>
public sealed class BattleEffectJourney : IDisposable
{
    readonly Play play = Play.Start();
    readonly MonsterComponent knight;

    public BattleEffectJourney() => knight = play.Drill("13:30", "20017:30")[0];

    static BattleManager Manager => BattleManager.Instance;

    public void Dispose() => play.Dispose();

    [Fact]
    public void Timed_parts_follow_their_own_clock_or_the_battle_s()
    {
        var effect = Place("""
            <VisualEffectComponent durationType="ScriptControlled">
              <Delay name="Late" delayTime="0.5" />
              <DelayedDestroyController name="Brief" destroyDelay="0.5" />
              <RotateComponent name="Wheel" speed="3" />
            </VisualEffectComponent>
            """);
        var late = effect.Child("Late")!;
        var brief = effect.Child("Brief")!;
        var wheel = effect.Child("Wheel")!;
        Manager.StopBattle();
        var turn = wheel.LocalRotation;
        // Late stays hidden until half a second has passed on its own clock, so it appears
        // although the battle is stopped. Brief and Wheel go by the battle's clock and have to
        // stand still.
        Assert.False(late.IsActive);
        play.Wait(1);
        Assert.Equal((true, true, turn), (late.IsActive, brief.IsActive, wheel.LocalRotation));

        Manager.ResumeBattle();
        play.Wait(1);
        Assert.False(brief.IsActive || wheel.LocalRotation == turn);
        VisualEffectComponent.CheckInit(effect);
        Assert.True(brief.IsActive);
    }

    [Fact]
    public void Sheets_show_one_tile_or_run_through_all()
    {
        var effect = Place("""
            <Object>
              <SpriteRenderer name="Tile" Sprite="rays"><MeshAtlasSetting tileSize="4,2" index="5" /></SpriteRenderer>
              <ParticleEmitter name="Motes" Sprite="rays"><ParticleMeshAtlasSetting tileSize="4,2" index="5" /></ParticleEmitter>
              <SpriteRenderer name="Film" Sprite="rays"><UvAnimator tileX="4" fps="10" /></SpriteRenderer>
            </Object>
            """);
        var sheet = SpritesCache.GetSpriteFrame("rays")!.Frame;
        // Index 5 in a sheet of 4 by 2 tiles is column 1 (5 % 4) of row 1 (5 / 4), so the tile
        // begins 1/4 of the width and 1/2 of the height from the sheet's own corner.
        Assert.All(["Tile", "Motes"], name => Assert.Equal(sheet.Min + sheet.Size * new Vector2(0.25f, 0.5f), Corner(name)));

        HashSet<Vector2> shown = [];
        // Add returns false for a corner seen before, so the wait ends on the frame that brings
        // the fourth different tile. At 10 tiles a second, all four fit into the half second.
        play.Until(() => shown.Add(Corner("Film")) && shown.Count == 4, 0.5f);

        Vector2 Corner(string name) => effect.Child(name)!.Get<PictureRenderer>()!.Sprite!.Frame.Min;
    }

    [Fact]
    public void Held_emitters_start_when_told_and_shrink()
    {
        var effect = Place("""
            <ParticleDelayAnimation>
              <ParticleScalerAnimation />
              <ParticleEmitter name="Motes" Sprite="rays" Loop="true" Rate="5" />
              <TrailRenderer name="Trail"><TrailSorter SortIndex="7" /></TrailRenderer>
            </ParticleDelayAnimation>
            """);
        var motes = effect.GetInChildren<ParticleEmitter>()!;
        play.Wait(1);
        // The second of waiting shows that a looping emitter doesn't start by itself while it is
        // held.
        Assert.Equal((false, 7), (motes.IsPlaying, effect.GetInChildren<TrailRenderer>()!.Order));

        effect.Get<ParticleDelayAnimation>()!.StartAnimation();
        effect.Get<ParticleScalerAnimation>()!.StartScaleAnimation(new(0.4f, 1, 1), 0.25f);
        play.Until(() => motes.IsPlaying && motes.Node.LocalScale == new Vector3(0.4f, 1, 1), 1);
    }

    [Theory]
    [InlineData(1.5f, "Hit_Hard")]
    [InlineData(-1.5f, "Hit_Soft")]
    public void A_shot_s_sound_follows_its_direction_and_begins_again_after_a_pause(float casterX, string clip)
    {
        var sound = Template.FromText("""<LRSoundEffectComponent L2RClip="Sounds/SFX/Hit_Soft" R2LClip="Sounds/SFX/Hit_Hard" />""")
            .Instantiate<LRSoundEffectComponent>(Manager.VFXLayer);
        // A caster at 1.5 aims at -1.5, so the shot flies from right to left and R2LClip is due;
        // the other row mirrors it.
        sound.SetLRVector(new(casterX, 0, 0), new(-casterX, 0, 0));
        play.Step(2);
        Assert.Equal((Assets.Load<AudioClip>($"Sounds/SFX/{clip}"), true), (sound.SourceAudio.Clip, sound.IsPlaying));

        Manager.StopBattle();
        play.Wait(3);
        // Silence during a pause must not be taken for the end of the clip, or nothing would be
        // left to resume.
        Assert.True(sound.IsAlive() && !sound.IsPlaying);
        Manager.ResumeBattle();
        Assert.True(sound.IsPlaying);
        play.Until(() => !sound.IsAlive(), 3);
    }

    [Fact]
    public void A_developer_s_tip_names_a_buff_and_floats_away()
    {
        knight.Lay("ATK<20%,0,9>");
        play.Step(2);
        knight.GetBuffs().Values.Single().DrawBuff();
        play.UntilSees("ATK: 20").Until(() => !play.Shows<BuffDebugInfo>(), 2);
    }

    /// <summary>
    /// The two frames give the parts time to start before a test reads them.
    /// </summary>
    SceneObject Place(string xml)
    {
        var effect = Template.FromText(xml).Instantiate();
        BattleManager.AddVFX(effect);
        play.Step(2);
        return effect;
    }
}
