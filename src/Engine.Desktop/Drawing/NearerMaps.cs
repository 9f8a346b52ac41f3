namespace Roadmirth.Engine.Desktop;

/// Up to so far from the eye shadows are looked up in finer maps: what throws its whole shadow there needn't be drawn into this one.
readonly record struct NearerMaps(Vector3 Eye, Vector3 ToSun, float Reach, float Below)
{
    /// Ground on which a shadow falls lies at most so many metres below the foot of what throws it, or so far below the eye.
    const float Drop = 6, Least = 12;

    public bool Hold(Vector3 min, Vector3 max)
    {
        if (!IsWithin(min, max) || ToSun.Y <= 0) return false;
        var thrown = ToSun * ((max.Y - Math.Min(min.Y - Drop, Eye.Y - Below)) / ToSun.Y);
        return IsWithin(min - thrown, max - thrown);
    }

    bool IsWithin(Vector3 min, Vector3 max) => Vector3.Max(Vector3.Abs(min - Eye), Vector3.Abs(max - Eye)).LengthSquared() < Reach * Reach;

    /// As another space sees them.
    public NearerMaps In(in Matrix4x4 space) => this with { Eye = Vector3.Transform(Eye, space), ToSun = Vector3.TransformNormal(ToSun, space) };

    /// How far below the eye there may be ground: a bridge, and what stands on it, throws its shadow far out into the valley. Eye: in the world.
    public static float Under(Vector3 eye, List<Scenery> sceneries)
    {
        float below = Least;
        foreach (var scenery in sceneries)
        {
            var at = scenery.Thing.ToLocal(eye);
            var boxes = scenery.ChunkBoxes;
            for (int i = 0; i < boxes.Length; i++)
                if (at.X >= boxes[i].Min.X && at.X <= boxes[i].Max.X && at.Z >= boxes[i].Min.Z && at.Z <= boxes[i].Max.Z && scenery.Chunks[i] is { Ground: Ground.Soil, Tile: not null })
                    below = Math.Max(below, at.Y - boxes[i].Min.Y);
        }
        return below;
    }
}
