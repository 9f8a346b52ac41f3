namespace Roadmirth.Engine;

/// Looks at a showcase: first through its own camera, or from where all of it is seen, and from the first key on
/// wherever the player flies. W A S D and E Q move, Shift hurries, dragging turns, the wheel comes closer, Home goes back.
public sealed class FreeEye : Component
{
    const int first = 100000;
    readonly Camera camera = new() { Rank = -1 };
    float yaw, pitch, speed = 12;

    public static readonly Control
        Ahead = new("Ahead", [Scan.W, Scan.Up]), Behind = new("Behind", [Scan.S, Scan.Down]),
        Left = new("Left", [Scan.A, Scan.Left]), Right = new("Right", [Scan.D, Scan.Right]),
        Rise = new("Rise", [Scan.E, Scan.PageUp]), Sink = new("Sink", [Scan.Q, Scan.PageDown]),
        Hurry = new("Hurry", [Scan.LeftShift]), Back = new("Back", [Scan.Home]);

    protected override void OnCreated() => Thing.Add(camera);

    protected override void OnStart()
    {
        if (Bounds() is { } bounds)
        {
            speed = Math.Clamp(Vector3.Distance(bounds.Min, bounds.Max) * .4f, 1, 25);
            if (Game.Stage.Eye == camera) Overlook(bounds);
        }
        Game.Input[Back].Pressed.Listen(this, () => camera.Rank = -1);
    }

    /// From the front, a little to the side and above, so that everything fits in.
    void Overlook((Vector3 Min, Vector3 Max) bounds)
    {
        var middle = (bounds.Min + bounds.Max) / 2;
        float size = Math.Max(.3f, Vector3.Distance(bounds.Min, bounds.Max));
        var from = middle + Vector3.Normalize(new(.62f, .32f, .95f)) * size * .5f / MathF.Tan(camera.FieldOfView * MathF.PI / 360) * .92f;
        if (from.Y < bounds.Min.Y + .3f) from.Y = bounds.Min.Y + .3f;
        Thing.WorldPosition = from;
        Face(middle - from);
    }

    (Vector3 Min, Vector3 Max)? Bounds()
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var view in Game.Stage.Models)
            for (int corner = 0; corner < 8; corner++)
            {
                var (low, high) = (view.Model.Min, view.Model.Max);
                var at = view.Thing.ToWorld(new((corner & 1) == 0 ? low.X : high.X, (corner & 2) == 0 ? low.Y : high.Y, (corner & 4) == 0 ? low.Z : high.Z));
                (min, max) = (Vector3.Min(min, at), Vector3.Max(max, at));
            }
        foreach (var body in Game.Stage.Bodies)
            (min, max) = (Vector3.Min(min, body.Thing.WorldPosition - new Vector3(.6f, 0, .6f)), Vector3.Max(max, body.Thing.WorldPosition + new Vector3(.6f, 1.9f, .6f)));
        if (min.X <= max.X) return (min, max);
        foreach (var scenery in Game.Stage.Sceneries)
            foreach (var chunk in scenery.Chunks)
                if (chunk.Levels.FirstOrDefault(level => level != null) is { } mesh)
                    (min, max) = (Vector3.Min(min, mesh.Min + scenery.Thing.WorldPosition), Vector3.Max(max, mesh.Max + scenery.Thing.WorldPosition));
        return min.X <= max.X ? (min, max) : null;
    }

    /// Flies there, and looks at it from a little above.
    public void LookAt(Vector3 point, float away = 18)
    {
        TakeOver();
        var from = new Vector3(-MathF.Sin(yaw * MathF.PI / 180), .5f, -MathF.Cos(yaw * MathF.PI / 180)) * away;
        Thing.WorldPosition = point + from;
        Face(-from);
    }

    void Face(Vector3 way)
    {
        yaw = MathF.Atan2(way.X, way.Z) * 180 / MathF.PI;
        pitch = -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) * 180 / MathF.PI;
        Thing.Angles = new(pitch, yaw, 0);
    }

    protected override void OnLateUpdate()
    {
        var input = Game.Input;
        var way = new Vector3(input[Right].Value - input[Left].Value, input[Rise].Value - input[Sink].Value, input[Ahead].Value - input[Behind].Value);
        var turn = Vector2.Zero;
        float closer = 0;
        foreach (var finger in input.Fingers)
            if (finger.BeganOnScreen) continue;
            else if (finger.Id == 0) turn += finger.Moved;
            else closer += finger.Id % 2 == 1 ? finger.Moved.X : -finger.Moved.X;
        if (way == Vector3.Zero && turn == Vector2.Zero && closer == 0) return;
        TakeOver();
        yaw += turn.X * .2f;
        pitch = Math.Clamp(pitch + turn.Y * .2f, -89, 89);
        Thing.Angles = new(pitch, yaw, 0);
        var step = way * (speed * (input[Hurry].IsHeld ? 4 : 1) * Clock.RealDelta);
        Thing.WorldPosition += Vector3.Transform(new(step.X, 0, step.Z + closer * speed * .01f), Thing.WorldRotation) + new Vector3(0, step.Y, 0);
    }

    void TakeOver()
    {
        if (camera.Rank == first) return;
        if (Game.Stage.Eye is { } eye && eye != camera)
        {
            Thing.WorldPosition = eye.Thing.WorldPosition;
            (camera.FieldOfView, camera.Near, camera.Far, camera.Sees) = (eye.FieldOfView, eye.Near, eye.Far, eye.Sees);
            Face(eye.Thing.Forward);
        }
        camera.Rank = first;
    }
}
