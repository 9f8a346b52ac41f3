namespace Roadmirth.World;

/// One way through a conflict area, before the area is built.
readonly record struct Slot(Link Link, int Rank, int Group);

/// Works out once where the ways through a junction cross, merge or fork.
static class ConflictTable
{
    /// Centre lines nearer than this can't be used side by side.
    const float clearance = 3.45f;

    public static ConflictArea Build(int id, string name, List<Slot> slots, Lights lights)
    {
        int count = slots.Count;
        var overlap = new (float, float)[count, count];
        for (int a = 0; a < count; a++)
            for (int b = 0; b < count; b++)
                overlap[a, b] = a == b || Fork(slots[a].Link, slots[b].Link) ? (1, 0) : Range(slots[a].Link, slots[b].Link);
        for (int a = 0; a < count; a++) (slots[a].Link.Area, slots[a].Link.Slot) = (id, a);
        Vector2 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var slot in slots)
            foreach (var point in slot.Link.Points) (least, most) = (Vector2.Min(least, point), Vector2.Max(most, point));
        var centre = (least + most) / 2;
        return new()
        {
            Id = id, Name = name, Lights = lights, Overlap = overlap, Centre = centre,
            Links = [.. slots.Select(slot => slot.Link.Id)],
            Rank = [.. slots.Select(slot => slot.Rank)],
            Group = [.. slots.Select(slot => slot.Group)],
            Radius = slots.SelectMany(slot => slot.Link.Points).Max(point => Vector2.Distance(point, centre)),
        };
    }

    static bool Fork(Link one, Link other) =>
        one.Previous.Length == 1 && other.Previous.Length == 1 && one.Previous[0] == other.Previous[0];

    /// The part of a link that is too near to another one.
    static (float From, float To) Range(Link link, Link other)
    {
        float from = float.MaxValue, to = float.MinValue;
        for (int i = 0; i < link.Points.Length; i++)
            foreach (var point in other.Points)
            {
                if (Vector2.DistanceSquared(link.Points[i], point) >= clearance * clearance) continue;
                (from, to) = (MathF.Min(from, link.Along(i)), MathF.Max(to, link.Along(i)));
                break;
            }
        return (from, to);
    }

    public static void FindJoins(List<Link> links)
    {
        foreach (var link in links)
            if (link.Beside >= 0 && links[link.Beside] is var other && link.Next.Intersect(other.Next).Any()) link.Joins = (other.Id, JoinsAt(link, other));
    }

    /// They part at their start, too, so it looks from the end.
    static float JoinsAt(Link link, Link other)
    {
        int i = link.Points.Length - 1;
        while (i > 0 && other.Points.Any(point => Vector2.DistanceSquared(link.Points[i], point) < clearance * clearance)) i--;
        return link.Along(i);
    }

    public static void FindForks(List<Link> links)
    {
        foreach (var before in links)
            foreach (int way in before.Next)
                links[way].Forks = [.. before.Next.Where(other => other != way).Select(other => (other, Range(links[way], links[other]).To))];
    }
}
