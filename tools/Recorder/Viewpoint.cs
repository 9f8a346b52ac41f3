using System.Globalization;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Recorder;

/// From where a picture was taken, and the road under the rig: right before the eye that rushes by too fast to be looked for all around,
/// but where it was is known. Sharpness: how far away the picture's height is seen whole.
readonly record struct Viewpoint(Vector3 Eye, Quaternion Turn, float Sharpness, Plane Road)
{
    const float wide = Motion.Width / (float)Motion.Height;

    public static Viewpoint Of(GameHost game)
    {
        var (eye, truck) = (game.Stage.Eye!, VehicleManager.Instance!.ActiveVehicle!.vc!.Thing);
        var up = Vector3.Transform(Vector3.UnitY, truck.WorldRotation);
        return new(eye.Thing.WorldPosition, eye.Thing.WorldRotation, .5f / MathF.Tan(eye.FieldOfView * MathF.PI / 360), new(up, -Vector3.Dot(up, truck.WorldPosition)));
    }

    /// Where the road that is seen at a place was in the picture before, both as shares of it. Nowhere if one doesn't look down on it.
    public Vector2? Before(Viewpoint last, Vector2 at)
    {
        const float flattest = -.05f;
        var way = Vector3.Transform(new((at.X - .5f) * wide / Sharpness, (.5f - at.Y) / Sharpness, 1), Turn);
        float sinks = Vector3.Dot(Road.Normal, way);
        if (sinks > flattest) return null;
        var seen = Vector3.Transform(Eye - way * (Plane.DotCoordinate(Road, Eye) / sinks) - last.Eye, Quaternion.Conjugate(last.Turn));
        return seen.Z > 0 ? new Vector2(.5f + seen.X / seen.Z * last.Sharpness / wide, .5f - seen.Y / seen.Z * last.Sharpness) : null;
    }

    // ---- Beside a film, a line for each picture ----

    public static StreamWriter Notes(string film) => new(film + ".views");

    public string Line() => string.Join(' ', new[] { Eye.X, Eye.Y, Eye.Z, Turn.X, Turn.Y, Turn.Z, Turn.W, Sharpness, Road.Normal.X, Road.Normal.Y, Road.Normal.Z, Road.D }.Select(static number => number.ToString(CultureInfo.InvariantCulture)));

    /// None for a film without notes.
    public static Viewpoint[] Of(string film) => File.Exists(film + ".views") ? [.. File.ReadLines(film + ".views").Select(Read)] : [];

    static Viewpoint Read(string line)
    {
        float[] n = [.. line.Split(' ').Select(static number => float.Parse(number, CultureInfo.InvariantCulture))];
        return new(new(n[0], n[1], n[2]), new(n[3], n[4], n[5], n[6]), n[7], new(n[8], n[9], n[10], n[11]));
    }
}
