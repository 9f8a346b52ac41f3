namespace Roadmirth.Engine.Desktop;

/// Things that stand there again and again: trees, posts, flowers. Each changes its detail by itself.
sealed partial class SceneryGatherer
{
    const float Man = 1.8f;
    /// Over so many metres a thing at the end of sight grows to its size, or a small thing's shadow to its length.
    const float GrowsFar = 60, GrowsThin = 14;
    /// Over so many metres plants thin out; on weak computers, whose meadows end nearer, over that share of the way. And the share of it over which each grows.
    const float Thins = 15, ThinsPlain = .6f, GrowsSmall = .3f;
    /// No grass so near the eye: metres.
    const float Bare = 3;
    /// No field's fence is higher, and no town's lamps are.
    const float Fence = 1.6f, Lamp = 5;
    /// So wide are the posts that line a road, and so thick its signs, which are taller than a yard's fence.
    const float Slim = .2f, Wire = 2.3f, Panel = 3;
    /// How much wider a box is that holds a thing however it is turned.
    const float Corner = 1.42f;
    /// Up to so many metres ahead all grass asks for lamps: what a passing one has just left would be drawn before the rest, which covered it all at once.
    const float Foreground = 35;
    /// What ends nearer is short grass, and what ends farther away is seen to come by nobody.
    const float Lawn = 40, Plain = 110;
    /// So many metres before and after its own place each change of detail is watched thing by thing.
    const float Watch = 12;
    /// In small pictures what is made for sights beyond this ends by so much sooner: trees far away have plainer crowns there, and boulders
    /// two pixels wide are left out.
    const float Distant = 200, Sooner = .67f;
    /// From that share of a level's reach on, leaves thin out.
    const float Leafy = .5f;
    /// Over so many metres a flower's finer shape gives way to the plainer one.
    const float Blends = 4;

