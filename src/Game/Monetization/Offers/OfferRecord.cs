using System.Globalization;

namespace Roadmirth.Game.Monetization;

/// How often something has offered itself, and when last: then it rests for a while. Saved under keys that begin alike.
public sealed class OfferRecord(string prefix, Func<float> cooldownHours)
{
    string CountKey => prefix + "show_count";
    string ShownKey => prefix + "last_shown_unix";

    static long Now => GameHost.Current.Clock.Unix;

    public int ShowCount => SaveSystem.GetInt(CountKey);
    public long LastShownUnix => Time(ShownKey);

    /// A last time in the future was written by a wrong clock.
    public bool IsCooldownOver() => LastShownUnix is var last && (last <= 0 || Now < last || Now - last >= Math.Max(0, cooldownHours()) * 3600);

    /// Returns how often it has been by now.
    public int MarkShown()
    {
        int count = ShowCount + 1;
        SaveTime(ShownKey, Now);
        SaveSystem.SetInt(CountKey, count);
        SaveSystem.SaveToDisk();
        return count;
    }

    /// 0 for what is no time.
    public static long Time(string key) => long.TryParse(SaveSystem.GetString(key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long time) ? time : 0;
    public static void SaveTime(string key, long time) => SaveSystem.SetString(key, time.ToString(CultureInfo.InvariantCulture));
}
