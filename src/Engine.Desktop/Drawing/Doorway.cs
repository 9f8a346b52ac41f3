namespace Roadmirth.Engine.Desktop;

/// Out of a hall one sees the land only through its open door: a view narrowed to it spares most of the land.
static class Doorway
{
    /// From the frame's origin to the picture, as far as it shows the door; null when it doesn't.
    public static Matrix4x4? Through(Hall hall, Sight sight, Vector3 origin)
    {
        if (!IsInside(hall, sight.Eye, origin)) return sight.View;
        var place = hall.Thing.World;
        place.Translation -= origin;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        int behind = 0;
        foreach (float x in (ReadOnlySpan<float>)[-hall.DoorWidth / 2, hall.DoorWidth / 2])
            foreach (float y in (ReadOnlySpan<float>)[0, hall.DoorOpen])
            {
                var seen = Vector4.Transform(Vector3.Transform(new(x, y, hall.Depth / 2), place), sight.View);
                if (seen.W < .01f) { behind++; continue; }
                var at = new Vector2(seen.X, seen.Y) / seen.W;
                (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at));
            }
        if (behind is > 0 and < 4) return sight.View;
        (min, max) = (Vector2.Max(min, -Vector2.One), Vector2.Min(max, Vector2.One));
        if (hall.DoorOpen < .01f || behind == 4 || min.X >= max.X || min.Y >= max.Y) return null;
        var (scale, middle) = (new Vector2(2) / (max - min), (min + max) / 2);
        var narrow = Matrix4x4.CreateScale(scale.X, scale.Y, 1);
        (narrow.M41, narrow.M42) = (-middle.X * scale.X, -middle.Y * scale.Y);
        return sight.View * narrow;
    }

    /// An eye that counts from the frame's origin.
    public static bool IsInside(Hall hall, Vector3 eye, Vector3 origin)
    {
        var place = hall.Thing.World;
        place.Translation -= origin;
        if (!Matrix4x4.Invert(place, out var back)) return false;
        eye = Vector3.Transform(eye, back);
        return MathF.Abs(eye.X) < hall.Width / 2 && MathF.Abs(eye.Z) < hall.Depth / 2 && MathF.Abs(eye.Y) < hall.Height;
    }
}
