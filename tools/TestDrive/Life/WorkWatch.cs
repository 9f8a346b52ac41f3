using Roadmirth.Game.Props;

namespace Roadmirth.TestDrive;

/// Looks at a worksite's machines: what holds them up, what they touch, and where they fill and empty.
sealed class WorkWatch
{
    const double looksEvery = .1; // seconds
    const float reach = 6; // metres from the hinge of a bucket or a grapple to the heap
    static readonly uint vehicles = Layers.Player.Mask | Layers.Trailer.Mask | Layers.Traffic.Mask | Layers.Cargo.Mask;

    readonly Outing outing;
    readonly SetPiece piece;
    readonly Thing site;
    readonly Machine[] machines;
    readonly List<Hit> hits = [];
    readonly HashSet<string> told = [];
    double next;

    public WorkWatch(Outing outing, SetPiece piece)
    {
        (this.outing, this.piece) = (outing, piece);
        site = outing.Region.Children.First(one => one.Name == $"{piece.Id}_Work");
        machines = [.. site.All<WorkMachine>().Select(static one => new Machine(one is FieldFarmingAnimator field ? field.tractor! : one.Thing, one)),
            .. site.All<ProcessorHeadCycle>().Where(static one => one.Thing.Get<WorkMachine>() == null).Select(static one => new Machine(one.Thing, null))];
        foreach (var machine in machines) machine.IsFull = machine.IsFullNow;
    }

    public List<string> Faults { get; } = [];
    public int Loads { get; private set; }
    public double Held { get; private set; }

    /// A part of a machine as a box in the world.
    readonly record struct Part(string Name, Vector3 Middle, Vector3 Half, Matrix4x4 At)
    {
        public Vector3 Axis(int i) => i switch { 0 => new(At.M11, At.M12, At.M13), 1 => new(At.M21, At.M22, At.M23), _ => new(At.M31, At.M32, At.M33) };
    }

    sealed class Machine(Thing thing, WorkMachine? work)
    {
        readonly ModelView view = thing.Get<ModelView>()!;
        readonly (int Joint, Vector3 Min, Vector3 Max)[] boxes = [.. thing.Get<ModelView>()!.Model.Levels[0].Pieces.GroupBy(static piece => piece.Joint)
            .Select(static joint => (joint.Key, joint.Select(static piece => piece.Mesh.Min).Aggregate(Vector3.Min), joint.Select(static piece => piece.Mesh.Max).Aggregate(Vector3.Max)))];

        public Thing Thing => thing;
        public WorkMachine? Work => work;
        public MachineRig? Rig { get => field.IfAlive; } = thing.Get<MachineRig>();
        public GrappleHeadCycle? Grapple { get => field.IfAlive; } = thing.Get<GrappleHeadCycle>();
        public bool IsFull { get; set; }
        public bool IsFullNow => Grapple != null ? Grapple.state is GrappleHeadCycle.State.Closing or GrappleHeadCycle.State.Carry : Rig?.Skeleton.Find("Load") is { IsHidden: false };
        public Part[] Parts { get; private set; } = [];

        public void Measure() => Parts = [.. from box in boxes where view.IsShown(box.Joint) let at = view.Poses[box.Joint] * thing.World
            select new Part(view.Model.Joints[box.Joint].Name, Vector3.Transform((box.Min + box.Max) / 2, at), (box.Max - box.Min) / 2, at)];
    }

    public void Look(double seconds)
    {
        var game = outing.Game;
        foreach (var machine in machines)
        {
            if (machine.Work is { blocked: true }) { Held += seconds; Tell($"{machine.Thing.Name} is held up by {Nearest(machine.Thing.WorldPosition)}", machine.Thing); }
            bool isFull = machine.IsFullNow;
            if (isFull == machine.IsFull) continue;
            machine.IsFull = isFull;
            Loads++;
            var hinge = site.ToLocal(machine.Thing.ToWorld(machine.Rig!.Skeleton["Bucket"].World));
            float away = Places(machine, isFull).Min(place => Vector2.Distance(place, new(hinge.X, hinge.Z)));
            if (away > reach) Tell($"{machine.Thing.Name} {(isFull ? "fills" : "empties")} {away:0} m from where it should", machine.Thing);
        }
        if (game.Clock.Now < next) return;
        next = game.Clock.Now + looksEvery;
        foreach (var machine in machines) machine.Measure();
        for (int i = 0; i < machines.Length; i++)
        {
            for (int k = i + 1; k < machines.Length; k++)
                foreach (var part in machines[i].Parts)
                    foreach (var other in machines[k].Parts)
                        if (Touch(part, other)) Tell($"{machines[i].Thing.Name}'s {part.Name} touches {machines[k].Thing.Name}'s {other.Name}", machines[i].Thing);
            foreach (var part in machines[i].Parts) Around(machines[i], part);
        }
    }

