namespace Roadmirth.Game.Foundation;

/// The words of the settings screen.
static class S
{
    static Words Of(string name) => Words.Of("settings." + name);

    public static readonly Words
        Title = Words.Of("menu.settings"), Graphics = Of("graphics"), Driving = Of("driving"), Controls = Of("controls"), Sound = Of("sound"), Language = Of("language"),
        Off = Of("off"), On = Of("on"), Low = Of("low"), Medium = Of("medium"), High = Of("high"), Ultra = Of("ultra"), Custom = Of("custom"),
        Quality = Of("quality"), Shadows = Of("shadows"), Textures = Of("textures"), Distance = Of("distance"), Scale = Of("scale"),
        Occlusion = Of("occlusion"), Bloom = Of("bloom"), Processing = Of("processing"), Smoothing = Of("smoothing"), Frames = Of("frames"), FullScreen = Words.Of("control.fullScreen"),
        Gears = Of("gears"), Automatic = Of("automatic"), Manual = Of("manual"), Steering = Of("steering"), Help = Of("help"), Full = Of("help.full"), ButTurns = Of("help.turns"), Light = Of("help.light"), Steady = Of("help.steady"), Units = Of("units"),
        Traffic = Of("traffic"), Rain = Of("rain"), Headlights = Of("headlights"), Look = Of("look"), Invert = Of("invert"), Turns = Of("turns"),
        Seat = Words.Of("seat.title"), AdjustSeat = Words.Of("seat.adjust"), Hands = Of("hands"), TopView = Of("topview"), HoodView = Of("hoodview"), WheelView = Of("wheelview"),
        Music = Of("music"), Effects = Of("effects"), Truck = Of("truck");
}
