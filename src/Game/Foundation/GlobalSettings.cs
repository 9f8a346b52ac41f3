namespace Roadmirth.Game.Foundation;

public enum SpeedUnit { KPH, MPH }
public enum DistanceUnit { Kilometers, Miles }

/// Switches that turn whole services on or off for a build, and the units in which everything is shown.
public sealed class GlobalSettings
{
    public static GlobalSettings Instance => GameHost.State<GlobalSettings>();

    public bool adsEnabled { get; set; } = true;
    public bool notificationsEnabled { get; set; } = true;
    public bool cloudSaveEnabled { get; set; } = true;
    public SpeedUnit globalSpeedUnit { get; set; }
    public DistanceUnit globalDistanceUnit { get; set; }
    public bool debugMode { get; set; }
}
