namespace Roadmirth.TestDrive;

/// Watches a run and notes what must not happen: collisions, jams without the player's fault, jumps, entering without the right of way.
public sealed class Referee
{
    const float longJam = 60;

    readonly TrafficFlow traffic;
    readonly Vector2[] place;
    readonly float[] heading, blameless;
    readonly int[] known, link;
    readonly HashSet<(int, int)> touching = [];
    int step;

    public int Collisions { get; private set; }
    public int Jams { get; private set; }
    public int Jumps { get; private set; }
    public int Trespasses { get; private set; }
    public int RedLights { get; private set; }
    public int TouchedPlayer { get; private set; }
    public float LongestJam { get; private set; }
    public double Metres { get; private set; }
    public double AllowedMetres { get; private set; }
    public double Seconds { get; private set; }
    public List<string> Faults { get; } = [];
    /// Where cars touched the player's rig. It may have been his fault.
    public List<string> Touches { get; } = [];

    public Referee(TrafficFlow traffic)
    {
        this.traffic = traffic;
        int count = traffic.Cars.Length;
        (place, heading, blameless, known, link) = (new Vector2[count], new float[count], new float[count], new int[count], new int[count]);
    }

    public void AfterStep()
    {
        step++;
        foreach (var car in traffic.Cars)
        {
            if (!car.Active) continue;
            int i = car.Index;
            if (known[i] == car.Uses) Compare(car);
            else blameless[i] = 0;
            (known[i], place[i], heading[i], link[i]) = (car.Uses, car.Front, car.Heading, car.Link);
        }
        if (step % 5 != 0) return;
        foreach (var car in traffic.Cars) if (car.Active) Watch(car);
        FindCollisions();
    }

    void WatchPlayer(TrafficVehicle car)
    {
        const int player = -1;
        bool touch = traffic.Player is { } rig && Vector2.DistanceSquared(car.Front, rig.BodyAt(0).Centre) < 1600
            && Enumerable.Range(0, rig.Bodies).Any(body => car.Touches(rig.BodyAt(body)));
        if (!touch) touching.Remove((player, car.Index));
        else if (touching.Add((player, car.Index)))
        {
            TouchedPlayer++;
            Touches.Add(Describe(car, $"{car.Template} at {car.Speed:0.0} m/s before {car.Obstacle.Kind} {car.Refused}, {traffic.Graph.Links[car.Link].Length - car.Along:0} m before its lane's end, turned by {Bearing.Turn(traffic.Player!.BodyAt(0).Heading, car.Heading) * 57.3f:0}, touches the {(car.Touches(traffic.Player.BodyAt(0)) ? "truck" : "trailer")}, which drives {traffic.Player.Speed:0.0} m/s at {traffic.Watch.Place.X:0.0}, {traffic.Watch.Place.Y:0.0}, {Beside(traffic.Player.BodyAt(0)):0.0} and {Beside(traffic.Player.BodyAt(1)):0.0} m right of its lane"));
        }
    }

    float Beside(in Footprint body) => traffic.Graph.Nearest(body.Centre, body.Forward, out var lane, false, body.Height) && traffic.Graph.Links[lane.Link] is var link
        ? Vector2.Dot(body.Centre - link.PointAt(lane.Along), Bearing.Right(link.HeadingAt(lane.Along))) : 0;

    void Compare(TrafficVehicle car)
    {
        float way = Vector2.Distance(car.Front, place[car.Index]), turn = MathF.Abs(Bearing.Turn(heading[car.Index], car.Heading));
        if (way > car.Speed * TrafficFlow.StepSeconds * 1.35f + .02f || turn > way / 3.2f + .004f)
        {
            Jumps++;
            Note(car, $"jumps by {way:0.00} m and {turn * 57.3f:0.0} degrees at {car.Speed:0.0} m/s");
        }
        int area = traffic.Graph.Links[car.Link].Area;
        if (car.Link == link[car.Index] || area < 0) return;
        var here = traffic.Graph.Areas[area];
        int group = here.Group[traffic.Graph.Links[car.Link].Slot];
        if (!car.Backwards && traffic.Signals[here, group] == Light.Red && !traffic.Signals.IsClearing(here, group))
        {
            RedLights++;
            Note(car, $"passes a red light at {car.Speed:0.0} m/s");
        }
        if (traffic.Rights.Holds(car.Index, area)) return;
        Trespasses++;
        Note(car, $"enters without right of way: {car.Refused}");
    }