    void Take(Sight sight, in PropCell cell, PropGrid grid, Buckets<Placed> buckets)
    {
        float distance = Distance(eye, cell.Min, cell.Max);
        if (distance > Math.Min(sight.Until * props, End(cell.Until) + Watch) || !frustum.Sees(cell.Min, cell.Max) || nearer.Hold(cell.Min, cell.Max) || sight.Walls.Hides(cell.Min, cell.Max, view)) return;
        float missing = cell.Tile is { } tile ? Missing(sight, tile) : 0;
        if (missing >= 1) return;
        float first = distance * sight.Farther, last = first + Vector3.Distance(cell.Min, cell.Max) * sight.Farther;
        var light = Look.Prop | LightOn(sight, cell.Min, cell.Max, distance);
        foreach (var run in cell.Runs)
        {
            if (run.Count == 0 || (isFine ? run.Prop.IsPlain : run.Prop.IsLush)) continue;
            bool isLow = run.Prop.Levels[0].Max.Y < Man;
            float shadowReach = run.Prop.Thin ? IsPost(run.Prop.Levels[0]) ? sight.PostsUntil : sight.ThinUntil : isLow ? sight.LowUntil : float.MaxValue;
            if (sight.IsShadow && (!run.Prop.Shadow || distance > shadowReach)) continue;
            var things = grid.All.AsSpan(run.First, run.Count);
            var look = isFine && run.Prop.IsHewn ? light | Look.Hewn : light;
            if (isFine && run.Prop.Small && beams.Count > 0 && distance < Foreground) look |= Look.Lamped;
            if (!isFine && !sight.IsShadow && (run.Prop.Words != null || run.Prop.Rails.Length > 0)) TakeThin(sight, run.Prop, things, grid.Shown.AsSpan(run.First, run.Count));
            float watch = Watch * run.Prop.Slowly;
            int level = Level(run.Prop, sight.IsShadow ? distance : first - watch);
            if (level == run.Prop.Levels.Length) continue;
            if (sight.IsShadow) level = Math.Min(Math.Min(run.Prop.ShadowLevel - 1 + (isLow && distance < sight.BushesUntil ? 1 : sight.Standing), run.Prop.CastsUntil), run.Prop.Levels.Length - 1);        // a cell that changes its shadows changes the light on all its trees at once
            var mesh = sight is { IsShadow: true, IsCoarse: true } && run.Prop.Shade is { } shade ? shade : run.Prop.Levels[level];
            if (sight.IsShadow && shadowReach - GrowsThin < distance + Vector3.Distance(cell.Min, cell.Max)) { Lengthen(sight, run.Prop, things, shadowReach, mesh, look, buckets); continue; }
            float end = run.Prop.Small ? Math.Min(End(SmallReach) + 5, End(run.Prop.Until[^1]) + Watch) : sight.Until * props;
            float size = sight.IsShadow ? 1 - missing : (end - distance) / (!run.Prop.Small ? GrowsFar : isFine ? Thins : ThinsPlain * end);
            if (size <= 0) continue;
            if (size < 1 && run.Prop.Small) { Thin(run, things, size, level, look, buckets); continue; }
            if (size < 1 && (sight.IsShadow || Level(run.Prop, last) < run.Prop.Levels.Length)) // what ends amid the cell comes by itself
            {
                var growing = buckets[mesh, look].Take(run.Count);
                float sunk = sight.IsShadow ? 1 - size : 0;        // a thinner shadow would begin all at once
                for (int i = 0; i < growing.Length; i++) growing[i] = sunk > 0 ? ShadowPass.Sunk(things[i], run.Prop, sunk) : things[i] with { Scale = things[i].Scale * size };
                continue;
            }
            if (missing != 0)
            {
                var change = cell.Tile!.Shown.Level < cell.Tile.Levels.Length ? Look.Going : Look.None;
                foreach (ref readonly var thing in things) Take(run.Prop, thing, Level(run.Prop, Vector3.Distance(thing.Position, eye) * sight.Farther), missing, look, buckets, change);
                continue;
            }
            if (run.Prop.Small && distance < Bare) { Mow(run.Prop, level, things, look, buckets); continue; }
            bool isVeiled = distance < veil.Reach + Watch && !run.Prop.Small;
            if (run.Prop.Small) Sow(run.Prop, things, level, last, look, buckets);
            else if (sight.IsShadow && run.Prop.TakesShadow) Cast(sight, run.Prop, things, grid.Shown.AsSpan(run.First, run.Count), mesh, look, buckets);
            else if (sight.IsShadow || !isVeiled && Level(run.Prop, last + watch) == level && Thinned(run.Prop, level, last) == 0) TakeSeen(sight, run.Prop, things, mesh, look, buckets);
            else TakeEach(sight, run.Prop, things, grid.Shown.AsSpan(run.First, run.Count), look, isVeiled, buckets);
        }
    }

    /// A pole taller than a town's lamps, or what lines the road: posts, with a sign or without, and panels of a field's fence.
    static bool IsPost(Mesh mesh)
    {
        float wide = mesh.Max.X - mesh.Min.X, deep = mesh.Max.Z - mesh.Min.Z;
        return mesh.Max.Y > Lamp || Math.Max(wide, deep) < Slim || Math.Min(wide, deep) < Slim && (mesh.Max.Y > Wire || mesh.Max.Y < Fence && Math.Max(wide, deep) > Panel);
    }

    void TakeSeen(Sight sight, Prop prop, ReadOnlySpan<Placed> things, Mesh mesh, Look look, Buckets<Placed> buckets)
    {
        Bucket<Placed>? bucket = null;
        foreach (ref readonly var thing in things) if (IsSeen(sight, prop, thing)) (bucket ??= buckets[mesh, look]).Take(1)[0] = Settled(sight, prop, thing);
    }

    /// With its beam on whole rows of pixels.
    Placed Settled(Sight sight, Prop prop, in Placed thing) =>
        prop.Beam == 0 ? thing : thing with { Position = thing.Position + sight.ToRow(thing.Position + new Vector3(0, prop.Beam * thing.Scale, 0), view) };

    void Cast(Sight sight, Prop prop, ReadOnlySpan<Placed> things, ReadOnlySpan<Shown> shown, Mesh mesh, Look look, Buckets<Placed> buckets)
    {
        for (int i = 0; i < things.Length; i++)
        {
            // behind the eye it stays away until its shadow is out of sight, too
            float hidden = shown[i].Hidden * (shown[i].IsWatched(frame) ? 1 : Math.Clamp(2 - Vector3.Distance(things[i].Position, eye) / Watch, 0, 1));
            if (hidden < 1 && IsSeen(sight, prop, things[i])) buckets[mesh, look].Take(1)[0] = hidden > 0 ? ShadowPass.Sunk(things[i], prop, hidden) : things[i];
        }
    }

