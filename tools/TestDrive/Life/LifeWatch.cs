using System.Runtime.CompilerServices;

namespace Roadmirth.TestDrive;

/// Looks at people and animals as a player sees them, frame by frame: whether anybody comes out of nothing, vanishes, leaps,
/// slides or walks through somebody.
sealed class LifeWatch(Outing outing)
{
    const float plain = 9; // pixels of 720 in height: who is smaller isn't seen plainly
    const float fastest = 14, spins = 900, slides = .02f, closest = .38f, arm = .7f, chest = .2f; // m/s, degrees a second, m, m, m, m
    const double calms = 3; // seconds after the eye was elsewhere
    const float flick = .9997f; // cosine of a good degree in a frame
    static readonly ConditionalWeakTable<SoftMesh, Limbs> limbs = [];

    readonly Roster<BodyView, Figure> all = new();
    readonly HashSet<(BodyView, BodyView)> touching = [];
    readonly List<Hit> found = [];
    double calm = outing.Game.Clock.Now + calms;
    Vector3? eyeWas;
    Vector3 looked;
    long frame;

    public List<string> Faults { get; } = [];
    public int Seen { get; private set; }
    public float WorstSlip { get; private set; }
    public int Steps { get; private set; }

    /// Where a body's bones have hold of it, and the soles of its feet.
    sealed class Limbs
    {
        public readonly (int Bone, Vector3 At)[] Ends;
        public readonly (int Bone, Vector3 At)[][] Feet;
        public readonly float Height;

        public Limbs(SoftMesh mesh)
        {
            var corners = mesh.Mesh.Load().Vertices.Zip(mesh.Holds, static (corner, hold) => (corner.Position, hold)).Where(static one => one.hold.Share is 0 or 255 && one.Position.Y > -.01f) // what he may hold lies below
                .Select(static one => (Bone: (int)(one.hold.Share == 0 ? one.hold.Bone : one.hold.Other), At: one.Position)).ToArray();
            Ends = [.. corners.GroupBy(static one => one.Bone).Select(static bone => bone.MaxBy(one => Math.Abs(one.At.X) + Math.Abs(one.At.Z)))];
            var soles = corners.Where(static one => one.At.Y < .012f).Distinct().ToArray();
            bool hasFour = soles.Length > 0 && soles.Max(static one => one.At.Z) - soles.Min(static one => one.At.Z) > .5f;
            Feet = [.. soles.GroupBy(one => (one.At.X > 0, hasFour && one.At.Z > 0)).Select(static foot => foot.ToArray())];
            Height = corners.Max(static one => one.At.Y);
        }
    }

    sealed class Figure(Limbs limbs)
    {
        public readonly Limbs Limbs = limbs;
        public readonly Vector3[] Ends = new Vector3[limbs.Ends.Length];
        /// Where each corner of a sole is, its height above the ground; how far it slipped since it came down, and which way he looked then.
        public readonly (Vector3[] Soles, Vector3 Slip, float Heading)[] Feet = [.. limbs.Feet.Select(static foot => (new Vector3[foot.Length], default(Vector3), 0f))];
        public Vector3 At;
        public Quaternion Turn;
        public long Frame, Posed, Stepped;
        public bool WasPlain, IsKnown, IsMet, IsIn, Stays;
    }

