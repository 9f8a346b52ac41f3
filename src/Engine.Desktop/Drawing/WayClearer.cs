namespace Roadmirth.Engine.Desktop;

/// What covers the player's truck on the screen, a vehicle, a toll's roof, makes way as a whole, within a moment, and
/// comes back; so does a flag, a signal or somebody right before the eye. Of what the truck pushes a veil stays, or one would push at nothing. What
/// only drives past stays as it is, however long that takes. So do booths and booms, of which only a roof goes.
sealed class WayClearer
{
    const float close = 2.5f, leaves = 14, small = 3, touches = 1.2f, passes = 1; // metres; seconds
    const float slow = 4; // m/s: who comes towards the truck faster than that soon leaves the picture by himself
    const int marks = 12; // on each part of the rig
    const float some = .15f; // of one part: a post's roof hides half the cab then, though little of a long rig
    readonly Group<Thing> covers = [], touched = [];
    const float fastest = 60; // m/s: any faster, and it is another eye, or it was set down elsewhere
    float reach;
    Vector3? eye;

    public void Clear(Sight sight, List<ModelView> models, Vector3 origin, float seconds)
    {
        covers.Clear();
        touched.Clear();
        (reach, sight.Drives) = (0, default);
        if (sight.Watches != null) foreach (var thing in sight.Watches) if (thing.Get<Body>() is { } truck) sight.Drives = truck.Velocity;
        var before = eye;
        eye = sight.Eye + origin;
        sight.Moves = seconds > 0 && (eye - before) / seconds is { } moves && moves.Length() < fastest ? moves : sight.Drives;
        if (sight.Watched != null) foreach (var view in models) if (IsWatched(sight, view.Thing)) Mark(sight, view, origin);
        foreach (var view in models) if (Covers(sight, view, origin)) covers.Add(view.Whole ?? view.Thing);
        foreach (var view in models)
        {
            var whole = view.Whole ?? view.Thing;
            var body = whole.Get<Body>();
            bool isInWay = covers.Contains(whole);
            // who drives past soon leaves the picture: he'd come back for a moment right before the eye
            view.InWay = isInWay ? Math.Max(0, view.InWay) + (view.Hidden > 0 || IsAsFast(sight, body) ? seconds : 0) : view.Hidden > 0 ? Math.Min(passes, view.InWay) - seconds : 0;
            bool makesWay = body == null ? isInWay : view.InWay >= passes || view.Hidden > 0 && view.InWay > 0;
            view.Hidden = Veil.Hidden(view.Hidden, makesWay ? 1 : 0, view.IsSeen, seconds, touched.Contains(whole));
            if (view.IsSeen && body != null) view.Sunk = view.HiddenWhole; // a flag's shadow lies where trees' do, whatever makes way
        }
    }

    static bool IsAsFast(Sight sight, Body? other) => other == null || Vector3.Distance(other.Velocity, sight.Drives) < slow;

    /// Part of what the eye watches: the player's rig.
    public static bool IsWatched(Sight sight, Thing? thing) => IsIn(sight.Watches, thing);

    public static bool IsIn(Group<Thing>? rig, Thing? thing)
    {
        while (thing != null && rig?.Contains(thing) != true) thing = thing.Parent;
        return thing != null;
    }

    /// Places all over it, a little inside its box. What is small on it doesn't count.
    void Mark(Sight sight, ModelView view, Vector3 origin)
    {
        const float inside = .8f;
        var (world, model) = (view.Thing.World, view.Model);
        if (Vector3.Distance(model.Min, model.Max) < small) return;
        world.Translation -= origin;
        Vector3 middle = (model.Min + model.Max) / 2, half = (model.Max - middle) * inside;
        for (int k = 0; k < marks; k++)
        {
            var at = Vector3.Transform(middle + half * new Vector3(k % 2 * 2 - 1, k / 2 % 2 * 2 - 1, k / 4 - 1), world);
            sight.Rig.Add(at);
            reach = Math.Max(reach, Vector3.Distance(at, sight.Eye));
        }
    }

    bool Covers(Sight sight, ModelView view, Vector3 origin)
    {
        if (sight.Rig.Count == 0 || view.IsFrame && view.Model.Roof < 0) return false;
        var (world, model) = (view.Thing.World, view.Model);
        world.Translation -= origin;
        float radius = Vector3.Distance(model.Min, model.Max);
        if (Vector3.Distance(world.Translation, sight.Eye) - radius > reach || IsWatched(sight, view.Thing) || !Matrix4x4.Invert(world, out var inward)) return false;
        var eye = Vector3.Transform(sight.Eye, inward);
        var (min, max) = view.IsFrame ? model.RoofSize : (model.Min, model.Max);
        // what has made way and comes up to the eye stays away: it would fill the picture for a moment
        float nearest = view.Hidden > 0 ? leaves : view.IsFrame ? 0 : close;
        if (Vector3.Distance(eye, Vector3.Clamp(eye, min, max)) < nearest && (view.Whole ?? view.Thing).Get<Body>() == null) return true;
        if (view.IsSlim) return false;
        int covered = 0, ofPart = 0, mostOfPart = 0;
        bool isTouched = false;
        for (int i = 0; i < sight.Rig.Count; i++)
        {
            if (i % marks == 0) ofPart = 0;
            var there = Vector3.Transform(sight.Rig[i], inward);
            if (IsBetween(eye, there, min, max)) (covered, mostOfPart) = (covered + 1, Math.Max(mostOfPart, ++ofPart));
            isTouched |= Vector3.Distance(there, Vector3.Clamp(there, min, max)) < touches;
        }
        bool isFixed = (view.Whole ?? view.Thing) is var whole && whole.Get<Body>() == null;
        if (isTouched && !sight.IsStill && !isFixed) touched.Add(whole);
        float share = view.Hidden > 0 ? Veil.Little : Veil.Much;
        return covered > sight.Rig.Count * share || isFixed && mostOfPart > marks * Math.Min(some, share);
    }

    /// Whether the way from one place to another goes through a box. Where it ends in there, something leans against it.
    static bool IsBetween(Vector3 from, Vector3 to, Vector3 min, Vector3 max)
    {
        float enters = 0, leaves = 1;
        for (int axis = 0; axis < 3; axis++)
        {
            float way = to[axis] - from[axis];
            if (MathF.Abs(way) < 1e-6f) { if (from[axis] < min[axis] || from[axis] > max[axis]) return false; continue; }
            float a = (min[axis] - from[axis]) / way, b = (max[axis] - from[axis]) / way;
            (enters, leaves) = (Math.Max(enters, Math.Min(a, b)), Math.Min(leaves, Math.Max(a, b)));
        }
        return enters < leaves && leaves < 1;
    }
}