    /// Where it takes its load, or brings it.
    IEnumerable<Vector2> Places(Machine machine, bool isTaking)
    {
        if (machine.Grapple is { } grapple) return [isTaking ? new(grapple.from.At.X, grapple.from.At.Y) : new(grapple.to.At.X, grapple.to.At.Y)];
        var heaps = site.All<Heap>().Select(static heap => new Vector2(heap.Thing.Position.X, heap.Thing.Position.Z));
        return isTaking ? heaps : heaps.Concat((piece.Things ?? []).Where(static thing => thing.What == "crusher").Select(static thing => new Vector2((float)thing.Right, (float)thing.Ahead)));
    }

    /// People, and whatever drives or was left standing.
    void Around(Machine machine, Part part)
    {
        const float thin = .25f, tall = .9f;
        foreach (var body in outing.Game.Stage.Bodies)
            if (!body.IsInside && Vector3.Distance(body.Thing.WorldPosition, part.Middle) < 12 && Touch(part, new("", body.Thing.WorldPosition + Vector3.UnitY * tall, new(thin, tall, thin), Matrix4x4.Identity)))
                Tell($"{machine.Thing.Name}'s {part.Name} touches {body.Thing.Name}", machine.Thing);
        Matrix4x4.Decompose(part.At, out _, out var turn, out _);
        outing.Game.Physics.Overlaps(part.Middle, part.Half * 2, turn, hits, vehicles);
        foreach (var hit in hits) if (hit.Body is { IsKinematic: false }) Tell($"{machine.Thing.Name}'s {part.Name} touches {hit.Thing.Path}", machine.Thing);
    }

    /// Two boxes are apart when some line shows a gap between them.
    static bool Touch(in Part a, in Part b)
    {
        if (Vector3.Distance(a.Middle, b.Middle) > a.Half.Length() + b.Half.Length()) return false;
        Span<Vector3> lines = stackalloc Vector3[15];
        int count = 0;
        for (int i = 0; i < 3; i++) (lines[count++], lines[count++]) = (a.Axis(i), b.Axis(i));
        for (int i = 0; i < 9; i++) lines[count++] = Vector3.Cross(a.Axis(i / 3), b.Axis(i % 3));
        foreach (var line in lines)
            if (line.LengthSquared() > 1e-6f && Math.Abs(Vector3.Dot(b.Middle - a.Middle, line)) > Wide(a, line) + Wide(b, line)) return false;
        return true;

        static float Wide(in Part part, Vector3 line) =>
            Math.Abs(Vector3.Dot(part.Axis(0), line)) * part.Half.X + Math.Abs(Vector3.Dot(part.Axis(1), line)) * part.Half.Y + Math.Abs(Vector3.Dot(part.Axis(2), line)) * part.Half.Z;
    }

    string Nearest(Vector3 at)
    {
        outing.Game.Physics.Overlaps(at, 20, hits, vehicles);
        return hits.Where(static hit => hit.Body is { IsKinematic: false }).MinBy(hit => Vector3.Distance(hit.Thing.WorldPosition, at)) is { Collider: not null } found
            ? $"{found.Thing.Path}, {Vector3.Distance(found.Thing.WorldPosition, at):0.0} m away" : "nobody in sight";
    }

    /// Each thing once a minute.
    void Tell(string what, Thing machine)
    {
        int minute = (int)(outing.Game.Clock.Now / 60);
        if (!told.Add($"{minute} {what.Split(',')[0]}")) return;
        Faults.Add($"{piece.Id}, {outing.Game.Clock.Now:0.0} s: {what}{(machine.Get<ExcavatorWorkCycle>() is { } digger ? $" ({digger.Doing})" : machine.Get<WheelLoaderWorkCycle>() is { } loader ? $" ({loader.Doing})" : "")}");
    }
}
