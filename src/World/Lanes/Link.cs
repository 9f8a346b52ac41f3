namespace Roadmirth.World;

public enum LinkKind { Lane, Turn, OneLane, RailCrossing, Post, TruckPost, Yard, Scenery }
public enum TurnWay { Straight, Left, Right }

/// A directed piece of lane, in its region's own frame. Its points lie at even steps, so a pose is a table look-up.
public sealed class Link
{
    public const float Step = 1;

    public required int Id { get; init; }
    public required string Road { get; init; }
    public required LinkKind Kind { get; init; }
    public required float Length { get; init; }
    public required Vector2[] Points { get; init; }
    public required float[] Heights { get; init; }
    public required float[] Headings { get; init; }

    /// Distances along the road; from > to when driven backwards.
    public float RoadFrom { get; internal set; }
    public float RoadTo { get; internal set; }
    public TurnWay Turn { get; internal set; }
    public int[] Next { get; internal set; } = [];
    public int[] Previous { get; internal set; } = [];
    /// The same stretch driven the other way.
    public int Twin { get; internal set; } = -1;
    /// A parallel link with the same distances: the trucks' lane at a post.
    public int Beside { get; internal set; } = -1;
    /// The conflict area that it lies in, and its place there.
    public int Area { get; internal set; } = -1;
    public int Slot { get; internal set; } = -1;
    public bool ForTraffic { get; internal set; } = true;
    public bool MayOvertake { get; internal set; }
    /// From here one gets out of the region straight on and without a tight bend: the way for the longest vehicles.
    public bool IsThroughRoad { get; internal set; }
    /// It ends in the scenery behind a border post.
    public bool LeavesRegion { get; internal set; }
    /// Distance of a boom across it.
    public float Boom { get; internal set; } = -1;

    /// Highest comfortable speed of a car: limit, bends, and braking for them.
    public float[] Speed { get; internal set; } = [];
    /// How long it takes at that.
    public float Seconds { get; internal set; }
    /// Radians a metre over some twenty metres; right bends are positive.
    public float[] Bend { get; internal set; } = [];
    /// Bridges and tunnels: no overtaking.
    public (float From, float To)[] Narrow { get; internal set; } = [];
    /// Links that leave the same lane, and up to where they overlap with this one.
    public (int Link, float Until)[] Forks { get; internal set; } = [];
    /// The link that flows into the same lane without a junction, and from where on they overlap; −1 without one.
    public (int Link, float From) Joins { get; internal set; } = (-1, 0);

    public Vector2 PointAt(float along)
    {
        float share = Place(along, out int i);
        return Vector2.Lerp(Points[i], Points[i + 1], share);
    }

    public float HeadingAt(float along)
    {
        float share = Place(along, out int i);
        return Headings[i] + Bearing.Turn(Headings[i], Headings[i + 1]) * share;
    }

    public float HeightAt(float along) => ValueAt(Heights, along);
    public float SpeedAt(float along) => ValueAt(Speed, along);
    public float BendAt(float along) => ValueAt(Bend, along);

    float ValueAt(float[] table, float along)
    {
        float share = Place(along, out int i);
        return table[i] + (table[i + 1] - table[i]) * share;
    }

    float Place(float along, out int index)
    {
        float at = Math.Clamp(along / Length, 0, 1) * (Points.Length - 1);
        index = Math.Min((int)at, Points.Length - 2);
        return at - index;
    }

    /// Distance of one of its points.
    public float Along(int point) => Length * point / (Points.Length - 1);
}
