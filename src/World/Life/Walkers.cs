using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// People on the pavements. They go to and fro between side streets and never step onto the road.
static class Walkers
{
    const double step = 3, gap = 22; // metres
    const int wardrobe = 7;

    public static IEnumerable<Actor> All(Layout region, Mouth[] mouths, LampField lamps)
    {
        if (region.Record.Towns.Any(town => town.Pavements.Length > 0)) foreach (string kind in Figures.People) Figures.Prepare(kind);
        foreach (var pavement in region.Record.Towns.SelectMany(town => town.Pavements))
            foreach (int side in (int[])[-1, 1])
                foreach (var line in Lines(region, mouths, pavement, side))
                {
                    int count = (int)Math.Max(1, line.Length * step / gap);
                    for (int i = 0; i < count; i++)
                    {
                        int who = (int)(line[0].X * 7 + line[0].Z * 3 + i * 5) % wardrobe;
                        if (who < 0) who += wardrobe;
                        float from = (i + .5f) / count * (line.Length - 1), speed = 1.1f + .08f * who;
                        int way = i % 2 * 2 - 1;
                        yield return new("Walker", line[(int)from], Quaternion.Identity, () =>
                        {
                            var (body, animator) = Figures.Alive(Figures.People[who % 3], who);
                            return [body, animator, new Walker(body, animator, lamps, line, from, way, speed)];
                        });
                    }
                }
    }

    static IEnumerable<Vector3[]> Lines(Layout region, Mouth[] mouths, Pavement pavement, int side)
    {
        var (road, curve) = (region.RoadRecords[pavement.Road], region.Roads[pavement.Road]);
        var line = new List<Vector3>();
        for (double s = pavement.From + 4; s <= pavement.To - 4; s += step)
        {
            if (Streets.IsOpen(region, mouths, road, s, side, 1.5)) line.Add(curve.At(s).Beside(side * (region.WidthAt(road, s) / 2 + 1.6), .16));
            else if (line.Count > 0)
            {
                if (line.Count > 7) yield return [.. line];
                line.Clear();
            }
        }
        if (line.Count > 7) yield return [.. line];
    }
}

/// Goes along a line and back. The legs keep step with the way.
sealed class Walker(BodyView body, Animator animator, LampField lamps, Vector3[] line, float at, int way, float speed) : Component
{
    const float beside = .28f, turning = 5; // metres to the right of the line; radians a second
    readonly float spacing = Vector3.Distance(line[0], line[^1]) < 1 ? 3 : Vector3.Distance(line[line.Length / 2], line[line.Length / 2 - 1]);
    float right = way * beside;
    float? heading;
    Dodge dodge = null!;

    protected override void OnStart()
    {
        dodge = new(Game);
        animator.Speed = speed / Figures.WalkingSpeed;
        animator.Play("Walk", at - MathF.Floor(at)); // not in step with the next one
    }

    protected override void OnUpdate()
    {
        float step = dodge.IsFleeing ? 0 : speed * Clock.Delta;
        at += way * step / spacing;
        if (at <= 0 || at >= line.Length - 1) (at, way) = (Math.Clamp(at, 0, line.Length - 1), -way);
        int i = Math.Min((int)at, line.Length - 2);
        var along = Vector3.Normalize(line[i + 1] - line[i]);
        right += Math.Clamp(way * beside - right, -step, step);
        var (here, before) = (Thing.Parent!.ToWorld(Vector3.Lerp(line[i], line[i + 1], at - i) + new Vector3(along.Z, 0, -along.X) * right), dodge.Aside);
        dodge.Update(here, Clock.Delta);
        if (dodge.IsFleeing) along = (dodge.Aside - before) * way;
        animator.Speed = (dodge.IsFleeing ? Dodge.Runs : speed) / Figures.WalkingSpeed;
        float wanted = MathF.Atan2(along.X * way, along.Z * way), turn = turning * Clock.Delta;
        heading = heading is { } old ? old + Math.Clamp(MathF.IEEERemainder(wanted - old, MathF.Tau), -turn, turn) : wanted;
        Thing.WorldPosition = here + dodge.Aside;
        Thing.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, heading.Value);
        if (body.Shown >= 0 && Game.Stage.Air.Lamps > 0) body.LampLight = lamps.At(Thing.Position + Vector3.UnitY);
    }
}
