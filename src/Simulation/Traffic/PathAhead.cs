namespace Roadmirth.Simulation;

/// The way that a vehicle will take, from its front bumper on, in short steps.
struct PathAhead(Link[] links, TrafficVehicle car, float reach)
{
    const float step = 1.5f;
    Link link = links[car.Link];
    float at = car.Along + car.Kind.Nose - step;
    int next;

    public float Ahead { get; private set; } = -step;
    public readonly Link On => link;
    public Vector2 Point { get; private set; }
    public float Heading { get; private set; }
    public float Height { get; private set; }

    public bool MoveOn()
    {
        (Ahead, at) = (Ahead + step, at + step);
        if (Ahead >= reach) return false;
        while (at > link.Length && next < car.RouteCount)
        {
            at -= link.Length;
            link = links[car.Route[next++]];
        }
        (Heading, Height) = (link.HeadingAt(at), link.HeightAt(at));
        Point = link.PointAt(at) - Bearing.Right(Heading) * car.Side;
        return true;
    }
}
