namespace Roadmirth.Simulation;

/// This part steers single cars, as the game wants them to drive.
public sealed partial class TrafficFlow
{
    /// One of this kind sets out from there, whoever looks.
    public bool Send(string kind, LanePlace from)
    {
        if (from.Link < 0 || Array.Find(Cars, one => one.Template == kind) is not { } car) return false;
        Remove(car.Index);
        Begin(car, from);
        return true;
    }

    public void StartBehaviour(int index, TrafficBehaviour behaviour)
    {
        if (Cars[index].Active) Cars[index].Behaviours.Add(behaviour);
    }

    public void StopBehaviour<T>(int index) where T : TrafficBehaviour => Cars[index].Behaviours.RemoveAll(one => one is T);

    public bool ClosestWaypoint(Vector3 place, Vector3 forward, out LanePlace waypoint) =>
        graph.Nearest(place.Plan(), forward.Plan(), out waypoint, true, place.Y);

    /// Somebody has hit it: from now on `Drift` says where it is.
    public void LetGo(int index)
    {
        var car = Cars[index];
        if (!car.Active || car.IsAdrift) return;
        car.IsAdrift = true;
        Rights.Forget(index);
        Overtaking.End(car);
        wrecks.Add(car);
    }

    /// Where a car that was hit has got to. Its driver goes on by himself when he can: then it is true.
    public bool Drift(int index, Vector3 position, float heading, float speed, bool canDrive)
    {
        var car = Cars[index];
        if (!wrecks.Lies(car, position.Plan(), position.Y, heading, speed) || !canDrive || !ReplacePath(index, new(car.Link, car.Along))) return false;
        car.Gather();
        return true;
    }

    /// Puts a car on a new path. It glides over from where it stands.
    public bool ReplacePath(int index, LanePlace from)
    {
        var car = Cars[index];
        if (!car.Active || from.Link < 0 || !graph.Links[from.Link].ForTraffic) return false;
        Rights.Forget(index);
        Overtaking.End(car);
        var lane = graph.Links[from.Link];
        if (from.Link != car.Link) Array.Fill(car.Trail, -1);
        (car.Link, car.Along, car.RouteCount, car.IsAdrift, car.Shock) = (from.Link, from.Along, 0, false, 0);
        (car.Side, car.SideWished) = (-Vector2.Dot(car.Front - lane.PointAt(from.Along), Bearing.Right(lane.HeadingAt(from.Along))), 0);
        car.Shaken = car.Slip = 0;
        routes.Extend(car);
        return true;
    }

    /// No road has a second lane the same way, so right means close to the kerb for eight seconds. Left is refused.
    public bool ChangeLane(int index, bool right)
    {
        var car = Cars[index];
        if (!right || !car.Active || car.IsPassing) return false;
        KeepRight(car, 8);
        return true;
    }

    static void KeepRight(TrafficVehicle car, float seconds) => (car.SideWished, car.AtKerb) = (-.9f, seconds);
}
