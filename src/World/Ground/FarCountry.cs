namespace Roadmirth.World;

/// Rows of trees and villages on the gentle land beyond the built ground: it would look empty without them. They stand on the
/// edges of its triangles, where its height is known.
sealed class FarCountry(Vector3[,] points, HorizonPaint paint)
{
    const int first = 2, last = 10; // rings: nearer lies the built ground, farther one sees none of it
    const float steep = .30f, village = .05f;
    static readonly uint[] walls = [0xF1E8D6, 0xE6D3B2, 0xDDD6C8], roofs = [0xB4573C, 0x9A4A36, 0x7A5F54];

    readonly int around = points.GetLength(1);

    /// Plain: the same with few triangles.
    public void Build(MeshBuilder mesh, MeshBuilder plain, int ring, int k)
    {
        if (ring is < first or > last) return;
        Vector3 a = points[ring, k], b = points[ring, (k + 1) % around], c = points[ring + 1, k];
        if (IsWooded(a))
        {
            Trees(mesh, a, b, k);
            if ((k + ring) % 3 == 0) Trees(mesh, a, c, k + 500);
            Tips(plain, a, b, k);
        }
        if (ring is <= 3 or >= 8 || Noise.Dice(k / 3, ring, 45) >= village || !IsOpen(a, b)) return;
        Village(mesh, a, b, k);
        Village(plain, a, b, k);
    }

    static bool IsOpen(Vector3 a, Vector3 b) => Math.Abs(a.Y - b.Y) < steep * PlaneMaths.XZDistance(a, b) && Math.Min(a.Y, b.Y) > 8;

    static bool IsWooded(Vector3 at) => at.Y > 6 && Noise.At(at.X / 170, at.Z / 170, 46) > .42f;

    /// One jagged strip, lit from above.
    void Trees(MeshBuilder mesh, Vector3 start, Vector3 end, int number)
    {
        int count = Math.Max(2, (int)(PlaneMaths.XZDistance(start, end) / 13));
        var towards = -(start with { Y = 0 });
        Vector3 crown = paint.Wood * (1.05f + .35f * Noise.Dice(number, 1, 47));
        for (int i = 0; i < count; i++)
        {
            float tall = 7 + 9 * Noise.Dice(number, i, 48);
            Vector3 a = Vector3.Lerp(start, end, i / (float)count) - Vector3.UnitY, b = Vector3.Lerp(start, end, (i + 1.25f) / count) - Vector3.UnitY, up = Vector3.UnitY * tall;
            mesh.LitAs = Vector3.Normalize(towards / towards.Length() + Vector3.UnitY * .8f);
            mesh.Wall(towards, crown * .62f, crown, a, b, Vector3.Lerp(b, a, .34f) + up, Vector3.Lerp(a, b, .30f) + up * .9f);
        }
        mesh.LitAs = null;
    }

    /// Each tree is a triangle, so wide that the row stays closed.
    void Tips(MeshBuilder mesh, Vector3 start, Vector3 end, int number)
    {
        int count = Math.Max(2, (int)(PlaneMaths.XZDistance(start, end) / 22));
        var towards = Vector3.Normalize(-(start with { Y = 0 }));
        Vector3 crown = paint.Wood * (1.05f + .35f * Noise.Dice(number, 1, 47)), reach = (end - start) / count;
        mesh.LitAs = Vector3.Normalize(towards + Vector3.UnitY * .8f);
        for (int i = 0; i < count; i++)
        {
            Vector3 middle = start + reach * (i + .5f), foot = middle - Vector3.UnitY * 4;
            mesh.Leaf(towards, (foot - reach, crown * .62f), (foot + reach, crown * .62f), (middle + Vector3.UnitY * (9 + 9 * Noise.Dice(number, i, 48)), crown));
        }
        mesh.LitAs = null;
    }

    /// Houses on both sides of a street, and its church.
    static void Village(MeshBuilder mesh, Vector3 start, Vector3 end, int number)
    {
        const int count = 9;
        const float large = 1.5f; // or one would not see them
        float heading = MathF.Atan2(end.X - start.X, end.Z - start.Z);
        for (int i = 0; i < count; i++)
        {
            float Dice(int of) => Noise.Dice(number * 16 + i, of, 49);
            bool isChurch = i == count / 2;
            mesh.Pose = Matrix4x4.CreateRotationY(heading + (Dice(1) < .5f ? 0 : MathF.PI / 2))
                * Matrix4x4.CreateTranslation(Vector3.Lerp(start, end, (i + .5f * Dice(2)) / count) + new Vector3(MathF.Cos(heading), 0, -MathF.Sin(heading)) * (22 * (Dice(3) - .5f)));
            Vector3 wall = Hex(walls[(int)(Dice(4) * 2.9f)]), roof = Hex(roofs[(int)(Dice(5) * 2.9f)]), size = new Vector3(11 + 4 * Dice(6), 5, 8) * large;
            PlainHouse.Build(mesh, size, 3.4f * large, wall, roof);
            mesh.Shine = .8f;
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 At(float x, float y) => new(x * large, y * large, side * (size.Z / 2 + .3f));
                mesh.Face(new(0, 0, side), Landmarks.Lit, At(-3, 1.5f), At(3, 1.5f), At(3, 3.2f), At(-3, 3.2f));
            }
            mesh.Shine = 0;
            if (!isChurch) continue;
            mesh.Box(new(0, 12, 0), new(8, 26, 8), wall);
            mesh.Tube(new(0, 25, 0), new(0, 46, 0), 6.4f, 0, 4, roof, turn: .5f);
        }
        mesh.Pose = Matrix4x4.Identity;
    }
}