    public void Look(double seconds)
    {
        var (game, now) = (outing.Game, outing.Game.Clock.Now);
        if (game.Stage.Eye is not { } eye) return;
        frame++;
        if (eyeWas is { } was && Vector3.Distance(was, eye.Thing.WorldPosition) > 3) calm = now + calms;
        if (Vector3.Dot(looked, eye.Thing.Forward) < flick) calm = Math.Max(calm, now + .1); // who comes into the picture so fast wasn't posed before
        (eyeWas, looked) = (eye.Thing.WorldPosition, eye.Thing.Forward);
        bool isCalm = now > calm;
        foreach (var body in game.Stage.Bodies)
        {
            if (body.IsInside || body.IsCarried || body.Thing.Get<Animator>() == null) continue;
            if (!all.TryGet(body, out var figure)) all[body] = figure = new(limbs.GetValue(body.Levels[0], static mesh => new(mesh)));
            bool isNew = figure.Frame != frame - 1, isPlain = outing.IsDrawn(eye, body) && Pixels(eye, body, figure) > plain && !IsHidden(eye, body, figure);
            if (isPlain && !figure.IsKnown) (figure.IsKnown, Seen) = (true, Seen + 1);
            if (isNew && isPlain && isCalm) Tell(eye, body, "comes out of nothing");
            if (!isNew && isPlain && isCalm) Compare(eye, body, figure, (float)seconds);
            Remember(body, figure, isPlain);
        }
        foreach (var (body, figure) in all)
        {
            if (figure.Frame == frame - 1 && figure.WasPlain && isCalm) Faults.Add($"{When} {body.Thing.Name} vanishes {Away(eye, figure.At)}");
        }
        if (frame % 10 != 0) return;
        Touches(eye, isCalm);
        Meets(eye, isCalm);
    }

    void Remember(BodyView body, Figure figure, bool isPlain)
    {
        figure.Stays = Vector3.DistanceSquared(figure.At, body.Thing.WorldPosition) < 1e-6f;
        (figure.At, figure.Turn, figure.Frame, figure.WasPlain) = (body.Thing.WorldPosition, body.Thing.WorldRotation, frame, isPlain);
        if (body.Shown < 0) return;
        figure.Posed = frame;
        for (int i = 0; i < figure.Ends.Length; i++) figure.Ends[i] = Vector3.Transform(figure.Limbs.Ends[i].At, body.Bones[figure.Limbs.Ends[i].Bone]);
    }

    void Compare(Camera eye, BodyView body, Figure figure, float seconds)
    {
        var at = body.Thing.WorldPosition;
        float moved = Vector3.Distance(at, figure.At) / seconds, turned = 2 * MathF.Acos(Math.Min(1, Math.Abs(Quaternion.Dot(body.Thing.WorldRotation, figure.Turn)))) * 180 / MathF.PI / seconds;
        if (moved > fastest) Tell(eye, body, $"leaps at {moved:0} m/s");
        if (turned > spins) Tell(eye, body, $"spins at {turned:0} degrees a second");
        if (figure.Posed < frame - 2) return; // nobody saw how he stood
        float fast = 0;
        for (int i = 0; i < figure.Ends.Length; i++) fast = Math.Max(fast, Vector3.Distance(figure.Ends[i], Vector3.Transform(figure.Limbs.Ends[i].At, body.Bones[figure.Limbs.Ends[i].Bone])) / seconds);
        if (fast > fastest) Tell(eye, body, $"jumps into another pose at {fast:0} m/s");
        // who stays may shift his feet, and so may he who steps aside
        if (moved > 0 && Vector3.Dot(Vector3.Normalize((at - figure.At) with { Y = 0 }), body.Thing.Forward) > .998f) Slips(eye, body, figure);
    }

    /// On straight stretches a foot stays where it came down until it is lifted: whatever it rolls over doesn't move.
    void Slips(Camera eye, BodyView body, Figure figure)
    {
        const float down = .005f, straight = 3; // metres above the ground: higher up a foot is on its way; degrees
        var ahead = body.Thing.Forward;
        float heading = MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI, worst = 0;
        bool goesOn = figure.Stepped == frame - 1;
        figure.Stepped = frame;
        for (int foot = 0; foot < figure.Feet.Length; foot++)
        {
            var soles = figure.Limbs.Feet[foot];
            ref var now = ref figure.Feet[foot];
            Vector3? least = null;
            for (int i = 0; i < soles.Length; i++)
            {
                var sole = Vector3.Transform(soles[i].At, body.Bones[soles[i].Bone]);
                var (at, was) = (body.Thing.ToWorld(sole) with { Y = sole.Y }, now.Soles[i]);
                now.Soles[i] = at;
                if (goesOn && sole.Y < down && was.Y < down && (at - was) with { Y = 0 } is var step && !(step.Length() >= least?.Length())) least = step;
            }
            if (least is not { } slip || Math.Abs(MathF.IEEERemainder(now.Heading - heading, 360)) > straight)
            {
                if (now.Slip != default) Steps++;
                if (now.Slip.Length() is > slides and var slid) Tell(eye, body, $"slides {slid * 100:0.0} cm");
                worst = Math.Max(worst, now.Slip.Length());
                (now.Slip, now.Heading) = (default, heading);
                continue;
            }
            now.Slip += slip;
        }
        if (worst > WorstSlip) WorstSlip = worst;
    }

