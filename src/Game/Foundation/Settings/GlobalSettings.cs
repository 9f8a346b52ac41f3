namespace Roadmirth.Game.Foundation;

public enum SpeedUnit { KPH, MPH }
public enum DistanceUnit { Kilometers, Miles }

/// Switches of the whole build, and the units that every display follows. The player's choice of units is written here
/// when his settings are applied, and never saved from here.
[Content("GlobalSettings.json", IsOne = true)]
public sealed record GlobalSettings : IChecked
{
    sealed class State { public GlobalSettings? Loaded; }

    public bool adsEnabled { get; set; } = true;
    /// Who has that much in his purse is offered no ad for a reward.
    public int adsBelowMoney { get; set; } = 1;
    public bool analyticsEnabled { get; set; } = true;
    public bool notificationsEnabled { get; set; } = true;
    public bool cloudSaveEnabled { get; set; } = true;
    public SpeedUnit globalSpeedUnit { get; set; }
    public DistanceUnit globalDistanceUnit { get; set; }
    public bool debugMode { get; set; }
    public bool unlockAllVehicles { get; set; }
    public bool showFPS { get; set; }
    public bool trafficEnabled { get; set; } = true;
    public bool pedestriansEnabled { get; set; } = true;
    public float masterVolume { get; set; } = 1;
    public float musicVolume { get; set; } = 1;
    public float sfxVolume { get; set; } = 1;

    // ---- Pages outside of the game. Whatever has no address isn't offered. ----

    public string ratingPage { get; set; } = "";
    public string siblingPage { get; set; } = "";
    public string followPage { get; set; } = "";
    public string chatPage { get; set; } = "";

    public IEnumerable<string> Faults()
    {
        foreach (var page in new[] { ratingPage, siblingPage, followPage, chatPage })
            if (page != "" && !WebPage.IsSafe(page)) yield return $"'{page}' is no address that begins with https:// or http://";
    }

    /// Each game has its own copy. Without the file, services are on and distances are kilometres.
    public static GlobalSettings Instance => GameHost.State<State>().Loaded ??= Load();

    static GlobalSettings Load()
    {
        try { return Content.Only<GlobalSettings>() with { }; }
        catch (ContentException mistake)
        {
            GameHost.Current.Log.Error($"GlobalSettings asset not found!\n{mistake.Message}\nIt belongs into the content folder, as GlobalSettings.json.");
            return new();
        }
    }
}
