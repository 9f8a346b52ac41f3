namespace Roadmirth.Game.Shell;

/// The world is smaller than it seems. A kilometre of its roads counts as 25 wherever a player reads it, and the clock runs as
/// much faster: so distance, time and pay of one trip agree.
public static class WorldScale
{
    public const float Factor = 25;

    /// A way through the world as the player reads it. What he walks is as long as he sees it: `UnitFormatter.FormatSteps`.
    public static string Distance(float metres)
    {
        float kilometres = metres * Factor / 1000;
        return UnitFormatter.FormatDistanceFromKm(kilometres, UnitFormatter.ConvertDistanceFromKm(kilometres) < 10 ? "0.0" : "0");
    }
}
