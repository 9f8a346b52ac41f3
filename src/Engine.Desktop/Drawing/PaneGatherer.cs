namespace Roadmirth.Engine.Desktop;

/// A drop as drop.vert.glsl takes it.
struct WaterDrop { public Vector4 At, Form, X, Y; }

/// Chooses which panes a view shows: mirrors, dials, screens, number plates.
sealed class PaneGatherer(Sheets sheets)
{
    /// A pane ends where it is this many times as far away as it is large.
    const float Reach = 160;

    /// Water on the windows that the driver looks through.
    public static void Gather(Sight sight, List<WetGlass> glasses, Vector3 origin)
    {
        var seen = new Frustum(sight.CabView);
        foreach (var glass in glasses)
        {
            if ((glass.Views & sight.Sees) == 0 || glass.Drops.Length == 0) continue;
            var world = glass.Thing.World;
            world.Translation -= origin;
            if (world.Translation.Length() > 6) continue;
            Vector3 x = Vector3.TransformNormal(Vector3.UnitX, world), y = Vector3.TransformNormal(Vector3.UnitY, world);
            foreach (ref readonly var drop in glass.Drops)
            {
                var at = world.Translation + x * drop.Place.X + y * drop.Place.Y;
                if (!seen.Sees(at, drop.Radius * (1 + drop.Tail))) continue;
                var way = drop.Speed.LengthSquared() > 1e-5f ? Vector2.Normalize(drop.Speed) : Vector2.UnitY;
                sight.Drops.Add(new()
                {
                    At = new(at, drop.Radius * Math.Min(1, .5f + drop.Age * 2)),
                    Form = new(drop.Tail, drop.Seed, Math.Min(1, Math.Min(drop.Age * 14, (drop.Life - drop.Age) * 2.5f)), 0),
                    X = new(x * way.Y - y * way.X, 0), Y = new(x * way.X + y * way.Y, 0),
                });
            }
        }
    }

    public void Gather(Sight sight, List<Pane> panes, Vector3 origin)
    {
        foreach (var pane in panes)
        {
            if ((pane.Views & sight.Sees) == 0 || pane.IsInside && !sight.ShowsInside || pane.Picture is not { } picture) continue;
            var world = pane.Thing.World;
            world.Translation -= origin;
            float size = MathF.Max(pane.Width, pane.Height);
            if (Vector3.Distance(world.Translation, sight.Eye) > size * Reach || !sight.Frustum.Sees(world.Translation, size) && !pane.IsInside) continue;
            var (texture, rect) = sheets.Get(picture, isRead: pane.IsInside || pane.Film > 0);
            var part = pane.Part;
            Vector2 low = new(float.Lerp(rect.X, rect.Z, part.X), float.Lerp(rect.Y, rect.W, part.Y)),
                high = new(float.Lerp(rect.X, rect.Z, part.Z), float.Lerp(rect.Y, rect.W, part.W));
            var layer = pane.Film > 0 ? sight.FilmsOn(texture) : pane.IsInside ? sight.InsidePlatesOn(texture) : sight.PlatesOn(texture);
            var plate = new Part
            {
                X = Corner(-1, 1, low.X), Y = Corner(1, 1, low.Y), Z = Corner(1, -1, high.X), Tint = Corner(-1, -1, high.Y),
                Look = new(pane.Shines, pane.Shines >= 1 ? 1 : 0, pane.Film > 0 ? -pane.Film : pane.IsRound ? 1 : 0, pane.IsInside ? 1 : 0),
            };
            layer.Add(plate);
            if (pane.IsInside && pane.Film == 0 && (pane.Canvas != null || pane.Shines < 1)) sight.ReadingsOn(texture).Add(plate);

            Vector4 Corner(float x, float y, float share) => new(Vector3.Transform(new(x * pane.Width / 2, y * pane.Height / 2, 0), world), share);
        }
    }
}
