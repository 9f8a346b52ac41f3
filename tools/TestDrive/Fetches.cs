using System.Globalization;

namespace Roadmirth.TestDrive;

/// Stands anywhere in the yard where a trailer waits for him, looks anywhere, and does what his screen says: he presses a pedal for some
/// seconds, lets go, reads, and presses the one that it asks for, until he has his trailer. He never steers. With less help he has done so
/// before, and stands with his nose against something.
public static class Fetches
{
    const float step = EmptyRegion.Step, most = 120, stops = 1.2f, moves = .7f; // seconds, metres
    const float every = 15, far = 60; // metres
    const float harm = .003f;         // share of a wreck

    public static (int All, List<float> Seconds, List<string> Faults) Drive(RegionRecord record, string trailer, DrivingHelp help, string where = "")
    {
        using var region = new EmptyRegion(record);
        var (all, seconds, faults) = (0, new List<float>(), new List<string>());
        foreach (var yard in record.Sites.Concat(record.Stops))
            foreach (var spot in (yard.TrailerSpots ?? []).Where(spot => spot.Id.Contains(where)))
                foreach (var (at, turned) in Stands(yard))
                    if (Fetch(region, trailer, spot, at, turned, help, new((ulong)Math.Abs(1000 * at.X + 10 * at.Z + turned))) is var (time, fault)) // the same drive, whatever became of others
                    {
                        all++;
                        if (fault == null) seconds.Add(time);
                        else faults.Add(string.Create(CultureInfo.InvariantCulture, $"{spot.Id} from {at.X:0}, {at.Z:0}, {turned % 360:0}: {fault}"));
                    }
        return (all, seconds, faults);
    }

    /// From one place, in degrees to the right. What went wrong, if anything did.
    public static string? From(RegionRecord record, string spot, float x, float z, float turned)
    {
        using var region = new EmptyRegion(record);
        var its = record.Sites.SelectMany(static site => site.TrailerSpots!).First(one => one.Id == spot);
        return Fetch(region, "box", its, new(x, (float)its.Y + .2f, z), turned, DrivingHelp.Full, new(7)) is var (_, fault) ? fault : "there is no room";
    }

    /// With less help, and a touch of his keys as he drives past it. He holds the pedal that he reads until he reads another. Where he never gets it, or is sent back as soon as he drives on.
    public static List<string> Past(RegionRecord record, string spot)
    {
        using var region = new EmptyRegion(record);
        var (its, faults) = (record.Sites.Concat(record.Stops).SelectMany(static yard => yard.TrailerSpots ?? []).First(one => one.Id == spot), new List<string>());
        foreach (float steers in (ReadOnlySpan<float>)[-.9f, -.4f, .4f, .9f]) // seconds, to the left or to the right
            foreach (float aside in (ReadOnlySpan<float>)[-9, -6, -3])
            {
                const float ahead = 16, turned = 30; // metres, degrees
                var waiting = region.Park("box", its);
                var rig = new Rig(region.Track, at: its.Middle + Vector3.Transform(new(aside, .2f, ahead), Turns.Of(0, (float)its.Heading)), turn: Turns.Of(0, (float)its.Heading + turned));
                region.Track.Run(1);
                var hand = new LeadingHand(region.Roads) { Goal = (waiting.WorldPosition + region.Shift).Plan(), Help = DrivingHelp.Light };
                var (_, isSentBack) = Obey(region, rig, hand, way: 1, steers);
                if (!rig.Hitch.IsAttached || isSentBack) faults.Add(string.Create(CultureInfo.InvariantCulture, $"{steers} s, {aside} m aside: {(isSentBack ? "is sent back at once, and " : "")}ends at {rig.Position.X:0}, {rig.Position.Z:0}"));
                rig.Truck.Thing.Destroy();
                waiting.Destroy();
            }
        return faults;
    }

    /// Out of the bays of a garage where a trailer waits, whichever pedal he tries first: then he drives past it once and backs under it once. Where he has to do more.
    public static List<string> OutOfGarage(RegionRecord record, string truck, DrivingHelp help)
    {
        using var region = new EmptyRegion(record);
        var faults = new List<string>();
        foreach (var garage in record.Stops)
            foreach (var spot in garage.TrailerSpots ?? [])
                foreach (var slot in garage.Slots ?? [])
                    foreach (int first in (ReadOnlySpan<int>)[1, -1])
                    {
                        var waiting = region.Park("box", spot);
                        var rig = new Rig(region.Track, truck, at: slot.At + new Vector3(0, .2f, 0), turn: Turns.Of(0, (float)slot.Heading));
                        region.Track.Run(1);
                        var (changes, _) = Obey(region, rig, new(region.Roads) { Goal = (waiting.WorldPosition + region.Shift).Plan(), Help = help }, first);
                        if (!rig.Hitch.IsAttached || changes > (first > 0 ? 1 : 2)) faults.Add(string.Create(CultureInfo.InvariantCulture, $"from {slot.At.X:0}, {slot.At.Z:0}, {(first > 0 ? "W" : "S")} first: {changes} changes, ends at {rig.Position.X:0}, {rig.Position.Z:0}"));
                        rig.Truck.Thing.Destroy();
                        waiting.Destroy();
                    }
        return faults;
    }

