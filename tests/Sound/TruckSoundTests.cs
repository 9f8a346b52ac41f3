/*
 * Drives a truck on the test track and judges its sounds by what a recording of the game picks up.
 * Loud lets time pass and returns a level, and Bright then reads the newest samples, so it belongs
 * straight after a call of Loud. The last test needs no truck: it fills buffers from an engine
 * voice and measures those.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// What one hears of a truck that really drives.
public sealed class TruckSoundTests : TrackTest
{
    readonly Recording recording;
    readonly VehicleController truck;
    readonly TruckSound sound;

    public TruckSoundTests()
    {
        recording = new(track.Game);
        truck = new Rig(track).Truck;
        truck.Thing.Add(sound = new TruckSound { Vehicle = truck, Tone = EngineTone.Of("juniper") });
        truck.Thing.Add(new Thing("Eye", new Camera()) { Position = new(0, 3, -10) });
    }

    /// <summary>
    /// The first .4 seconds let a change settle; only then does the stretch run whose length is
    /// asked for.
    /// </summary>
    float Loud(double seconds = 1)
    {
        track.Run(.4);
        track.Run(seconds);
        return recording.Loudness(seconds).Left;
    }

    /// Share of what changes quickly: how bright it is.
    double Bright()
    {
        // Squared steps between samples over squared samples: a constant level gives 0, a swing
        // between 1 and -1 gives 4. Silence gives NaN, which fails any comparison. More than half
        // a second must be recorded, as the loop also reads the sample before its first.
        double steps = 0, all = 0;
        for (int i = recording.Left.Count - Wave.Rate / 2; i < recording.Left.Count; i++)
        {
            steps += Math.Pow(recording.Left[i] - recording.Left[i - 1], 2);
            all += Math.Pow(recording.Left[i], 2);
        }
        return steps / all;
    }

    [Fact]
    public void The_engine_is_heard_at_work()
    {
        float idle = Loud();
        truck.Input.Throttle = 1;
        float works = Loud(4);
        Assert.True(works > idle * 1.8f, $"{idle} at idle, {works} at work");
        float outside = Loud();
        double bright = Bright();
        truck.HasCameraInside.Now = true;
        float inside = Loud();
        Assert.True(Bright() < bright * .5, "the cab keeps the treble out");
        Assert.True(inside < outside * 1.2f, $"{inside} in the cab, {outside} outside");

        (truck.Input.Throttle, truck.Input.Brakes) = (0, 1);
        // Five seconds of braking and three with the engine off let everything fade, so that
        // silence can be demanded.
        track.Run(5);
        truck.Powertrain!.Engine.Stop();
        track.Run(3);
        Assert.Equal(0, Loud(), 1e-3);
        truck.Powertrain.Engine.Start();
        // Covers .4 to .9 seconds after the start.
        Assert.True(Loud(.5) > .005f, "the starter");
    }

    [Fact]
    public void Horn_and_beeper_sound_as_long_as_they_should()
    {
        float idle = Loud();
        truck.Input.State = truck.Input.State with { Horn = true };
        Assert.True(Loud() > idle * 2);
        truck.Input.State = truck.Input.State with { Horn = false };
        // Back to the idle level, give or take 30 %.
        Assert.Equal(idle, Loud(), idle * .3f);
        truck.Powertrain!.Transmission.Direction = -1;
        track.Run(2);
        Assert.True(sound.ReverseBeeper.IsPlaying);
        truck.Powertrain.Transmission.Direction = 1;
        track.Run(2);
        Assert.False(sound.ReverseBeeper.IsPlaying || sound.Horn.IsPlaying);
    }

    [Fact]
    public void Another_engine_can_take_its_place()
    {
        // The truck's own engine must be silent first, or the level measured below would not prove
        // that the new one sounds.
        sound.EngineRunning.Active = false;
        Assert.Equal(0, Loud(), .005 * SoundGroup.OnTheRoad);
        var other = truck.Thing.Add(EngineSounds.Build("Upgrade", new(Cylinders: 8), pitch: 1.2f));
        // No vehicle feeds this engine, so its speed, load and pedal are set by hand.
        var engine = other.Child("Outside")!.Get<EngineSound>()!;
        (engine.Rpm, engine.Load, engine.GasPressed) = (1500, 1, true);
        Assert.True(Loud() > .02f);
        engine.MasterVolume = 0;
        Assert.Equal(0, Loud(), .005 * SoundGroup.OnTheRoad);
    }

    public static TheoryData<string> Engines => [.. Content.All<EngineTone>().Keys];

    /// A truck is no typewriter, and no organ either.
    [Theory, MemberData(nameof(Engines))]
    public void Every_engine_stays_within_what_real_ones_do(string id)
    {
        var voice = new EngineVoice(EngineTone.Of(id)) { Burns = true, Rpm = 1400, Load = .95f };
        float[] left = new float[Wave.Rate / 2], right = new float[left.Length];
        // Filled twice, so that the voice has already run for half a second when it is measured;
        // likewise below, after it is switched off.
        voice.Fill(left, right);
        voice.Fill(left, right);
        double power = left.Average(sample => sample * sample), peak = left.Max(Math.Abs);
        Assert.InRange(Math.Sqrt(power), .06, .35);
        // Peak over mean level tells the character: a pure sine has 1.41 and is too smooth, while
        // one click in 100 silent samples has 10 and is too sharp.
        Assert.InRange(peak / Math.Sqrt(power), 2, 7);
        voice.Rpm = 0;
        voice.Burns = false;
        voice.Fill(left, right);
        voice.Fill(left, right);
        Assert.Equal(0, left.Max(Math.Abs), .02);
    }
}
