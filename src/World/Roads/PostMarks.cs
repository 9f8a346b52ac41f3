namespace Roadmirth.World;

/// Pictures and arrows on the road before tolls and checks, setts where trucks drive, and flowers where islands part the lanes.
static class PostMarks
{
    const double signs = 32, arrows = 18, hatched = 13; // metres before the middle, and how long stripes go on
    const double trucks = 8.3, cars = 2.7, island = 6; // metres aside
    const double nose = 9, noseOfCars = 18; // a toll's islands; a check has none for cars
    const double halfWedge = 1.05, halfOfCars = .85, longOfCars = 34; // of flower beds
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
            MeshBuilder setts = pieces.Mesh(), fromAfar = pieces.Mesh();
            double middle = curve.Nearest(post.X, post.Z).S;
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                Lane paint = new(mesh, curve, middle, way);
                paint.Picture(truck, trucks);
                paint.Picture(car, cars);
                foreach (double aside in (ReadOnlySpan<double>)[trucks, cars]) paint.Arrow(arrows, aside);
                foreach (var (past, aside) in (ReadOnlySpan<(double, double)>)[(36, 7), (48, 5.8)]) paint.Arrow(-past, aside, -.25f); // behind it two lanes become one
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Wedge(nose, side * island, halfWedge, hatched); // also behind the islands of those who come
                double Edge(double before) => region.WidthAt(region.RoadRecords[post.Road], middle - way * before) / 2 - .7;
                TruckLane(setts, fromAfar, paint, Edge);
                if (post.Kind == "toll")
                {
                    Wedge(noseOfCars, 0, halfOfCars, longOfCars);
                    for (double bar = 0; bar < rough; bar += 5) paint.Bar(slow + bar, .2f, Edge);
                }
                else paint.Arrow(early, lane, .35f);

                void Wedge(double from, double aside, double half, double length) => FlowerWedge.Build(pieces, region, mesh, (before, o) => paint.At(before, aside + o), from, from + length, half);
            }
            pieces.Add(Engine.Ground.Repairs, [setts, fromAfar], [Markings.SettsSeen, 420]);
            pieces.Add(Engine.Ground.Marks, mesh, 260);
        }
    }

    /// Whether flowers part those who come from those who go, in place of yellow lines.
    public static bool IsPlanted(Layout region, Road road, double s) => region.Record.Controls.Any(post => post.Kind == "toll" && post.Road == road.Id
        && Math.Abs(region.Roads[road.Id].Nearest(post.X, post.Z).S - s) is > noseOfCars and < noseOfCars + longOfCars);

    /// Setts lead trucks to their booth and on, wherever the road is broad enough for a lane of their own.
    static void TruckLane(MeshBuilder setts, MeshBuilder fromAfar, Lane lane, Func<double, double> edge)
    {
        const double first = -80, last = 80, step = 1.7, inner = 5.25, least = .6;
        for (double before = first; before < last; before += step)
        {
            double near = edge(before) - inner, far = edge(before + step) - inner;
            if (Math.Min(near, far) < least) continue;
            var colour = Markings.Course((int)Math.Round((before - first) / step));
            Roadside.Flags(fromAfar, colour, At(before, 0, near), At(before, near, near), At(before + step, far, far), At(before + step, 0, far));
            for (double from = 0, to; from < Math.Max(near, far) - .1; from = to)
            {
                to = from + step;
                Roadside.Flag(setts, colour, At(before, from, near), At(before, to, near), At(before + step, to, far), At(before + step, from, far));
            }
        }

        Vector3 At(double before, double aside, double most) => lane.At(before, inner + Math.Min(aside, most));
    }

    /// Who drives this way sees it from below, as on paper.
    readonly record struct Lane(MeshBuilder Mesh, Curve Road, double Middle, int Way)
    {
        public Vector3 At(double before, double aside) => Road.At(Middle - Way * before).Beside(Way * aside, Strokes.Lift);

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
