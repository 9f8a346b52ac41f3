/*
 * Lays the floor as thin layers of flat colour: concrete slabs at height 0, the painted sun and
 * road line at .006, the wind rose at .012. The steps keep surfaces that cover each other from
 * flickering. All of them go through one WorkshopPainter into one mesh, with the light given to
 * Build. The sun is sized by Workshop.Stand, its outer radius without the two thin rings.
 */
namespace Roadmirth.Models;

/// The workshop's polished floor. The truck stands on a painted sun with a chequered rim, from which a road leads out of the door.
static class WorkshopFloor
{
    const float slab = 3.5f, high = .006f, rim = .62f;
    const int rays = 36;

    static readonly Vector3 concrete = Palette.Rgb(0xB09C84), light = Palette.Rgb(0xC9A877), deep = Palette.Rgb(0xB98E5E), white = Palette.Rgb(0xE2D3B6),
        black = Palette.Rgb(0x4C4440), orange = Palette.Rgb(0xD9772F), yellow = Palette.Rgb(0xF0B32F), teal = Palette.Rgb(0x4A7F7C), rust = Palette.Rgb(0xB8623A);

    public static Mesh Build(WorkshopLight lamps)
    {
        var floor = new WorkshopPainter(lamps);
        var chance = new Chance(5);
        // Eight by eight slabs, each with one draw from chance for its shade. Changing the order
        // of the loops would deal the shades to other slabs.
        for (float x = -Workshop.Width / 2; x < Workshop.Width / 2 - .1f; x += slab)
            for (float z = -Workshop.Depth / 2; z < Workshop.Depth / 2 - .1f; z += slab)
                floor.Wall(new(x, 0, z), new(slab, 0, 0), new(0, 0, slab), Vector3.UnitY, concrete * chance.Between(.93f, 1.04f), .875f);
        Sun(floor);
        WindRose(floor);
        // Dashes at z = 6.8, 8.9 and 11. They lie at the same height as the sun, so the first must
        // start beyond its last ring, which ends at 6.24.
        for (float z = Workshop.Stand + .9f; z < Workshop.Depth / 2 - 1.6f; z += 2.1f) floor.Wall(new(-.09f, high, z), new(.18f, 0, 0), new(0, 0, 1.2f), Vector3.UnitY, white);
        return floor.Mesh.ToMesh();
    }

    static void Sun(WorkshopPainter paint)
    {
        const float inner = Workshop.Stand - rim;
        // Must be set before faces go straight to the mesh. WindRose does not set it and relies on
        // it still pointing up.
        paint.Towards = Vector3.UnitY;
        for (int i = 0; i < rays; i++)
        {
            var ray = i % 2 == 0 ? light : deep;
            // Each ray is cut in two at half its length, which gives the light, found at corners,
            // one more place to change.
            Part(i, 1, 0, inner / 2, ray);
            Part(i, 1, inner / 2, inner, ray);
        }
        for (int i = 0; i < rays * 2; i++)
        {
            // Two rings of 72 fields with their colours swapped make the chequers. An even number
            // is needed, or two equal fields would meet where the circle closes.
            Part(i, 2, inner, inner + rim / 2, i % 2 == 0 ? black : white);
            Part(i, 2, inner + rim / 2, Workshop.Stand, i % 2 == 0 ? white : black);
            Part(i, 2, Workshop.Stand, Workshop.Stand + .16f, orange);
            Part(i, 2, Workshop.Stand + .26f, Workshop.Stand + .34f, yellow);
        }

        void Part(int number, int finer, float from, float to, Vector3 colour)
        {
            Vector3 P(int step, float r)
            {
                // Sine goes to x and cosine to z, so angle 0 points along +z, to the door. With
                // finer 1 a step is 10°, with 2 it is 5°.
                var (sin, cos) = MathF.SinCos((number + step) * MathF.Tau / (rays * finer));
                return new(sin * r, high, cos * r);
            }
            // At the centre both inner corners would fall together, so a triangle takes the place
            // of the quad.
            if (from > 0) paint.Mesh.Face(Vector3.UnitY, colour, P(0, from), P(1, from), P(1, to), P(0, to));
            else paint.Mesh.Face(Vector3.UnitY, colour, Vector3.UnitY * high, P(1, to), P(0, to));
        }
    }

    /// Its points reach out from below the truck to whoever looks, on either side of the words at the foot of the menu.
    static void WindRose(WorkshopPainter paint)
    {
        // Turned is 10°, the width of one ray of the sun. In P a turn of 1 is the way from one
        // point to the next, 45°.
        const float waist = 1.3f, ring = 3.1f, step = .2f, turned = MathF.Tau / rays;
        const int points = 8;
        Vector3 P(float turn, float r)
        {
            var (sin, cos) = MathF.SinCos(turned + turn * MathF.Tau / points);
            return new(sin * r, high * 2, cos * r);
        }
        for (float turn = 0; turn < points; turn += step)
            paint.Mesh.Face(Vector3.UnitY, teal, P(turn, ring), P(turn + step, ring), P(turn + step, ring + .07f), P(turn, ring + .07f));
        for (int i = 0; i < points; i++)
        {
            var (reach, dark) = i % 2 == 0 ? (4.75f, teal) : (3.7f, rust);
            foreach (var (side, colour) in (ReadOnlySpan<(float, Vector3)>)[(-.5f, white), (.5f, dark)])
            {
                // Each point is made of two halves, white and dark, along its axis. The half
                // reaches from the centre to a valley midway to the neighbour, and is split at
                // middle and edge into a quad and a triangle.
                Vector3 valley = P(i + side, waist), tip = P(i, reach), middle = P(i, (waist + reach) / 2), edge = (valley + tip) / 2;
                paint.Mesh.Face(Vector3.UnitY, colour, P(i, 0), middle, edge, valley);
                paint.Mesh.Face(Vector3.UnitY, colour, middle, tip, edge);
            }
        }
    }
}
