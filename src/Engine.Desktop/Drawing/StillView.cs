namespace Roadmirth.Engine.Desktop;

/// In a hall little moves, and nothing anywhere while the clock stands. Then each frame looks a part of a pixel aside and the
/// mean of them is shown: edges become as smooth as no weak computer could draw them at once. Afterwards most frames need no
/// new picture at all: now and then a strip of a hall is drawn anew, for the light beyond the door and the sun on the floor.
/// Only around an animal each picture is new. What the floor mirrors is drawn by itself: together both would take a weak
/// computer too long.
sealed class StillView
{
    const int Most = 17, Rest = 10;
    /// Less than a tenth of a pixel.
    const float Slack = .0001f;
    /// Seconds between two pictures of an animal on a weak computer.
    const double Slow = 1 / 33d;
    /// Seconds after which whatever makes way for the player's truck has gone: half of it would stay in the mean.
    const float Clears = 1.5f;
    Matrix4x4 view;
    Vector3 at;
    /// Step: which strip is drawn, from 1; 0 for the floor's mirror image.
    int marks, resting, turn, step;
    /// How many in a row show the same; 0: something moved. From the second on they are fine ones.
    int pictures;
    double lively, clock;
    /// Seconds for which the clock has stood.
    float halted;

    /// The fine ones among them.
    public int Kept => Math.Max(0, pictures - 1);
    /// The last picture will do.
    public bool IsResting => resting > 0 && Lively == null;
    /// Where animals are seen that are due, as shares of the picture from its lower left corner.
    public Area? Lively { get; private set; }
    /// What the floor mirrors is drawn anew.
    public bool IsMirrored => Kept == 0 || resting == 0 && step == 0;
    /// Nothing else is, and the last picture is shown once more.
    public bool IsMirrorAlone => Kept > 0 && IsMirrored;
    /// Only this part is drawn anew.
    public Area? Part => Kept == 0 ? null : resting > 0 ? Lively : Lively is { } around ? around.With(Strip) : Strip;

    static Area Whole => new(0, 0, 1, 1);
    int Strips => pictures < Most ? 2 : 4;
    Area Strip => new((step - 1f) / Strips, 0, (float)step / Strips, 1);

    /// Call it once a frame. Gives how far aside the picture looks, in pixels.
    public Vector2 Watch(Stage stage, in Matrix4x4 seen, Vector3 eye)
    {
        bool isHalted = stage.Hall == null && stage.Time.Now == clock;
        halted = isHalted ? halted + stage.Time.Seconds : 0;
        bool mayRest = !stage.ShowsSettings && (halted > Clears || stage.Hall != null);
        clock = stage.Time.Now;
        int now = mayRest ? Marks(stage) : 0;
        bool isStill = mayRest && now == marks && Vector3.DistanceSquared(eye, at) < Slack * Slack * 25 && Difference(seen, view) < Slack;
        if (!isStill)
        {
            (view, at, marks, pictures, resting, step, Lively) = (seen, eye, now, 0, 0, 0, null);
            return default;
        }
        int first = isHalted ? 1 : 0;
        resting = pictures < Most ? 0 : isHalted ? 1 : (resting + 1) % Rest;
        if (pictures > 0 && resting == 0) step = step < Strips ? Math.Max(first, step + 1) : first;
        if (pictures == 0 || step == 1) pictures = Math.Min(pictures + 1, Most);
        Lively = IsMirrorAlone || isHalted ? null : Around(stage, seen, eye);
        if (IsResting) return default;
        if (step == first || pictures == Most && Lively != null) turn = turn % Most + 1;
        return new(Spread(turn, 2) - .5f, Spread(turn, 3) - .5f);
    }

    /// With some room for tails, and for shadows on the ground.
    Area? Around(Stage stage, in Matrix4x4 seen, Vector3 eye)
    {
        const float room = .35f;
        if (stage.Settings.Preset == PicturePreset.Low && pictures == Most && stage.Time.Now - lively < Slow) return null;
        lively = stage.Time.Now;
        Area? all = null;
        foreach (var body in stage.Bodies)
        {
            if ((body.Views & 1) == 0 || body.Levels.Length == 0) continue;
            var (mesh, place) = (body.Levels[0].Mesh, body.Thing.World);
            place.Translation -= eye;
            var (middle, half) = ((mesh.Min + mesh.Max) / 2, (mesh.Max - mesh.Min) * (.5f + room));
            Area? own = null;
            int behind = 0;
            for (int corner = 0; corner < 8; corner++)
            {
                var way = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner >> 2) * 2 - 1);
                var shown = Vector4.Transform(new Vector4(Vector3.Transform(middle + half * way, place), 1), seen);
                if (shown.W <= .05f) { behind++; continue; }
                var (x, y) = (Math.Clamp(shown.X / shown.W / 2 + .5f, 0, 1), Math.Clamp(shown.Y / shown.W / 2 + .5f, 0, 1));
                own = With(own, new(x, y, x, y));
            }
            if (behind is > 0 and < 8) return Whole;
            if (own is { IsEmpty: false } seenPart) all = With(all, seenPart);
        }
        return all;
    }

    static Area With(Area? one, Area other) => one?.With(other) ?? other;

    /// What stands there and where, and how it is lit.
    static int Marks(Stage stage)
    {
        var all = new HashCode();
        all.Add(stage.Settings);
        all.Add(stage.Hall?.DoorOpen);
        all.Add(stage.Window);
        all.Add(stage.CabLight);
        all.Add(stage.Sceneries.Count);
        all.Add(stage.Bodies.Count);
        all.Add(MathF.Round(stage.Air.Dark * 8));
        foreach (var view in stage.Models)
        {
            all.Add(view.Model);
            all.Add(view.Thing.World);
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

/// A part of the picture, in shares of it.
readonly record struct Area(float Left, float Low, float Right, float High)
{
    public bool IsEmpty => Right <= Left || High <= Low;
    public Area With(in Area other) => new(Math.Min(Left, other.Left), Math.Min(Low, other.Low), Math.Max(Right, other.Right), Math.Max(High, other.High));
}
