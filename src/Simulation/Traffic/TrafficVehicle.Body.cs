namespace Roadmirth.Simulation;

/// The body is pulled along behind its front axle: rear axles follow without skidding, so headings never jump.
public sealed partial class TrafficVehicle
{
    public Footprint Cab => new(Front + Bearing.Forward(Heading) * (Kind.Nose - Kind.End) / 2, Heading, (Kind.Nose + Kind.End) / 2, Kind.Width / 2, Height);

    /// Only with a trailer.
    public Footprint Trailer
    {
        get
        {
            var towed = Kind.Towed!;
            var forward = Bearing.Forward(TrailerHeading);
            return new(KingPin + forward * (towed.Nose - towed.End) / 2, TrailerHeading, (towed.Nose + towed.End) / 2, towed.Width / 2, Height);
        }
    }

    internal Vector2 KingPin => Front - Bearing.Forward(Heading) * Kind.Towed!.Pin;

    public bool Touches(in Footprint place) => Cab.Touches(place) || HasTrailer && Trailer.Touches(place);

    internal void Drag(Vector2 front)
    {
        Front = front;
        var way = front - Rear;
        Heading = Bearing.Of(way);
        Rear = front - way * (Kind.Wheelbase / MathF.Max(way.Length(), 1e-3f));
        if (Kind.Towed is not { } towed) return;
        var pin = KingPin;
        way = pin - TrailerAxle;
        TrailerHeading = Bearing.Of(way);
        TrailerAxle = pin - way * (towed.Axle / MathF.Max(way.Length(), 1e-3f));
    }

    /// Sideways as a whole, to this distance from its lane.
    internal void Shift(float side)
    {
        var way = Bearing.Right(Heading) * (Side - side);
        (Side, Front, Rear, TrailerAxle) = (side, Front + way, Rear + way, TrailerAxle + way);
    }

    /// How far left of its lane it keeps where the road bends. Behind a left turn it stays at the edge until its rear is round,
    /// too: others wait on the lane beside.
    internal float Aside(Link[] links)
    {
        float here = Kind.Aside(links[Link], Along);
        if (GoesRound) return MathF.Max(0, here); // whom it passes stands at that edge
        if (links[Link].Kind == LinkKind.Turn) return here;
        float since = Along;
        for (int i = 0; i < Trail.Length && Trail[i] >= 0 && since <= Kind.Back; since += links[Trail[i++]].Length)
            if (links[Trail[i]] is { Turn: TurnWay.Left } turn) return MathF.Min(here, MathF.Max(Kind.Aside(turn, turn.Length / 2), -1));
        return here;
    }

    /// Stretched out on a lane.
    internal void PutOn(Link lane, float along)
    {
        Along = along;
        Link = lane.Id;
        Rear = lane.PointAt(along - Kind.Wheelbase);
        if (Kind.Towed is { } towed) TrailerAxle = lane.PointAt(along - towed.Pin - towed.Axle);
        Drag(lane.PointAt(along));
        Settle(lane);
    }

    /// Heights and slopes from the road under its axles, after it has moved. Without the other links it ends where the lane begins.
    internal void Settle(Link lane, Link[]? links = null)
    {
        Height = lane.HeightAt(Along);
        float rear = HeightBehind(Kind.Wheelbase);
        Forward = Along3(Heading, (Height - rear) / Kind.Wheelbase);
        if (Kind.Towed is not { } towed) return;
        var pin = KingPin;
        TrailerPosition = new(pin.X, Height + (rear - Height) * towed.Pin / Kind.Wheelbase, pin.Y);
        TrailerForward = Along3(TrailerHeading, (TrailerPosition.Y - HeightBehind(towed.Pin + towed.Axle)) / towed.Axle);

        float HeightBehind(float metres)
        {
            var (under, along) = (lane, Along - metres);
            for (int i = 0; along < 0 && links != null && i < Trail.Length && Trail[i] >= 0; i++) along += (under = links[Trail[i]]).Length;
            return under.HeightAt(along);
        }
    }

    static Vector3 Along3(float heading, float grade)
    {
        var way = Bearing.Forward(heading);
        return Vector3.Normalize(new(way.X, grade, way.Y));
    }
}
