/*
 * Tries a truck's parts one by one: engine, windows, engine sounds, brakes and the jolt of a hit.
 * Drive, from the base class, has to come before Part, which looks on the current truck; Roll adds
 * a speed for tests that need a moving one. Most tests set damage, a pedal or a speed directly,
 * let the game run and read the part or its sound. Mix and Kick give their result at once, so
 * their tests need no run.
 */
using Roadmirth.Game.Cab;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// What a truck's own parts do, and how they are heard.
public sealed class TruckPartsTests : DriveTest
{
    T Part<T>() where T : Component => Truck.Thing.Get<T>()!;

    void Roll(float speed)
    {
        Drive();
        BeginAt(speed);
    }

    [Fact]
    public void A_broken_engine_dies_and_leaves_him_wheel_and_brakes()
    {
        Roll(14);
        Truck.Damage.Amount = .5f;
        Game.Run(3);
        // At half damage it still runs after 3 s, so what stops it below is the greater damage.
        Assert.True(Handle.IsEngineRunning());
        Truck.Damage.Amount = .999f;
        Part<VehicleEngine>().SetDamage(100);
        RunUntil(() => !Handle.IsEngineRunning());
        Assert.True(GameUiManager.Instance!.Alerts.First(alert => alert.Key == VehicleEngine.freeRepairAlertKey).Panel!.IsOpen);

        float heading = Truck.Thing.Angles.Y, speed = Truck.Speed;
        Press(Scan.D, 1);
        Assert.True(Math.Abs(Truck.Thing.Angles.Y - heading) > 2, "it steers");
        // The speed was read before he steered, so the 6 m/s include what the bend cost him.
        Press(Scan.S, 2);
        Assert.True(speed - Truck.Speed > 6, "it brakes");
        // Nothing was repaired: holding the key long enough starts even this engine.
        Press(Scan.E, 2);
        Assert.True(Handle.IsEngineRunning());
    }

    /// Who was told to start it as it ran already switched it off.
    [Theory, InlineData(VehicleEngine.freeRepairAlertKey), InlineData("HintEngine")]
    public void Once_the_engine_runs_nobody_is_told_to_start_it_and_a_late_key_does_not_stop_it(string notice)
    {
        Drive();
        Assert.True(GameUiManager.Instance!.ShowAlert(notice, 8, replaceCurrent: true));
        Truck.Powertrain!.Engine.Start(); // as a pedal does
        Game.Run(1.3);
        Assert.False(GameUiManager.Instance.IsAlertShown(notice));
        // He reads the notice and presses too late. For a while after it the key must not switch
        // off; 2 s later the same key does.
        Press(Scan.E, 1);
        Assert.True(Handle.IsEngineRunning());
        Game.Run(2);
        Press(Scan.E);
        Assert.False(Handle.IsEngineRunning());
    }

    [Fact]
    public void Who_rolls_with_a_dead_engine_reads_all_the_while_how_to_start_it()
    {
        Roll(14);
        Truck.Damage.Amount = .999f;
        Part<VehicleEngine>().SetDamage(100);
        RunUntil(() => !Handle.IsEngineRunning());
        bool IsTold() => GameUiManager.Instance!.IsAlertShown(VehicleEngine.freeRepairAlertKey);
        for (int i = 0; i < 12; i++)
        {
            // With a dead engine he would soon stand still, so he is brought back to 8 m/s every
            // second.
            Truck.Launch(8);
            Game.Run(1);
            Assert.True(IsTold());
        }
        Truck.Launch(0);
        Truck.Brakes.Handbrake = 1;
        // Once he stands the notice may go, but not at once: RunUntil gives the seconds it took.
        Assert.InRange(RunUntil(() => !IsTold()), 6, 12);
    }

    /// <summary>
    /// The limits belong to the milder side: at .5 it doesn't die, up to .75 it takes about a
    /// minute and a half or more, just above that half as long.
    /// </summary>
    [Theory, InlineData(.5f, 2000, 2000), InlineData(.505f, 90, 123), InlineData(.75f, 90, 123), InlineData(.755f, 45, 63)]
    public void The_worse_it_is_the_sooner_it_dies(float damage, double least, double most)
    {
        Drive();
        Truck.Powertrain!.Engine.Run();
        Truck.Damage.Amount = damage;
        double after = 0;
        for (; after < 130 && Handle.IsEngineRunning(); after += 1) Game.Run(1);
        // Still running after 130 s counts as never. 2000 lies in the range of the first row
        // alone, so the other rows fail if the engine lives on.
        if (after >= 130) after = 2000;
        Assert.InRange(after, least, most);
    }

    [Fact]
    public void Windows_let_the_world_in_and_stop_when_he_leaves()
    {
        Drive();
        Press(Scan.Space);
        Handle.ve!.ShowCabinCamera();
        var (windows, sound) = (Part<WindowController>(), Part<TruckSound>());
        // Gives the sound group .1 s to follow before it is read. The windows move on in that time
        // too.
        float World() { Game.Run(.1); return Game.Sound.Group(SoundGroup.World).Attenuation; }
        Assert.Equal(-12, World(), .1f);
        Handle.OnWindowDown();
        Game.Run(.6);
        // The same key stops a window on its way. Half open, it lets in about half of the 12 dB
        // that a closed one keeps out.
        Handle.OnWindowDown(); // the same again
        Assert.Equal(-6, World(), 1.5f);
        float half = windows.Opening;
        Game.Run(1);
        Assert.Equal(half, windows.Opening);
        Handle.OnWindowDown();
        // Out of the cab the world is heard in full at once. The window still runs down to the
        // end, but without its sound.
        Handle.ve.ResetDrivingCamera();
        Assert.Equal(0, World());
        Game.Run(1.5);
        Assert.Equal((1f, 1f, false), (windows.Opening, sound.Openness, Game.Sources().Any(source => source.IsPlaying && source.Clip?.Name == "window")));
        Handle.OnWindowUp();
        Game.Run(1.3);
        Assert.Equal(0, windows.Opening);
    }

