namespace Roadmirth.World;

/// What is painted on a yard: its one-way lane with arrows, spots for trailers and trucks, service lanes. And the trailers
/// that never leave.
sealed class YardMarks
{
    static readonly Vector3 hard = Hex(0xD8503A), easy = Hex(0x62A862);
    /// So far off one sees single lines, in metres. Farther away these would come and go with each part of a pixel.
    const float fineLines = 40, linesSeen = 80, seen = 300;
    const double lift = .03;
    readonly Pieces pieces;
    readonly Place place;
    readonly YardLevel level;
    readonly MeshBuilder marks, fromAfar;
    readonly ThinLines lines;
    /// What its lines lie on.
    readonly Vector3 floor;

    YardMarks(Pieces pieces, Place place, YardLevel level, Vector3 floor) =>
        (this.pieces, this.place, this.level, this.floor, marks, fromAfar, lines) = (pieces, place, level, floor, pieces.Mesh(), pieces.Mesh(), new(pieces, level, floor, lift));

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths, HashSet<Place> forecourts)
    {
        foreach (var place in region.Places)
        {
            var road = region.LaneOf(place);
            var yard = new YardMarks(pieces, place, new(place, mouths), YardSlab.Tone(region, place));
            yard.Lane(road, region.Roads[road.Id]);
            foreach (var spot in place.TrailerSpots ?? []) yard.Spot(spot.X, spot.Z, spot.Heading, spot.Difficulty switch { "Hard" => hard, "Medium" => Strokes.Yellow, _ => easy });
            foreach (var slot in place.Slots ?? []) yard.Spot(slot.X, slot.Z, slot.Heading, Strokes.White);
            foreach (var service in place.Services ?? []) if (service.Kind is not ("Weigh" or "Wash")) yard.Outline(yard.Frame(service.X, service.Z, service.Heading), service.Width / 2, service.Length / 2, .18, Strokes.Yellow);
            if (!road.IsDirt) foreach (var parked in place.AlwaysParked ?? []) yard.Outline(yard.Frame(parked.X, parked.Z, parked.Heading), 1.75, 6.7, .22, Strokes.White);
            if (forecourts.Contains(place))
            {
                // paved by hand, in no single tone that lines could fade into
                pieces.Add(Engine.Ground.Marks, yard.marks, seen);
                yard.lines.Lay(Engine.Ground.Marks, seen, seen);
            }
            else
            {
                pieces.Add(Engine.Ground.Marks, [yard.marks, yard.fromAfar], [linesSeen, seen]);
                yard.lines.Lay(Engine.Ground.Marks, fineLines, linesSeen);
            }
            yard.Park();
        }
    }

    void Lane(Road road, Curve curve)
    {
        var area = new Area(place.Yard);
        double[] inside = [.. Enumerable.Range(0, (int)curve.Length + 1).Select(k => (double)k).Where(s => area.Contains(curve.At(s).Position.X, curve.At(s).Position.Z))];
        double[] rows = [.. inside.Where((_, i) => i % 3 == 0 || i == inside.Length - 1)];
        Vector3 On(double s, double o, double up)
        {
            var p = curve.At(s).Beside(o);
            return level.On(p.X, p.Z, up);
        }
        var strip = pieces.Mesh();
        strip.Road([.. rows.Select(s => ((Vector3, Vector3, Vector2)[])[.. ((double[])[-3.5, -1.1, 1.1, 3.5]).Select(o => (On(s, o, .012), Shade(s, o), RoadWear.Place(o, s, rows[0])))])],
            road.IsDirt ? 0 : RoadWear.Asphalt);
        pieces.Add(Engine.Ground.Repairs, strip, 420);
        if (road.IsDirt) return;
        MeshBuilder setts = pieces.Mesh(), fromAfar = pieces.Mesh();
        foreach (double s in inside)
        {
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                if (s % 6 < 3) lines.Add(Strokes.White, On(s, side * 3.465, 0), On(s + 1, side * 3.465, 0), curve.At(s).Beside(.065) - curve.At(s).Position);
            if (s % 2 == 0) Corner(s);
            if (s % 27 == 13) Arrow((o, a) => On(s + a, o, lift), Strokes.White);
        }
        if (pieces.Add(Engine.Ground.Repairs, [setts, fromAfar], [Markings.SettsSeen, 300]) is { } chunk) chunk.LushLevels = 1;

        // ruts have no edge
        Vector3 Shade(double s, double o) => !road.IsDirt ? RoadSurface.Asphalt : s > rows[0] && s < rows[^1] && Math.Abs(o) < 2 ? YardSlab.Earth * .86f : YardSlab.Earth;

        // inside a bend, where trailers cut the corner, setts tell drivers to keep it free
        void Corner(double s)
        {
            const double near = 3.8, far = 10.4, course = 1.1;
            double turn = Curve.TurnBetween(curve.At(s - 2).Heading, curve.At(s + 2).Heading);
            int side = Math.Sign(turn);
            if (Math.Abs(turn) < 10 || !area.Contains(On(s, side * far, 0).X, On(s, side * far, 0).Z)) return;
            Vector3 P(double along, double away) => On(s + along, side * away, .025);
            for (int row = 0; near + row * course < far - .01; row++)
            {
                double from = near + row * course, to = from + course;
                Roadside.Flag(setts, Markings.Course(row), P(-1, from), P(1, from), P(1, to), P(-1, to));
            }
            Roadside.Flags(fromAfar, Markings.Course(1), P(-1, near), P(1, near), P(1, far), P(-1, far));
        }
    }

    Func<double, double, Vector3> Frame(double x, double z, double heading)
    {
        var at = new Station(0, new((float)x, 0, (float)z), heading);
        return (right, ahead) =>
        {
            var p = at.Beside(right) + at.Ahead * (float)ahead;
            return level.On(p.X, p.Z, lift);
        };
    }

    void Spot(double x, double z, double heading, Vector3 colour)
    {
        var frame = Frame(x, z, heading);
        Outline(frame, 1.75, 6.7, .22, Strokes.White);
        Arrow(frame, colour);
    }

    void Outline(Func<double, double, Vector3> at, double half, double reach, double thick, Vector3 colour)
    {
        double rim = thick / 2, x = half - rim, z = reach - rim;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            lines.Add(colour, at(side * x, -reach), at(side * x, reach), at(rim, 0) - at(0, 0));
            lines.Add(colour, at(-half, side * z), at(half, side * z), at(0, rim) - at(0, 0));
        }
        // from afar the whole place is as much lighter as white lines make it; as much yellow would look like mud
        fromAfar.Face(Vector3.UnitY, Strokes.Faint(floor, Strokes.White, thick / half + thick / reach), at(-half, -reach), at(half, -reach), at(half, reach), at(-half, reach));
    }

    void Arrow(Func<double, double, Vector3> at, Vector3 colour)
    {
        marks.Face(Vector3.UnitY, colour, at(-.11, -1.5), at(.11, -1.5), at(.11, .5), at(-.11, .5));
        marks.Face(Vector3.UnitY, colour, at(-.45, .5), at(.45, .5), at(0, 1.6));
    }

    void Park()
    {
        string[] kinds = place.Type switch
        {
            "Sawmill" or "Forest" => ["flatbed", "log carrier", "drop deck"], "Port" => ["flatbed", "box", "reefer"], "FuelDepot" or "Refinery" => ["tanker", "tanker", "box"],
            "Farm" => ["dump", "box", "flatbed"], "ConstructionSite" or "JunkYard" => ["dump", "lowbed", "flatbed"], _ => ["box", "reefer", "box"],
        };
        uint[] coats = [0xE9E4D8, 0x4F7F86, 0xC9543A, 0xE0B04A, 0x5B7F5A];
        int k = place.Name.Length;
        foreach (var parked in place.AlwaysParked ?? [])
        {
            var trailer = Fleet.Get(kinds[k % kinds.Length]);
            var at = new Station(0, level.On(parked.X, parked.Z), parked.Heading);
            var kingpin = at.Position - at.Ahead * ((trailer.Min.Z + trailer.Max.Z) / 2);
            pieces.Put(Statues.Get(kinds[k % kinds.Length], coats[k % coats.Length]), kingpin, parked.Heading);
            if (kinds[k % kinds.Length] == "tanker") pieces.Put(TankNames.Get(place.Name.Split(' ')[0]), kingpin, parked.Heading);
            pieces.Stand(at.Position, new(2.55f, 3.9f, 12.4f), parked.Heading);
            k++;
        }
    }
}
