using System.Runtime.InteropServices;

namespace Roadmirth.Engine.Desktop;

/// Chooses what a view shows of a scenery, and how finely. Works in the scenery's own space.
sealed partial class SceneryGatherer(Sheets sheets)
{
    const float SmallReach = 60;
    /// Farther away weak computers leave out roads and yards that are seen edge-on, as a line: so much of the picture's half height.
    const float Grazed = 200, Line = .011f;
    /// From so many metres on a house throws its plainest shadow on weak computers: there nobody misses those of awnings and chimneys.
    const float PlainlyShaded = 30;
    /// So many corners between two parts of a mesh cost a weak computer more than drawing the second by itself.
    const int Gap = 300;
    readonly List<PropCell> near = [];
    readonly List<(Vector3 At, float Reach)> beams = [];
    Vector3 eye;
    Frustum frustum;
    /// Where the scenery is, and how it is seen.
    Matrix4x4 place, view;
    float detail, props;
    bool isFine, isSmall;
    /// Of the player's own view, and how long it took.
    long frame;
    float seconds;
    /// Up to where the ground's map reaches, on each side.
    float mapped;
    readonly Veil veil = new();
    readonly Horizon horizon = new();
    NearerMaps nearer;

    public void Gather(Sight sight, Scenery scenery, int number, in Matrix4x4 place, Quality quality, List<(Vector3 At, float Reach)> lamps)
    {
        while (sight.Props.Count <= number) sight.Props.Add(new()); // whoever draws counts on one, even an empty one
        if (!Matrix4x4.Invert(place, out var back)) return;
        (detail, props, isFine, isSmall) = (quality.Detail, quality.Props, quality.IsFine, quality.IsSmall);
        if (sight.Frame.Number > 0) (frame, seconds) = sight.Frame;
        eye = Vector3.Transform(sight.Eye, back);
        veil.Aim(sight, back);
        nearer = sight.Nearer.In(back, place);
        // only a hall's own walls are seen where they leave no view of the land
        if ((scenery.IsHall ? sight.View : sight.Land) is not { } seen) return;
        (this.place, view) = (place, place * seen);
        frustum = new(view);
        horizon.Aim(sight.Frame.Number > 0 ? scenery.Hills : null, eye);
        beams.Clear();
        foreach (var (at, reach) in lamps) beams.Add((Vector3.Transform(at, back), reach));

        mapped = scenery.Map == null ? 0 : scenery.MapWide * .499f;
        var boxes = scenery.ChunkBoxes;
        for (int i = sight.Part.Number; i < boxes.Length; i += sight.Part.Of) if (frustum.Sees(boxes[i].Min, boxes[i].Max)) Take(sight, scenery.Chunks[i], number);
        var calls = sight.Props[number];
        var grid = scenery.Grid;
        for (int i = sight.Part.Number; i < grid.Cells.Length; i += sight.Part.Of) Take(sight, grid.Cells[i], grid, calls.Standing);
        if (!sight.IsShadow && !isFine) TakeRails(sight, scenery.Rails);
        if (sight.IsShadow || quality.IsMirror && !isFine) return;
        near.Clear();
        grid.Near(eye, End(SmallReach), near);
        foreach (var cell in near) Take(sight, cell, grid, calls.Small);
        if (sight.Frame.Number > 0 && !isFine) foreach (ref readonly var words in CollectionsMarshal.AsSpan(scenery.Plates)) TakeWords(sight, words, place, 1 - Vector3.Distance(words.UpperLeft, eye) / (words.Until * detail), lamp: words.Lamp);
    }

    static float Distance(Vector3 eye, Vector3 min, Vector3 max) => Vector3.Distance(Vector3.Clamp(eye, min, max), eye);

    /// Which lights a pixel of it must ask for.
    Look LightOn(Sight sight, Vector3 min, Vector3 max, float distance)
    {
        if (sight.IsShadow) return Look.None;
        var look = (isFine ? distance : Ahead(min, max)) > sight.ShadowsUntil ? Look.Unshaded : Look.None;
        foreach (var (at, reach) in beams) if (Distance(at, min, max) < reach) return look | Look.Lamped;
        return look;
    }

    /// How far ahead of the eye a box begins: as far away as that, whatever lies aside, shadows fade on weak computers.
    float Ahead(Vector3 min, Vector3 max)
    {
        var ahead = new Vector3(view.M14, view.M24, view.M34);
        return Vector3.Dot((min + max) / 2, ahead) + view.M44 - Vector3.Dot((max - min) / 2, Vector3.Abs(ahead));
    }

