namespace Roadmirth.Simulation;

/// Whom he follows, and whom he passes.
sealed partial class PlayerWatch
{
    /// He drives close behind it.
    public bool Follows(TrafficVehicle car)
    {
        const float close = 45, drives = 3; // metres, m/s
        return car.Link == Link && speed > drives && car.Along - car.Kind.Back - Front is > 0 and < close;
    }

    /// He comes from behind on the other side, or part of his rig is still beside it: nobody pulls out before him, or races him.
    public bool Overtakes(TrafficVehicle car)
    {
        const float falls = 2; // m/s by which he is slower who lets it go
        return IsOutBy(car, out float ahead) && ahead <= Length && Vector2.Dot(Velocity, Bearing.Forward(car.Heading)) >= car.Speed - falls;
    }

    /// He has to get back before somebody meets him: free metres until it would be beside him, and how fast he is. Whoever is there already drives on, or a whole row would pass him.
    public float GapToLetIn(TrafficVehicle car, out float along)
    {
        const float room = 10, brakes = 3; // metres, m/s²
        along = speed;
        if (!getsIn || !IsOutBy(car, out float ahead)) return float.MaxValue;
        float gap = ahead + bodies[0].HalfLength - Length - car.Kind.Nose - room, faster = MathF.Max(0, car.Speed - speed);
        return gap > faster * faster / (2 * brakes) ? gap : float.MaxValue;
    }

    /// He is on the other side of its road, and looks its way, so many metres ahead.
    bool IsOutBy(TrafficVehicle car, out float ahead)
    {
        const float near = 80, aside = 1, most = 6; // metres
        var (away, lane, forward) = (Place - car.Front, graph.Links[car.Link], Bearing.Forward(car.Heading));
        ahead = Vector2.Dot(away, forward);
        if (!IsPresent || away.LengthSquared() > near * near || Vector2.Dot(View, forward) < 0) return false;
        float at = car.Along + ahead;
        at += Vector2.Dot(Place - lane.PointAt(at), Bearing.Forward(lane.HeadingAt(at))); // behind it the road may bend
        return Vector2.Dot(Place - lane.PointAt(at), Bearing.Right(lane.HeadingAt(at))) is < -aside and > -most;
    }

    /// He has passed it, and doesn't see it any more.
    public bool HasLeftBehind(TrafficVehicle car)
    {
        const float far = 170; // metres
        return IsPresent && Vector2.Dot(Place - car.Front, View) > far;
    }
}
