namespace Roadmirth.Engine.Desktop;

/// Chooses which models a view shows, and how finely, and writes down their pieces.
sealed class ModelGatherer(Sheets sheets)
{
    /// A change back comes this much nearer, so that nothing flickers between two levels.
    const float Slack = .96f;
    /// There a truck hides its grille and lamps, which take most of its triangles: to a weak computer it is that much farther away.
    const float FromBehind = 2;
    /// By how much faster vehicles change than the land: until then one sees dots, and they come towards the player.
    const float Quick = 2.5f;
    /// From that share of the way to where windows are as dark as a wall on, they darken: one saw them turn clear on whoever came near.
    const float Clear = .5f;
    /// Metres by which open ones stand out.
    const float Doors = .8f;
    /// Farther away a model stands in for whatever changes on it.
    const int LastLive = 1;
    /// Of those that mirrors and shadows show: vehicles have one more, for afar.
    const int Coarsest = 2;
    /// Over this share of the way from where one sees no more of it a model grows to its size: balloons lit up all at once in the night.
    const float Grows = .15f;
    /// Over this share of the way to where one can't read them words pale.
    const float Pales = .25f;
    /// From so many metres on a model keeps to whole pixels, and does so wholly a little farther away. Its windows and its roof are
    /// hardly larger than those, and would be there and gone with each part of a pixel that it moves.
    const float Keeps = 25, KeepsWholly = 40;
    /// Seen from the seat, a bonnet that doesn't show the land ahead would mirror nothing but sky.
    const float Dull = .3f;
    /// Of the shade below what has made way.
    const float Gone = .75f;