    void Take(Sight sight, Chunk chunk, int number)
    {
        if (sight.IsShadow && !chunk.Shadow && !(sight.IsFar && chunk.Ground == Ground.Solid)) return;
        if (nearer.Hold(chunk.Min, chunk.Max)) return;
        if (chunk.Together is { } all && Distance(eye, all.Min, all.Max) >= all.From * detail) return;
        float distance = Distance(eye, chunk.Min, chunk.Max);
        if (distance > (chunk.Ground is Ground.Soil or Ground.Water ? sight.LandUntil : sight.SeenUntil) || sight.Walls.Hides(chunk.Min, chunk.Max, view)) return;
        if (sight.IsShadow && chunk.CastsAsSeen) { CastRock(sight, chunk, number, distance, Level(chunk, distance)); return; }
        int level = Level(chunk, distance, sight.Farther);
        if (!isFine && distance > Grazed && chunk.Ground is > Ground.Soil and < Ground.Solid && IsLine(chunk)) level = chunk.Levels.Length;
        if (sight.IsCoarse && level == 0 && chunk.Levels is [_, not null, ..]) level = 1;
        if (sight is { IsCoarse: true, IsShadow: true } && level == 1 && distance > PlainlyShaded && chunk is { LeafyLevels: 0, Levels: [_, _, not null, ..] }) level = 2;
        if (sight is { IsShadow: true, IsFar: false }) { Cast(sight, chunk, number, distance, ref Thrown(sight, chunk), level); return; }
        if (sight.Frame.Number == 0 || chunk.Ground > Ground.Solid) { Take(sight, chunk, number, level, 0, distance); return; }
        ref var shown = ref chunk.Shown;
        if (!shown.IsWatched(sight.Frame.Number) && chunk.Together is { } whole && whole.Shown.IsWatched(sight.Frame.Number) && whole.Shown.Level < whole.Levels.Length)
            shown.Turn(chunk.Levels.Length - 1, sight.Frame.Number - 1, 0);         // until now it was seen as a part of that
        shown.Turn(level, sight.Frame.Number, sight.Frame.Seconds / chunk.Slowly);
        TakeShown(sight, chunk, number, distance, shown);
    }

    /// Weak computers show no shadows on rock that another form could throw there, but wide texels: each change of form would eat its shadow up dot by dot.
    void CastRock(Sight sight, Chunk chunk, int number, float distance, int level)
    {
        if (sight.IsCoarse) Cast(sight, chunk, number, distance, ref Thrown(sight, chunk), chunk.Tile == null ? level : Math.Max(level, 1));
        else Cast(sight, chunk, number, distance, ref chunk.Shown, level);
    }

    /// Maps ask for levels of their own, and each gives way to the next as softly in all of them.
    static ref Shown Thrown(Sight map, Chunk chunk) => ref map.Standing > 1 ? ref chunk.ThrownPlainly : ref chunk.Thrown;

    /// A shadow changes as softly as what throws it, also where one sees the shadow alone. A map that is kept for a while shows but one of both.
    void Cast(Sight sight, Chunk chunk, int number, float distance, ref Shown shown, int level)
    {
        if (shown.Frame != frame) shown.Turn(level, frame, seconds / chunk.Slowly);
        if (sight.IsFar) Take(sight, chunk, number, shown.Left > .5f ? shown.Before : shown.Level, 0, distance);
        else TakeShown(sight, chunk, number, distance, shown);
    }

    /// Single trees give way to the tile that stands in for them, and come back.
    float Missing(Sight sight, Chunk tile)
    {
        bool isCast = sight is { IsShadow: true, IsFar: false };      // by a low sun a crown's shadow is long: it grows out of the tile's
        var shown = isCast ? Thrown(sight, tile) : tile.Shown;
        if (isCast ? !shown.IsWatched(frame) : sight.Frame.Number == 0 || shown.Frame != sight.Frame.Number || shown.Left <= 0) return Distance(eye, tile.Min, tile.Max) < tile.Begins(isFine) * detail ? 0 : 1;
        if (shown.Level == tile.Levels.Length) return shown.Missing;      // the tile is going
        return shown.Before == tile.Levels.Length ? shown.Gone : 1;   // it is coming, or between two levels of its own
    }

    void TakeShown(Sight sight, Chunk chunk, int number, float distance, in Shown shown)
    {
        Take(sight, chunk, number, shown.Level, shown.Missing, distance);
        if (shown.Left > 0) Take(sight, chunk, number, shown.Before, shown.Gone, distance, Look.Going);
    }