    void Touches(Camera eye, bool isCalm)
    {
        var near = new List<(BodyView Key, Figure Value)>();
        foreach (var (body, figure) in all) if (figure.WasPlain && figure.Frame == frame && figure.Limbs.Height > 1.2f) near.Add((body, figure));
        for (int i = 0; i < near.Count; i++)
            for (int k = i + 1; k < near.Count; k++)
            {
                var pair = (near[i].Key, near[k].Key);
                if (Vector3.Distance(near[i].Value.At, near[k].Value.At) > closest) touching.Remove(pair);
                else if (touching.Add(pair) && isCalm) Tell(eye, near[i].Key, $"{(Vector3.Dot(near[i].Key.Thing.Forward, near[k].Key.Thing.Forward) > 0 ? "walks into" : "walks through")} {near[k].Key.Thing.Name}");
            }
        foreach (var (body, figure) in near)
        {
            outing.Game.Physics.Overlaps(figure.At + Vector3.UnitY, new(chest), Quaternion.Identity, found, World.Layers.Ground);
            bool wasIn = figure.IsIn;
            figure.IsIn = !figure.Stays && found.Exists(static hit => hit.Tag == World.Tags.Wall);
            if (figure.IsIn && !wasIn && isCalm) Tell(eye, body, $"walks through {found.Find(static hit => hit.Tag == World.Tags.Wall).Thing.Name}");
        }
    }

    /// Whoever goes on foot has room before his eyes; to those who stand or sit he came himself.
    void Meets(Camera eye, bool isCalm)
    {
        var at = eye.Thing.WorldPosition;
        foreach (var (body, figure) in all)
        {
            if (figure.Frame != frame || figure.Limbs.Height < 1.2f) continue;
            var way = at - figure.At;
            float far = (way with { Y = 0 }).Length();
            bool wasMet = figure.IsMet;
            figure.IsMet = far < arm && way.Y is > 0 and < 2;
            if (figure.IsMet && !wasMet && isCalm && !figure.Stays) Tell(eye, body, $"comes within {far:0.00} m of who looks");
        }
    }

    static float Pixels(Camera eye, BodyView body, Figure figure) =>
        figure.Limbs.Height * 360 / MathF.Tan(eye.FieldOfView * MathF.PI / 360) / Math.Max(.1f, Vector3.Distance(eye.Thing.WorldPosition, body.Thing.WorldPosition));

    /// Beyond the screen's edge, or behind a house, a bank or a vehicle.
    bool IsHidden(Camera eye, BodyView body, Figure figure)
    {
        var chest = body.Thing.WorldPosition + Vector3.UnitY * figure.Limbs.Height * .75f;
        if (!Outing.IsBefore(eye, chest, 0)) return true;
        var way = chest - eye.Thing.WorldPosition;
        return outing.Game.Physics.Ray(eye.Thing.WorldPosition, way / way.Length(), way.Length() - .5f, out _, World.Layers.Seen & ~(World.Layers.Npc.Mask | World.Layers.Triggers.Mask));
    }

    string When => $"{outing.Layout.Record.Name}, {outing.Preset}, {outing.Game.Clock.Now:0.0} s:";
    static string Away(Camera eye, Vector3 at) => $"{Vector3.Distance(eye.Thing.WorldPosition, at):0} m away";

    void Tell(Camera eye, BodyView body, string what)
    {
        var at = outing.Region.ToLocal(body.Thing.WorldPosition);
        Faults.Add($"{When} {body.Thing.Name} {what} {Away(eye, body.Thing.WorldPosition)}, at {at.X:0} {at.Z:0}{(body.Thing.Get<Animator>() is { } animator ? $", {animator.Current.State}{(animator.Next is { } next ? $" → {next.State}" : "")}" : "")}");
    }
}
