namespace Roadmirth.Game.Shell;

/// Everything the player can do while driving, with the keys and buttons that do it. Keys are places on the
/// keyboard, named after the letters of an American one. The settings screen shows this table.
public static class Controls
{
    public static readonly Control
        Accelerate = new("Accelerate", [Scan.W, Scan.Up], Pad.RightTrigger) { Resumes = true },
        /// Reverses from standstill.
        Brake = new("Brake, reverse", [Scan.S, Scan.Down], Pad.LeftTrigger) { Resumes = true },
        SteerLeft = new("Steer left", [Scan.A, Scan.Left], Pad.StickLeft) { Resumes = true },
        SteerRight = new("Steer right", [Scan.D, Scan.Right], Pad.StickRight) { Resumes = true },
        ParkingBrake = new("Parking brake", [Scan.Space], Pad.South),
        Engine = new("Engine", [Scan.E], Held(Pad.Down)),
        GearDown = new("Gear down", [Scan.Comma], Pad.East),
        GearUp = new("Gear up", [Scan.Period], Pad.West),
        Cruise = new("Cruise control", [Scan.V], Pad.Down),
        EngineBrake = new("Engine brake", [Scan.G]),
        Couple = new("Couple, uncouple", [Scan.T], Held(Pad.Right)),

        Lights = new("Lights", [Scan.L], Pad.Left),
        HighBeam = new("High beam", [new(Scan.L) { With = Scan.LeftShift }], Held(Pad.Left)),
        IndicatorLeft = new("Left indicator", [Scan.Z], Pad.LeftShoulder),
        IndicatorRight = new("Right indicator", [Scan.X], Pad.RightShoulder),
        Hazards = new("Hazard lights", [Scan.F], new Press(Scan.None, Pad.LeftShoulder) { And = Pad.RightShoulder }),
        Beacon = new("Beacon", [Scan.O]),
        ExtraLights = new("Extra lights", [Scan.I]),
        Horn = new("Horn", [Scan.H], Pad.LeftStick),
        Wipers = new("Wipers", [Scan.Y], Pad.Up),

        Camera = new("Camera", [Scan.C], Pad.North),
        Cab = new("Leave or enter the cab", [Scan.Enter], Held(Pad.North)),
        LookBack = new("Look back", [Scan.B], Pad.RightStick),
        LookLeft = new("Look left", [], Pad.LookLeft),
        LookRight = new("Look right", [], Pad.LookRight),
        LookUp = new("Look up", [], Pad.LookUp),
        LookDown = new("Look down", [], Pad.LookDown),
        Mirrors = new("Mirrors", [Scan.N]),
        WindowLeft = new("Left window", [Scan.J]),
        WindowRight = new("Right window", [Scan.K]),

        Map = new("Map", [Scan.M], Pad.Select),
        Pause = new("Pause", [Scan.Escape], Pad.Start),
        FullScreen = new("Full screen", [Scan.F11, new(Scan.Enter) { With = Scan.LeftAlt }]) { Always = true };

    public static IReadOnlyList<Control> All { get; } =
    [
        Accelerate, Brake, SteerLeft, SteerRight, ParkingBrake, Engine, GearDown, GearUp, Cruise, EngineBrake, Couple,
        Lights, HighBeam, IndicatorLeft, IndicatorRight, Hazards, Beacon, ExtraLights, Horn, Wipers,
        Camera, Cab, LookBack, LookLeft, LookRight, LookUp, LookDown, Mirrors, WindowLeft, WindowRight, Map, Pause, FullScreen,
    ];

    static Press Held(Pad button) => new(Scan.None, button) { IsLong = true };
}
