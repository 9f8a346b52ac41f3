namespace Roadmirth.TestDrive;

/// Stands askew in a yard with his load, before fences and stacks. He holds W until he stands, then S until he stands or has had enough, again and
/// again, until he is out on the road. With light help he also steers, as a beginner would.
public sealed class Corners
{
    const float step = EmptyRegion.Step, most = 120, stands = 1.5f, backs = 9; // seconds
    const float every = 14, sure = .25f, looks = 14; // metres, radians, metres

    public static (int All, List<string> Faults) Drive(RegionRecord record, string trailer, DrivingHelp help, string where = "")
    {
        using var region = new EmptyRegion(record);
        var (faults, all) = (new List<string>(), 0);
        foreach (var place in record.Sites.Where(place => place.Id.Contains(where)))
        {
            var middle = place.Middle.Plan() + region.Shift.Plan();
            var yard = region.Roads.YardAt(middle)!;
            Vector2[] lane = [.. region.Roads.Round(region.Roads.Ways(yard.Lane)[0], before: float.MaxValue, after: 40).Select(static at => at.Plan())];
            for (float right = -42; right <= 42; right += every)
                for (float ahead = -70; ahead <= 70; ahead += every)
                    for (int turned = 0; turned < 360; turned += 60)
                    {
                        var turn = Turns.Of(0, (float)place.Heading);
                        var (at, looksTo) = (place.Middle + Vector3.Transform(new(right, .2f, ahead), turn), Turns.Of(0, (float)place.Heading + turned));
                        if (!IsFree(region, at, looksTo)) continue;
                        all++;
                        if (Leave(region, new Rig(region.Track, "juniper", trailer, 25, at, looksTo), help, lane) is { } fault) faults.Add($"{place.Id} from {at.X:0}, {at.Z:0}, {turned}: {fault}");
                    }
        }
        return (all, faults);
    }

    static bool IsFree(EmptyRegion region, Vector3 at, Quaternion turn)
    {
        const float behind = 16, before = 4; // metres
        var found = new List<Hit>();
        bool isInside = true;
        foreach (float z in (ReadOnlySpan<float>)[-behind, before]) isInside &= region.Roads.IsInYard((at + Vector3.Transform(new(0, 0, z), turn) + region.Shift).Plan());
        if (!isInside) return false;
        region.Track.Game.Physics.Overlaps(at + Vector3.Transform(new(0, 2, (before - behind) / 2), turn), new(3, 2.6f, before + behind), turn, found, Layers.Ground | Layers.Trailer.Mask);
        return !found.Exists(static hit => hit.Tag == Tags.Wall || hit.Body != null);
    }

    static string? Leave(EmptyRegion region, Rig rig, DrivingHelp help, Vector2[] lane)
    {
        region.Track.Run(1);
        var hand = new LeadingHand(region.Roads) { Help = help };
        float seconds = 0, rests = 0, backed = 0;
        int way = 1, tries = 0;
        bool isOut = false;
        for (; seconds < most && !isOut; seconds += step)
        {
            region.Hold(rig, hand, way, null, way < 0 ? 0 : hand.Asks is { } asked ? asked == TurnWay.Left ? -1 : 1 : help == DrivingHelp.Light ? Key() : 0);
            rests = rig.Truck.Speed < .1f ? rests + step : 0;
            backed = way < 0 ? backed + step : 0;
            if (rests > stands || backed > backs) (way, rests, backed, tries) = (-way, -1, 0, tries + 1);
            isOut = !region.Roads.IsInYard(Here()) && region.Roads.Nearest(Here(), rig.Truck.Thing.Forward.Plan(), out var its, reach: 2) && region.Roads[its.Link].Kind == LinkKind.Lane;
        }
        string? fault = isOut ? null : $"after {tries} turns still at {rig.Position.X:0}, {rig.Position.Z:0}";
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return fault;

        Vector2 Here() => (rig.Position + region.Shift).Plan();
        int Key()
        {
            int near = Enumerable.Range(0, lane.Length).MinBy(i => Vector2.DistanceSquared(lane[i], Here()));
            float off = Bearing.Turn(Bearing.Of(rig.Truck.Thing.Forward.Plan()), Bearing.Of(lane[Math.Min(near + (int)looks, lane.Length - 1)] - Here()));
            return MathF.Abs(off) < sure ? 0 : MathF.Sign(off);
        }
    }
}
