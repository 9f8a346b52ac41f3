namespace Roadmirth.World;

/// Something in a region that can move or light up: booms, barriers, signals, turbines. The game finds it by its id below
/// the region's object and poses it.
public sealed record Fixture(string Id, string Kind, Vector3 At, float Heading)
{
    /// What the roof of a toll says.
    public int Price { get; init; }

    public Model Model => Price > 0 ? Casting.Once($"{Kind} {Price}", f => Stops.TollRoof(f, Price)) : Works.Get(Kind);
    /// It stays in sight around the player's truck.
    public bool IsFrame => Kind is not ("toll roof" or "traffic light" or "checkpost flag" or "border flags");
    public bool IsSlim => Kind == "traffic light";
}

/// Puts them where the region's record has posts, crossings and services.
static class Fixtures
{
    const double pitch = 6; // from lane to lane at a post
    /// Metres from the middle of the road.
    public const double TollHouse = 18;

    public static List<Fixture> All(Layout region, Mouth[] mouths)
    {
        var all = new List<Fixture>();
        foreach (var border in region.Record.Borders.Where(border => border.Closed == null))
        {
            var at = Place(region, border.Road, border.StopBox.X, border.StopBox.Z, border.StopBox.Heading);
            Put($"{border.Id}_Out", "border post", at, pitch, 0);
            Put($"{border.Id}_In", "border post", at, -pitch, 180);
            Put($"{border.Id}_OutFlags", "border flags", at, pitch, 0);
            Put($"{border.Id}_InFlags", "border flags", at, -pitch, 180);
        }
        foreach (var control in region.Record.Controls)
        {
            var at = Place(region, control.Road, control.X, control.Z, control.Heading);
            if (control.Kind == ControlKind.Checkpost)
            {
                string post = control.IsGated ? "gate post" : "checkpost";
                Put($"{control.Id}_Forward", post, at, pitch, 0);
                Put($"{control.Id}_Back", post, at, -pitch, 180);
                Put($"{control.Id}_ForwardFlag", "checkpost flag", at, pitch, 0);
                Put($"{control.Id}_BackFlag", "checkpost flag", at, -pitch, 180);
            }
            if (control.Kind == ControlKind.Toll)
            {
                Put($"{control.Id}_Forward", "toll island", at, pitch, 0);
                Put($"{control.Id}_Back", "toll island", at, -pitch, 180);
                Put($"{control.Id}_ForwardCars", "toll island", at, 0, 0, -8.7);
                Put($"{control.Id}_BackCars", "toll island", at, 0, 180, 8.7);
                foreach (int way in (ReadOnlySpan<int>)[1, -1]) Put($"{control.Id}_House{(way > 0 ? "" : "Back")}", "toll house", at, way * TollHouse, way > 0 ? 0 : 180, way * 9);
                all.Add(new($"{control.Id}_Roof", "toll roof", at.Position, (float)at.Heading) { Price = WorldPriceConfig.TollOf(control) });
            }
        }
        foreach (var stop in region.Record.Stops)
            foreach (var service in stop.Services ?? [])
                if (service.Kind is "Weigh" or "Wash")
                    Put($"{stop.Id}_{service.Kind}", service.Kind == "Weigh" ? "weighbridge" : "truck wash", new(0, service.At, service.Heading), 0, 0);
        foreach (var site in region.Record.Sites)
            if (site.JobBoardAt is { } board) Put($"{site.Id}_Board", BoardOf(region.Record), new(0, board.At, board.Heading), 0, 0);
        foreach (var mark in region.Record.Landmarks.Where(mark => mark.Id.StartsWith("Turbine")))
            Put(mark.Id, "wind turbine", new(0, new((float)mark.X, (float)mark.Y, (float)mark.Z), 0), 0, 0);
        foreach (var mark in region.Record.Landmarks.Where(mark => mark.Id == "Wheel"))
            Put(mark.Id, "fair wheel", new(0, new((float)mark.X, (float)mark.Y, (float)mark.Z), 0), 0, 0);
        foreach (var mark in region.Record.Landmarks.Where(mark => mark.Id.StartsWith("Windmill")))
            Put(mark.Id, "windmill", new(0, new((float)mark.X, (float)mark.Y, (float)mark.Z), mark.Heading), 0, 0);
        foreach (var mark in region.Record.Landmarks.Where(mark => mark.Id == "Sign" && region.Record.Id == "WorldRegion4"))
            Put(Region.LooseNeon, "neon tip", new(0, new((float)mark.X, (float)(mark.Y + mark.Height * .96), (float)mark.Z), 0), 0, 0);
        foreach (var crossing in region.Record.Rails.Crossings)
        {
            var (road, curve) = (region.RoadRecords[crossing.Road], region.Roads[crossing.Road]);
            foreach (int way in (ReadOnlySpan<int>)[1, -1])
            {
                var at = curve.At(crossing.At - way * Crossing.Bars);
                Put($"{crossing.Id}_{(way > 0 ? "Forward" : "Back")}", "crossing barrier", at, way * (region.WidthAt(road, at.S) / 2 + 1.1), way > 0 ? 0 : 180);
            }
        }
        Lights(region, mouths, Put);
        return all;

        void Put(string id, string model, Station at, double right, double turn, double ahead = 0) =>
            all.Add(new(id, model, at.Beside(right) + at.Ahead * (float)ahead, (float)(at.Heading + turn)));
    }

