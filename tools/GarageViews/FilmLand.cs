using System.Runtime.InteropServices;
using Roadmirth.Game.Monetization;
using Roadmirth.Ui;
using SkiaSharp;

namespace Roadmirth.GarageViews;

/// Takes from a region what a film shows of it. Where its eyes go is known, so one level of detail will do.
sealed class FilmLand(Film film)
{
    /// Pictures of the widest windows; how many a second are looked at.
    const int wide = 1080, tall = 450, rate = 3;
    const float detail = .5f, smallReach = 20, near = 4;
    /// Metres across that keep the colours of the ground's map.
    const float mapped = 700;

    readonly record struct Eye(Vector3 At, float Sharp, Matrix4x4 View);

    readonly Eye[] eyes = [.. film.Shots.SelectMany(shot => Enumerable.Range(0, (int)(shot.Seconds * rate) + 1).Select(i => Open(film, shot, i / (float)rate)))];

    /// To pixels and the distance ahead: x and y still have to be divided by that.
    static Eye Open(Film film, Shot shot, float time)
    {
        var (at, turn, lens) = shot.EyeAt(film, time);
        float sharp = tall / 2f / MathF.Tan((lens + 2) * MathF.PI / 360);
        var view = Matrix4x4.CreateTranslation(-at) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(turn));
        return new(at, sharp, view * new Matrix4x4(sharp, 0, 0, 0, 0, -sharp, 0, 0, wide / 2f, tall / 2f, 1, 1, 0, 0, 0, 0));
    }

    public Scenery Of(Scenery land)
    {
        var view = new Scenery { Map = Cut(land), MapWide = mapped };
        var standing = (from props in land.Props.Concat(land.Groves.SelectMany(static grove => grove.Value))
            from level in Enumerable.Range(0, props.Key.Levels.Length)
            let least = level == 0 ? 0 : props.Key.Until[..level].Max() * detail
            let most = props.Key.Small ? smallReach : props.Key.Until[level] * detail
            select (Prop: props.Key, Level: level, All: props.Value.Where(one => Distance(one.Position) is var away && away >= least && away < most && IsSeen(one.Position, props.Key.Small ? .5f : 6)).ToArray())).ToArray();
        var groups = land.Chunks.Where(IsShown).GroupBy(chunk => (chunk.Ground, chunk.Shadow, Band: (int)MathF.Log2(1 + Distance(chunk) / 40))).ToArray();
        var triangles = groups.Select(group => group.Select(LevelOf).OfType<Mesh>().SelectMany(mesh => Before(mesh)).ToArray()).ToArray();
        var corners = triangles.SelectMany(static all => all.SelectMany(static one => Enumerable.Range(0, 3).Select(k => one.Mesh.Vertices[one.Mesh.Indices[one.First + k]].Position))).ToArray();
        Vector3[] plates = [.. standing.SelectMany(static props => props.All.SelectMany(one => Plates(props.Prop, one, 1)))];
        Vector3[] hiding = [.. standing.Where(static props => !props.Prop.Small && !props.Prop.Thin).SelectMany(static props => props.All.SelectMany(one => Plates(props.Prop, one, .6f)))];
        var isSeen = new Sieve(eyes.Select(static eye => new View(eye.View, near, -near)), wide, tall).Seen([.. corners, .. plates, .. hiding], corners.Length + plates.Length, clear: corners.Length);
        int at = corners.Length / 3;
        foreach (var (prop, level, all) in standing)
            if (all.Where(_ => isSeen[at++] | isSeen[at++]).ToList() is { Count: > 0 } seen) Put(view, prop, level, seen);
        at = 0;
        for (int i = 0; i < groups.Length; i++)
            if (DoorView.Joined(triangles[i].Where(_ => isSeen[at++])) is { Triangles: > 0 } mesh) view.Chunks.Add(new(groups[i].Key.Ground, [Moved(mesh)], [float.MaxValue], groups[i].Key.Shadow));
        view.Mist.AddRange(Seen(land.Mist));
        view.Smoke.AddRange(Seen(land.Smoke));
        view.Halos.AddRange(Seen(land.Halos));
        view.Wires.AddRange(land.Wires.Where(wire => IsSeen(wire.From, 20) || IsSeen(wire.To, 20)).Select(wire => wire with { From = wire.From - middle, To = wire.To - middle }));
        return view;
    }

    IEnumerable<Puff> Seen(List<Puff> puffs) => puffs.Where(puff => IsSeen(puff.Position, puff.Width)).Select(puff => puff with { Position = puff.Position - middle });

    // ---- It counts from the film's middle, so that a small map will do ----

    readonly Vector3 middle = film.Middle;

    Mesh Moved(Mesh mesh)
    {
        foreach (ref var corner in mesh.Vertices.AsSpan()) MemoryMarshal.Write(MemoryMarshal.AsBytes(new Span<Vertex>(ref corner)), corner.Position - middle);
        return new(mesh.Vertices, mesh.Indices);
    }

    Picture Cut(Scenery land)
    {
        var whole = land.Map!.Image!;
        float pixels = whole.Width / land.MapWide;
        var (left, top, size) = ((int)((middle.X - mapped / 2 + land.MapWide / 2) * pixels), (int)((middle.Z - mapped / 2 + land.MapWide / 2) * pixels), (int)(mapped * pixels));
        using var cut = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        whole.ReadPixels(cut.PeekPixels(), left, top);
        return new(SKImage.FromBitmap(cut));
    }

    /// Two upright triangles that cross each other, as large as a thing or as its middle, which surely hides what is behind.
    static IEnumerable<Vector3> Plates(Prop prop, Placed one, float share)
    {
        var (min, max) = (prop.Levels[0].Min * one.Scale, prop.Levels[0].Max * one.Scale);
        float half = (max.X - min.X + max.Z - min.Z) / 4 * share, low = share < 1 ? max.Y * .35f : 0; // below a crown one sees the ground
        foreach (var across in new[] { Vector3.UnitX, Vector3.UnitZ })
            foreach (var corner in new[] { across * -half + Vector3.UnitY * low, across * half + Vector3.UnitY * low, Vector3.UnitY * Math.Max(low, max.Y * share) }) yield return one.Position + corner;
    }

    void Put(Scenery view, Prop prop, int level, List<Placed> seen)
    {
        var only = view.Props.Keys.FirstOrDefault(other => other.Levels[0] == prop.Levels[level]);
        only ??= prop with { Levels = [prop.Levels[level]], Until = [float.MaxValue] };
        if (!view.Props.TryGetValue(only, out var all)) view.Props[only] = all = [];
        all.AddRange(seen);
        foreach (ref var one in CollectionsMarshal.AsSpan(all)[^seen.Count..])
        {
            MemoryMarshal.Write(MemoryMarshal.AsBytes(new Span<Placed>(ref one)), one.Position - middle);
            foreach (ref float value in MemoryMarshal.Cast<Placed, float>(new Span<Placed>(ref one))[..6]) value = MathF.Round(value * 32) / 32; // packs well
        }
    }

    float Distance(Vector3 at) => eyes.Min(eye => Vector3.Distance(eye.At, at));
    float Distance(Chunk chunk) => eyes.Min(eye => Vector3.Distance(Vector3.Clamp(eye.At, chunk.Min, chunk.Max), eye.At));

    /// Single trees are taken as far as they reach, so the far forest begins behind them.
    bool IsShown(Chunk chunk) => Distance(chunk) is var away && !(chunk.Tile is { } tile && Distance(tile) >= tile.From * detail) && away >= chunk.From * detail && away < chunk.Until[^1] * detail;

    Mesh? LevelOf(Chunk chunk)
    {
        float away = Distance(chunk);
        int level = 0;
        while (level < chunk.Levels.Length - 1 && away >= chunk.Until[level] * detail) level++;
        return chunk.Levels[level];
    }

    IEnumerable<(Mesh Mesh, int First)> Before(Mesh mesh)
    {
        var isSeen = Array.ConvertAll(mesh.Vertices, corner => IsSeen(corner.Position, 12));
        for (int i = 0; i < mesh.Indices.Length; i += 3)
            if (isSeen[mesh.Indices[i]] || isSeen[mesh.Indices[i + 1]] || isSeen[mesh.Indices[i + 2]]) yield return (mesh, i);
    }

    /// In some picture, or so many metres beside it.
    bool IsSeen(Vector3 at, float beside)
    {
        foreach (var eye in eyes)
        {
            var p = Vector4.Transform(at, eye.View);
            float spare = beside * eye.Sharp;
            if (p.W > -beside && p.X > -spare && p.X < p.W * wide + spare && p.Y > -spare && p.Y < p.W * tall + spare) return true;
        }
        return false;
    }
}
