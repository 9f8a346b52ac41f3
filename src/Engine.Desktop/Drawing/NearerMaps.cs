namespace Roadmirth.Engine.Desktop;

/// Up to so far from the eye shadows are looked up in finer maps: what throws its whole shadow there needn't be drawn into this one,
/// nor what throws none into the player's view. The map of the land all around has no such view.
readonly struct NearerMaps(Vector3 eye, Vector3 toSun, float reach, float below, Matrix4x4 view = default)
{
    /// Ground on which a shadow falls lies at most so many metres below the foot of what throws it, or so far below the eye.
    const float Drop = 6, Least = 12;
    /// So many metres beside his view a shadow counts, too: the sun in a cab is looked up around it.
    const float Aside = 2;
    readonly Frustum seen = new(view);

    public bool Hold(Vector3 min, Vector3 max)
    {
        if (toSun.Y <= 0) return false;
        var thrown = toSun * ((max.Y - Math.Min(min.Y - Drop, eye.Y - below)) / toSun.Y);
        return IsWithin(min, max) && IsWithin(min - thrown, max - thrown) || !seen.Sees(min - new Vector3(Aside), max + new Vector3(Aside), -thrown);
    }

    bool IsWithin(Vector3 min, Vector3 max) => Vector3.Max(Vector3.Abs(min - eye), Vector3.Abs(max - eye)).LengthSquared() < reach * reach;

    /// The same from another eye.
    public NearerMaps From(Vector3 other) => new(other, toSun, reach, below, view);

    /// As another space sees them. Place: from there.
    public NearerMaps In(in Matrix4x4 space, in Matrix4x4 place) => new(Vector3.Transform(eye, space), Vector3.TransformNormal(toSun, space), reach, below, place * view);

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
