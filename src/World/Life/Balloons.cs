namespace Roadmirth.World;

/// Hot-air balloons over open land: where a road runs straight on, drivers look at one.
static class Balloons
{
    const float ahead = 360, aside = 55, high = 43, least = 32, clear = 50, hill = 30; // metres

    public static IEnumerable<Actor> All(Layout region, GroundShape ground)
    {
        int every = region.Record.Id switch { "WorldRegion2" => 4, "WorldRegion3" => 1, "WorldRegion4" => 2, _ => 0 };
        if (every == 0) yield break;
        Model[] models = [Works.Get("balloon"), Casting.Once("teal balloon", static f => Outings.Balloon(f, 2))];
        int number = 0;
        foreach (var scene in region.Record.MainLoop.Scenes)
        {
            if (number++ % every != 0) continue;
            var (at, way) = DriversEye.Along(region, scene.From + (scene.To - scene.From) * scene.Picture);
            var away = new Vector3(way.Z, 0, -way.X) * (number % 2 == 0 ? -aside : aside);
            var middle = at + way * ahead + away;
            if (IsHidden(middle) && !IsHidden(middle - 2 * away)) middle -= 2 * away;
            float up = high + number * 17 % 20, land = ground.Height(middle.X, middle.Z);
            middle.Y = Math.Min(land + up, Math.Max(land + least, at.Y + up)); // over a mesa he would have to look through his roof
            var model = models[number / 2 % 2];
            yield return new("Balloon", middle, Quaternion.Identity, () =>
            {
                var view = new ModelView(model) { Reach = 1500, CastsShadow = false };
                return [view, new Drifting(view, middle)];
            });

            // by a tower, or by the rocks on a mesa
            bool IsHidden(Vector3 there) => ground.Height(there.X, there.Z) > at.Y + hill || Array.Exists(region.Record.Landmarks, mark => double.Hypot(mark.X - there.X, mark.Z - there.Z) < clear);
        }
    }
}

/// Hangs in the wind. By night its burner makes it a lantern, brightest below, and every few seconds its flame leaps up.
sealed class Drifting(ModelView view, Vector3 middle) : Component
{
    const float size = 2.8f, reach = 12, lift = 2, pause = 7, burns = 2.4f; // larger than the one that lands beside a road
    static readonly Vector3 flameLight = new(1, .80f, .46f), ember = new(.60f, .30f, .14f);
    float now = middle.X;

    protected override void OnStart() => Thing.Scale = new(size);

    protected override void OnUpdate()
    {
        now += Clock.Delta;
        Thing.Position = middle + new Vector3(reach * MathF.Sin(now * .021f), lift * MathF.Sin(now * .05f), reach * MathF.Cos(now * .017f));
        float since = now % pause, flame = 1 + .33f * (float)(Smooth(0, .4, since) * Smooth(0, .3, burns - since));
        Light(Engine.Slot.Paint, 0, flame);
        Light(Engine.Slot.Paint2, .5f, flame);
        Light(Engine.Slot.Paint3, 1, flame);
    }

    /// High: from 0 at the flame to 1 at the top.
    void Light(Engine.Slot slot, float high, float flame)
    {
        float night = Game.Stage.Air.Lamps, murk = 1 + .9f * Game.Stage.Air.Murk; // it shines through rain
        (view[slot].Colour, view[slot].Glow) = (Vector3.Lerp(Vector3.One, Vector3.Lerp(flameLight, ember, high), night), night * murk * flame * float.Lerp(.52f, .05f * murk, MathF.Sqrt(high)));
    }
}
