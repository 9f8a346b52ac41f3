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
        const float near = 80, aside = 1, most = 6, falls = 2; // metres, m/s by which he is slower who lets it go
        var away = Place - car.Front;
        if (!IsPresent || away.LengthSquared() > near * near) return false;
        var (lane, forward) = (graph.Links[car.Link], Bearing.Forward(car.Heading));
        float ahead = Vector2.Dot(away, forward), at = car.Along + ahead;
        if (ahead > Length || Vector2.Dot(Velocity, forward) < car.Speed - falls) return false;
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
