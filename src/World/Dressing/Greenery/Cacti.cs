/*
 * Builds two desert plants out of plain faces: a column cactus with arms, and a rosette of stiff
 * leaves. Columns hands the same list of columns to Saguaro for both levels of detail, so the
 * shape stays put when the level changes. The number of sides also picks the way of drawing: eight
 * gives ribs, four a plain tube. Agave draws straight into the builder it is given.
 */
namespace Roadmirth.World;

/// What grows in a desert.
static class Cacti
{
    /// Each stands so far beside the first, from there to there, so thick; arms reach it from below.
    public static Prop Columns(string name, params (float X, float From, float To, float Wide)[] columns) =>
        Plants.Large(name, true, (70, b => Saguaro(b, 8, columns)), (320, b => Saguaro(b, 4, columns)));

    static void Saguaro(MeshBuilder b, int sides, (float X, float From, float To, float Wide)[] columns)
    {
        Vector3 green = Hex(0x7A9458), dark = Hex(0x5F7A48);
        void Column(Vector3 from, Vector3 to, float r)
        {
            if (sides > 4) Ribs(from, to, r);
            else b.Tube(from, to, r, r * .92f, sides, green, false);
            b.Blob(to, new(r * .92f), green * 1.08f, dark, 0, 1);
        }
        void Ribs(Vector3 from, Vector3 to, float r)
        {
            const int ribs = 9;
            Vector3 Out(float at, float away) => new Vector3(MathF.Cos(at * MathF.Tau / ribs), 0, MathF.Sin(at * MathF.Tau / ribs)) * away;
            for (int i = 0; i < ribs; i++)
                foreach (float side in (ReadOnlySpan<float>)[-.5f, .5f])
                {
                    // Grooves lie half a step from their rib, so rib i at +.5 and rib i + 1 at -.5
                    // share one, and the nine ribs close into a star.
                    Vector3 rib = Out(i, r * 1.08f), groove = Out(i + side, r * .78f);
                    b.Wall(rib + groove, side < 0 ? dark : green, side < 0 ? dark * 1.06f : green * 1.10f, from + groove, from + rib, to + rib * .9f, to + groove * .9f);
                }
        }
        foreach (var (x, from, to, wide) in columns)
        {
            // A column at X = 0 is the trunk: it starts below ground and its From is not used. Any
            // other first gets a stub from the trunk's axis out to its foot.
            if (x != 0) b.Tube(new(0, from - .1f, 0), new(x, from + .1f, 0), wide * .9f, wide * .9f, sides, dark, false);
            Column(new(x, x == 0 ? -.3f : from, 0), new(x * 1.05f, to, 0), wide);
        }
    }

    public static void Agave(MeshBuilder b)
    {
        for (int i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Later leaves are longer and steeper: the first ends .55 out and .25 up, the last .85
            // out and .95 up.
            float r = .55f + .03f * i, y = .25f + .07f * i;
            b.Face(new Vector3(-cos, 1.2f, -sin), Hex(i % 2 == 0 ? 0x86A08Au : 0x74917Cu), new(cos * .1f - sin * .11f, .05f, sin * .1f + cos * .11f), new(cos * .1f + sin * .11f, .05f, sin * .1f - cos * .11f), new(cos * r, y, sin * r));
            b.Face(new Vector3(cos, -1.2f, sin), Hex(0x5A7562), new(cos * .1f - sin * .11f, .05f, sin * .1f + cos * .11f), new(cos * .1f + sin * .11f, .05f, sin * .1f - cos * .11f), new(cos * r, y, sin * r));
        }
    }
}
