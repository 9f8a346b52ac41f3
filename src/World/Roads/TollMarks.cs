namespace Roadmirth.World;

/// Words on the road before a toll, and stripes where its islands part the lanes.
static class TollMarks
{
    const double words = 29, arrows = 23, nose = 9, noseOfCars = 18, hatched = 13; // metres before the middle
    const double trucks = 8.3, cars = 2.7, island = 6; // metres aside
    const float high = .8f, stretch = 4;

    public static void Build(Pieces pieces, Layout region)
    {
        foreach (var toll in region.Record.Controls.Where(control => control.Kind == "toll"))
        {
            var (mesh, curve) = (pieces.Mesh(), region.Roads[toll.Road]);
            double middle = curve.Nearest(toll.X, toll.Z).S;
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                var paint = new Lane(mesh, curve, middle, way);
                paint.Word("TRUCKS", words, trucks);
                paint.Word("CARS", words, cars);
                foreach (double aside in (ReadOnlySpan<double>)[trucks, cars]) paint.Arrow(arrows, aside);
                paint.Stripes(nose, nose + hatched, island);
                paint.Stripes(noseOfCars, noseOfCars + hatched, 0);
            }
            pieces.Add(Engine.Ground.Marks, mesh, 260);
        }
    }

    /// Who drives this way sees it from below, as on paper.
    readonly record struct Lane(MeshBuilder Mesh, Curve Road, double Middle, int Way)
    {
        Vector3 At(double before, double aside) => Road.At(Middle - Way * before).Beside(Way * aside, Strokes.Lift);

        public void Word(string text, double before, double aside)
        {
            foreach (var stroke in Models.Forge.Strokes(text, high, .17f)) Face(Strokes.White, before, aside, stroke, stretch);
        }

        public void Arrow(double before, double aside)
        {
            Face(Strokes.White, before, aside, [new(-.09f, -2), new(.09f, -2), new(.09f, .6f), new(-.09f, .6f)]);
            Face(Strokes.White, before, aside, [new(-.42f, .6f), new(.42f, .6f), new(0, 2)]);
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

        void Face(Vector3 colour, double before, double aside, Vector2[] shape, float tall = 1)
        {
            Span<Vector3> corners = stackalloc Vector3[shape.Length];
            for (int i = 0; i < shape.Length; i++) corners[i] = At(before - shape[i].Y * tall, aside + shape[i].X);
            Mesh.Face(Vector3.UnitY, colour, corners);
        }
    }
}
