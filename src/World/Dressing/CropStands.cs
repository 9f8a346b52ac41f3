/*
 * Covers a field whose crop has a Kind with square tiles, turned to the direction that Crops.Along
 * gives, and sets bunches of ears over them near roads. Build works out the axes, the middle and
 * the reach once, and its local functions share them. IsField decides alike for the cells, their
 * cut edges and the ends of the bunches, so that all of them keep off pavement and clearings. What
 * is to stay free must therefore be cleared before Build runs.
 */
namespace Roadmirth.World;

/// Grain and maize stand so close that one sees a single body: a blanket over the ground with walls at the field's rim.
/// Single ears stick out of it beside the roads.
sealed class CropStands(GroundShape ground, Clearings clearings)
{
    /// <summary>
    /// A tile is 8 cells of 5 m, so 40 m wide. The count must stay even: the far blanket covers the
    /// same tile with half as many cells of twice the size.
    /// </summary>
    const int cells = 8;
    const float cell = 5, near = 120, far = 340, earsReach = 44;

    /// How high the body stands, how high its ears reach; its colours.
    sealed record Kind(string Name, float Body, float Ears, Vector3 Foot, Vector3 Tip)
    {
        public const float Long = 5, Wide = 2.7f;

        /// <summary>
        /// Built on first use and kept; as the kinds are static, fields of one crop share it.
        /// </summary>
        Prop? bunch;
        /// Five metres of what sticks out.
        public Prop Bunch => bunch ??= new(Name, [Grow(26, Ears > 1.5f ? .2f : .07f), Grow(8, Ears > 1.5f ? .34f : .16f)], [28, 56], Shadow: false);

        Mesh Grow(int count, float wide)
        {
            var mesh = new MeshBuilder { Share = 1, Unevenness = .07f };
            // With a fixed seed and six draws for each ear, the 8 thick ears of the coarse mesh
            // stand where the first 8 of the 26 do.
            var dice = new Random(3);
            for (int i = 0; i < count; i++)
            {
                float x = Wide * (dice.NextSingle() - .5f), z = Long * (dice.NextSingle() - .5f), lean = .3f * (dice.NextSingle() - .5f);
                var colour = Vector3.Lerp(Foot, Tip, .5f + .5f * dice.NextSingle()) * (.95f + .15f * dice.NextSingle());
                // Ears begin inside the body, at .84 of its height, so that their lower ends are
                // hidden: wheat runs from .72 m up to between .94 and 1.08 m.
                mesh.Tube(new(x, Body * .84f, z), new(x + lean, Ears * (.94f + .14f * dice.NextSingle()), z + lean), wide, .01f, 3, colour, false, i);
            }
            return mesh.ToMesh();
        }
    }

    static readonly Dictionary<string, Kind> all = new[]
    {
        new Kind("wheat", .86f, 1.0f, Hex(0xB88F44), Hex(0xE2BE68)), new Kind("barley", .74f, .88f, Hex(0xB59C58), Hex(0xDFC980)),
        new Kind("rape", 1.05f, 1.25f, Hex(0x7F9A45), Hex(0xEBD54E)), new Kind("maize", 1.5f, 2.25f, Hex(0x5F7F38), Hex(0x8FAA50)),
    }.ToDictionary(kind => kind.Name);

