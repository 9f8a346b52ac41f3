using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Plays somebody who takes the oncoming lane for his own: a 17 m rig that drives against everybody, and stops before cars.
sealed class WrongWayRig : IPlayerRig
{
    const float pace = 7, room = 5, free = 10, cab = 3.2f, trailer = 6.5f, wide = 1.28f; // m/s; metres, halves of a length and of a width

    readonly TrafficFlow traffic;
    readonly Chance chance;
    readonly List<(Vector2 At, float Height)> way = [];
    float along, rests;

    public WrongWayRig(TrafficFlow traffic, ulong seed)
    {
        (this.traffic, chance) = (traffic, new(seed));
        Begin();
    }

    public int Bodies => 2;
    public int Coupled => 2;
    public float Speed { get; private set; }
    public float TurnRate => 0;
    public Vector2 View => BodyAt(0).Forward;
    public Vector2 Nose => At(along).Place;

    /// Seconds that he stands still.
    public void Rest(float seconds) => rests = seconds;

    public Footprint BodyAt(int index)
    {
        float half = index == 0 ? cab : trailer, middle = along - (index == 0 ? cab : 2 * cab - 1 + trailer);
        var (front, back) = (At(middle + half - .5f), At(middle - half + .5f));
        return new((front.Place + back.Place) / 2, Bearing.Of(front.Place - back.Place), half, wide, back.Height);
    }

    public void Step(float seconds)
    {
        rests -= seconds;
        float wished = rests > 0 || IsBlocked() ? 0 : pace;
        Speed += Math.Clamp(wished - Speed, -4 * seconds, 1 * seconds);
        along += Speed * seconds;
        if (along > way.Count - 20) Begin();
    }

    (Vector2 Place, float Height) At(float metres)
    {
        int i = Math.Clamp((int)metres, 0, way.Count - 2);
        return (Vector2.Lerp(way[i].At, way[i + 1].At, metres - i), way[i].Height);
    }

    /// A car, or its tail, within a few metres before his bumper.
    bool IsBlocked()
    {
        for (float ahead = 1; ahead < (Speed < .5f ? free : room + Speed * Speed / 6); ahead++)
        {
            var (place, height) = At(along + ahead);
            foreach (var car in traffic.Cars)
                if (car.Active && (car.Cab.Distance(place, height) < wide + .2f || car.HasTrailer && car.Trailer.Distance(place, height) < wide + .2f)) return true;
        }
        return false;
    }

    /// Up some lane, from its end to its start, and on through the junctions.
    void Begin()
    {
        var links = traffic.Graph.Links;
        var starts = links.Where(link => link is { ForTraffic: true, Kind: LinkKind.Lane, Twin: >= 0, Length: > 150 }).ToArray();
        var lane = starts[chance.Index(starts.Length)];
        way.Clear();
        while (way.Count < 4000)
        {
            for (int i = lane.Points.Length - 1; i > 0; i--) way.Add((lane.Points[i], lane.Heights[i]));
            var before = lane.Previous.Select(id => links[id]).Where(link => link.ForTraffic && link.Kind != LinkKind.Scenery).ToArray();
            if (before.Length == 0) break;
            lane = before[chance.Index(before.Length)];
        }
        (along, Speed) = (20, 0);
    }
}
