/*
 * Turns the pointer into choices, new points and moved things for `DesignMode`. `Take` notes what
 * lies under a press, `OnUpdate` moves it once the pointer has travelled far enough to count as a
 * drag, and `LetGo` treats anything shorter as a click. Only what is already chosen, or a point
 * belonging to it, can be held, so a first click chooses and a second press drags. `Ground` and
 * `Find` answer what a pixel points at, on the land and among things.
 */
using Roadmirth.World;

namespace Roadmirth.Game.Tools;

/// His hand in the world: a click chooses, or sets a point; what is held follows the ground. Everything else turns the view.
sealed class DesignHand(DesignMode mode) : Component
{
    /// Pixels, of a window 720 high.
    const float still = 5, near = 16, farthest = 3000;
    /// <summary>
    /// Reused for every ray, so its contents last only until the next call of `Ground`.
    /// </summary>
    readonly List<Hit> hits = [];
    Thing? Held { get => field.IfAlive; set; }
    Vector2 from;
    /// <summary>
    /// Height of the held thing above the ground point at the moment it was taken.
    /// </summary>
    Vector3 grip;
    bool isDragged;

    FreeEye? Eye => Game.Find<FreeEye>();
    /// <summary>
    /// Keeps pixel limits alike on all windows: at a height of 1440 the 5 pixels of `still` become
    /// 10.
    /// </summary>
    float Scale => Game.Stage.Window.Height / 720f;

    protected override void OnUpdate()
    {
        foreach (var finger in Game.Input.Fingers)
        {
            // Only the first finger counts, and a press that began on the screen's controls is
            // left to them until it ends.
            if (finger.Id != 0 || finger.BeganOnScreen) continue;
            if (finger.Phase == Phase.Began) Take(finger.At);
            // Once set it stays set, so returning to the starting point doesn't turn a drag back
            // into a click.
            isDragged |= Vector2.Distance(finger.At, from) > still * Scale;
            if (finger.Phase == Phase.Ended) LetGo(finger.At);
            else if (isDragged && Held is { } thing && Ground(finger.At, thing) is { } ground) thing.WorldPosition = ground + grip;
        }
    }

    void Take(Vector2 at)
    {
        (from, isDragged) = (at, false);
        // what is chosen can be held, and so can its points
        Held = Find(at) is { } found && (found == mode.Chosen || Templates.IsPoint(found) && mode.Chosen is { } chosen && (found.Parent == chosen || found.Parent == chosen.Parent)) ? found : null;
        if (Held is not { } thing) return;
        // Only the height is kept: a thing at 12 over ground at 10 stays 2 above it, while
        // sideways its centre jumps to the pointer when the drag begins.
        grip = Ground(at, thing) is { } ground ? new(0, thing.WorldPosition.Y - ground.Y, 0) : default;
        // The view would otherwise turn along with the drag; `LetGo` switches it on again.
        if (Eye is { } eye) eye.Enabled = false;
    }

    void LetGo(Vector2 at)
    {
        if (Eye is { } eye) eye.Enabled = true;
        // While points are being set, a click on empty space adds one and a click on something
        // held does nothing. Otherwise a click chooses, and one that meets nothing clears the
        // choice.
        if (!isDragged)
            if (mode.SetsPoints != null && Held == null) { if (Ground(at, mode.Chosen!) is { } ground) mode.AddPoint(ground); }
            else if (mode.SetsPoints == null) mode.Choose(Held ?? Find(at));
        Held = null;
    }

    /// Where he points: on the surfaces that its owner allows, else as high as that lies.
    public Vector3? Ground(Vector2 pixel, Thing? of = null)
    {
        if (Game.Stage.Eye is not { } eye) return null;
        var (at, way) = eye.Through(pixel);
        var rule = of?.Up<IPlacesPoints>();
        float lift = rule?.PointPlacementYOffset ?? 0;
        Game.Physics.Ray(at, way, farthest, hits, Layers.Ground);
        // Takes the first hit whose tag the owner allows; no owner or an empty mask allows every
        // tag.
        foreach (var hit in hits)
            if (rule == null || rule.PointPlacementMask.Length == 0 || rule.PointPlacementMask.Contains(hit.Tag.Name)) return hit.Point + Vector3.UnitY * lift;
        // Where the ray crosses the level plane: from height 50, falling .5 per step to level 0,
        // that is 100 steps. Pointing upwards gives a negative number and pointing level no finite
        // one, and both end as null.
        float level = of?.WorldPosition.Y ?? 0, steps = (level - at.Y) / way.Y;
        return steps > 0 && steps < farthest && rule is not { FallsBackToPlane: false } ? at + way * steps : null;
    }

    public Thing? Find(Vector2 pixel)
    {
        if (Game.Stage.Eye is not { } eye) return null;
        var (at, way) = eye.Through(pixel);
        (Thing? Thing, float Away) best = (null, farthest);
        // Points come first because they are small and often lie within a mesh. A hit among points
        // or meshes ends the search, even if `Placed` then finds no owner and gives null.
        if (mode.Bench is { } bench)
        {
            foreach (var single in bench.Thing.All<Component>(hiddenToo: false))
                if (Templates.Subject(single.Thing) == single && (Templates.IsPoint(single.Thing) || single is SingleThing) && eye.ToWindow(single.Thing.WorldPosition) is { Z: > 0 } seen
                    && Vector2.Distance(new(seen.X, seen.Y), pixel) < near * Scale && seen.Z < best.Away) best = (single.Thing, seen.Z);
            if (best.Thing != null) return Placed(best.Thing);
            foreach (var mesh in bench.Thing.All<GeneratedMesh>(hiddenToo: false))
                if (mesh.Meets(at, way) is { } away && away < best.Away) best = (mesh.Thing, away);
            if (best.Thing != null) return Placed(best.Thing);
        }
        // Reached without a bench, or if nothing on it was met. It tests bounding boxes only, so a
        // click just beside a slanted shape can still choose it.
        foreach (var model in Game.Stage.Models)
            if (Meets(model.Bounds, at, way) is { } away && away < best.Away) best = (model.Thing, away);
        return best.Thing;
    }

    /// What a designer placed, of which this is a part.
    static Thing? Placed(Thing part)
    {
        for (var at = part; at != null; at = at.Parent) if (Templates.Of(at) != null && at.Parent is { } parent && (Templates.Of(parent) != null || parent.Get<Workbench>() != null)) return at;
        return null;
    }

    static float? Meets((Vector3 Min, Vector3 Max) box, Vector3 from, Vector3 way)
    {
        // Distances at which the ray enters and leaves the box on each axis. It is inside only
        // between the last entry and the first exit: entries 4, 2, 3 and exits 9, 7, 8 meet at 4.
        Vector3 a = (box.Min - from) / way, b = (box.Max - from) / way, first = Vector3.Min(a, b), last = Vector3.Max(a, b);
        float into = Math.Max(first.X, Math.Max(first.Y, first.Z)), outOf = Math.Min(last.X, Math.Min(last.Y, last.Z));
        // A box around the eye itself has its entry behind and is passed over, or a large one
        // would catch every click.
        return into < outOf && into > 0 ? into : null;
    }
}