    void Take(Sight sight, Chunk chunk, int number, int level, float missing, float distance, Look change = Look.None)
    {
        if (level >= chunk.Levels.Length || chunk.Levels[level] is not { } mesh) return;
        var look = LightOn(sight, chunk.Min, chunk.Max, distance);
        if (missing != 0) look |= Look.Fading | change;
        else if (chunk.Ground == Ground.Solid) look |= change;
        if (chunk.Ground == Ground.Soil && (chunk.IsRocky || IsBeyondMap(chunk))) look |= Look.Rock;
        if (isFine && mesh.HasRock) look |= Look.Hewn;
        if (!isFine && level < chunk.LeafyLevels && !sight.IsShadow) look |= Look.Leafy;
        if (!isFine && chunk.CastsAsSeen) look |= Look.Unshaded;         // a single map ends amid a cliff: along its whole face shadows would come and go
        var call = new ChunkCall(number, chunk.Ground, mesh, look, missing, distance, 0, 3 * mesh.Triangles);
        if (mesh.Squares is { } squares) TakeSeen(sight, call, squares.All);
        else if (!horizon.Hides(mesh.Min, mesh.Max)) sight.Chunks.Add(call);
    }

    /// Squares that lie side by side are drawn as one.
    void TakeSeen(Sight sight, in ChunkCall whole, ReadOnlySpan<Squares.Square> squares)
    {
        int from = 0, to = 0, next = 0;
        bool hasFronts = sight.Frame.Number > 0 && whole.Ground != Ground.Fall; // water falls with both sides, and shadows ask for both
        foreach (ref readonly var square in squares)
        {
            int first = next;
            next = square.End;
            if (hasFronts && square.Facing.TurnsFrom(eye - (square.Min + square.Max) / 2) || !frustum.Sees(square.Min, square.Max) || horizon.Hides(square.Min, square.Max) || sight.Walls.Hides(square.Min, square.Max, view)) continue;
            if (to == 0) from = first;
            else if (!isFine && first - to > Gap)
            {
                sight.Chunks.Add(whole with { First = from, Corners = to - from });
                from = first;
            }
            to = next;
        }
        if (to > 0) sight.Chunks.Add(whole with { First = from, Corners = to - from });
    }

    /// Whether all of it lies within a line or so of the picture.
    bool IsLine(Chunk chunk)
    {
        var (least, most) = (float.MaxValue, float.MinValue);
        for (int corner = 0; corner < 8; corner++)
        {
            var at = Vector4.Transform(new Vector3((corner & 1) == 0 ? chunk.Min.X : chunk.Max.X, (corner & 2) == 0 ? chunk.Min.Y : chunk.Max.Y, (corner & 4) == 0 ? chunk.Min.Z : chunk.Max.Z), view);
            if (at.W <= 0) return false;
            (least, most) = (Math.Min(least, at.Y / at.W), Math.Max(most, at.Y / at.W));
        }
        return most - least < Line;
    }

    bool IsBeyondMap(Chunk chunk) => Math.Max(Math.Max(-chunk.Min.X, chunk.Max.X), Math.Max(-chunk.Min.Z, chunk.Max.Z)) > mapped;

    /// Whether this level will be seen when the eye has moved on a little.
    public static bool IsNear(Chunk chunk, int level, Vector3 eye, in Quality quality)
    {
        const float ahead = 80;
        var (detail, finest) = (quality.Detail, quality.IsFine ? 0 : chunk.LushLevels);
        if (level < finest) return false;
        if (chunk.Together is { } all && Distance(eye, all.Min, all.Max) > all.From * detail + ahead) return false;
        if (chunk.Tile is { } tile && Distance(eye, tile.Min, tile.Max) > tile.Begins(quality.IsFine) * detail + ahead) return false;
        float distance = Distance(eye, chunk.Min, chunk.Max);
        return distance < chunk.Until[level] * detail + ahead && distance > (level == finest ? chunk.Begins(quality.IsFine) : chunk.Until[level - 1]) * detail - ahead;
    }

    /// As many as there are: none. Farther: it is seen as from so many times as far away, but doesn't begin any nearer, where what it stands in for is still there.
    int Level(Chunk chunk, float distance, float farther = 1)
    {
        if (chunk.Tile is { } tile && Distance(eye, tile.Min, tile.Max) >= tile.Begins(isFine) * detail || distance < chunk.Begins(isFine) * detail) return chunk.Levels.Length;
        int level = isFine ? 0 : chunk.LushLevels;
        while (level < chunk.Levels.Length && distance * farther >= chunk.Until[level] * detail) level++;
        return level;
    }
}
