namespace Roadmirth.Models;

/// Rain on a cab's windows, and the blades that wipe its windscreen.
public sealed class CabGlass(Model cabin, ModelView own) : Component
{
    const float Sweep = 1.55f, Blade = .10f;
    readonly record struct Arm(int Joint, Vector2 Pivot, Vector3 Along, Vector3 Axis, float Length);
    readonly List<Arm> arms = [];
    readonly Group<WetGlass> panes = new();
    Quaternion toGlass;
    Vector3 before;
    float phase, pause, angle, last;

    /// Metres that the side panes are down.
    public float Lowered
    {
        set { foreach (var pane in panes) if (pane.Drag.X != 0) pane.Without = value; }
    }

    /// 0 off, 1 now and then, 2 without a pause. A stroke that has begun is always finished.
    public int Wipers { get; set; }

    protected override void OnCreated()
    {
        if (cabin.Socket("windscreen") is not { } screen) return;
        Put(screen, Vector2.UnitY).IsWiped = IsWiped;
        if (cabin.Socket("pane left") is { } left) Put(left, -Vector2.UnitX);
        if (cabin.Socket("pane right") is { } right) Put(right, Vector2.UnitX);

        toGlass = Quaternion.Conjugate(Turns.Looking(screen.Forward));
        foreach (var piece in own.Model.Levels[0].Pieces)
        {
            var joint = own.Model.Joints[piece.Joint];
            if (!joint.Name.StartsWith("wiper") || arms.Exists(arm => arm.Joint == piece.Joint)) continue;
            var tip = piece.Mesh.Load().Vertices.MaxBy(corner => corner.Position.LengthSquared()).Position;
            var pivot = Vector3.Transform(joint.Pivot - screen.At, toGlass);
            arms.Add(new(piece.Joint, new(pivot.X, pivot.Y), Vector3.Normalize(tip), joint.Axis, tip.Length()));
        }
    }

    WetGlass Put(in Socket socket, Vector2 drag)
    {
        var glass = new WetGlass(socket.Span.X, socket.Span.Y) { Drag = drag };
        panes.Add(glass);
        Thing.Add(new Thing("Rain on " + socket.Name, glass) { Position = socket.At, Rotation = Turns.Looking(socket.Forward) });
        return glass;
    }

    protected override void OnUpdate()
    {
        var now = Thing.WorldPosition;
        float seconds = Clock.Delta, speed = seconds > 0 ? Vector3.Distance(now, before) / seconds : 0;
        before = now;
        if (speed < 80) foreach (var pane in panes) pane.Speed = speed;
        Wipe(seconds);
    }

    void Wipe(float seconds)
    {
        last = angle;
        bool rests = phase == 0;
        if (rests && Wipers == 0) return;
        if (rests && Wipers == 1 && (pause += seconds) < 2.2f) return;
        pause = 0;
        phase += seconds / (Wipers == 2 ? 1.0f : 1.5f);
        if (phase >= 1) phase = 0;
        angle = Sweep * (.5f - .5f * MathF.Cos(phase * MathF.Tau));
        foreach (var arm in arms) own.Poses[arm.Joint] = own.Model.Joints[arm.Joint].Pose(angle);
    }

    bool IsWiped(Vector2 place)
    {
        if (angle == last) return false;
        foreach (var arm in arms)
        {
            var away = place - arm.Pivot;
            float far = away.Length();
            if (far > arm.Length * 1.04f || far < arm.Length * .2f) continue;
            float at = MathF.Atan2(away.Y, away.X), from = Heading(arm, last), to = Heading(arm, angle);
            if (at > Math.Min(from, to) - Blade && at < Math.Max(from, to) + Blade) return true;
        }
        return false;
    }

    /// Where a blade points, seen on the glass.
    float Heading(in Arm arm, float by)
    {
        var way = Vector3.Transform(Vector3.Transform(arm.Along, Quaternion.CreateFromAxisAngle(arm.Axis, by)), toGlass);
        return MathF.Atan2(way.Y, way.X);
    }
}
