namespace Roadmirth.Game.Shell;

/// Everything the player can do while driving, with the keys and buttons that do it. Keys are places on the
/// keyboard, named after the letters of an American one. The settings screen shows this table.
public static class Controls
{
    public static readonly Control
        Accelerate = new("accelerate", [Scan.W, Scan.Up], Pad.RightTrigger) { Resumes = true },
        /// Reverses from standstill.
        Brake = new("brake", [Scan.S, Scan.Down], Pad.LeftTrigger) { Resumes = true },
        SteerLeft = new("steerLeft", [Scan.A, Scan.Left], Pad.StickLeft) { Resumes = true },
        SteerRight = new("steerRight", [Scan.D, Scan.Right], Pad.StickRight) { Resumes = true },
        ParkingBrake = new("parkingBrake", [Scan.Space], Pad.South),
        Engine = new("engine", [Scan.E], Held(Pad.Down)),
        GearDown = new("gearDown", [Scan.Comma], Pad.East),
        GearUp = new("gearUp", [Scan.Period], Pad.West),
        Cruise = new("cruise", [Scan.V], Pad.Down),
        CruiseSlower = new("cruiseSlower", [Scan.Minus]),
        CruiseFaster = new("cruiseFaster", [Scan.Equals]),
        EngineBrake = new("engineBrake", [Scan.G]),
        AntiLock = new("antiLock", [new(Scan.G) { With = Scan.LeftShift }]),
        Couple = new("couple", [Scan.T], Held(Pad.Right)),

        Lights = new("lights", [Scan.L], Pad.Left),
        HighBeam = new("highBeam", [new(Scan.L) { With = Scan.LeftShift }], Held(Pad.Left)),
        IndicatorLeft = new("indicatorLeft", [Scan.Z], Pad.LeftShoulder),
        IndicatorRight = new("indicatorRight", [Scan.X], Pad.RightShoulder),
        Hazards = new("hazards", [Scan.Q], new Press(Scan.None, Pad.LeftShoulder) { And = Pad.RightShoulder }),
        Beacon = new("beacon", [Scan.O]),
        ExtraLights = new("extraLights", [Scan.I]),
        Horn = new("horn", [Scan.H], Pad.LeftStick),
        Wipers = new("wipers", [Scan.Y], Pad.Up),

        Camera = new("camera", [Scan.C], Pad.North),
        Cab = new("cab", [Scan.Enter], Held(Pad.North)),
        LookBack = new("lookBack", [Scan.B], Pad.RightStick),
        LookAhead = new("lookAhead", [Scan.D2]),
        GlanceLeft = new("glanceLeft", [Scan.D1]),
        GlanceRight = new("glanceRight", [Scan.D3]),
        LookLeft = new("lookLeft", [], Pad.LookLeft),
        LookRight = new("lookRight", [], Pad.LookRight),
        LookUp = new("lookUp", [], Pad.LookUp),
        LookDown = new("lookDown", [], Pad.LookDown),
        Mirrors = new("mirrors", [Scan.N]),
        WindowDown = new("windowDown", [Scan.J]),
        WindowUp = new("windowUp", [Scan.K]),

        /// What asks is answered: first what is in reach, then the place, then a notice. `DriverScreen` says whose turn it is.
        Answer = new("answer", [Scan.F], Pad.West),
        SecondAnswer = new("secondAnswer", [Scan.R], Pad.East),
        Switches = new("switches", [Scan.U], Pad.Right),
        Help = new("help", [new(Scan.U) { With = Scan.LeftShift }]),
        Music = new("music", [Scan.P], Held(Pad.Up)),
        PreviousSong = new("previousSong", [Scan.LeftBracket]),
        PauseSong = new("pauseSong", [Scan.Backslash]),
        NextSong = new("nextSong", [Scan.RightBracket]),

        Map = new("map", [Scan.M], Pad.Select),
        Pause = new("pause", [Scan.Escape], Pad.Start),
        FullScreen = new("fullScreen", [Scan.F11, new(Scan.Enter) { With = Scan.LeftAlt }]) { Always = true };

    public static IReadOnlyList<Control> All { get; } =
    [
        Accelerate, Brake, SteerLeft, SteerRight, ParkingBrake, Engine, GearDown, GearUp, Cruise, CruiseSlower, CruiseFaster, EngineBrake, AntiLock, Couple,
        Lights, HighBeam, IndicatorLeft, IndicatorRight, Hazards, Beacon, ExtraLights, Horn, Wipers,
        Camera, Cab, LookBack, LookAhead, GlanceLeft, GlanceRight, LookLeft, LookRight, LookUp, LookDown, Mirrors, WindowDown, WindowUp,
        Answer, SecondAnswer, Switches, Help, Music, PreviousSong, PauseSong, NextSong, Map, Pause, FullScreen,
    ];

    static Press Held(Pad button) => new(Scan.None, button) { IsLong = true };
}