    /// One after the other, as one comes near: a whole fence's at once would be seen to come.
    void Lengthen(Sight sight, Prop prop, ReadOnlySpan<Placed> things, float reach, Mesh mesh, Look look, Buckets<Placed> buckets)
    {
        foreach (ref readonly var thing in things)
        {
            float left = 1 - (reach - Vector3.Distance(thing.Position, eye)) / GrowsThin;
            if (left < 1 && IsSeen(sight, prop, thing)) buckets[mesh, look].Take(1)[0] = left > 0 ? ShadowPass.Sunk(thing, prop, left) : thing;
        }
    }

    bool IsSeen(Sight sight, Prop prop, in Placed thing)
    {
        Vector3 min = prop.Levels[0].Min, max = prop.Levels[0].Max;
        float wide = Math.Max(Math.Max(-min.X, max.X), Math.Max(-min.Z, max.Z)) * Corner;
        (min, max) = (thing.Position + new Vector3(-wide, min.Y, -wide) * thing.Scale, thing.Position + new Vector3(wide, max.Y, wide) * thing.Scale);
        return frustum.Sees(min, max) && !nearer.Hold(min, max) && !sight.Walls.Hides(min, max, view);
    }

    void TakeEach(Sight sight, Prop prop, ReadOnlySpan<Placed> things, Span<Shown> shown, Look look, bool isVeiled, Buckets<Placed> buckets)
    {
        var (min, max) = (prop.Levels[0].Min, prop.Levels[0].Max);
        Vector3 middle = (min + max) / 2, half = max - middle;
        float wide = Math.Min(half.X, half.Z);
        for (int i = 0; i < things.Length; i++)
        {
            if (!IsSeen(sight, prop, things[i])) continue;
            var thing = Settled(sight, prop, things[i]);
            float distance = Vector3.Distance(thing.Position, eye) * sight.Farther;
            int level = Level(prop, distance);
            if (sight.Frame.Number == 0) { TakeWhole(prop, thing, level, distance, look, buckets); continue; }
            ref var one = ref shown[i];
            bool wasSeen = one.IsWatched(sight.Frame.Number);
            if (one.Left == 0 && Math.Max(level, one.Level) <= prop.Thinning) one.Cut();
            one.Turn(level, sight.Frame.Number, sight.Frame.Seconds / prop.Slowly);
            float covers = isVeiled ? veil.Over(thing.Position + Turned(thing, middle), wide * thing.Scale, max.Y * thing.Scale, prop.Levels[0].Clear * thing.Scale, Turned(thing, half - new Vector3(wide)), one.Hidden > 0) : 0;
            one.Hidden = Veil.Hidden(one.Hidden, covers, wasSeen, sight.Frame.Seconds, covers > 0 && veil.IsTouched(thing.Position, wide * thing.Scale));
            if (one.Hidden >= 1) continue;
            if (one.Hidden > 0) { Take(prop, thing, one.Level, one.Hidden, look | Look.Thin, buckets); continue; }
            if (one.Left == 0) { TakeWhole(prop, thing, one.Level, distance, look, buckets); continue; }
            Take(prop, thing, one.Level, one.Missing, look, buckets);
            Take(prop, thing, one.Before, one.Gone, look, buckets, Look.Going);
        }
    }

    /// Across the ground, from its foot.
    static Vector3 Turned(in Placed thing, Vector3 at) => new Vector3(at.X * thing.Cos + at.Z * thing.Sin, 0, at.Z * thing.Cos - at.X * thing.Sin) * thing.Scale;

    /// All of it, with as many leaves as it has from there.
    void TakeWhole(Prop prop, in Placed thing, int level, float distance, Look look, Buckets<Placed> buckets) =>
        Take(prop, thing with { Thinned = Thinned(prop, level, distance) }, level, 0, look, buckets);

    float Thinned(Prop prop, int level, float distance)
    {
        if (level >= prop.Thinning) return 0;
        float share = Math.Clamp((distance / Until(prop.Until[level]) - Leafy) / (1 - Leafy), 0, 1);
        return level == 0 ? share : -share;
    }

