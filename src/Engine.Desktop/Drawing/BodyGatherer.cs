namespace Roadmirth.Engine.Desktop;

/// Chooses which animals and people a view shows, and writes down where their bones are, once a frame for all views.
sealed class BodyGatherer(Store store, Meshes meshes)
{
    const float Size = 3, Tall = 2, Reach = 1.7f;
    /// From afar a body is next to nothing, but on a street it would be missed: it is left out late even on a slow computer.
    const float speck = .7f;
    /// In small pictures what is made for sights beyond this gives way by so much sooner.
    const float Distant = 60, Sooner = .75f;
    /// Whoever is about to come into sight takes his pose now: bones rest while nobody looks.
    const float soon = 1.05f;
    readonly Roster<BodyView, int> written = new();
    readonly List<SoftMesh> seen = [];
    Vector4[] rows = new Vector4[256];

    public void Begin(List<BodyView> bodies)
    {
        written.Clear();
        seen.Clear();
        foreach (var body in bodies) body.Shown = -1;
    }

    /// New ones go to the card once the last picture is done: while gathering, they would wait for it.
    public void Send()
    {
        foreach (var soft in seen) meshes.Bend(soft);
    }

    public void Gather(Sight sight, List<BodyView> bodies, Vector3 origin, in Quality quality, List<(Vector3 At, float Reach)> lamps)
    {
        float detail = quality.Vehicles, distant = quality.IsSmall ? detail * Sooner : detail;
        foreach (var body in bodies)
        {
            bool isRoom = sight.IsShadow && sight.ShowsInside;
            if ((body.Views & sight.Sees) == 0 || sight.IsShadow && !body.CastsShadow || (body.IsInside ? !sight.ShowsInside : isRoom)) continue;
            var world = body.Thing.World;
            world.Translation -= origin;
            var middle = world.Translation + Vector3.UnitY;
            if (sight.Nearer.Hold(middle - new Vector3(Reach), middle + new Vector3(Reach))) continue;
            int level = 0, last = Math.Min(body.Levels.Length, body.Reaches.Length) - 1;
            float away = Vector3.Distance(middle, sight.Eye), distance = away * sight.Farther, until = body.Reaches[last] * Math.Max(detail, speck);
            while (level <= last && distance >= body.Reaches[level] * (level == body.Reaches.Length - 1 ? Math.Max(detail, speck) : body.Reaches[level] > Distant ? distant : detail)) level++;
            if (sight.IsShadow && away < until) level = Math.Min(level, last);      // whoever is seen throws one: it would begin all at once
            if (away >= until * soon || !sight.Frustum.Sees(middle, Size) || sight.Hides((body.Thing.WorldPosition, body.Thing.WorldPosition + Vector3.UnitY * Tall), origin)) continue;
            if (!sight.IsShadow && (body.Shown < 0 || level < body.Shown)) body.Shown = Math.Min(level, last);
            if (level > last || !sight.Frustum.Sees(middle, Reach)) continue;
            if (!written.TryGet(body, out int first)) written[body] = first = Write(body, world);
            var look = body.Levels[level].IsSmooth ? Look.Smooth : Look.None;
            foreach (var (at, reach) in lamps) if (Vector3.Distance(at, middle) < reach + 1) look |= Look.Lamped;
            seen.Add(body.Levels[level]);
            if (body.IsInside && !sight.IsShadow)
            {
                sight.InsideBodies[body.Levels[level].Mesh, look & Look.Smooth | Look.Inside].Take(1)[0] = first;
                var (least, most) = (body.Levels[0].Mesh.Min, body.Levels[0].Mesh.Max);
                ContactShade.Inside(sight, world, new(least.X, least.Z), new(most.X, most.Z));
                continue;
            }
            sight.Bodies[body.Levels[level].Mesh, look].Take(1)[0] = first;
            if (body.IsCarried || sight.IsShadow) continue;
            var (min, max) = body.Levels[0].Footprint(body.Bones);
            ContactShade.Under(sight, world, min, max);
        }
    }

    /// Colours, with the lamp light in the first, then three rows for each bone. Gives the number of the first in the store.
    int Write(BodyView body, in Matrix4x4 world)
    {
        int count = BodyView.ColourSlots + body.Bones.Length * 3, at = 0;
        if (rows.Length < count) rows = new Vector4[count];
        foreach (var colour in body.Colours) rows[at++] = new(colour, 0);
        rows[0].W = body.LampLight;
        foreach (ref readonly var bone in body.Bones.AsSpan())
        {
            var m = bone * world;
            rows[at++] = new(m.M11, m.M21, m.M31, m.M41);
            rows[at++] = new(m.M12, m.M22, m.M32, m.M42);
            rows[at++] = new(m.M13, m.M23, m.M33, m.M43);
        }
        return store.Add<Vector4>(rows.AsSpan(0, count)) / 16;
    }
}