    void FindCollisions()
    {
        var cars = traffic.Cars;
        for (int i = 0; i < cars.Length; i++)
            for (int k = i + 1; k < cars.Length && cars[i].Active; k++)
            {
                if (!cars[k].Active || Vector2.DistanceSquared(cars[i].Front, cars[k].Front) > 400) continue;
                bool touch = cars[i].Touches(cars[k].Cab) || cars[k].HasTrailer && cars[i].Touches(cars[k].Trailer);
                if (!touch) { touching.Remove((i, k)); continue; }
                if (!touching.Add((i, k))) continue;
                Collisions++;
                Note(cars[i], $"{cars[i].Template} touches {cars[k].Template}");
            }
    }

    void Watch(TrafficVehicle car)
    {
        const float seconds = TrafficFlow.ThinkSeconds;
        Seconds += seconds;
        WatchPlayer(car);
        Metres += car.Speed * seconds;
        AllowedMetres += traffic.Graph.Links[car.Link].SpeedAt(car.Along) * seconds;
        ref float jam = ref blameless[car.Index];
        if (car.Speed > .5f) { jam = 0; return; }
        if (IsPlayersFault(car, 0)) jam = -1000; // a queue that he caused stays his fault until it moves
        bool wasShort = jam < longJam;
        jam += seconds;
        LongestJam = MathF.Max(LongestJam, jam);
        if (!wasShort || jam < longJam) return;
        Jams++;
        Note(car, $"stands for {longJam} s before {car.Obstacle.Kind} {car.Refused}");
    }

    /// Follows the queue to its head: does the player stand there, or in the junction that it waits for?
    bool IsPlayersFault(TrafficVehicle car, int depth)
    {
        if (depth > 60 || !traffic.Watch.IsPresent) return false;
        if (car.Obstacle.Kind == ObstacleKind.Player && car.PlayerGap < 40) return true;
        if (car.Obstacle.Kind == ObstacleKind.Vehicle) return IsPlayersFault(traffic.Cars[car.Obstacle.Vehicle], depth + 1);
        if (car.Obstacle.Kind != ObstacleKind.StopLine) return false;
        if (car is { Refused: Refusal.NoRoom, RoomTakenBy: < 0 }) return true; // the room behind his rig
        if (car.RoomTakenBy >= 0 && IsPlayersFault(traffic.Cars[car.RoomTakenBy], depth + 1)) return true;
        int next = Array.Find(car.Route[..car.RouteCount], way => traffic.Graph.Links[way].Area >= 0);
        int area = traffic.Graph.Links[next].Area;
        return area >= 0 && (traffic.Rights.BlockedByPlayer(area) != 0
            || traffic.Cars.Any(other => other.Active && other.Speed < .5f && traffic.Rights.Holds(other.Index, area) && IsPlayersFault(other, depth + 20)));
    }

    void Note(TrafficVehicle car, string what)
    {
        if (Faults.Count < 20) Faults.Add(Describe(car, what));
    }

    string Describe(TrafficVehicle car, string what) =>
        $"{step * TrafficFlow.StepSeconds:0.0} s, {traffic.Graph.Links[car.Link].Road} {traffic.Graph.Links[car.Link].Kind} {1 / traffic.Graph.Links[car.Link].BendAt(car.Along):0} at {car.Front.X:0}, {car.Front.Y:0}: {what}";

    public override string ToString() =>
        $"{Seconds / 3600:0} vehicle hours, collisions {Collisions}, jams {Jams}, longest {LongestJam:0} s, jumps {Jumps}, trespasses {Trespasses}, red lights passed {RedLights}, "
        + $"touched the rig {TouchedPlayer}, {100 * Metres / Math.Max(1, AllowedMetres):0} % of the allowed speed";
}
