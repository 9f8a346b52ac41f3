namespace Roadmirth.World;

/// A price somewhere at a fuel station: which of the board's lines, or the pumps' own.
public readonly record struct PriceFace(Vector3 At, float Heading, int Line, float High, float Aside);

/// Where a fuel station shows its prices. The game writes them there, since only it knows them.
public static class Forecourt
{
    const int pumpLine = 0; // they sell what the first line says

    public static IEnumerable<PriceFace> Faces(Place station)
    {
        foreach (var building in station.Buildings)
        {
            if (building.Id is not ("PriceBoard" or "Canopy")) continue;
            var mason = new Mason(new(), new(), building, station.Middle);
            float heading = (float)mason.Heading;
            if (building.Id == "PriceBoard")
                for (int line = 0; line < 3; line++) yield return new(Vector3.Transform(new(0, 4.62f - line * 1.25f, 0), mason.Pose), heading, line, .56f, .232f);
            else
                foreach (var at in Pumps(mason)) yield return new(Vector3.Transform(at + new Vector3(0, 1.44f, 0), mason.Pose), heading, pumpLine, .13f, .322f);
        }
    }

    /// Figures as weak computers show them, before the face that they are written on.
    public static Plate Written(string figures, float high, Vector3 colour) => Writing.Name(figures, new(0, 0, .02f), Vector3.UnitZ, high, colour) with { Shines = 1 };

    /// Two on each side of its lanes, seen from the canopy's middle.
    internal static IEnumerable<Vector3> Pumps(Mason canopy)
    {
        foreach (float x in (float[])[-.22f, .22f])
            foreach (float z in (float[])[0, canopy.Deep / 2 + 6.75f]) yield return new(x * canopy.Wide, 0, z);
    }
}