    public void Gather(Sight sight, List<ModelView> models, Vector3 origin, Quality quality, List<(Vector3 At, float Reach)> lamps)
    {
        foreach (var view in models)
        {
            if ((view.Views & sight.Sees) == 0 || sight.IsShadow && !view.CastsShadow || (view.IsInside || view.IsOwn) && !sight.ShowsInside || view.IsSign && sight.Frame.Number == 0) continue;
            var world = view.Thing.World;
            world.Translation -= origin;
            var model = view.Model;
            var middle = Vector3.Transform((model.Min + model.Max) / 2, world);
            float radius = Vector3.Distance(model.Min, model.Max) * .6f * new Vector3(world.M11, world.M12, world.M13).Length() + .5f, distance = Vector3.Distance(middle, sight.Eye);
            if (distance - radius > view.Reach || !sight.Frustum.Sees(middle, radius + view.Spread)) continue;
            var more = new Vector3(view.Spread + Doors);
            if (!new Frustum(world * sight.View).Sees(model.Min - more, model.Max + more)) continue;
            var (least, most) = view.Bounds;
            if (sight.Hides((least, most), origin, view.Spread) || sight.Nearer.Hold(least - origin - more, most - origin + more)) continue;
            float hidden = sight.IsShadow ? view.Sunk : sight.Watched != null ? view.HiddenWhole : 0; // a breath of shade stays below it: somebody is still there
            if (!sight.IsShadow) view.IsSeen = true;
            if (view.CastsShadow && !view.IsCarried) ContactShade.Under(sight, world, model.Foot.Min, model.Foot.Max, 1 - Gone * hidden);
            if (hidden >= 1) continue;
            if (view.Words is { } words && !quality.IsFine)
            {
                if (sight.Frame.Number > 0) sight.Write(words, sheets, world, Math.Min((1 - distance / view.Reach) / Grows, 1) * (1 - hidden));
                continue;
            }
            if (sight.IsShadow) world.M42 -= (most.Y - least.Y) * hidden; // its shadow shrinks into it

            if ((view.IsInside || view.IsOwn) && !sight.IsShadow) { TakeInside(sight, view, world); continue; }

            if (sight.Apart.Things is { } apart && WayClearer.IsIn(apart, view.Thing) != sight.Apart.AreAlone) continue;
            bool isOwn = WayClearer.IsWatched(sight, view.Thing);
            float counted = Math.Max(0, distance - radius * .5f) * sight.Farther / (isOwn ? quality.Vehicles : quality.Vehicles * quality.Traffic);
            if (isOwn && sight.IsStill) counted = 0; // a picture of him: small trucks are coarse from nearer on
            else if (isOwn && !quality.IsFine && Vector3.Dot(Vector3.Normalize(sight.Eye - middle), view.Thing.Forward) < -.5f) counted *= FromBehind;
            int level = isOwn ? 0 : Math.Min(quality.Finest, model.Levels.Length - 1);
            while (level < model.Levels.Length && counted >= model.Levels[level].Until) level++;
            if (sight.IsShadow) level = Math.Min(level + 1, model.Levels.Length - 1);
            if (level >= model.Levels.Length) continue;
            if (!quality.IsFine && (view.Views & 1) == 0) level = Math.Min(Coarsest, model.Levels.Length - 1); // of his own truck mirrors show a strip
            if (sight.IsShadow || quality.IsMirror) level = Math.Min(level, Coarsest);
            if (!isOwn && !sight.IsShadow)
            {
                float size = Math.Min(1 - counted / model.Levels[^1].Until, 1 - (distance - radius) / view.Reach) / Grows;
                if (size < 1) world = Matrix4x4.CreateScale(Math.Max(size, .01f)) * world;
                if (distance > Keeps) world.Translation += sight.ToPixel(middle) * Math.Min((distance - Keeps) / (KeepsWholly - Keeps), 1);
            }
            var look = !sight.IsShadow && distance - radius > sight.ShadowsUntil ? Look.Part | Look.Unshaded : Look.Part;
            foreach (var (at, reach) in lamps) if (Vector3.Distance(at, middle) < reach + radius) look |= Look.Lamped;
            if (sight.Frame.Number == 0) { Take(sight, sight.Parts, view, level, world, look, 0); continue; }
            if (view.IsSign) { Take(sight, sight.Signs, view, level, world, look, 0); continue; }
            float dark = isOwn || model.Levels.Length <= LastLive + 1 ? 0 : Math.Clamp((counted / model.Levels[LastLive].Until - Clear) / (1 - Clear), 0, 1);
            ref var shown = ref view.Shown;
            if (level < shown.Level && counted > model.Levels[level].Until * Slack) level++;
            if (isOwn && !quality.IsFine) shown = default; // both levels at once would hold up a weak computer, and from behind they hardly differ
            shown.Turn(level, sight.Frame.Number, sight.Frame.Seconds * Quick);
            if (model.Words is { } written) TakeWords(sight, view, written.Value, world, distance / quality.Detail, 1 - hidden);
            if (hidden > 0) { Take(sight, sight.Parts, view, Math.Min(shown.Level, model.Levels.Length - 1), world, look | Look.Fading | Look.Thin, hidden, dark); continue; }
            Take(sight, sight.Parts, view, Math.Min(shown.Level, model.Levels.Length - 1), world, shown.Missing > 0 ? look | Look.Fading : look, shown.Missing, dark);
            if (shown.Left > 0 && shown.Before < model.Levels.Length) Take(sight, sight.Parts, view, shown.Before, world, shown.Gone > 0 ? look | Look.Fading | Look.Going : look, shown.Gone, dark);
        }
    }

    /// Away: metres as they count for what one can still read.
    void TakeWords(Sight sight, ModelView view, (int Joint, Plate Plate)[] words, in Matrix4x4 world, float away, float seen)
    {
        var poses = view.Poses;
        ref readonly var shown = ref view.Shown;
        seen *= shown.Level == 0 ? shown.Left > 0 ? 1 - shown.Gone : 0 : shown.Before == 0 ? 1 - shown.Missing : 1;
        foreach (ref readonly var one in words.AsSpan())
        {
            float there = Math.Min((1 - away / one.Plate.Until) / Pales, 1) * seen * (view.IsFrame && one.Joint == view.Model.Roof ? 1 - view.Hidden : 1);
            if (there > 0 && poses[one.Joint].M44 != 0) sight.Write(one.Plate, sheets, poses[one.Joint] * world, there);
        }
    }

