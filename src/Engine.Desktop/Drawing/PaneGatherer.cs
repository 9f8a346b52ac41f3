namespace Roadmirth.Engine.Desktop;

/// Chooses which panes a view shows: mirrors, dials, screens, number plates.
sealed class PaneGatherer(Sheets sheets)
{
    /// A pane ends where it is this many times as far away as it is large.
    const float Reach = 160;

    public void Gather(Sight sight, List<Pane> panes, Vector3 origin, int halvings)
    {
        foreach (var pane in panes)
        {
            if ((pane.Views & sight.Sees) == 0 || pane.IsInside && !sight.ShowsInside || pane.Picture is not { } picture) continue;
            var world = pane.Thing.World;
            world.Translation -= origin;
            float size = MathF.Max(pane.Width, pane.Height);
            if (Vector3.Distance(world.Translation, sight.Eye) > size * Reach || !sight.Frustum.Sees(world.Translation, size) && !pane.IsInside) continue;
            var (texture, rect) = sheets.Get(picture, halvings);
            var part = pane.Part;
            Vector2 low = new(float.Lerp(rect.X, rect.Z, part.X), float.Lerp(rect.Y, rect.W, part.Y)),
                high = new(float.Lerp(rect.X, rect.Z, part.Z), float.Lerp(rect.Y, rect.W, part.W));
            var layer = pane.IsInside ? sight.InsidePlatesOn(texture) : sight.PlatesOn(texture);
            layer.Add(new()
            {
                X = Corner(-1, 1, low.X), Y = Corner(1, 1, low.Y), Z = Corner(1, -1, high.X), Tint = Corner(-1, -1, high.Y),
                Look = new(pane.Shines, pane.Shines >= 1 ? 1 : 0, pane.IsRound ? 1 : 0, pane.IsInside ? 1 : 0),
            });

            Vector4 Corner(float x, float y, float share) => new(Vector3.Transform(new(x * pane.Width / 2, y * pane.Height / 2, 0), world), share);
        }
    }
}
