namespace Roadmirth.Engine.Desktop;

/// Up to so far from the eye shadows are looked up in finer maps: what throws its whole shadow there needn't be drawn into this one.
readonly record struct NearerMaps(Vector3 Eye, Vector3 ToSun, float Reach)
{
    /// Ground on which a shadow falls lies at most so many metres below the foot of what throws it, and so far below the eye.
    const float Drop = 6, Below = 12;

    public bool Hold(Vector3 min, Vector3 max)
    {
        if (!IsWithin(min, max) || ToSun.Y <= 0) return false;
        var thrown = ToSun * ((max.Y - Math.Min(min.Y - Drop, Eye.Y - Below)) / ToSun.Y);
        return IsWithin(min - thrown, max - thrown);
    }

    bool IsWithin(Vector3 min, Vector3 max) => Vector3.Max(Vector3.Abs(min - Eye), Vector3.Abs(max - Eye)).LengthSquared() < Reach * Reach;

    /// As another space sees them.
    public NearerMaps In(in Matrix4x4 space) => new(Vector3.Transform(Eye, space), Vector3.TransformNormal(ToSun, space), Reach);
}