    public void Build(Pieces pieces, Field field)
    {
        if (!all.TryGetValue(field.Crop, out var kind)) return;
        var area = new Area(field.Area);
        Vector2 along = Crops.Along(field), across = new(along.Y, -along.X), middle = new((float)(area.MinX + area.MaxX) / 2, (float)(area.MinZ + area.MaxZ) / 2);
        // Three quarters of the longer side is more than half a square's diagonal, .71, so the
        // turned grid covers the area at any angle: 200 m give 150 / 40 = 3, plus 1, so 160 m each
        // way.
        int reach = (int)(Math.Max(area.MaxX - area.MinX, area.MaxZ - area.MinZ) * .75 / (cells * cell)) + 1;
        for (int j = -reach; j < reach; j++)
            for (int i = -reach; i < reach; i++)
            {
                var corner = middle + (across * i + along * j) * (cells * cell);
                var centre = corner + (across + along) * (cells * cell / 2);
                if (!area.Within(centre.X, centre.Y, cells * cell)) continue;
                pieces.Add(Engine.Ground.Solid, [Blanket(corner, cells, cell), Blanket(corner, cells / 2, cell * 2)], [near, far]);
            }
        Ears();

        bool IsField(Vector2 p) => area.Contains(p.X, p.Y) && ground.FromPavement(p.X, p.Y) >= 5 && clearings.IsFree(p.X, p.Y, 2);

        MeshBuilder Blanket(Vector2 corner, int count, float step)
        {
            var mesh = pieces.Mesh();
            for (int j = 0; j < count; j++) for (int i = 0; i < count; i++) Cell(mesh, corner + (across * i + along * j) * step, step);
            return mesh;
        }

        /// As much of a square as lies in the field.
        void Cell(MeshBuilder mesh, Vector2 from, float size)
        {
            Span<Vector2> corners = [from, from + across * size, from + (across + along) * size, from + along * size];
            Span<bool> isIn = [IsField(corners[0]), IsField(corners[1]), IsField(corners[2]), IsField(corners[3])];
            Span<Vector2> ring = stackalloc Vector2[8];
            Span<bool> isRim = stackalloc bool[8];
            int count = 0;
            // Goes round the square and notes corners inside and crossings of the rim in order.
            // One corner inside gives 3 points, two opposite ones give 6, and none gives 0, which
            // ends the cell below.
            for (int k = 0; k < 4; k++)
            {
                int next = (k + 1) % 4;
                if (isIn[k]) ring[count++] = corners[k];
                if (isIn[k] == isIn[next]) continue;
                isRim[count] = true;
                ring[count++] = isIn[k] ? Rim(corners[k], corners[next]) : Rim(corners[next], corners[k]);
            }
            if (count < 3) return;
            Span<Vector3> top = stackalloc Vector3[count];
            var centre = Vector2.Zero;
            for (int k = 0; k < count; k++) (top[k], centre) = (ground.On(ring[k].X, ring[k].Y, kind.Body), centre + ring[k] / count);
            mesh.LitAs = Vector3.UnitY;
            mesh.Face(Vector3.UnitY, kind.Tip * (.93f + .12f * Noise.At(centre.X / 17, centre.Y / 17, 12)), top);
            mesh.LitAs = null;
            for (int k = 0; k < count; k++)
            {
                int next = (k + 1) % count;
                // Two crossings in a row mark the field's edge. With one corner inside, the ring
                // is corner, crossing, crossing, and just the last two get a wall; sides shared
                // with the next cell stay open.
                if (!isRim[k] || !isRim[next]) continue;
                // The wall changes colour at 45% of the body's height and ends .2 m below the
                // ground, so that no gap shows: for maize .68 m and 1.7 m down.
                Vector3 a = top[k], b = top[next], low = Vector3.UnitY * (kind.Body * .45f), foot = Vector3.UnitY * (kind.Body + .2f), outward = (a + b) / 2 - new Vector3(centre.X, a.Y, centre.Y);
                mesh.Face(outward, Vector3.Lerp(kind.Foot, kind.Tip, .6f), a, b, b - low, a - low); // dark between the stalks
                mesh.Face(outward, kind.Foot * .85f, a - low, b - low, b - foot, a - foot);
            }
        }

        // Needs one end in the field and one outside. Five halvings narrow 5 m to .16 m, and the
        // inner end is returned, so the result passes IsField, too.
        Vector2 Rim(Vector2 inside, Vector2 outside)
        {
            for (int k = 0; k < 5; k++)
            {
                var p = (inside + outside) / 2;
                if (IsField(p)) inside = p;
                else outside = p;
            }
            return inside;
        }

        void Ears()
        {
            double heading = Math.Atan2(along.X, along.Y) * 180 / Math.PI;
            float wide = reach * cells * cell;
            for (float o = -wide; o < wide; o += Kind.Wide)
                for (float a = -wide; a < wide; a += Kind.Long)
                {
                    Vector2 p = middle + across * o + along * a, end = along * (Kind.Long / 2);
                    // Both ends, 2.5 m from the middle, must lie in the field, or the bunch would
                    // stick out over the rim.
                    if (!area.Contains(p.X, p.Y) || ground.FromRoad(p.X, p.Y) > earsReach || !IsField(p + end) || !IsField(p - end)) continue;
                    pieces.Put(kind.Bunch, ground.On(p.X, p.Y), heading, 1, new(.97f + .06f * Noise.Dice((int)(p.X * 3), (int)(p.Y * 3), 8)));
                }
        }
    }
}
