namespace Roadmirth.Simulation;

/// A vehicle's stretch on a link, by distance from the link's start. It may reach beyond both ends.
struct Occupant
{
    public int Vehicle;
    public float Rear, Front, Speed, Side, Half;
    public bool WantsIn, Oncoming, Asks;
}

/// Who stands where. Rebuilt every step; a long vehicle is entered on every link that it covers.
sealed class Occupancy(Link[] links)
{
    /// From one lane to the other.
    public const float LaneWidth = 3.75f;
    /// A tail that hasn't reached the link yet, or has left it.
    public const float Ahead = -1000, Gone = 1000;

    readonly Occupant[][] on = [.. links.Select(_ => new Occupant[8])];
    readonly int[] count = new int[links.Length];

    public ReadOnlySpan<Occupant> On(int link) => on[link].AsSpan(0, count[link]);

    public void Rebuild(TrafficVehicle[] vehicles)
    {
        Array.Clear(count);
        foreach (var car in vehicles) if (car is { Active: true, IsAdrift: false }) Enter(car);
    }

    public void Enter(TrafficVehicle car)
    {
        float front = car.Along + car.Kind.Nose, rear = car.Along - car.Kind.Back, half = car.HalfWidth;
        // Who turns in or out stands at an angle and needs more of the road.
        if (car.IsPassing) half += car.Kind.Back * MathF.Abs(MathF.Sin(Bearing.Turn(car.Heading, links[car.Link].HeadingAt(car.Along))));
        Add(car.Link, car, rear, front, half);
        var (from, to, link) = (rear, front, car.Link);
        for (int i = 0; i < car.RouteCount && to > links[link].Length; i++)
        {
            (from, to) = (from - links[link].Length, to - links[link].Length);
            Add(link = car.Route[i], car, from, to, half);
        }
        (from, to) = (rear, front);
        for (int i = 0; i < car.Trail.Length && from < 0 && car.Trail[i] >= 0; i++)
        {
            link = car.Trail[i];
            (from, to) = (from + links[link].Length, to + links[link].Length);
            Add(link, car, from, to, half);
        }
    }

    void Add(int link, TrafficVehicle car, float rear, float front, float half)
    {
        Put(link, new() { Vehicle = car.Index, Rear = rear, Front = front, Speed = car.Speed, Side = car.Side, Half = half, WantsIn = car.WantsIn });
        int twin = links[link].Twin;
        if (twin < 0 || !car.GoesRound && !car.AsksRound && (car.Side < .5f || !car.IsPassing)) return;
        // Out on the other side of the road: those who come towards it must see it, and all that it needs to get back.
        if ((car.GoesRound || car.AsksRound) && link == car.Link) front = MathF.Max(front, car.RoundUntil);
        float length = links[twin].Length, scale = length / links[link].Length;
        Put(twin, new()
        {
            Vehicle = car.Index, Rear = length - front * scale, Front = length - rear * scale,
            Speed = -car.Speed, Side = car.AsksRound ? 0 : LaneWidth - car.Side, Half = half, Oncoming = true, Asks = car.AsksRound,
        });
    }

    void Put(int link, in Occupant one)
    {
        if (count[link] == on[link].Length) Array.Resize(ref on[link], count[link] * 2);
        on[link][count[link]++] = one;
    }

    /// Where a vehicle's tail is on a link: Ahead before it, Gone once it has left.
    public float Tail(TrafficVehicle car, int link)
    {
        float along = car.Along - car.Kind.Back;
        if (car.Link == link) return along;
        for (int i = 0; i < car.Trail.Length && car.Trail[i] >= 0; i++)
        {
            along += links[car.Trail[i]].Length;
            if (car.Trail[i] == link && along < links[link].Length) return along; // its route may lead here again
        }
        return Array.IndexOf(car.Route, link, 0, car.RouteCount) >= 0 ? Ahead : Gone;
    }
}
