namespace Roadmirth.Models;

/// The workshop's polished floor. The truck stands on a painted sun with a chequered rim, from which a road leads out of the door.
static class WorkshopFloor
{
    const float slab = 3.5f, high = .006f, rim = .62f;
    const int rays = 36;

    static readonly Vector3 concrete = Palette.Rgb(0xB09C84), light = Palette.Rgb(0xC9A877), deep = Palette.Rgb(0xB98E5E), white = Palette.Rgb(0xE2D3B6),
        black = Palette.Rgb(0x4C4440), orange = Palette.Rgb(0xD9772F), yellow = Palette.Rgb(0xF0B32F);

    public static Mesh Build(WorkshopLight lamps)
    {
        var floor = new WorkshopPainter(lamps);
        var chance = new Chance(5);
        for (float x = -Workshop.Width / 2; x < Workshop.Width / 2 - .1f; x += slab)
            for (float z = -Workshop.Depth / 2; z < Workshop.Depth / 2 - .1f; z += slab)
                floor.Wall(new(x, 0, z), new(slab, 0, 0), new(0, 0, slab), Vector3.UnitY, concrete * chance.Between(.93f, 1.04f), .875f);
        Sun(floor);
        for (float z = Workshop.Stand + .9f; z < Workshop.Depth / 2 - 1.6f; z += 2.1f) floor.Wall(new(-.09f, high, z), new(.18f, 0, 0), new(0, 0, 1.2f), Vector3.UnitY, white);
        return floor.Mesh.ToMesh();
    }

    static void Sun(WorkshopPainter paint)
    {
        const float inner = Workshop.Stand - rim;
        paint.Towards = Vector3.UnitY;
        for (int i = 0; i < rays; i++)
        {
            var ray = i % 2 == 0 ? light : deep;
            Part(i, 1, 0, inner / 2, ray);
            Part(i, 1, inner / 2, inner, ray);
        }
        for (int i = 0; i < rays * 2; i++)
        {
            Part(i, 2, inner, inner + rim / 2, i % 2 == 0 ? black : white);
            Part(i, 2, inner + rim / 2, Workshop.Stand, i % 2 == 0 ? white : black);
            Part(i, 2, Workshop.Stand, Workshop.Stand + .16f, orange);
            Part(i, 2, Workshop.Stand + .26f, Workshop.Stand + .34f, yellow);
        }

        void Part(int number, int finer, float from, float to, Vector3 colour)
        {
            Vector3 P(int step, float r)
            {
                var (sin, cos) = MathF.SinCos((number + step) * MathF.Tau / (rays * finer));
                return new(sin * r, high, cos * r);
            }
            if (from > 0) paint.Mesh.Face(Vector3.UnitY, colour, P(0, from), P(1, from), P(1, to), P(0, to));
            else paint.Mesh.Face(Vector3.UnitY, colour, Vector3.UnitY * high, P(1, to), P(0, to));
        }
    }
}
