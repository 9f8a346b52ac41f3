namespace Roadmirth.Engine.Desktop;

/// In a hall little moves. While the player stands still, each frame looks a part of a pixel aside and the mean of them is
/// shown: edges become as smooth as no weak computer could draw them at once. Then most frames need no new picture at all:
/// now and then a strip of it is drawn anew, for the clouds beyond the door and the sun on the floor.
sealed class StillView
{
    const int Most = 17, Rest = 10, Strips = 4;
    /// Less than a tenth of a pixel.
    const float Slack = .0001f;
    Matrix4x4 view;
    Vector3 at;
    int marks, resting, turn, strip;

    /// How many pictures in a row show the same; 0: something moved.
    public int Pictures { get; private set; }
    /// Those of them that count; the first one may still be a coarse one.
    public int Kept => Math.Max(0, Pictures - 1);
    /// The last picture will do.
    public bool IsResting => resting > 0;
    /// All is there already, and only this share of its width is drawn anew: from, to.
    public (float From, float To)? Strip => Pictures < Most || resting > 0 ? null : (strip / (float)Strips, (strip + 1f) / Strips);

    /// Call it once a frame. Gives how far aside the picture looks, in pixels.
    public Vector2 Watch(Stage stage, in Matrix4x4 seen, Vector3 eye)
    {
        var hall = stage.ShowsSettings ? null : stage.Hall;
        int now = hall == null ? 0 : Marks(stage, hall);
        bool isStill = hall != null && now == marks && Vector3.DistanceSquared(eye, at) < Slack * Slack * 25 && Difference(seen, view) < Slack;
        if (!isStill)
        {
            (view, at, marks, Pictures, resting) = (seen, eye, now, 0, 0);
            return default;
        }
        resting = Pictures < Most ? 0 : (resting + 1) % Rest;
        if (resting > 0) return default;
        if (Pictures == Most) strip = (strip + 1) % Strips;
        if (Pictures < Most || strip == 0) turn = turn % Most + 1;
        Pictures = Math.Min(Pictures + 1, Most);
        return new(Spread(turn, 2) - .5f, Spread(turn, 3) - .5f);
    }

    /// What stands there and where, and how it is lit.
    static int Marks(Stage stage, Hall hall)
    {
        var all = new HashCode();
        all.Add(stage.Settings);
        all.Add(hall.DoorOpen);
        all.Add(stage.Window);
        all.Add(stage.CabLight);
        all.Add(stage.Sceneries.Count);
        all.Add(MathF.Round(stage.Air.Dark * 8));
        foreach (var view in stage.Models)
        {
            all.Add(view.Model);
            all.Add(view.Thing.WorldPosition);
            foreach (ref readonly var finish in view.Finishes) all.Add((finish.Colour, finish.Gloss, MathF.Round(finish.Glow * 4))); // somebody paints it
        }
        return all.ToHashCode();
    }

    static float Difference(in Matrix4x4 a, in Matrix4x4 b)
    {
        var d = a - b;
        return MathF.Abs(d.M11) + MathF.Abs(d.M12) + MathF.Abs(d.M14) + MathF.Abs(d.M21) + MathF.Abs(d.M22) + MathF.Abs(d.M24) + MathF.Abs(d.M31) + MathF.Abs(d.M32) + MathF.Abs(d.M34);
    }

    /// The digits of a number behind the point, the last one first: places that never crowd.
    static float Spread(int number, int digits)
    {
        float place = 1, sum = 0;
        for (; number > 0; number /= digits) sum += (place /= digits) * (number % digits);
        return sum;
    }
}
