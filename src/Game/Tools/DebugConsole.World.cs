/*
 * Sets the clock, the wetness of the roads, the outdoor lights and the traffic around the truck.
 * Time commands run through `Clocked`, which warns if the scene has no clock, and road commands
 * through `Wet`, which applies one action to all wetness controllers it finds and then reports how
 * many there were. The panel's time slider ends in `SetCurrentHour`, the same method as the typed
 * command, but counts its hours differently.
 */
using Roadmirth.Game.Environment;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Tools;

/// The clock, wet roads, lamps and cars.
public sealed partial class DebugConsole
{
    /// <summary>
    /// Radius around the truck within which cars are removed.
    /// </summary>
    const float clearedAround = 500;

    // ---- Time ----

    bool HasClock => timeManager != null;
    string ClockText => timeManager is { } clock ? clock.CurrentTime.ToString("HH:mm", System.Globalization.CultureInfo.InvariantCulture) : "";

    /// The clock can be set to 23:00 at the latest.
    [Setting(0, 23), OnPanel("Time", "Time of day", When = nameof(HasClock), Says = nameof(ClockText))]
    float TimeOfDay
    {
        // Fractions of an hour count: 13:30 reads as 13.5. Without a clock it is 0.
        get => timeManager is { } clock ? (float)clock.CurrentTime.TimeOfDay.TotalHours : 0;
        // Slider 0 becomes hour 1, which is midnight, and slider 23 becomes 24, which is 23:00.
        // Leaving out the added 1 would set the clock an hour early.
        set => SetCurrentHour(value + 1); // which counts from midnight as 1
    }

    [Command("time.enable", "Enable or disable time progression")]
    public void SetTimeEnabled(bool isEnabled) => Clocked(clock => clock.SetEnableTime(isEnabled));

    [Command("time.toggle", "Toggle time progression"), OnPanel("Time", "Stop or go on", When = nameof(HasClock))]
    public void ToggleTimeEnabled() => Clocked(static clock => clock.ToggleEnableTime());

    /// <summary>
    /// Takes hours in the clock's own count, from 1 to 24, so 22 means 21:00. The value is passed
    /// on as it comes, without a range check here.
    /// </summary>
    [Command("time.hour", "Set current debug hour slider value from 1 to 24", Example = "22")]
    public void SetCurrentHour(float hour) => Clocked(clock => clock.SetDebugHour(hour));

    [Command, OnPanel("Time", "An hour later", When = nameof(HasClock))]
    public void AddHour() => Clocked(static clock => clock.IncrementHour(1));

    /// <summary>
    /// The clock is looked up per call, so the actions get it as an argument and needn't hold on to
    /// one.
    /// </summary>
    void Clocked(Action<TimeManager> act)
    {
        if (timeManager is { } clock) act(clock);
        else Warn("TimeManager is not assigned");
    }

    // ---- Roads ----

    bool HasWetRoads => Commands.Of(Game).Target(typeof(WeatherRoadWetnessController)) != null;

    [Command("roadwet.force", "Force wet road shader values", Label = "Debug/Force Wet Roads"), OnPanel("Road", "Wet roads", When = nameof(HasWetRoads))]
    public void ForceWetRoads() =>
        Wet(static road => road.DebugForceWetRoads(), "Forced wet roads on {0} controller(s). Use roadwet.auto to return to weather control.");

    [Command("roadwet.dry", "Force dry road shader values", Label = "Debug/Force Dry Roads"), OnPanel("Road", "Dry roads", When = nameof(HasWetRoads))]
    public void ForceDryRoads() =>
        Wet(static road => road.DebugForceDryRoads(), "Forced dry roads on {0} controller(s). Use roadwet.auto to return to weather control.");

    [Command("roadwet.auto", "Return road wetness to weather control", Label = "Debug/Return Road Wetness To Weather"), OnPanel("Road", "As the weather", When = nameof(HasWetRoads))]
    public void ReturnRoadWetnessToWeather() =>
        Wet(static road => road.DebugReturnRoadsToWeather(), "Returned road wetness to weather control on {0} controller(s).");

    [Command("roadwet.status", "Print road wetness debug state", Label = "Debug/Log Road Wetness Status")]
    public void LogRoadWetnessStatus()
    {
        int index = 0;
        // The counter lives outside the action and so runs on across controllers: two of them
        // print as [0] and [1]. The empty news keeps `Wet` from adding a summary.
        Wet(road => Say($"RoadWetness[{index++}] {road.GetDebugWetnessStatus()}"), "");
    }

    /// <summary>
    /// `news` is a format string whose {0} becomes the number of controllers, so literal braces in
    /// it would have to be doubled.
    /// </summary>
    void Wet(Action<WeatherRoadWetnessController> act, string news)
    {
        var all = new List<WeatherRoadWetnessController>();
        // Hidden controllers are included, so they take part in the change and in the count.
        Game.All(all, hiddenToo: true);
        foreach (var road in all) act(road);
        if (all.Count == 0) Warn("No WeatherRoadWetnessController found in the active scene.");
        else if (news != "") Say(string.Format(System.Globalization.CultureInfo.InvariantCulture, news, all.Count));
    }

    static bool HasLights => OutdoorLightsManager.Instance != null;

    [Command, OnPanel("Road", "Outdoor lights", When = nameof(HasLights))]
    public void ToggleLights() => Needed(OutdoorLightsManager.Instance)?.DebugToggleLights();

    static bool HasTraffic => TrafficSimulation.Instance is { IsInitialised: true };

    [Command, OnPanel("Road", "No cars", When = nameof(HasTraffic))]
    public void ClearTraffic()
    {
        // The truck is the centre of the circle, so without one no car is removed.
        if (Needed(TrafficSimulation.Instance) is { } traffic && Needed(vehicleHandler?.vehicle, "truck") is { } truck) traffic.RemoveWithin(truck.WorldPosition, clearedAround);
    }

    public static void AddTraffic() { }
}