    /// Much of a cab lies behind the driver: each piece is looked at by itself.
    static void TakeInside(Sight sight, ModelView view, in Matrix4x4 world)
    {
        var poses = view.Poses;
        var look = Look.Part | (sight.IsPolished ? Look.Enamel : 0) | (sight.IsSunless ? Look.Unshaded : 0) | (view.IsInside ? Look.Inside : Look.Own);
        foreach (var piece in view.Model.Levels[0].Pieces)
        {
            if (piece.Joint >= poses.Length || poses[piece.Joint].M44 == 0) continue;
            var place = poses[piece.Joint] * world;
            if (!new Frustum(place * sight.CabView).Sees(piece.Mesh.Min, piece.Mesh.Max)) continue;
            var finish = view.Finishes[(int)piece.Slot];
            if (view.IsOwn && !sight.IsPolished && piece.Slot is Slot.Paint or Slot.Paint2) finish.Gloss *= Dull;
            sight.Inside[piece.Mesh, piece.Slot == Slot.Glass ? look & ~(Look.Inside | Look.Own | Look.Enamel) | Look.Glass : look].Take(1)[0] = Part(place, finish, poses[piece.Joint].M42, 0, piece.Slot == Slot.Glass);
        }
        if (view.Live is { } all) TakeLive(sight, sight.Inside, new(world * sight.CabView), all, view, world, look, 0);
    }

    /// Dark: how little one sees through its windows, from 0 to 1.
    static void Take(Sight sight, Buckets<Part> into, ModelView view, int level, in Matrix4x4 world, Look look, float missing, float dark = 0)
    {
        var poses = view.Poses;
        var finishes = view.Finishes;
        bool isPlain = level > LastLive; // nothing is behind its windows
        if (isPlain) dark = 1;
        float open = view.IsFrame && sight.Watched != null ? view.Hidden : 0;
        foreach (var piece in view.Model.Levels[level].Pieces)
        {
            bool isGlass = piece.Slot == Slot.Glass && !(isPlain && sight.IsShadow), isOpen = open > 0 && piece.Joint == view.Model.Roof;
            if (isGlass && (sight.IsShadow || missing > 0 && !look.HasFlag(Look.Thin))) continue;        // of two levels only one has panes: both would mirror the sky, and flash
            if (piece.Joint >= poses.Length || poses[piece.Joint].M44 == 0 || isOpen && open >= 1) continue;
            ref readonly var finish = ref finishes[(int)piece.Slot];
            var place = poses[piece.Joint] * world;
            var picture = piece.Mesh.Spots.Length > 0 && !sight.IsShadow ? view.Picture : null;
            into[piece.Mesh, isGlass ? Look.Part | Look.Glass : isOpen ? look | Look.Fading | Look.Thin : look, picture].Take(1)[0] = Part(place, finish, poses[piece.Joint].M42, isOpen ? open : missing, isGlass, dark);
        }
        if (level <= LastLive && view.Live is { } all) TakeLive(sight, into, new(world * sight.View), all, view, world, look, missing);
    }

    static void TakeLive(Sight sight, Buckets<Part> into, Frustum frustum, List<LiveMesh> all, ModelView view, in Matrix4x4 world, Look look, float missing)
    {
        foreach (var live in all)
        {
            if (!live.IsShown || sight.IsShadow && !live.CastsShadow || !frustum.Sees(live.Mesh.Min, live.Mesh.Max)) continue;
            if (!sight.IsShadow) live.IsSeen = true;
            into[live.Mesh, look].Take(1)[0] = Part(world, view.Finishes[(int)live.Slot], 0, missing, isGlass: false);
        }
    }

    static Part Part(in Matrix4x4 place, in Finish finish, float high, float missing, bool isGlass, float dark = 0) => new()
    {
        X = new(place.M11, place.M21, place.M31, place.M41),
        Y = new(place.M12, place.M22, place.M32, place.M42),
        Z = new(place.M13, place.M23, place.M33, place.M43),
        Tint = new(finish.Colour, finish.Gloss),
        Look = new(isGlass ? dark : finish.Glow, MathF.Floor(Math.Clamp(finish.Dirt, 0, 1) * 255) + Math.Clamp(finish.Wet, 0, 1) * .99f, high,
            isGlass ? float.Lerp(finish.Alpha, 1, dark) * (1 - missing) : missing),
    };
}