    /// He holds a pedal until he stands and reads the other, and touches a key for some seconds. How often he changes pedals until he has his trailer, and whether he
    /// has to back up again as soon as he drives on.
    static (int Changes, bool IsSentBack) Obey(EmptyRegion region, Rig rig, LeadingHand hand, int way, float steers = 0)
    {
        const float soon = 3; // seconds
        var (changes, changed, isSentBack) = (0, float.MinValue, false);
        for (float t = 0; t < most && !rig.Hitch.IsAttached; t += step)
        {
            if (t > stops && rig.Truck.Speed < .1f && (way > 0 ? hand.IsPastSpot : hand.HasToDriveOn))
            {
                isSentBack |= way > 0 && t - changed < soon;
                (way, changes, changed) = (-way, changes + 1, t);
            }
            region.Hold(rig, hand, way, null, t > stops && t < stops + MathF.Abs(steers) ? MathF.Sign(steers) : 0);
        }
        return (changes, isSentBack);
    }

    static IEnumerable<(Vector3 At, float Turned)> Stands(Place yard)
    {
        Area[] roofs = [.. yard.Buildings.Select(static one => new Area(one.Area))];
        for (float right = -far; right <= far; right += every)
            for (float ahead = -far; ahead <= far; ahead += every)
                if (yard.Middle + Vector3.Transform(new(right, .2f, ahead), Turns.Of(0, (float)yard.Heading)) is var at && !Array.Exists(roofs, roof => roof.Contains(at.X, at.Z)))
                    for (int turned = 0; turned < 360; turned += 90) yield return (at, (float)yard.Heading + turned);
    }

    static (float Seconds, string? Fault)? Fetch(EmptyRegion region, string trailer, TrailerSpot spot, Vector3 at, float turned, DrivingHelp help, Chance chance)
    {
        var waiting = region.Park(trailer, spot);
        (float, string?)? result = null;
        if (PoorStarts.IsFree(region, at, Turns.Of(0, turned), hasTrailer: false))
        {
            var rig = new Rig(region.Track, at: at, turn: Turns.Of(0, turned));
            result = Fetch(region, rig, waiting, help, chance);
            rig.Truck.Thing.Destroy();
        }
        waiting.Destroy();
        return result;
    }

    static (float Seconds, string? Fault)? Fetch(EmptyRegion region, Rig rig, Thing trailer, DrivingHelp help, Chance chance)
    {
        region.Track.Run(1);
        var hand = new LeadingHand(region.Roads) { Goal = (trailer.WorldPosition + region.Shift).Plan(), Help = help };
        var (seconds, way, read) = (0f, 1, "");
        if (help == DrivingHelp.Light && !GoesAstray(region, rig, hand, key: chance.Between(-1, 1) < 0 ? -1 : 1)) return null;
        float dented = rig.Truck.Damage.Amount;
        while (seconds < most && !rig.Hitch.IsAttached)
        {
            var from = rig.Position;
            for (float held = chance.Between(2, 5); held > 0 && !rig.Hitch.IsAttached; held -= step) Hold(way, 1);
            bool isStuck = Vector3.Distance(from, rig.Position) < moves;
            for (float rests = stops; rests > 0 || rig.Truck.Speed > .1f; rests -= step) Hold(way, 0);
            int asks = way > 0 ? hand.IsPastSpot || hand.CanBackIn ? -1 : 0 : hand.HasToDriveOn ? 1 : 0;
            read += asks switch { 1 => "W", -1 => "S", _ => isStuck ? "!" : "." };
            way = asks != 0 ? asks : isStuck ? -way : way;
        }
        string? fault = !rig.Hitch.IsAttached ? "doesn't get it" : rig.Truck.Damage.Amount - dented > harm ? "hits something" : null;
        return (seconds, fault == null ? null : string.Create(CultureInfo.InvariantCulture, $"{fault}, after {seconds:0} s, at {rig.Position.X:0}, {rig.Position.Z:0}, where he reads {read}"));

        void Hold(int way, float pedal)
        {
            region.Hold(rig, hand, way, null, pedal: pedal);
            seconds += step;
        }
    }

    /// He holds a key until something keeps him. False where nothing does.
    static bool GoesAstray(EmptyRegion region, Rig rig, LeadingHand hand, float key)
    {
        const float longest = 6, stands = .1f; // seconds, m/s
        for (float t = 0; t < longest; t += step) region.Hold(rig, hand, 1, null, key);
        return !rig.Hitch.IsAttached && rig.Truck.Speed < stands;
    }
}
