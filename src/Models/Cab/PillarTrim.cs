namespace Roadmirth.Models;

/// Sewn padding over a slim pillar between windscreen and door, with a handle to climb in by. It is as wide as wall and seals look
/// from the driver's seat, so that it hides no more than they do. Built for the right side.
sealed class PillarTrim(CabPlan plan)
{
    const float board = -.42f, seals = Cabin.Thick + Cabin.SealDepth + .005f; // the dashboard's top from the eye; how deep the wall is with them

    readonly float low = MathF.Max(plan.Eye.Y + board, MathF.Max(plan.Screen.Min(p => p.Y), plan.DoorWindow.Min(p => p.Y)) - .01f);
    readonly float high = MathF.Min(plan.Screen.Max(p => p.Y), plan.DoorWindow.Max(p => p.Y)) - .01f;
    readonly Vector3 eye = plan.Eye with { X = -plan.Eye.X };

    /// Round corners have more wall, and a gap that he looks through.
    public bool Fits
    {
        get
        {
            const float slim = .09f;
            return Vector3.Distance(On(.5f, 0, 0), On(.5f, 1, 0)) < slim;
        }
    }

    public void Build(Forge f, CabinStyle style)
    {
        f.Fixed(Slot.Dark, style.Leather);
        float[] cuts = [0, .025f, .15f, .3f, .45f, .6f, .75f, .9f, .975f, 1];
        f.Loft([.. cuts.Select(up => new[] { (0, -.02f), (0, 0), (.18f, .009f), (.5f, .013f), (.82f, .009f), (1, 0), (1, -.02f) }
            .Select(corner => On(up, corner.Item1, up is 0 or 1 ? MathF.Min(0, corner.Item2) : corner.Item2)).ToArray())]);
        var towards = Vector3.Normalize(eye - On(.5f, .5f, 0));
        f.Seam([.. cuts[1..^1].Select(up => On(up, .60f, .0125f))], towards, style with { Pad = style.Leather });

        Vector3 foot = On(.16f, .30f, .008f), head = On(.50f, .30f, .008f), away = towards * .045f;
        f.Fixed(Slot.Chrome, 0xE4E6EA);
        foreach (var end in new[] { foot, head }) f.Cone(end, end + away * .7f, .012f, .010f, 8);
        f.Fixed(Slot.Dark, style.Grip);
        f.Tube([foot + away * .6f, Vector3.Lerp(foot, head, .07f) + away, Vector3.Lerp(foot, head, .93f) + away, head + away * .6f], .0095f, 7);
    }

    /// Up: from 0 to 1. Share: across what he sees of the pillar, from the door on. Near: how much nearer to him it is than the seals.
    Vector3 On(float up, float share, float near)
    {
        float y = float.Lerp(low, high, up), from = 0, until = 0, front = 0;
        var (screen, door) = Cabin.Pillar(plan, y);
        var middle = Under((screen + door) / 2, y, Cabin.Thick);
        var way = plan.Shape.At(screen, high) - plan.Shape.At(screen, low);
        Vector3 across = Vector3.Normalize(Vector3.Cross(way, eye - middle)), to = Vector3.Normalize(Vector3.Cross(across, way));
        foreach (float deep in (ReadOnlySpan<float>)[Cabin.Thick, seals])
            foreach (float u in (ReadOnlySpan<float>)[screen, door])
            {
                var edge = Under(u, y, deep) - middle;
                float x = Vector3.Dot(edge, across);
                (from, until, front) = (MathF.Min(from, x), MathF.Max(until, x), MathF.Max(front, Vector3.Dot(edge, to)));
            }
        return middle + across * float.Lerp(from, until, share) + to * (front + near);
    }

    /// So deep inwards from the cab's skin.
    Vector3 Under(float u, float y, float deep)
    {
        const float step = .01f;
        var at = plan.Shape.At(u, y);
        return at + Vector3.Normalize(Vector3.Cross(plan.Shape.At(u, y + step) - at, plan.Shape.At(u + step, y) - at)) * deep;
    }
}