    static void Take(Prop prop, in Placed thing, int level, float missing, Look look, Buckets<Placed> buckets, Look change = Look.None)
    {
        if (level >= prop.Levels.Length || missing > .98f) return;
        if (missing == 0) buckets[prop.Levels[level], look].Take(1)[0] = thing;
        else buckets[prop.Levels[level], look | Look.Fading | change].Take(1)[0] = thing with { Missing = missing };
    }

    static Bucket<Placed> Of(Prop prop, int level, Look look, Buckets<Placed> buckets)
    {
        var bucket = buckets[prop.Levels[level], look];
        bucket.Covers = prop.Levels[0].Max.Y + (prop.Blooms ? Man : 0);
        return bucket;
    }

    /// The farther away, the fewer of them: a meadow that ended in a line would be seen to grow.
    void Thin(in PropRun run, ReadOnlySpan<Placed> things, float share, int level, Look look, Buckets<Placed> buckets)
    {
        Bucket<Placed>? bucket = null;
        for (int i = 0; i < things.Length; i++)
        {
            float turn = (uint)(run.First + i) * 0x9E3779B9u / (float)uint.MaxValue, size = share / GrowsSmall - turn * (1 / GrowsSmall - 1); // neighbours come far apart
            if (size > 0) (bucket ??= Of(run.Prop, level, look, buckets)).Take(1)[0] = things[i] with { Scale = things[i].Scale * Math.Min(1, size) };
        }
    }

    /// Where not all of a cell are seen equally fine, each changes by itself: a whole bed of flowers would be seen to. Last: how far away the farthest can be.
    void Sow(Prop prop, ReadOnlySpan<Placed> things, int level, float last, Look look, Buckets<Placed> buckets)
    {
        int coarsest = prop.Levels.Length - 1;
        float blends = prop.Blooms ? Blends : 0;
        if (level == coarsest || Level(prop, last - Watch + blends) == level) { things.CopyTo(Of(prop, level, look, buckets).Take(things.Length)); return; }
        Bucket<Placed>? bucket = null;
        foreach (ref readonly var thing in things)
        {
            float away = Vector3.Distance(thing.Position, eye) - Watch;
            int own = Math.Min(Level(prop, away), coarsest);
            float staying = blends > 0 && own < coarsest ? (prop.Until[own] * props - away) / blends : 1;
            if (staying < 1)
            {
                Melt(own, 1 - 2 * staying, thing, Look.Going);
                Melt(own + 1, 2 * staying - 1, thing, Look.None);
                continue;
            }
            if (bucket == null || own != level) bucket = Of(prop, level = own, look, buckets);
            bucket.Take(1)[0] = thing;
        }

        void Melt(int level, float missing, in Placed thing, Look change) => Of(prop, level, missing > 0 ? look | Look.Fading | change : look, buckets).Take(1)[0] = thing with { Missing = Math.Max(0, missing) };
    }

    /// Grass right before the eye would stand there like trees.
    void Mow(Prop prop, int level, ReadOnlySpan<Placed> things, Look look, Buckets<Placed> buckets)
    {
        Bucket<Placed>? bucket = null;
        foreach (ref readonly var thing in things)
        {
            float missing = 2 * (1 - Vector3.Distance(thing.Position, eye) / Bare);
            if (missing < 1) (bucket ??= Of(prop, level, look, buckets)).Take(1)[0] = thing with { Scale = thing.Scale * Math.Min(1, 1 - missing) };
        }
    }

    /// Where one sees no more of a thing that ends so far away. Weak computers show flowers and stones farther away than other details:
    /// they would come out of the ground right before the player.
    float End(float until) => isFine || until < Lawn ? Until(until) : props * Math.Max(until, Math.Min(2 * until, Plain));

    float Until(float until) => props * (isSmall && until > Distant ? Math.Max(Distant, until * Sooner) : until);

    int Level(Prop prop, float distance)
    {
        int level = isFine ? 0 : prop.LushLevels;
        int coarsest = prop.Levels.Length - 1;
        while (level < coarsest && distance >= Until(prop.Until[level])) level++;
        return level == coarsest && distance >= End(prop.Until[coarsest]) ? prop.Levels.Length : level;
    }
}
