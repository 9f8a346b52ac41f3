using SkiaSharp;

namespace Roadmirth.World;

/// A barn's gate with white boards around it and across. Weak computers show a picture of them: from afar each is thinner than a pixel.
static class BarnGate
{
    /// Metres; and of half its width and height: how wide a board is, and where the panes between them begin.
    const float half = 2.4f, high = 4.2f, board = .17f, rim = .1f;
    /// Farther away strong computers show no boards, and weak ones no picture, but its mean colour.
    const float boarded = 150, painted = 450, mean = .47f;
    static readonly Vector3 white = Hex(0xEFE6D4), red = Hex(0x8A3A2C);
    static readonly Lazy<Picture> picture = new(Paint);

    /// On both long walls of a barn, so far from its middle.
    public static void Hang(Pieces pieces, MeshBuilder mesh, float wall)
    {
        var boards = pieces.Mesh();
        boards.Pose = mesh.Pose;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var looks = new Vector3(0, 0, side);
            mesh.Face(looks, Vector3.Lerp(red, white, mean), Leaf(.05f));
            boards.Face(looks, white, Leaf(.1f));
            for (int k = 0; k < 4; k++) boards.Face(looks, red, Array.ConvertAll(Pane(k), p => At(p, .15f)));
            Vector3[] corners = Array.ConvertAll(Leaf(.1f), corner => Vector3.Transform(corner, mesh.Pose));
            pieces.Plates.Add(new(corners[0], corners[1], corners[2], corners[3], picture.Value, Until: painted, Lamp: pieces.Lamps.At(corners[0])));

            Vector3[] Leaf(float before) => [At(new(side, 1), before), At(new(-side, 1), before), At(new(-side, -1), before), At(new(side, -1), before)];
            Vector3 At(Vector2 p, float before) => new(p.X * half, (1 + p.Y) * high / 2, side * (wall + before));
        }
        if (pieces.Add(Engine.Ground.Solid, [boards], [boarded]) is { } chunk) (chunk.Slowly, chunk.LushLevels) = (5, 1);
    }

    /// One of the four triangles between the boards.
    static Vector2[] Pane(int number)
    {
        var (sin, cos) = MathF.SinCos(number * MathF.PI / 2);
        return Array.ConvertAll((Vector2[])[new(0, -board), new(-1 + rim + board, -1 + rim), new(1 - rim - board, -1 + rim)], p => new Vector2(p.X * cos - p.Y * sin, p.X * sin + p.Y * cos));
    }

    static Picture Paint()
    {
        const int wide = 192, tall = 168;
        using var surface = SKSurface.Create(new SKImageInfo(wide, tall));
        surface.Canvas.Clear(Colour(white));
        using var panes = new SKPathBuilder();
        for (int k = 0; k < 4; k++) panes.AddPoly(Array.ConvertAll(Pane(k), static p => new SKPoint((1 + p.X) * wide / 2, (1 - p.Y) * tall / 2)));
        using var paint = new SKPaint { IsAntialias = true, Color = Colour(red) };
        using var path = panes.Detach();
        surface.Canvas.DrawPath(path, paint);
        return new(surface.Snapshot());

        static SKColor Colour(Vector3 colour) => (SKColor)new SKColorF(colour.X, colour.Y, colour.Z);
    }
}
