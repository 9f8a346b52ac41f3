namespace Roadmirth.Models;

/// What somebody has painted on the workshop's walls.
static class WorkshopMural
{
    const float lift = .012f;

    /// A round picture: the sun goes down behind mountains, and a road leads there. At: its middle; right: the reader's right.
    public static void Road(WorkshopPainter paint, Vector3 at, Vector3 right, Vector3 towards, float radius)
    {
        int layer = 1;
        paint.Towards = towards;
        Vector2[] disc = Round(default, 1);
        Lay(0xEBDDC2, [Round(default, 1.1f)], null);
        Lay(0xC8492F, [Round(default, 1.05f)], null);
        foreach (var (from, to, colour) in new[] { (.52f, 1f, 0x2F6F78u), (.30f, .52f, 0x6FA08Cu), (.10f, .30f, 0xF0C060u), (-.2f, .10f, 0xF09A3Eu) }) Lay(colour, [Flat.Rect(-1, from, 1, to)], disc);
        Lay(0xFFF0C0, [Round(new(-.12f, .16f), .30f)], disc);
        Lay(0x4A6C8A, [[new(-1, -.2f), new(-.86f, .1f), new(-.62f, .38f), new(-.36f, .02f), new(-.2f, -.2f)], [new(0, -.2f), new(.22f, .16f), new(.5f, .56f), new(.78f, .2f), new(1, -.2f)]], disc);
        Lay(0xF4EAD4, [[new(-.72f, .26f), new(-.62f, .38f), new(-.53f, .25f), new(-.61f, .28f)], [new(.36f, .36f), new(.5f, .56f), new(.63f, .39f), new(.55f, .42f), new(.48f, .36f)]], disc);
        Lay(0x3F7A55, [Flat.Rect(-1, -1, 1, -.14f)], disc);
        Lay(0x7FA04A, [[new(-1, -1), new(-1, -.34f), new(-.4f, -.24f), new(.3f, -.42f), new(1, -.3f), new(1, -1)]], disc);
        Lay(0x4A4644, [[new(-.42f, -1), new(.02f, -.5f), new(-.16f, -.14f), new(-.10f, -.14f), new(.20f, -.5f), new(.34f, -1)]], disc);
        Lay(0xF4E3C1, [[new(-.06f, -1), new(.09f, -.56f), new(.12f, -.56f), new(.02f, -1)]], disc);

        void Lay(uint colour, Vector2[][] areas, Vector2[]? within)
        {
            Vector3 P(Vector2 p) => at + (right * p.X + Vector3.UnitY * p.Y) * radius + towards * (lift * layer);
            foreach (var (a, b, c) in Flat.Fill(areas, [], [], within == null ? null : [within])) paint.Mesh.Face(towards, Palette.Rgb(colour), P(a), P(b), P(c));
            layer++;
        }
    }

    static Vector2[] Round(Vector2 middle, float radius) => [.. Enumerable.Range(0, 32).Select(i => middle + new Vector2(MathF.Cos(i * MathF.Tau / 32), MathF.Sin(i * MathF.Tau / 32)) * radius)];
}
