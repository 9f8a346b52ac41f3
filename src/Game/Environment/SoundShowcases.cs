using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Environment;

/// To be listened to: `./play --listen sound-drive drive.wav --seconds 180`.
static class SoundShowcases
{
    const string region = "WorldRegion1", bell = "R1_Sound3: church bell";

    /// Past the church: the engine starts, gears, gravel, hard brakes, the bell, into the cab, a window goes down.
    [Showcase("sound-drive")]
    static void Drive(GameHost game)
    {
        const double before = 620; // metres
        var layout = Layout.Whole.First(one => one.Record.Id == region);
        var church = layout.Record.Landmarks.First(mark => mark.Id == "Spire");
        var spire = new Vector2((float)church.X, (float)church.Z);
        double nearest = Enumerable.Range(20, (int)layout.Record.MainLoop.LengthMetres / 10 - 40).Select(i => i * 10.0)
            .MinBy(metres => Vector2.Distance(RoadPilot.Place(layout, metres).At.Plan(), spire));
        DriveShowcases.Begin(game, region, nearest - before, "box", 10);
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        PropertyDiscoveryManager.MarkPropertyGreetingShown(); // nobody is there to answer it
        game.Run(2);
        game.Add(new SoundDrive { pilot = game.Find<RoadPilot>()!, bell = game.Find<WorldSpawner>()!.instance!.Named(bell)!.Get<EnvironmentAmbienceZone>()! });
    }

    /// A recorded engine of four layers, through all its turns and back.
    [Showcase("engine-layers")]
    static void Layers(GameHost game)
    {
        Showcases.All["test-area-juniper"](game);
        var truck = game.Find<Driver>()!.Vehicle!;
        if (truck.Thing.Get<TruckSound>() is { } own) own.Enabled = own.EngineRunning.Active = false;
        SoundSource Layer(float rpm, float load) => truck.Thing.Add(new SoundSource { Clip = EngineRecording.Of(EngineTone.Of("juniper"), rpm, load), Loops = true, PlaysAtOnce = true, Volume = 0, Group = SoundGroup.Vehicle });
        truck.Thing.Add(new TruckEngineAudio { vc = truck, lowRPM = Layer(700, .2f), midRPM = Layer(1300, .4f), highRPM = Layer(2000, .5f), loadLayer = Layer(1300, 1) });
        truck.Powertrain!.Engine.Run();
        truck.Thing.Add(new Revs { vehicle = truck });
    }

    /// Gives gas in neutral, again and again.
    sealed class Revs : Component
    {
        public required VehicleController vehicle { get; init; }

        protected override void OnPhysics()
        {
            vehicle.Input.ReadsPlayer = false;
            vehicle.Powertrain!.Transmission.IsAutomatic = false;
            vehicle.Powertrain.Transmission.Gear = 0;
            vehicle.Input.Throttle = Clock.Now % 9 < 4 ? .35f : 0;
        }
    }
}

/// Plays an engine for a moment, as if somebody had held a microphone to it.
static class EngineRecording
{
    const int blend = 12000;

    public static SoundClip Of(EngineTone tone, float rpm, float load)
    {
        int length = (int)(Math.Round(2 * rpm / 120) * 120 / rpm * Wave.Rate); // whole turns
        var voice = new EngineVoice(tone) { Rpm = rpm, Load = load, Burns = true };
        Play(voice, Wave.Rate * 2);
        var samples = Play(voice, length + blend);
        for (int i = 0; i < blend; i++) samples[i] = Wave.Between(samples[length + i], samples[i], i / (float)blend);
        return new($"engine at {rpm}", samples[..length]);
    }

    static float[] Play(EngineVoice voice, int length)
    {
        float[] left = new float[length], right = new float[length];
        voice.Fill(left, right);
        return left;
    }
}

/// Three minutes in which everything happens that a drive sounds like.
sealed class SoundDrive : Component
{
    const float offRoad = 3.1f; // metres

    public required RoadPilot pilot { get => field; init; }
    public required EnvironmentAmbienceZone bell { get => field; init; }

    static VehicleHandler Handle => VehicleManager.Instance!.ActiveVehicle!;
    static VehicleController Truck => Handle.vc!;

    protected override void OnStart() => Play();

    async Routine Play()
    {
        pilot.Enabled = false;
        Truck.Input.State = default;
        Truck.Powertrain!.Engine.Stop();
        Truck.Brakes.Handbrake = 1;
        await Seconds(6);
        Truck.Powertrain.Engine.Start();
        await Seconds(8);
        Truck.Brakes.Handbrake = 0;
        pilot.Enabled = true;
        await Seconds(34);
        pilot.Aside = offRoad;
        await Seconds(7);
        pilot.Aside = 0;
        await Seconds(9);
        pilot.Enabled = false;
        Truck.Input.State = new() { Brakes = 1 };
        await Seconds(14);
        Truck.Powertrain.Engine.Stop();
        await Seconds(4);
        bell.ComeNow();
        await Seconds(16);
        Truck.Powertrain.Engine.Start();
        await Seconds(5);
        pilot.Enabled = true;
        await Seconds(20);
        Handle.ve!.ShowCabinCamera();
        await Seconds(24);
        Handle.OnWindowDown();
    }
}
