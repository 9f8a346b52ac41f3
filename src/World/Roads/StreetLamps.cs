namespace Roadmirth.World;

/// Where lamps stand: along town pavements, at crossings, round yards and at control posts. Planned before anything else is
/// built, because all corners of the world take their light from here.
sealed class StreetLamps
{
    static readonly Vector3 warm = new(1.0f, .62f, .28f), cool = new(.75f, .90f, 1.0f), white = new(1, .85f, .62f);

    readonly Layout region;
    readonly LampField field;
    readonly List<(Vector3 Foot, double Heading)> posts = [], lanterns = [], townLamps = [];
    readonly List<Puff> halos = [];
    readonly List<Vector3> lamps = [];
    /// Those that light vehicles, too: on posts beside roads and yards, and under the roofs where one stops.
    public IReadOnlyList<Vector3> Posts => lamps;

    public StreetLamps(Layout region, Mouth[] mouths, LampField field)
    {
        (this.region, this.field) = (region, field);
        Streets(mouths);
        Parapets();
        foreach (var mouth in mouths.Where(m => !m.IsGate && region.PavementAt(m.Main, m.MainAt) == null))
            Post(mouth.Point(mouth.End, mouth.SideHalf + 2.2), mouth.SideCurve.At(mouth.SideAt).Heading + (mouth.Way > 0 ? 200 : 20));
        foreach (var place in region.Places) Yard(place);
        foreach (var spot in region.Record.PetSpots)
        {
            var seat = new Pose(spot.X, spot.Z, spot.Y, spot.Heading);
            if (field.At(seat.At + Vector3.UnitY) < .3f) Post(seat.Beside(2.4, -1.1).At, spot.Heading - 40);
        }
        foreach (var site in region.Record.Sites)
            if (site.JobBoardAt is { } board) field.Add(board.Beside(0, 1.5).At + Vector3.UnitY * 3, 9, .9f);
        foreach (var control in region.Record.Controls.Where(c => c.Kind != ControlKind.OneLane)) Canopy(control.Road, control.X, control.Z);
        foreach (var border in region.Record.Borders.Where(b => b.Closed == null)) Canopy(border.Road, border.StopBox.X, border.StopBox.Z);
        foreach (var road in region.Record.Roads)
            foreach (var tunnel in road.Sections.Where(section => section.Kind == SectionKind.Tunnel))
                for (double s = tunnel.From + 5; s < tunnel.To - 3; s += 8) field.Add(region.Roads[road.Id].At(s).Beside(0, 1.6), 9.5f, .8f); // so low that the rock above stays dark
        foreach (var mouth in TunnelMouth.All(region)) Portal(mouth);
        foreach (var mark in region.Record.Landmarks) Glow(mark);
        foreach (var window in ShopFronts.Lights(region)) field.Add(window, 9, .9f);
        foreach (var house in region.Record.Towns.SelectMany(town => town.Houses)) field.Add(ShopFronts.Middle(house) + Vector3.UnitY * 2.6f, 12, .75f, isIndoors: true);
    }

