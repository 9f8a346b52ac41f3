namespace Roadmirth.World;

/// Signs at the roadside: towns, limits, bends, services, the way at crossings.
sealed class SignPosts(Pieces pieces, Layout region, Mouth[] mouths)
{
    const double apart = 42; // metres between a board and whatever else stands there, so that each can be read
    const double outside = 8, ends = 8; // metres from a slower stretch to the signs behind it; from a road's ends to the first
    const double clear = .25; // metres between a board's edge and the lane: trailers swept long names away
    readonly Dictionary<(Road, int), List<double>> taken = [];

    public void Build()
    {
        foreach (var road in region.Record.Roads.Where(r => !r.IsYard))
        {
            foreach (var section in road.Sections)
            {
                if (LaneSpeeds.Slowed(section) is not var (from, to, _)) continue;
                Change(road, from, 1);
                Change(road, to, -1);
                Change(road, to + outside, 1);
                Change(road, from - outside, -1);
            }
            foreach (var m in mouths.Where(m => !m.IsGate && m.Side == road)) Limit(road, m.SideAt + m.Way * (m.End + 24), m.Way);
            Bends(road);
        }
        // boards make way for limits, which hold from where they stand
        foreach (var town in region.Record.Towns)
            foreach (var pavement in town.Pavements)
            {
                var road = region.RoadRecords[pavement.Road];
                if (pavement.From > 30) Board(road, pavement.From - 6, 1, town.Name);
                if (pavement.To < region.Roads[road.Id].Length - 30) Board(road, pavement.To + 6, -1, town.Name);
            }
        foreach (var place in region.Places)
        {
            var gate = Array.Find(mouths, m => m.IsGate && m.Side.Place == place.Id);
            if (gate == null) continue;
            string word = place.Kind switch { "FuelStation" => "FUEL", "ServiceGarage" => "REPAIR", "RestArea" => "REST", "WeighStation" => "SCALES", "TruckWash" => "WASH", "OwnedGarage" => "GARAGE", _ => place.Name.ToUpperInvariant() };
            foreach (int way in (ReadOnlySpan<int>)[-1, 1]) Put(gate.Main, gate.MainAt - way * Before(gate, way), way, "service " + word, (f, broken) => Signs.Service(f, word, broken));
        }
        foreach (var control in region.Record.Controls)
            Warn(control.Road, At(control), control.Kind switch { ControlKind.Toll => $"TOLL ${WorldPriceConfig.TollOf(control)}", ControlKind.Checkpost => "PAPERS CHECK", _ => "ONE LANE" });
        foreach (var crossing in region.Record.Rails.Crossings) Warn(crossing.Road, crossing.At, "TRAINS");
        foreach (var m in mouths.Where(m => !m.IsGate))
        {
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                bool right = m.SideOfMain * way > 0;
                Board(m.Main, m.MainAt - way * (62 + (right ? 0 : 9)), way, right ? $"{m.Side.Name} >" : $"< {m.Side.Name}");
            }
            Put(m.Side, m.SideAt + m.Way * (m.End + 4), -m.Way, m.Junction.Signals == null ? "stop" : "", Signs.Stop);
        }

