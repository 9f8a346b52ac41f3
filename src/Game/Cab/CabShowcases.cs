/*
 * Staged scenes of the driver and his cab, each a method tagged with its name. Driving scenes
 * start from Steer, which rolls a truck onto the road and hands it to the player's input; bed
 * scenes start from LookAtBed, and Lie goes on from there into the bunk. Both helpers give null
 * where what they need isn't there, and the scene then ends. Keys are pressed and frames run by
 * hand, so the order of the calls decides what is reached.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The driver at work.
static class CabShowcases
{
    /// A tight bend: one arm over the other.
    [Showcase("arms-crossing")]
    static void Crossing(GameHost game)
    {
        if (Steer(game, 17) is not { } truck) return;
        game.Input.Press(Scan.D);
        var hands = truck.Thing.Get<DriverHands>()!;
        // Runs frame by frame until the left grip stands at 40, and for at most 120 frames, 2
        // seconds, so that a hand that doesn't get there can't hang the scene.
        for (int i = 0; i < 120 && hands.Arms.Grip.Left.Clock < 40; i++) game.Frame(1 / 60d);
        game.Clock.Scale = 0;
    }

    /// A gear change at dusk.
    [Showcase("arms-lever")]
    static void Lever(GameHost game)
    {
        if (Steer(game, 19) is not { } truck) return;
        Look(game, right: 25, down: 25);
        // Sends the event alone; this line doesn't ask the gearbox for another gear.
        truck.Thing.Get<VehicleEvent>()!.OnGearShift.Send(4);
        game.Run(1.1);
        game.Clock.Scale = 0;
    }

    /// Through his side window, looking into the bend.
    [Showcase("driver-window")]
    static void Window(GameHost game)
    {
        if (Steer(game, 10, inCab: false) is not { } truck) return;
        game.Input.Press(Scan.A);
        game.Run(1.5);
        game.Clock.Scale = 0;
        truck.Thing.Down<CameraFollow>()!.Thing.Active = false;
        var head = truck.Thing.Child("Driver")!.Position + new Vector3(0, 1.45f, 0);
        // Hangs on the truck, 3 m to the side of his head. After those 3 m the line of sight
        // passes 15 cm below it: .1 − .25.
        truck.Thing.Add(new Thing("Eye", new Camera { FieldOfView = 34 }) { Position = head + new Vector3(-3, .1f, .7f), Rotation = Turns.Looking(new(3, -.25f, -.6f)) });
    }

    /// The seat raised by 10 cm.
    [Showcase("seat-panel")]
    static void Seat(GameHost game)
    {
        if (Steer(game, 10) is not { } truck) return;
        // Open doesn't look at the speed, as OpenFromSettings does, and Steer left the truck
        // rolling.
        truck.Launch(0);
        CabinAdjustPanel.Open();
        // The height row is the panel's first, so this key raises the seat: 1.8 s at 6 cm a second
        // would be 10.8 cm, and the limit holds it at 10.
        game.Input.Press(Scan.Right);
        game.Run(1.8);
        game.Input.Release(Scan.Right);
    }

    /// From the pillow at seven: sun in the windscreen, the cupboard open.
    [Showcase("bunk")]
    static void Morning(GameHost game) => Lie(game, 6.9f);

    [Showcase("bunk-at-night")]
    static void Night(GameHost game) => Lie(game, 22);

    /// What he sees over his shoulder.
    [Showcase("bunk-before")]
    static void Before(GameHost game) => LookAtBed(game, 20);

    static void Lie(GameHost game, float hour)
    {
        if (LookAtBed(game, hour) is not { } bed) return;
        bed.OnSleepPressed();
        // Waits 15 seconds at most; after that the scene goes on, in the bunk or not.
        for (int i = 0; i < 900 && bed.Now != TruckSleeper.State.InBunk; i++) game.Frame(1 / 60d);
        game.Run(.2);
        GameUiManager.Instance!.CloseUI(PlayerStatusManager.RestAreaPanelUIKey);
        game.Run(.2);
        bed.OnCupboardPressed();
        game.Run(1);
    }

    static TruckSleeper? LookAtBed(GameHost game, float hour)
    {
        if (StopShowcases.Halt(game, "R1_Rest", hour, trailer: null) is not { } truck) return null;
        truck.Thing.WorldRotation = Turns.Looking(game.Stage.Air.ToSun with { Y = 0 }) * Turns.Of(0, -15); // between the seats
        VehicleManager.Instance!.ActiveVehicle!.ve!.ShowCabinCamera();
        game.Run(1);
        game.Input.Press(Scan.B);
        game.Run(1);
        return TruckSleeper.Own;
    }

    static void Look(GameHost game, float right, float down)
    {
        // Turns degrees into the pixels of a drag, which then gets a frame for its beginning and
        // one for its movement.
        Vector2 from = new(300, 200), to = from + new Vector2(right, down) / LookInput.DegreesPerPixel;
        game.Input.PointerDown(from);
        game.Frame(1 / 60d);
        game.Input.PointerMoved(to);
        game.Frame(1 / 60d);
        game.Input.PointerUp(to);
    }

    /// On the road at walking pace, with his hands free.
    static VehicleController? Steer(GameHost game, float hour, bool inCab = true)
    {
        DriveShowcases.Roll(game, 560, null, hour, inCab);
        // Goes before the truck reads the player, so that it doesn't steer against the keys of a
        // scene.
        game.Find<RoadPilot>()?.Destroy();
        var truck = VehicleManager.Instance?.ActiveVehicle?.vc;
        if (truck == null) return null;
        (truck.Input.ReadsPlayer, truck.Input.State) = (true, default);
        truck.Launch(4);
        game.Run(.8);
        return truck;
    }
}
