namespace Roadmirth.Game.Drive;

/// Speed and gear as the driver reads them.
public static class SpeedGauage
{
    const float KM_TO_MILES = .621371f;

    public static bool IsInMiles => GlobalSettings.Instance.globalSpeedUnit == SpeedUnit.MPH;
    public static int Speed(float kilometresPerHour, bool isInMiles) => (int)MathF.Round(kilometresPerHour * (isInMiles ? KM_TO_MILES : 1));
    public static string Unit(bool isInMiles) => GameHost.Current.Texts.Get(isInMiles ? "unit.mph" : "unit.kph");

    /// What one reads at a standstill is where it will start from, not what the box has ready.
    public static string Gear(int gear, bool isParked, bool stands) => Gear(isParked ? 0 : stands && gear > 0 ? 1 : gear);

    public static string Gear(int gear) => gear switch
    {
        < 0 => string.Create(System.Globalization.CultureInfo.InvariantCulture, $"R{-gear}"),
        0 => "N",
        _ => string.Create(System.Globalization.CultureInfo.InvariantCulture, $"D{gear}"),
    };
}