    [Fact]
    public void Another_engine_is_the_only_one_that_is_heard()
    {
        Drive();
        Truck.Powertrain!.Engine.Run();
        var (bridge, own) = (Part<VehicleEngineSoundController>(), Part<TruckSound>());
        bridge.ApplyEngineSound(new() { engineSoundTemplate = "anvil", engineSoundPitchMultiplier = .05f });
        Game.Run(1);
        // Leaves out hidden sounds, so a count of 1 means that the truck's own engine is silent.
        // The multiplier .05 comes out as .1, the least it is taken for.
        var heard = Truck.Thing.All<EngineSound>(hiddenToo: false);
        Assert.Equal((1, .1f, false), (heard.Count, heard[0].PitchMultiplier, own.EngineRunning.Active));
        Assert.InRange(bridge.SoundRpm01, .1f, .6f);
        Handle.ve!.ShowCabinCamera();
        Game.Run(.1);
        Assert.True(Assert.Single(Truck.Thing.All<EngineSound>(hiddenToo: false)).IsInside);
        bridge.ApplyEngineSound(null);
        Game.Run(.1);
        // Null gives the truck its own sound back, and -1 says that no other engine is heard.
        Assert.True(own.EngineRunning.Active && bridge.SoundRpm01 == -1);
    }

    [Fact]
    public void The_engine_brake_slows_him_with_a_fifth_off_the_throttle()
    {
        Roll(15);
        // The toggle returns the new state: true here, false when it is called again.
        Assert.True(Handle.ToggleJakeBrake());
        Assert.Equal(.2f, Truck.Brakes.OffThrottle);
        Game.Run(1);
        Assert.InRange(Truck.Powertrain!.Engine.Braking, .7f, .85f);
        Assert.False(Handle.ToggleJakeBrake());
        Assert.Equal(0, Truck.Brakes.OffThrottle);
    }

    [Fact]
    public void Brakes_sing_after_a_moment_and_only_at_speed()
    {
        Roll(9);
        // The debug input stands in for the pedal, so no key is pressed and the strength can be
        // set exactly.
        var brakes = Part<HeavyVehicleBrakeAudio>();
        (brakes.useDebugBrakeInput, brakes.debugBrakeInput) = (true, 1);
        Game.Run(.2);
        Assert.Equal(0, brakes.brakeSquealSource.Volume);
        Game.Run(.5);
        Assert.Equal(brakes.squealMaxVolume, brakes.brakeSquealSource.Volume, .01f);
        brakes.debugBrakeInput = .2f;
        Game.Run(.4);
        Assert.False(brakes.brakeSquealSource.IsPlaying);
        // Full brakes again, but at .8 m/s the truck is too slow for them to sing.
        Truck.Launch(.8f);
        brakes.debugBrakeInput = 1;
        Game.Run(.6);
        Assert.False(brakes.brakeSquealSource.IsPlaying);
    }

    /// Share of the turns; volumes of the low, middle, high and working layer; their pitch.
    [Theory, InlineData(.25f, .5f, .5f, 0, .5f, .875f), InlineData(1, 0, 0, 1, 0, 1.4f), InlineData(0, 1, 0, 0, 0, .7f)]
    public void Recorded_engines_are_mixed_by_their_turns(float rpm, float low, float middle, float high, float works, float pitch)
    {
        Drive();
        SoundSource[] layers = [new(), new(), new(), new()];
        var engine = new TruckEngineAudio { vc = Truck, lowRPM = layers[0], midRPM = layers[1], highRPM = layers[2], loadLayer = layers[3] };
        // The pitch goes from .7 to 1.4 in a straight line, so a quarter of the turns gives .7 +
        // .25 * .7 = .875. There the low layer has faded by half and the middle one has risen by
        // as much.
        engine.Mix(rpm, 1, false);
        Assert.Equal([low, middle, high, works, pitch], [.. layers.Select(layer => layer.Volume), layers[0].Pitch]);
    }

    /// A normal as the truck sees it, and how far to the right it was hit.
    [Theory, InlineData(0, -1, 0, .75f, 0, 0), InlineData(0, 1, 4, -.75f, .25f, 0), InlineData(1, 0, -1, 0, -.125f, -.15f)]
    public void A_hit_turns_the_truck_by_its_side(float x, float z, float sideways, float pitch, float yaw, float roll)
    {
        Drive();
        // A normal that points backward, z = -1, is a hit in front and pitches the truck by .75;
        // one from behind does the opposite. A hit on the side rolls it instead.
        Assert.Equal(new Vector3(pitch, yaw, roll), Part<VehicleImpactFeedback>().Kick(new(x, 0, z), sideways));
    }
}
