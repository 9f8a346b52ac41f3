namespace Roadmirth.World;

/// Pictures and arrows on the road before tolls and checks, and stripes where islands part the lanes.
static class PostMarks
{
    const double signs = 32, arrows = 18, hatched = 13; // metres before the middle, and how long stripes go on
    const double trucks = 8.3, cars = 2.7, island = 6; // metres aside
    const double nose = 9, noseOfCars = 18; // a toll's islands; a check has none for cars
    const double early = 47, lane = 3.4; // where a check's road begins to widen, trucks are led to the right
    const double slow = 46, rough = 15; // a toll's drivers feel bars before that
    const float slant = 5; // by so much pictures are stretched: from a cab one sees them from the side

    /// As one sees them from the side, in metres.
    static readonly Vector2[][]
        truck = [[new(-.45f, .45f), new(1.35f, .45f), new(1.35f, 1.25f), new(-.45f, 1.25f)], [new(-1.35f, .45f), new(-.58f, .45f), new(-.58f, 1.1f), new(-1.1f, 1.1f), new(-1.35f, .75f)], Wheel(-.95f), Wheel(.45f), Wheel(.95f)],
        car = [[new(-1.2f, .45f), new(1.2f, .45f), new(1.2f, .8f), new(-1.2f, .8f)], [new(-.8f, .8f), new(.8f, .8f), new(.45f, 1.15f), new(-.45f, 1.15f)], Wheel(-.7f), Wheel(.7f)];

    static Vector2[] Wheel(float x) => [new(x - .19f, .4f), new(x - .12f, .22f), new(x + .12f, .22f), new(x + .19f, .4f)];

    public static void Build(Pieces pieces, Layout region)
    {
        foreach (var post in region.Record.Controls.Where(static control => control.Kind is "toll" or "checkpost"))
        {
            var (mesh, curve) = (pieces.Mesh(), region.Roads[post.Road]);
            double middle = curve.Nearest(post.X, post.Z).S;
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                Lane paint = new(mesh, curve, middle, way);
                paint.Picture(truck, trucks);
                paint.Picture(car, cars);
                foreach (double aside in (ReadOnlySpan<double>)[trucks, cars]) paint.Arrow(arrows, aside);
                foreach (var (past, aside) in (ReadOnlySpan<(double, double)>)[(36, 7), (48, 5.8)]) paint.Arrow(-past, aside, -.25f); // behind it two lanes become one
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) paint.Stripes(nose, nose + hatched, side * island); // also behind the islands of those who come
                if (post.Kind == "toll")
                {
                    double Edge(double before) => region.WidthAt(region.RoadRecords[post.Road], middle - way * before) / 2 - .7;
                    paint.Stripes(noseOfCars, noseOfCars + hatched, 0);
                    for (double bar = 0; bar < rough; bar += 5) paint.Bar(slow + bar, .2f, Edge);
                }
                else paint.Arrow(early, lane, .35f);
            }
            pieces.Add(Engine.Ground.Marks, mesh, 260);
        }
    }

    /// Who drives this way sees it from below, as on paper.
    readonly record struct Lane(MeshBuilder Mesh, Curve Road, double Middle, int Way)
    {
        Vector3 At(double before, double aside) => Road.At(Middle - Way * before).Beside(Way * aside, Strokes.Lift);

        public void Picture(Vector2[][] shapes, double aside)
        {
            foreach (var shape in shapes) Face(Strokes.White, signs, aside, shape, slant);
        }

        /// Its head may lean to the right, by so many metres for each one ahead.
        public void Arrow(double before, double aside, float lean = 0)
        {
            Vector2 At(float right, float ahead) => new(right + lean * ahead, ahead);
            Face(Strokes.White, before, aside, [At(-.14f, -2.2f), At(.14f, -2.2f), At(.14f, .4f), At(-.14f, .4f)]);
            Face(Strokes.White, before, aside, [At(-.6f, .4f), At(.6f, .4f), At(0, 2.4f)]);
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
        public void Bar(double before, float half, Func<double, double> edge)
        {
            float near = (float)edge(before - half), far = (float)edge(before + half);
            Face(Strokes.White, before, 0, [new(.6f, -half), new(far, -half), new(near, half), new(.6f, half)]);
        }

        void Face(Vector3 colour, double before, double aside, Vector2[] shape, float tall = 1)
        {
            Span<Vector3> corners = stackalloc Vector3[shape.Length];
            for (int i = 0; i < shape.Length; i++) corners[i] = At(before - shape[i].Y * tall, aside + shape[i].X);
            Mesh.Face(Vector3.UnitY, colour, corners);
        }
    }
}
