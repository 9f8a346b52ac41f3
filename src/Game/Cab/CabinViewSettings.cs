namespace Roadmirth.Game.Cab;

/// How the player sits in one kind of truck: metres forward and up, degrees that his head is tilted down.
public sealed class CabinViewSetup
{
    public const float SeatForwardLimit = .15f, SeatHeightLimit = .1f, HeadTiltLimit = 15;

    public float seatForward, seatHeight, headTilt;

    public CabinViewSetup Clamped() => new()
    {
        seatForward = Math.Clamp(seatForward, -SeatForwardLimit, SeatForwardLimit),
        seatHeight = Math.Clamp(seatHeight, -SeatHeightLimit, SeatHeightLimit),
        headTilt = Math.Clamp(headTilt, -HeadTiltLimit, HeadTiltLimit),
    };
}

/// Keeps that for each kind of truck.
public static class CabinViewSettings
{
    public const string KeyPrefix = "CAB_VIEW_";

    public static string ModelKey(Thing? truck) => truck?.Name.Replace("(Clone)", "").Trim() ?? "";

    public static CabinViewSetup Load(string model) =>
        (model == "" ? null : SaveSystem.GetRecord<CabinViewSetup>(KeyPrefix + model))?.Clamped() ?? new();

    public static void Save(string model, CabinViewSetup setup)
    {
        if (model == "") return;
        SaveSystem.SetRecord(KeyPrefix + model, setup.Clamped());
        SaveSystem.SaveToDisk();
    }
}
