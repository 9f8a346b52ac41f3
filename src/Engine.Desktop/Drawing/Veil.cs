namespace Roadmirth.Engine.Desktop;

/// What stands between an eye and the truck that it watches makes way, as a whole and within a moment: so no tree hides the truck from
/// its driver. Or, with a room of so many metres around the eye: what would grow into that.
sealed class Veil
{
    /// Shares of the truck: what covers more of it goes, and comes back once it covers less.
    public const float Much = .2f, Little = .08f;
    const float change = .25f; // seconds
    /// What the truck stands against, or is about to, makes way up to that share: one would push at nothing.
    const float mist = .6f;
    /// Metres from a stem to places a little inside the truck.
    const float touches = 3;
    /// Of its widest part is how wide a crown counts, and over so many metres it begins to.
    const float crown = .7f, soft = .8f;
    /// So many metres before the eye would look out of it, or as many as it is wide, it goes where the truck stands or drives no faster than in a yard, metres
    /// a second: it would fill half the picture. What a truck drives past leaves the picture by itself: it goes only if the eye is so many seconds before it.
    const float before = 3, strolls = 7, passes = 10, soon = .4f;
    /// Metres from the eye's way within which even a small flag would fill the picture.
    const float fills = 1;
    /// So does a crown right below it: up to that share of a tree's height.
    const float below = 1.25f;
    /// So far above the eye a crown may hang: it won't grow into the room, and from outside a palm is but a trunk there.
    const float overhead = 1;

    readonly List<Vector3> rig = [];
    Vector3 eye, way;
    float room, drives;
    bool isStill;

    /// Nothing farther away than this can be in the way. 0: it watches nothing.
    public float Reach { get; private set; }

    /// Into: from the frame to where those things stand.
    public void Aim(Sight sight, in Matrix4x4 into)
    {
        (eye, room, Reach, isStill) = (Vector3.Transform(sight.Eye, into), sight.Room, sight.Room, sight.IsStill);
        (way, drives) = (Vector3.TransformNormal(sight.Moves, into) * soon, sight.Drives.Length());
        rig.Clear();
        if (sight.Watched == null) return;
        foreach (var at in sight.Rig) rig.Add(Vector3.Transform(at, into));
        foreach (var at in rig) Reach = Math.Max(Reach, Vector3.Distance(at, eye));
    }

    /// Which share of the truck it covers, for something upright: its foot, its reach around that, its height, and up to where that is but a stem.
    /// What is longer than wide, a parked trailer, reaches as far around a line through its foot: half of that in plan.
    /// What has made way stays away until the eye is past it.
    public float Over(Vector3 foot, float wide, float high, float clear = 0, Vector3 line = default, bool isGone = false)
    {
        if (Reach == 0) return 0;
        float away = Away(eye), stands = isGone ? 1 : Math.Clamp((passes - drives) / (passes - strolls), 0, 1);
        bool isBelowCrown = eye.Y + overhead < foot.Y + clear;
        var (reach, top) = room > 0 ? (wide + room, high) : ((isBelowCrown ? 0 : Math.Max(fills, wide * float.Lerp(crown, 1, stands))) + Math.Max(before, wide) * stands, below * high);
        if (way != default) away = Math.Min(away, Away(eye + way * Math.Clamp(Vector3.Dot(foot - eye, way) / way.LengthSquared(), 0, 1)));
        float near = eye.Y > foot.Y + top || room > 0 && isBelowCrown ? 0 : Math.Clamp((reach - away) / soft, 0, 1);
        if (rig.Count == 0) return near;
        float covered = near * rig.Count;
        foreach (var at in rig)
        {
            float x = at.X - eye.X, z = at.Z - eye.Z, far = x * x + z * z, along = ((foot.X - eye.X) * x + (foot.Z - eye.Z) * z) / far;
            if (along is not (> 0 and < 1)) continue;
            // from among crowns one looks down through their near edge, and out below it
            float aside = Away(Vector3.Lerp(eye, at, along)), through = MathF.Sqrt(Math.Max(0, wide * wide * crown * crown - aside * aside) / far);
            float enters = float.Lerp(eye.Y, at.Y, Math.Max(0, along - through)), leaves = float.Lerp(eye.Y, at.Y, Math.Min(1, along + through));
            if (Math.Max(enters, leaves) < foot.Y + clear || Math.Min(enters, leaves) > foot.Y + high) continue;
            covered += Math.Clamp((wide * crown - aside) / soft + .5f, 0, 1);
        }
        return Math.Min(1, covered / rig.Count);

        float Away(Vector3 place) => Flat(place, line == default ? foot : foot + line * Math.Clamp(Vector3.Dot(place - foot, line) / line.LengthSquared(), -1, 1));
    }

    /// Not what fills the picture right before the eye.
    public bool IsTouched(Vector3 foot, float wide)
    {
        if (isStill || Flat(eye, foot) < wide + before) return false;
        foreach (var at in rig) if (Flat(at, foot) < touches) return true;
        return false;
    }

    static float Flat(Vector3 from, Vector3 to) => Vector2.Distance(new(from.X, from.Z), new(to.X, to.Z));

    /// Which share of a thing has made way. What was out of sight changes at once.
    public static float Hidden(float before, float covers, bool wasSeen, float seconds, bool isTouched)
    {
        float step = wasSeen ? seconds / change : 1;
        float hidden = Math.Clamp(before + (covers > (before > 0 ? Little : Much) ? step : -step), 0, 1);
        return isTouched && hidden > mist ? Math.Max(mist, before - step) : hidden;
    }
}