    static string BoardOf(RegionRecord region) => region.Id switch { "WorldRegion2" => "job board steel", "WorldRegion3" => "job board barn", "WorldRegion4" => "job board iron", _ => "job board timber" };

    /// What of them stops a truck; booms and notice boards give way.
    public static void Block(Pieces pieces, List<Fixture> all)
    {
        foreach (var (id, kind, at, heading) in all)
            if (kind is "toll island" or "checkpost" or "gate post") Block(pieces, Stops.Lanes, at, heading);
            else if (kind == "border post") Block(pieces, Stops.Customs, at, heading);
            else if (kind.StartsWith("job board")) pieces.Darken(at, new(3.6f, 3.4f, .4f), heading);
            else if (kind switch
            {
                "toll house" => new Vector3(4, 3.2f, 8.5f), "wind turbine" or "fair wheel" => new(5, 20, 5), "traffic light" => new(.26f, 5.2f, .26f), "crossing barrier" => new(.3f, 3.4f, .3f), "windmill" => new(10, 20, 10), _ => Vector3.Zero,
            } is { X: > 0 } size) pieces.Block(at, size, heading);
    }

    /// Each end is a wedge of two boxes.
    static void Block(Pieces pieces, LaneIsland island, Vector3 at, float heading)
    {
        const float high = 2.6f, thick = .5f;
        float half = island.Wide / 2, wall = island.Length / 2 - LaneIsland.Nose;
        var slant = new Vector2(half - LaneIsland.Tip, LaneIsland.Nose - LaneIsland.Tip);
        float length = slant.Length(), angle = MathF.Atan2(slant.X, slant.Y) * 180 / MathF.PI;
        var inwards = new Vector2(slant.Y, slant.X) * thick / length;
        Put(0, 0, island.Wide, 2 * wall, 0);
        foreach (int end in (ReadOnlySpan<int>)[1, -1])
            foreach (int side in (ReadOnlySpan<int>)[1, -1])
                Put(side * (half + LaneIsland.Tip - inwards.X) / 2, end * (wall + (slant.Y - inwards.Y) / 2), thick, length, -side * end * angle);

        void Put(float x, float z, float wide, float deep, float turn) =>
            pieces.Block(at + Vector3.Transform(new(x, 0, z), Turns.Of(0, heading)), new(wide, high, deep), heading + turn);
    }

    static Station Place(Layout region, string road, double x, double z, double heading)
    {
        var at = region.Roads[road].At(region.Roads[road].Nearest(x, z).S);
        return at with { Heading = heading };
    }

    /// Traffic lights stand at the right of those who arrive.
    static void Lights(Layout region, Mouth[] mouths, Action<string, string, Station, double, double, double> put)
    {
        const string light = "traffic light";
        foreach (var group in mouths.Where(m => m.Junction.Signals != null).GroupBy(m => m.Junction))
        {
            var first = group.First();
            foreach (int way in (ReadOnlySpan<int>)[1, -1])
            {
                var at = first.MainCurve.At(first.MainAt - way * (first.Opening + 7.1));
                put($"{group.Key.Id}_Main{(way > 0 ? "Forward" : "Back")}", light, at, way * (first.Main.Width / 2 + .8), way > 0 ? 0 : 180, 0);
            }
            int number = 0;
            foreach (var m in group)
            {
                var at = m.SideCurve.At(m.SideAt + m.Way * (m.End + 7.1));
                put($"{group.Key.Id}_Side{++number}", light, at, -m.Way * (m.SideHalf + .8), m.Way > 0 ? 180 : 0, 0);
            }
        }
        foreach (var control in region.Record.Controls.Where(c => c.Kind == ControlKind.OneLane))
        {
            var curve = region.Roads[control.Road];
            double middle = curve.Nearest(control.X, control.Z).S;
            foreach (int way in (ReadOnlySpan<int>)[1, -1])
            {
                var at = curve.At(middle - way * (control.Length / 2 + 16.6));
                put($"{control.Id}_{(way > 0 ? "Forward" : "Back")}", light, at, way * (region.WidthAt(region.RoadRecords[control.Road], at.S) / 2 + .9), way > 0 ? 0 : 180, 0);
            }
        }
    }
}
