namespace Roadmirth.Engine.Desktop;

/// What each view sees, before anything is drawn.
public sealed partial class Painter
{
    void Gather(Stage stage, Vector3 origin, Quality quality, int height)
    {
        brush.Places.Clear();
        foreach (var scenery in stage.Sceneries)
        {
            var place = scenery.Thing.World;
            place.Translation -= origin;
            brush.Places.Add(place);
        }
        way.Clear(main.Sight, stage.Models, origin, stage.Time.Seconds);
        foreach (var view in stage.Models) view.IsSeen = false;
        bodies.Begin(stage.Bodies);
        sheets.Halvings = stage.Settings.MipLimit;
        store.Clear();
        float clear = 1 - Unseen * Gloom(stage.Air, quality);
        var seen = quality with { Detail = quality.Detail * clear, Props = quality.Props * clear, Traffic = quality.Traffic * clear };
        // a telescope sees finer levels of detail; models count theirs for 60 degrees
        float narrow = Math.Max(1, .36f / main.Lens.Y);
        Gather(stage, main.Sight, origin, (seen with { Detail = seen.Detail * narrow, Props = seen.Props * narrow, Vehicles = quality.Vehicles * .577f / main.Lens.Y }).For(height));
        if (quality.IsFine) main.Sight.SortChunks();
        foreach (var sight in shadows.Sights) Gather(stage, sight, origin, quality.For(height));
        if (room.Sight is { } inside)
        {
            models.Gather(inside, stage.Models, origin, quality, beams.Chosen);
            bodies.Gather(inside, stage.Bodies, origin, quality, beams.Chosen);
            inside.Put(store);
        }
        if (!quality.IsFine) beams.Chosen.Clear();      // then mirrors do without passing lights
        foreach (var (take, _) in others) Gather(stage, take.Sight, origin, floor.Is(take) ? seen.ForMirrors with { Vehicles = quality.Vehicles * .4f } : seen.ForMirrors);
    }

    void Gather(Stage stage, Sight sight, Vector3 origin, Quality quality)
    {
        var lamps = beams.Chosen;
        if (!sight.IsShadow && stage.Hall == null)
            for (int i = 0; i < stage.Sceneries.Count; i++)
                if (Matrix4x4.Invert(brush.Places[i], out var back)) sight.Walls.Add(stage.Sceneries[i].Bulks, Vector3.Transform(sight.Eye, back), brush.Places[i] * sight.View);
        for (int i = 0; i < stage.Sceneries.Count && !sight.Apart.AreAlone; i++) sceneries.Gather(sight, stage.Sceneries[i], i, brush.Places[i], quality, lamps);
        if (sight.IsFar) { sight.Put(store); return; }
        models.Gather(sight, stage.Models, origin, stage.Hall == null ? quality : quality with { Finest = 0, Traffic = 1 }, lamps);
        if (!sight.Apart.AreAlone) bodies.Gather(sight, stage.Bodies, origin, quality, lamps);
        if (!sight.IsShadow)
        {
            if (sight.ShowsInside) PaneGatherer.Gather(sight, stage.WetGlasses, origin);
            panes.Gather(sight, stage.Panes, origin);
            specks.Gather(sight, stage, brush.Places, origin, quality);
        }
        sight.Put(store);
    }
}
