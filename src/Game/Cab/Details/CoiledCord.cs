using Roadmirth.Models;

namespace Roadmirth.Game.Cab;

/// The radio's curly cord: a light rope between two ends that hangs and swings, with a wire wound around it.
public sealed class CoiledCord : Swaying
{
    const float longest = .1f;

    /// The cab, with the cord as it hangs still.
    public required ModelView Room { get => field; init; }
    /// They leave it along their directions.
    public required Socket start { get; init; }
    public required Socket end { get; init; }

    /// Metres.
    public float Length { get; set => field = Math.Max(.01f, value); } = .5f;
    public int points { get; init; } = 18;
    public float coilRadius { get; init; } = .007f;
    public float wireRadius { get; init; } = .002f;
    public float pitch { get; init; } = .006f;
    public float straightEnds { get; init; } = .015f;
    public int wireSides { get; init; } = 4;
    public int segmentsPerTurn { get; init; } = 6;
    /// How far it is held straight there.
    public float startExitLength { get; init; }
    public float endExitLength { get; init; }
    public float gravity { get; init; } = 9.81f;
    /// Share of the truck's pushes that it feels.
    public float inertia { get; init; } = 1;
    /// Per second.
    public float damping { get; init; } = 2.5f;
    public float maxAcceleration { get; init; } = 30;
    /// How far ahead of its ends the windscreen is. Above them is the ceiling.
    public float room { get; init; } = float.MaxValue;
    public int iterations { get; init; } = 12;
    public int stepsPerSecond { get; init; } = 120;

    Rope rope = null!;
    Coil coil = null!;
    LiveTubes wire = null!;
    LiveMesh shown = null!;
    float stepTime;

    /// In the cab.
    public ReadOnlySpan<Vector3> Points => rope.Points;
    float Part => Length / (points - 1);
    Vector3 Down => Vector3.Transform(-Vector3.UnitY, Quaternion.Conjugate(Thing.WorldRotation));

    /// It hangs still before anybody sees it.
    protected override void OnCreated()
    {
        float part = Part, straight = straightEnds / part;
        rope = new(points, _ => new(part, part, part));
        coil = new(points, straight, points - 1 - straight, (Length - 2 * straightEnds) / pitch, segmentsPerTurn, coilRadius);
        var still = Room.Model.Levels[0].Pieces.First(piece => Room.Model.Joints[piece.Joint].Name == Hangings.Cord);
        wire = new(still.Mesh.Load().Vertices[0].Light, new LiveTubes.Tube(coil.Count, wireSides, wireRadius, wireRadius, Hangings.CordColour));
        shown = Room.Add(new LiveMesh(still.Slot, wire.Mesh));
        Room.Show(Hangings.Cord, false);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Rest();
    }

    protected override PointMotion Watch(Body? body) => new(Thing, body) { Most = maxAcceleration, Jump = 5 };

    protected override bool IsSeen => shown.WasSeen();

    protected override void Rest()
    {
        float apart = Vector3.Distance(start.At, end.At), sag = Length > apart ? .5f * MathF.Sqrt(Length * Length - apart * apart) : 0;
        for (int i = 0; i < points; i++)
        {
            float share = i / (points - 1f);
            rope.Put(i, Vector3.Lerp(start.At, end.At, share) + Down * (4 * sag * share * (1 - share)), isHeld: false);
        }
        for (int i = 0; i < 2 * stepsPerSecond; i++) Step(Down * gravity);
        Lay();
    }

    void Hold()
    {
        int last = points - 1, first = Math.Min((int)(startExitLength / Part + .01f), last - 2), ends = Math.Min((int)(endExitLength / Part + .01f), last - 2 - first);
        for (int i = 0; i <= first; i++) rope.Put(i, start.At + start.Forward * (i * Part), isHeld: true);
        for (int i = 0; i <= ends; i++) rope.Put(last - i, end.At + end.Forward * (i * Part), isHeld: true);
    }

    void Step(Vector3 pull)
    {
        float step = 1f / stepsPerSecond;
        rope.Move(pull * (step * step), Math.Clamp(1 - damping * step, 0, 1));
        Hold();
        rope.Tighten(iterations);
        var most = Vector3.Max(start.At, end.At) + new Vector3(float.MaxValue, 0, room);
        for (int i = 0; i < points; i++) if (!rope.IsHeld(i)) rope[i] = Vector3.Min(rope[i], most);
    }

    protected override void Sway(float seconds)
    {
        var pull = Down * gravity - Motion.Push * inertia;
        for (stepTime += Math.Min(seconds, longest); stepTime >= 1f / stepsPerSecond; stepTime -= 1f / stepsPerSecond) Step(pull);
        Lay();
    }

    void Lay()
    {
        wire.Lay(0, coil.Wind(rope.Points, Vector3.UnitX), Vector3.UnitX);
        wire.Done();
    }
}
