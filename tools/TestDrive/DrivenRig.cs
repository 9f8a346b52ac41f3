namespace Roadmirth.TestDrive;

/// Plays the player: a 16 m rig that drives the lanes, crawls, stops on the road and blocks junctions.
public sealed class DrivenRig : IPlayerRig
{
    public enum Mood { Drive, Crawl, Stop, Block }

    const string template = "tern with box";
    static readonly VehicleKind shape = VehicleKind.All[template];

    readonly TrafficFlow traffic;
    readonly Link[] links;
    readonly TrafficVehicle self = new(-1, template);
    readonly Chance chance;
    readonly GiveWay manners;
    readonly RoundTrip way;
    float clock, next = 60, gap = float.MaxValue, gapSpeed, lastHeading;
    bool isBlocking;
    int step;

    public Mood Now { get; private set; }
    public float Driven { get; private set; }
    public TrafficVehicle Truck => self;
    /// Sees nobody and stops for nothing.
    public bool IsBlind { get; set; }

    public DrivenRig(TrafficFlow traffic, ulong seed, LanePlace? start = null)
    {
        (this.traffic, links, chance, manners) = (traffic, traffic.Graph.Links, new(seed), new(traffic, self));
        way = new(traffic.Graph, chance);
        var place = start ?? new(links.Where(link => link.ForTraffic && link.Kind == LinkKind.Lane).MaxBy(link => link.Length)!.Id, 60);
        self.Reset();
        self.Active = true;
        self.PutOn(links[place.Link], place.Along);
        Extend();
    }

    public int Bodies => 2;
    public int Coupled => 2;
    public Footprint BodyAt(int index) => index == 0 ? self.Cab : self.Trailer;
    public float Speed => self.Speed;
    public float TurnRate { get; private set; }
    public Vector2 View => Bearing.Forward(self.Heading);

    public void Stay(Mood mood, float seconds) => (Now, next, isBlocking) = (mood, clock + seconds, false);

    public void Step(float seconds)
    {
        clock += seconds;
        if (clock > next) ChangeMood();
        if (++step % 5 == 0 && !IsBlind) LookAhead();

        var link = links[self.Link];
        if (Now == Mood.Block && link.Kind == LinkKind.Turn && link.Area >= 0 && self.Along > link.Length * .4f) isBlocking = true;
        float wished = Now == Mood.Stop || isBlocking ? 0 : MathF.Min(WishedSpeed(link), Now == Mood.Crawl ? 7 : 100);
        float push = wished <= 0 ? -3 : CarFollowing.Free(self.Speed, wished, shape.Strength, shape.Comfort);
        if (gap < 1000) push = MathF.Min(push, CarFollowing.Behind(push, self.Speed, gap, gapSpeed, shape.Strength, shape.Comfort, shape.Gap, shape.Headway));
        self.Speed = MathF.Max(0, self.Speed + push * seconds);
        gap -= (self.Speed - gapSpeed) * seconds;
        Move(self.Speed * seconds, seconds);
    }

    float WishedSpeed(Link link)
    {
        float nose = self.Along + shape.Nose, wished = link.SpeedAt(nose), start = link.Length - nose;
        for (int i = 0; i < self.RouteCount && start < 120; start += links[self.Route[i++]].Length)
            wished = MathF.Min(wished, MathF.Sqrt(links[self.Route[i]].Speed[0] * links[self.Route[i]].Speed[0] + 2.4f * MathF.Max(0, start)));
        return wished * shape.Pace;
    }

    void Move(float metres, float seconds)
    {
        if (metres <= 0) { TurnRate = 0; return; }
        self.Along += metres;
        Driven += metres;
        while (self.Along > links[self.Link].Length)
        {
            self.Along -= links[self.Link].Length;
            Array.Copy(self.Trail, 0, self.Trail, 1, self.Trail.Length - 1);
            (self.Trail[0], self.Link) = (self.Link, self.Route[0]);
            Array.Copy(self.Route, 1, self.Route, 0, --self.RouteCount);
            Extend();
        }
        var link = links[self.Link];
        self.Side += Math.Clamp((self.Aside(links) - self.Side) * .4f, -.3f, .3f) * metres;
        self.Drag(link.PointAt(self.Along) - Bearing.Right(link.HeadingAt(self.Along)) * self.Side);
        self.Settle(link);
        TurnRate = TurnRate * .9f + .1f * Bearing.Turn(lastHeading, self.Heading) / seconds;
        lastHeading = self.Heading;
    }

    void ChangeMood()
    {
        bool busy = Now != Mood.Drive;
        isBlocking = false;
        float pick = chance.Between(0, 1);
        Now = busy || pick < .25f ? Mood.Drive : pick < .45f ? Mood.Crawl : pick < .8f ? Mood.Stop : Mood.Block;
        next = clock + Now switch { Mood.Drive => chance.Between(60, 150), Mood.Crawl => 45, Mood.Stop => chance.Between(20, 90), _ => 60 };
    }

    /// Keeps off other vehicles and waits at junctions like a careful driver, up to his patience.
    void LookAhead()
    {
        (gap, gapSpeed) = (float.MaxValue, 0);
        float reach = 20 + self.Speed * 1.5f + self.Speed * self.Speed / 3, at = self.Along + shape.Nose;
        var link = links[self.Link];
        int ahead = 0;
        for (float d = 0; d < reach && gap > 1000; d += 1.5f, at += 1.5f)
        {
            while (at > link.Length && ahead < self.RouteCount)
            {
                at -= link.Length;
                link = links[self.Route[ahead++]];
                float line = d - at; // exactly, or the rig creeps over it
                if (link.Area >= 0 && line > -1 && manners.IsAsked(link, line, self.Speed)) { gap = MathF.Max(.1f, line) + 2; return; }
            }
            var point = link.PointAt(at) - Bearing.Right(link.HeadingAt(at)) * self.Side;
            foreach (var car in traffic.Cars)
            {
                if (!car.Active || Vector2.DistanceSquared(car.Front, point) > 400 || !IsNear(car, point, link.HeightAt(at))) continue;
                gap = MathF.Max(.1f, d - .5f);
                gapSpeed = car.Speed * MathF.Max(0, Vector2.Dot(Bearing.Forward(car.Heading), Bearing.Forward(link.HeadingAt(at))));
            }
        }
    }

    static bool IsNear(TrafficVehicle car, Vector2 point, float height) =>
        car.Cab.Distance(point, height) <= 1.55f || car.HasTrailer && car.Trailer.Distance(point, height) <= 1.55f;

    void Extend()
    {
        while (self.RouteCount < self.Route.Length && way.After(links[self.RouteCount == 0 ? self.Link : self.Route[self.RouteCount - 1]]) is >= 0 and var next) self.Route[self.RouteCount++] = next;
    }
}
