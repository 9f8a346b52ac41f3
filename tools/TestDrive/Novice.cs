using System.Globalization;

namespace Roadmirth.TestDrive;

/// Somebody at the wheel for the first time, who only holds W and steers.
public sealed class Novice
{
    const float soon = .2f, step = .02f; // seconds
    const float bends = 4, straight = 1, looks = 1.2f; // degrees by which his way leads aside in so many seconds: he presses, and lets go
    const float lost = 9, patience = 12; // metres beside his way, seconds: then he begins anew
    const int early = 10, start = 30, end = 100, far = 12; // bends, metres
    const float bent = 1 / 220f; // 1/m

    /// He lets go of the wheel in each so-maniest bend; in none if 0.
    readonly int rests;

    /// How many bends he came to, how often he left the road, and how often of that in the first ten; his time in seconds, and that on grass; what he has learnt.
    public readonly record struct Result(int Bends, int Off, int Early, float Seconds, float Beside, int Learnt);

    readonly Rig rig;
    readonly Vector3[] line;
    readonly LateHand fingers;
    readonly Verge verge;
    float stands;
    int near, met;
    bool isBent;

    Novice(Rig rig, Vector3[] line, ulong seed, int rests)
    {
        (this.rig, this.line, this.rests, fingers, verge) = (rig, line, rests, new(new(seed)), new(rig.Truck));
        Begin(start);
    }

    /// Along the roads of a region, with each help; with less of it also who steers only every second bend, or none.
    public static void Print(string region)
    {
        foreach (var (help, rests) in (ReadOnlySpan<(DrivingHelp, int)>)[(DrivingHelp.None, 0), (DrivingHelp.Steady, 0), (DrivingHelp.Steady, 1), (DrivingHelp.Light, 0), (DrivingHelp.Light, 2), (DrivingHelp.Light, 1), (DrivingHelp.ButTurns, 0), (DrivingHelp.Full, 0)])
        {
            Result[] all = [.. Drive(RegionRecord.All.First(record => record.Id.EndsWith(region, StringComparison.Ordinal)), help, metres: 1500, seeds: 2, rests)];
            int off = all.Sum(static one => one.Off), begun = all.Sum(static one => one.Early), met = all.Sum(static one => one.Bends);
            float share = 100 * all.Sum(static one => one.Beside) / all.Sum(static one => one.Seconds);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"novice, help {help,-8}{rests switch { 0 => "", 1 => " lets all bends pass,", _ => " steers every second bend," }} off the road {off} times in {met} bends, {begun} times in the first {early} of {all.Length} drives, {share:0.0} % of his time; learnt {all.Average(static one => one.Learnt):0.0}"));
        }
    }

    /// Along all roads of a region that are so long, in both directions.
    public static IEnumerable<Result> Drive(RegionRecord region, DrivingHelp help, int metres, int seeds, int rests = 0)
    {
        using var land = new EmptyRegion(region);
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(land.Region.Layout, withYards: false)).Where(way => way.Line.Length > metres))
            for (int seed = 1; seed <= seeds; seed++)
            {
                var rig = new Rig(land.Track, "juniper", "box", 25);
                yield return new Novice(rig, way.Line, (ulong)seed, rests).Drive(land, new(land.Roads) { Help = help });
                foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
            }
    }

    Result Drive(EmptyRegion land, LeadingHand hand)
    {
        var did = default(Result);
        for (; near < line.Length - end; did = did with { Seconds = did.Seconds + step })
        {
            while (near < line.Length - 1 && Away(near + 1) < Away(near)) near++;
            Count();
            land.Hold(rig, hand, 1, null, Key());
            verge.Advance(step);
            if (met <= early) did = did with { Early = verge.Times };
            stands = rig.Truck.Speed < .5f ? stands + step : 0;
            if (Away(near) > lost * lost || stands > patience || rig.Truck.Flip.IsFlipped) Begin(near + far);
        }
        return did with { Bends = met, Off = verge.Times, Beside = verge.Seconds, Learnt = hand.Practice.Bends };
    }

    void Begin(int at)
    {
        (near, stands) = (at, 0);
        fingers.LetGo();
        verge.Forget();
        rig.Place(line[at] + new Vector3(0, .15f, 0), Turns.Looking(line[at + 1] - line[at - 1]));
        foreach (var vehicle in rig.All) vehicle.Launch(8);
        rig.Truck.Cruise!.IsActive = false;
    }

    void Count()
    {
        const int piece = 15; // metres
        if (near + piece >= line.Length) return;
        float bend = MathF.Abs(Bearing.Turn(Heading(near), Heading(near + piece))) / piece;
        if (bend > bent && !isBent) met++;
        isBent = bend > (isBent ? bent / 2 : bent);
    }

    int Key()
    {
        int there = Math.Min(line.Length - 1, near + (int)Math.Max(8, rig.Truck.Speed * looks));
        float heading = Bearing.Of(rig.Truck.Thing.Forward.Plan()) + soon * rig.Truck.Body.AngularVelocity.Y;
        float aside = Bearing.Turn(heading, Bearing.Of((line[there] - rig.Position).Plan())) * 180 / MathF.PI;
        int wish = MathF.Abs(aside) > bends ? MathF.Sign(aside) : aside * fingers.Key > straight ? fingers.Key : 0;
        fingers.Want(rests > 0 && met % rests == 0 ? 0 : wish, step);
        return fingers.Key;
    }

    float Heading(int at) => Bearing.Of(WideTurn.Ahead(line, at).Plan());
    float Away(int at) => Vector2.DistanceSquared(line[at].Plan(), rig.Position.Plan());
}