    /// From above its name and from its pillars: it was a black wall around a bright hole.
    void Portal(TunnelMouth mouth)
    {
        var right = new Vector3(mouth.Ahead.Z, 0, -mouth.Ahead.X) * mouth.Half;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            field.Add(mouth.At + new Vector3(0, 11.6f, 0) - 2.0f * mouth.Ahead + .55f * side * right, 11, .8f);
            field.Add(mouth.At + new Vector3(0, 5.5f, 0) - 2.7f * mouth.Ahead + 1.05f * side * right, 7, .7f);
        }
    }

    /// What landmarks throw on the ground around them.
    void Glow(Landmark mark)
    {
        var foot = new Vector3((float)mark.X, (float)mark.Y, (float)mark.Z);
        float tall = (float)mark.Height;
        switch (mark.Id)
        {
            case "Burner": field.Add(foot + Vector3.UnitY * tall, 75, 1.1f); field.Add(foot + Vector3.UnitY * 9, 40, .8f); break;
            case "Flare": field.Add(foot + Vector3.UnitY * 30, 120, .7f); break;
            case "Sign": field.Add(foot + Vector3.UnitY * tall * .6f, 26, .6f); break;
            case "Spire" when tall < 50: foreach (float a in (ReadOnlySpan<float>)[0, 2.1f, 4.2f]) field.Add(foot + new Vector3(MathF.Sin(a) * 9, 7, MathF.Cos(a) * 9), 26, .8f); break;
            case "Lighthouse" or "Wheel" or "Elevator" or "Church" or "Windmill" or "Windmill2": field.Add(foot + Vector3.UnitY * 9, 34, .8f); break;
            case "Chapel" or "Hermitage": field.Add(foot + Vector3.UnitY * 4, 26, .45f); break; // so faint that its windows show
            case "Pylon": for (int k = 0; k < 4; k++) field.Add(foot + Vector3.UnitY * (tall * (.36f + .18f * k)), 30, .8f); break;
            case "Crane1" or "Crane2": field.Add(foot + Vector3.UnitY * 22, 46, .8f); break;
        }
    }

    public void Build(Pieces pieces)
    {
        const float thick = .26f, mass = 120; // metres, kg
        foreach (var (foot, heading) in posts) pieces.PutLoose(LampPosts.High, foot, heading, trunk: thick, mass: mass);
        foreach (var (foot, heading) in townLamps) pieces.PutLoose(LampPosts.Low, foot, heading, trunk: thick, mass: mass);
        foreach (var (foot, heading) in lanterns)
        {
            pieces.Put(LampPosts.Lantern, foot, heading);
            pieces.Block(foot, new(.3f, .84f, .3f), heading);
        }
        pieces.Halos.AddRange(halos);
    }

    /// A light without a post of its own: under a roof, on a wall.
    public void Light(Vector3 at, float reach, float strength, Vector3 colour, float halo, LampGroup group = LampGroup.Wall)
    {
        field.Add(at, reach, strength);
        halos.Add(new(at, halo, halo, colour, 1, true) { Lamp = group });
    }

    /// In towns they are so low that none stands between a truck and who looks at it from behind and above.
    void Post(Vector3 foot, double towards, bool isTown = false)
    {
        (isTown ? townLamps : posts).Add((foot, towards));
        var (sin, cos) = Math.SinCos(towards * Math.PI / 180);
        float arm = isTown ? 3.6f : 1.9f;
        lamps.Add(foot + new Vector3((float)sin * arm, 6.3f, (float)cos * arm)); // a low lamp lights as if from above, too, or it dazzled
        field.Add(lamps[^1], isTown ? 15.5f : 20, isTown ? .85f : 1.25f); // along a street one pool of light follows the other
        halos.Add(new(isTown ? foot + Vector3.UnitY * LampPosts.Flame : lamps[^1], 1.15f, 1.15f, warm, 1, true) { Lamp = LampGroup.Street });
    }

    void Streets(Mouth[] mouths)
    {
        const double front = 30; // metres from a road to the middle of a house beside it
        foreach (var town in region.Record.Towns)
        {
            foreach (var pavement in town.Pavements) Street(mouths, region.RoadRecords[pavement.Road], pavement.From + World.Streets.First + World.Streets.Beat / 2, pavement.To - 6);
            foreach (var doors in town.Houses.Select(Before).Where(door => door.Away < front).GroupBy(door => door.Road, door => door.S))
                Street(mouths, doors.Key, doors.Min(), doors.Max(), [.. doors]);
        }
    }

    /// Where one steps out of a house onto its road.
    (Road Road, double S, double Away) Before(House house)
    {
        var (road, at, away) = region.RoadBy(ShopFronts.Middle(house), static road => !road.IsYard && !road.IsDirt);
        return (road, at.S, away);
    }

    /// Now on one side, now on the other. Where there are doors but no pavement, they stand on the verge, and go on across from where one turns in.
    void Street(Mouth[] mouths, Road road, double from, double to, double[]? doors = null)
    {
        const double near = 50;
        // from the asphalt: on a pavement between trees and benches, where none stands before who looks down on the street
        var (aside, high, apart) = doors == null ? (World.Streets.Stays + .1, .15, 4 * World.Streets.Beat) : (1.3, 0, 27);
        var (curve, side) = (region.Roads[road.Id], 1);
        for (double s = from; s < to; s += apart, side = -side)
        {
            if (doors == null ? Array.Exists(mouths, m => m.MiddleOn(road) is { } at && Math.Abs(s - at) < m.Opening + 1 || m.Side == road && Math.Abs(s - m.SideAt) < m.End)
                : !Array.Exists(doors, door => Math.Abs(door - s) < near) || region.PavementAt(road, s) != null || region.Has(road, SectionKind.Bridge, s, 10) || region.Has(road, SectionKind.Tunnel, s, 10)) continue;
            if (region.Has(road, SectionKind.Checkpost, s, 50)) continue;
            var at = curve.At(s);
            double bend = Curve.TurnBetween(curve.At(s - 12).Heading, curve.At(s + 12).Heading);
            int away = Math.Abs(bend) > 8 ? -Math.Sign(bend) : side; // on the outside, where no trailer cuts the corner
            if (!IsFree(away)) away = -away;
            if (IsFree(away)) Post(at.Beside(away * (region.WidthAt(road, s) / 2 + aside), high), at.Heading - 90 * away, isTown: true);

            bool IsFree(int side) => doors == null || World.Streets.IsOpen(region, mouths, road, s, side, 1);
        }
    }

    /// On pillars of long bridges, now left, now right: so low that nothing stands between a driver and his view.
    void Parapets()
    {
        const int apart = 10; // steps of the parapet, with a pillar at every other one
        const double shortest = 100;
        foreach (var road in region.Record.Roads)
            foreach (var bridge in road.Sections.Where(section => section.Kind == SectionKind.Bridge && section.To - section.From > shortest))
            {
                var (first, step) = Bridges.Pillars(bridge);
                for (var (s, side) = (first + 2 * step, 1); s < bridge.To; s += apart * step, side = -side)
                {
                    var at = region.Roads[road.Id].At(s);
                    double aside = side * (region.WidthAt(road, s) / 2 + .42);
                    lanterns.Add((at.Beside(aside, Bridges.PillarTop), at.Heading));
                    halos.Add(new(at.Beside(aside, Bridges.PillarTop + LampPosts.LanternFlame), 1.15f, 1.15f, warm, 1, true) { Lamp = LampGroup.Street });
                    lamps.Add(at.Beside(aside * .6, 6)); // as if from above, or they lit a small spot and dazzled
                    field.Add(lamps[^1], 16.5f, .92f); // moonlight lies between two pools
                }
            }
    }

    void Yard(Place place)
    {
        const float aside = 4; // metres
        var middle = new Vector3((float)place.Yard.Average(p => p.X), (float)place.Y, (float)place.Yard.Average(p => p.Z));
        var road = region.Roads[place.Road];
        for (int i = 0; i < 4; i++)
        {
            Vector3 a = place.Yard[i].At with { Y = (float)place.Y }, b = place.Yard[(i + 1) % 4].At with { Y = (float)place.Y };
            foreach (float t in Vector3.Distance(a, b) > 60 ? (ReadOnlySpan<float>)[0, .5f] : [0])
            {
                var p = Vector3.Lerp(a, b, t);
                if (road.Nearest(p.X, p.Z).Distance < 13 || region.IsOnYardLane(place, p, 11)) continue; // gates stay wide
                var foot = p + Vector3.Normalize(middle - p) * 1.2f;
                if (Array.Exists(place.TrailerSpots ?? [], spot => spot.HasBehind(foot))) foot += Vector3.Normalize(b - a) * aside;
                Post(foot, Math.Atan2(middle.X - p.X, middle.Z - p.Z) * 180 / Math.PI);
            }
        }
        foreach (var building in place.Buildings)
        {
            var over = new Vector3((float)building.Area.Average(p => p.X), (float)place.Y, (float)building.Area.Average(p => p.Z));
            if (building.Id == "Rack")
                for (float t = .1f; t < 1; t += .2f) field.Add(Vector3.Lerp(building.Area[0].At, building.Area[1].At, t) with { Y = (float)place.Y + 5 }, 19, 1.1f);
            if (Industry.HasLampBridge(building.Id))
            {
                Light(over + Vector3.UnitY * ((float)building.Height + Industry.LampOverSilos), 17, .9f, white, 2.4f);
                field.Add(over + Vector3.UnitY * 8, 15, .6f); // below them one loads by night, too
            }
            bool isRoof = building.Id == "Canopy";
            if (!isRoof && building.Id != "Shop") continue;
            foreach (var corner in building.Area)
            {
                var at = Vector3.Lerp(corner.At with { Y = (float)place.Y }, over, isRoof ? .2f : -.15f) + Vector3.UnitY * (isRoof ? 5.3f : 3.4f);
                if (isRoof) lamps.Add(at);
                Light(at, 16, 1, white, 1.0f);
            }
        }
    }

    void Canopy(string road, double x, double z)
    {
        var at = region.Roads[road].At(region.Roads[road].Nearest(x, z).S);
        foreach (int o in (ReadOnlySpan<int>)[-9, -3, 3, 9])
        {
            lamps.Add(at.Beside(o, 5.2));
            Light(lamps[^1], 17, 1, cool, 1.0f);
        }
    }
}