        double At(Control control) => region.Roads[control.Road].Nearest(control.X, control.Z).S;
    }

    /// A place's sign never stands before its exit, into which it would lead.
    double Before(Mouth gate, int way)
    {
        const double usual = 130, beyond = 25, least = 40; // metres
        var exits = mouths.Where(m => m.IsGate && m != gate && m.Main == gate.Main && m.Side == gate.Side).Select(m => way * (gate.MainAt - m.MainAt)).Where(far => far > 0);
        return exits.Select(far => Math.Max(least, far - beyond)).Append(usual).Min();
    }

    /// So early that nobody has to brake hard; nearer where a gate or the road's end is in the way.
    void Warn(string name, double s, string word)
    {
        const double early = 150, least = 40, step = 10; // metres
        var road = region.RoadRecords[name];
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
        {
            double ahead = early;
            while (ahead > least && !HasRoom(road, s - way * ahead, way)) ahead -= step;
            Put(road, s - way * ahead, way, "ahead " + word, (f, broken) => Signs.Ahead(f, word, broken));
        }
    }

    /// Its back names the road for those who come the other way.
    void Board(Road road, double s, int way, string words) =>
        Put(road, s, way, $"board {words} {road.Name}", (f, broken) => Signs.Town(f, words.ToUpperInvariant(), broken, road.Name.ToUpperInvariant()));

    /// Where another limit begins, or as soon behind as there is room.
    void Change(Road road, double s, int way)
    {
        const double step = 4, farthest = 120; // metres
        if (Before(s) == LaneSpeeds.SignedAt(road, s + way) || s < ends || s > region.Roads[road.Id].Length - ends || Array.Exists(mouths, m => m.Side == road && Math.Abs(s - m.SideAt) < m.End)) return; // who turns in has a sign of his own
        double at = s;
        while (Math.Abs(at - s) < farthest && !HasRoom(road, at, way)) at += way * step;
        Limit(road, at, way, Before(at));

        int Before(double sign) => LaneSpeeds.SignedAt(road, sign - way * 1.5 * outside);
    }

    /// The same that his map shows from there on. Its back tells those who come the other way what holds for them.
    void Limit(Road road, double s, int way, int back = 0) => Put(road, s, way, "limit", () => LimitSigns.Of(LaneSpeeds.SignedAt(road, s + way), back));

    /// Arrows outside of tight bends.
    void Bends(Road road)
    {
        var curve = region.Roads[road.Id];
        for (double s = 20; s < curve.Length - 20; s += 11)
        {
            double turn = Curve.TurnBetween(curve.At(s - 6).Heading, curve.At(s + 6).Heading);
            if (Math.Abs(turn) < 12 / 52.0 * 57.3 || Array.Exists(mouths, m => m.MiddleOn(road) is { } at && Math.Abs(s - at) < m.Opening + 3)) continue;
            int outside = turn > 0 ? -1 : 1;
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                bool left = outside * way > 0;
                var at = curve.At(s + way * .4);
                pieces.PutLoose(Statues.Sign(left ? "bend left" : "bend right", (f, broken) => Signs.Bend(f, left, broken)), at.Beside(outside * (region.WidthAt(road, s) / 2 + 2.4), -.5), at.Heading + (way > 0 ? 0 : 180) + outside * way * 28);
            }
        }
    }

    /// Not on a bridge, in a tunnel or in somebody's gate.
    bool HasRoom(Road road, double s, int way) => s >= ends && s <= region.Roads[road.Id].Length - ends && !region.Has(road, SectionKind.Bridge, s, 4) && !region.Has(road, SectionKind.Tunnel, s, 6)
        && !Array.Exists(mouths, m => m.Opens(road, s, way, 2) || m.Side == road && Math.Abs(s - m.SideAt) < m.End);

    /// At the right of those who drive that way.
    void Put(Road road, double s, int way, string key, Action<Forge, bool> recipe) => Put(road, s, way, key, () => Statues.Sign(key, recipe));

    void Put(Road road, double s, int way, string key, Func<Prop> sign)
    {
        bool isLimit = key == "limit";
        if (isLimit ? HasRoom(road, s, way) : key.Contains(' '))
        {
            if (!taken.TryGetValue((road, way), out var others)) taken[(road, way)] = others = [];
            while (!isLimit && others.Find(other => Math.Abs(other - s) < apart - .1) is > 0 and var near) s = near - way * apart; // rather earlier than too late
            others.Add(s);
        }
        if (key == "" || !HasRoom(road, s, way)) return;
        var at = region.Roads[road.Id].At(s);
        bool town = region.PavementAt(road, s) != null;
        var board = sign();
        double aside = Math.Max(town ? .7 : 2, board.Levels[0].Max.X + clear);
        pieces.PutLoose(board, at.Beside(way * (region.WidthAt(road, s) / 2 + aside), town ? .15 : -.25), at.Heading + (way > 0 ? 0 : 180));
    }
}
