namespace Roadmirth.World;

/// A place for a thing at the back of a town's pavement, and for a car at its kerb. What stands there is drawn by lot, always the same.
readonly record struct StreetSpot(double S, int Side, int Number, int Roll, int Kind, int Coat, int Thing, bool HasCar)
{
    /// Trees keep to their beat.
    public bool HasTree => Number % 4 == 2;

    public static IEnumerable<StreetSpot> All(Layout region, Mouth[] mouths, Pavement pavement)
    {
        const double last = 8, carRoom = 22; // metres
        var (road, curve) = (region.RoadRecords[pavement.Road], region.Roads[pavement.Road]);
        var dice = new Random(road.Id.Length * 31 + (int)pavement.From);
        foreach (int side in (int[])[-1, 1])
        {
            double carUntil = 0;
            int number = 0;
            for (double s = pavement.From + Streets.First; s < pavement.To - last; s += Streets.Beat)
            {
                int roll = dice.Next(10), kind = dice.Next(Streets.Cars.Length), coat = dice.Next(Streets.Coats.Length), thing = dice.Next(Streets.Things.Length);
                number++;
                if (!Streets.IsOpen(region, mouths, road, s, side, 9)) continue;
                bool hasCar = road.Kind != RoadKind.Fast && s >= carUntil && roll is >= 3 and <= 7 && HasRoomForCars(region, mouths, road, curve, s, side);
                if (hasCar) carUntil = s + carRoom;
                yield return new(s, side, number, roll, kind, coat, thing, hasCar);
            }
        }
    }

    /// Long trailers need the whole street round corners, and whoever turns into a yard swings out.
    static bool HasRoomForCars(Layout region, Mouth[] mouths, Road road, Curve curve, double s, int side) =>
        Math.Abs(Curve.TurnBetween(curve.At(s - 24).Heading, curve.At(s + 24).Heading)) < 4 && Streets.IsOpen(region, mouths, road, s, side, 20) && !mouths.Any(m => m.MiddleOn(road) is { } at && Math.Abs(s - at) < 34);
}
