namespace Roadmirth.TestDrive;

/// Sets out from wherever a truck can stand at a stop or a site, with W alone, S where he reads that he has to back up, and the key that a gate asks for: with nowhere to go and with a goal, and after a touch of either key.
public static class SetOuts
{
    const float step = EmptyRegion.Step, most = 70, touches = .3f, unled = 2; // seconds
    const float onRoad = 40, atGate = 8, atIcon = 20, near = 150; // metres: goals so near are next door, and he has to get there

    public static (string What, int All, List<string> Faults) Drive(RegionRecord record, string truck, string where = "", Func<string, bool>? takes = null, DrivingHelp help = DrivingHelp.Full)
    {
        using var region = new EmptyRegion(record);
        var shift = region.Shift.Plan();
        Vector2[] goals = [.. record.Sites.Select(site => site.Middle.Plan() + shift)];
        var faults = new List<string>();
        int all = 0;
        foreach (var place in record.Stops.Concat(record.Sites).Where(place => place.Id.Contains(where)))
            foreach (var (name, pose) in Stands(place).Where(stand => takes?.Invoke(stand.Name) != false))
                foreach (var (goal, how) in goals.Where(goal => !(region.Roads.YardAt(goal) is { } its && its.Contains(pose.At.Plan() + shift))).Select(static (at, i) => ((Vector2?)at, $"to site {i + 1}")).Prepend((null, "without a goal"))
                    .Concat(place.MapIcon == null ? [] : [(new Vector2((float)place.X, (float)place.Z) + shift, "to its icon")]))
                    foreach (int key in goal == null ? (int[])[0, -1, 1] : [0])
                    {
                        all++;
                        if (Leave(region, pose, truck, goal, key, help) is { } fault) faults.Add($"{place.Id}, {name} {how}{(key < 0 ? " after A" : key > 0 ? " after D" : "")}: {fault}");
                    }
        return ("set out", all, faults);
    }

    static IEnumerable<(string Name, Pose Pose)> Stands(Place place) =>
        [.. (place.Slots ?? []).Select(static (pose, i) => ($"slot {i + 1}", pose)), .. (place.Services ?? []).Select(static pose => (pose.Kind, pose)), .. place.TruckSpot is { } spot ? new[] { ("truck spot", spot) } : []];

    static string? Leave(EmptyRegion region, Pose pose, string truck, Vector2? goal, int key, DrivingHelp help)
    {
        var rig = new Rig(region.Track, truck, at: pose.At + new Vector3(0, .2f, 0), turn: Turns.Of(0, (float)pose.Heading));
        region.Track.Run(1);
        var watch = new Inspector(rig) { From = 1 };
        var seat = new Thing("Inspector", watch);
        region.Track.Game.Add(seat);
        var (hand, guidance) = (new LeadingHand(region.Roads) { Goal = goal, Help = help }, new Guidance(region.Roads));
        if (goal is { } there) guidance.Start(there);
        rig.Truck.Input.State = rig.Truck.Input.State with { Brakes = 1 }; // as he has come there
        hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + region.Shift, 0, step, null);
        float driven = 0, alone = 0, enough = onRoad;
        int way = 1;
        bool isThere = false, isInside = goal is { } its && region.Roads.YardAt(pose.At.Plan() + region.Shift.Plan())?.Contains(its) == true;
        for (float seconds = 0; seconds < most && watch.Fault == null && driven < enough && !isThere; seconds += step)
        {
            Vector2 Here() => (rig.Position + region.Shift).Plan();
            if (guidance.IsActive && seconds % .2f < step) guidance.Update(Here(), rig.Truck.Thing.Forward.Plan(), rig.Position.Y + region.Shift.Y, .2f);
            if (seconds == 0 && guidance is { HasRoute: true, Metres: < near }) enough = guidance.Metres;
            isThere = goal is { } door && (isInside ? Vector2.Distance(door, Here()) < atIcon : region.Roads.YardAt(Here())?.Contains(door) == true);
            alone = way < 0 && !hand.IsBacking ? alone + step : 0; // he no longer reads that he has to back up
            if (rig.Truck.Speed < .1f || alone > unled) way = hand.IsPastSpot ? -1 : 1;
            region.Hold(rig, hand, way, guidance.HasRoute ? guidance.Leads : null, seconds is > 1 and < 1 + touches ? key : hand is { Asks: { } asked, AsksIn: < atGate } ? asked == TurnWay.Left ? -1 : 1 : 0);
            if (region.Roads.Nearest(Here(), rig.Truck.Thing.Forward.Plan(), out var lane, reach: 2) && region.Roads[lane.Link].Kind == LinkKind.Lane) driven += rig.Truck.Speed * step;
        }
        string? fault = watch.Fault ?? (isThere ? null : driven < enough ? $"gets no farther than {rig.Position.X:0}, {rig.Position.Z:0}" : enough != onRoad ? "drives past the gate next door" : null);
        seat.Destroy();
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return fault;
    }
}
