namespace Roadmirth.World;

/// Words and arrows on the road before tolls and checks, and stripes where islands part the lanes.
static class PostMarks
{
    const double words = 29, arrows = 23, hatched = 13; // metres before the middle, and how long stripes go on
    const double trucks = 8.3, cars = 2.7, island = 6; // metres aside
    const double nose = 9, noseOfCars = 18; // a toll's islands; a check has none for cars
    const double early = 47, lane = 3.4; // where a check's road begins to widen, trucks are led to the right
    const double slow = 46, rough = 15; // a toll's drivers feel bars on red grit before that
    const float letters = 7.4f; // metres, of letters: from a cab one sees them at a slant
    static readonly Vector3 grit = Hex(0x9C5A48);

    public static void Build(Pieces pieces, Layout region)
    {
        foreach (var post in region.Record.Controls.Where(static control => control.Kind is "toll" or "checkpost"))
        {
            var (mesh, under, curve) = (pieces.Mesh(), pieces.Mesh(), region.Roads[post.Road]);
            double middle = curve.Nearest(post.X, post.Z).S;
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                var paint = new Lane(mesh, curve, middle, way);
                paint.Word("TRUCKS", words, trucks, .82f);
                paint.Word("CARS", words, cars, 1.05f);
                foreach (double aside in (ReadOnlySpan<double>)[trucks, cars]) paint.Arrow(arrows, aside);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) paint.Stripes(nose, nose + hatched, side * island); // also behind the islands of those who come
                if (post.Kind == "toll")
                {
                    double Edge(double before) => region.WidthAt(region.RoadRecords[post.Road], middle - way * before) / 2 - .7;
                    paint.Stripes(noseOfCars, slow, 0);
                    for (double bar = 1; bar < rough; bar += 2.6) paint.Bar(slow + bar, .25f, Edge, Strokes.White);
                    var ground = new Lane(under, curve, middle, way);
                    for (double at = slow; at < slow + rough; at++) ground.Bar(at + .5, .5f, Edge, grit);
                }
                else paint.Arrow(early, lane, .35f);
            }
            pieces.Add(Engine.Ground.Repairs, under, 420);
            pieces.Add(Engine.Ground.Marks, mesh, 260);
        }
    }

    /// Who drives this way sees it from below, as on paper.
    readonly record struct Lane(MeshBuilder Mesh, Curve Road, double Middle, int Way)
    {
        Vector3 At(double before, double aside) => Road.At(Middle - Way * before).Beside(Way * aside, Strokes.Lift);

        /// High: if it were as wide as it is long.
        public void Word(string text, double before, double aside, float high)
        {
            foreach (var stroke in Models.Forge.Strokes(text, high, .19f)) Face(Strokes.White, before, aside, stroke, letters / high);
        }

        /// Its head may lean to the right, by so many metres for each one ahead.
        public void Arrow(double before, double aside, float lean = 0)
        {
            Vector2 At(float right, float ahead) => new(right + lean * ahead, ahead);
            Face(Strokes.White, before, aside, [At(-.09f, -2), At(.09f, -2), At(.09f, .6f), At(-.09f, .6f)]);
            Face(Strokes.White, before, aside, [At(-.42f, .6f), At(.42f, .6f), At(0, 2)]);
        }

        /// Broader towards the island that it leads to.
        public void Stripes(double from, double to, double aside)
        {
            const double apart = 1.5;
            for (double at = from; at < to; at += apart)
            {
                float wide = (float)(1.05 * (to - at) / (to - from));
                Face(Strokes.Yellow, at, aside, [new(-wide, -.5f), new(0, .2f), new(0, .75f), new(-wide, .05f)]);
                Face(Strokes.Yellow, at, aside, [new(wide, -.5f), new(0, .2f), new(0, .75f), new(wide, .05f)]);
            }
        }

        /// Across the lanes of one way, to the road's edge. Half: of its thickness.
        public void Bar(double before, float half, Func<double, double> edge, Vector3 colour)
        {
            float near = (float)edge(before - half), far = (float)edge(before + half);
            Face(colour, before, 0, [new(.6f, -half), new(far, -half), new(near, half), new(.6f, half)]);
        }

        void Face(Vector3 colour, double before, double aside, Vector2[] shape, float tall = 1)
        {
            Span<Vector3> corners = stackalloc Vector3[shape.Length];
            for (int i = 0; i < shape.Length; i++) corners[i] = At(before - shape[i].Y * tall, aside + shape[i].X);
            Mesh.Face(Vector3.UnitY, colour, corners);
        }
    }
}
