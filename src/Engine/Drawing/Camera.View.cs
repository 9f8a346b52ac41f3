namespace Roadmirth.Engine;

/// From the world to the window and back.
public sealed partial class Camera
{
    /// Pixels at a distance of one metre.
    float Sharpness => Game.Stage.Window.Height / 2f / MathF.Tan(FieldOfView * MathF.PI / 360);
    Vector2 Middle => new Vector2(Game.Stage.Window.Width, Game.Stage.Window.Height) / 2;

    /// Pixels from the window's upper left corner; z is the distance ahead, and not above 0 for what lies behind.
    public Vector3 ToWindow(Vector3 point)
    {
        var seen = Vector3.Transform(point - Thing.WorldPosition, Quaternion.Conjugate(Thing.WorldRotation));
        var at = Middle + new Vector2(seen.X, -seen.Y) * (Sharpness / MathF.Max(seen.Z, .001f));
        return new(at, seen.Z);
    }

    /// The line of sight through a pixel.
    public (Vector3 From, Vector3 Way) Through(Vector2 pixel)
    {
        var way = (pixel - Middle) / Sharpness;
        return (Thing.WorldPosition, Vector3.Normalize(Vector3.Transform(new(way.X, -way.Y, 1), Thing.WorldRotation)));
    }
}
