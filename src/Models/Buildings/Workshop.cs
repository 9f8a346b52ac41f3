namespace Roadmirth.Models;

/// The hall in which the player's truck stands: walls between steel columns, a row of windows under the roof, girders, a
/// floor that shines, and a wide door ahead. The middle of the floor is its origin.
public static class Workshop
{
    public const float Width = 28, Height = 9.4f, Depth = 28, DoorWidth = 17, DoorHeight = 7, LampsHigh = 8.1f, Stand = 5.9f;
    public static readonly Vector2 LampsApart = new(6, 7);
    /// From which height to which the side walls have windows.
    public static readonly Vector2 Windows = new(windowsFrom, windowsTo);

    const float bay = 3.5f, sill = 1.4f, windowsFrom = 5.5f, windowsTo = 7.2f;

    static readonly Vector3 band = Palette.Rgb(0x36404E), wall = Palette.Rgb(0x858A98), rail = Palette.Rgb(0xE9A52E), steel = Palette.Rgb(0x3F4249),
        roof = Palette.Rgb(0x676A72), concrete = Palette.Rgb(0xA09A92), yellow = Palette.Rgb(0xF0B32F), black = Palette.Rgb(0x2A2A2E), white = Palette.Rgb(0xE8E0D0);

    /// The middle of each.
    public static IEnumerable<Vector3> Lamps =>
        from x in new[] { -1.5f, -.5f, .5f, 1.5f } from z in new[] { -1.5f, -.5f, .5f, 1.5f } select new Vector3(x * LampsApart.X, LampsHigh, z * LampsApart.Y);

    /// With the places of what stands in it, seen from above.
    public static Scenery Build(IEnumerable<(Vector2 Min, Vector2 Max)> standing)
    {
        var light = new WorkshopLight(standing);
        var hall = new Scenery { IsHall = true };
        hall.Chunks.Add(new(Ground.Polished, [Floor(light)], [9000]));
        hall.Chunks.Add(new(Ground.Hall, [Walls(light)], [9000]));
        _ = hall.Grid;
        return hall;
    }

    /// Lit as surfaces that look one way.
    sealed class Painter
    {
        public readonly MeshBuilder Mesh;
        /// Where the next faces look.
        public Vector3 Towards { get; set; } = Vector3.UnitY;

        public Painter(WorkshopLight light) => Mesh = new() { LampLight = at => light.At(at, Towards) };

        /// Cut into pieces of about a metre, so that light and shade have corners to live in.
        public void Wall(Vector3 corner, Vector3 along, Vector3 up, Vector3 towards, Vector3 colour, float piece = 1.2f)
        {
            Towards = towards;
            int wide = Math.Max(1, (int)MathF.Round(along.Length() / piece)), high = Math.Max(1, (int)MathF.Round(up.Length() / piece));
            for (int i = 0; i < wide; i++)
                for (int j = 0; j < high; j++)
                {
                    Vector3 P(int x, int y) => corner + along * ((i + x) / (float)wide) + up * ((j + y) / (float)high);
                    Mesh.Face(towards, colour, P(0, 0), P(1, 0), P(1, 1), P(0, 1));
                }
        }

        public void Box(Vector3 centre, Vector3 size, Vector3 colour)
        {
            var half = size / 2;
            foreach (var (axis, a, b) in new[] { (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ), (Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ), (Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY) })
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                    Wall(centre + (axis * side - a - b) * half, a * size, b * size, axis * side, colour, 2.4f);
        }
    }

    // ---- Floor ----

    static Mesh Floor(WorkshopLight light)
    {
        var floor = new Painter(light);
        var chance = new Chance(5);
        for (float x = -Width / 2; x < Width / 2 - .1f; x += bay)
            for (float z = -Depth / 2; z < Depth / 2 - .1f; z += bay)
                floor.Wall(new(x, 0, z), new(bay, 0, 0), new(0, 0, bay), Vector3.UnitY, concrete * chance.Between(.93f, 1.04f), .875f);
        return floor.Mesh.ToMesh();
    }

    /// Painted on the floor: a ring around the truck's place, and the way to the door.
    static void Marks(Painter paint)
    {
        const int sides = 72;
        void Ring(float from, float to, Func<int, Vector3?> colour)
        {
            for (int i = 0; i < sides; i++)
                if (colour(i) is { } ink)
                {
                    Vector3 P(int k, float r) => new(MathF.Sin(k * MathF.Tau / sides) * r, .006f, MathF.Cos(k * MathF.Tau / sides) * r);
                    paint.Mesh.Face(Vector3.UnitY, ink, P(i, from), P(i + 1, from), P(i + 1, to), P(i, to));
                }
        }
        paint.Towards = Vector3.UnitY;
        Ring(Stand, Stand + .11f, _ => yellow);
        Ring(Stand + .2f, Stand + .24f, _ => steel);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            paint.Wall(new(side * 2.1f - .07f, .006f, Stand + .9f), new(.14f, 0, 0), new(0, 0, Depth / 2 - Stand - 1.1f), Vector3.UnitY, white);
            paint.Wall(new(side * (Width / 2 - 3.1f) - .06f, .006f, -Depth / 2 + 1), new(.12f, 0, 0), new(0, 0, Depth - 2), Vector3.UnitY, yellow);
        }
        for (int i = 0; i < 26; i++) // black and yellow under the door
            paint.Mesh.Face(Vector3.UnitY, i % 2 == 0 ? yellow : black, new(-DoorWidth / 2 + i * .5f, .006f, Depth / 2 - .42f), new(-DoorWidth / 2 + i * .5f + .5f, .006f, Depth / 2 - .42f),
                new(-DoorWidth / 2 + i * .5f + .7f, .006f, Depth / 2 - .1f), new(-DoorWidth / 2 + i * .5f + .2f, .006f, Depth / 2 - .1f));
    }

    // ---- Walls and roof ----

    static Mesh Walls(WorkshopLight light)
    {
        var paint = new Painter(light);
        Marks(paint);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            for (float z = -Depth / 2; z < Depth / 2 - .1f; z += bay) Bay(paint, new(side * Width / 2, 0, z), new(0, 0, bay), new(-side, 0, 0), hasWindow: true);
        for (float x = -Width / 2; x < Width / 2 - .1f; x += bay) Bay(paint, new(x, 0, -Depth / 2), new(bay, 0, 0), Vector3.UnitZ, hasWindow: false);
        DoorWall(paint);
        paint.Wall(new(-Width / 2, Height, -Depth / 2), new(Width, 0, 0), new(0, 0, Depth), -Vector3.UnitY, roof, 1.75f);
        Girders(paint);
        return paint.Mesh.ToMesh();
    }

    /// Between two columns: dark band, rail, panels, window.
    static void Bay(Painter paint, Vector3 foot, Vector3 along, Vector3 towards, bool hasWindow)
    {
        Vector3 Up(float y) => new(0, y, 0);
        paint.Wall(foot, along, Up(sill), towards, band, .9f);
        paint.Wall(foot + towards * .03f + Up(sill), along, Up(.12f), towards, rail);
        for (int i = 0; i < 4; i++)
            paint.Wall(foot + along * (i / 4f) + Up(sill + .12f), along / 4, Up((hasWindow ? windowsFrom : Height) - sill - .12f), towards, wall * (i % 2 == 0 ? 1 : .955f));
        if (hasWindow)
        {
            paint.Mesh.Shine = .5f;
            paint.Wall(foot + Up(windowsFrom), along, Up(windowsTo - windowsFrom), towards, white, 4);
            paint.Mesh.Shine = 0;
            paint.Wall(foot + Up(windowsTo), along, Up(Height - windowsTo), towards, wall);
            var (middle, size) = (foot + along / 2, Vector3.Abs(along));
            foreach (float y in (ReadOnlySpan<float>)[windowsFrom, (windowsFrom + windowsTo) / 2, windowsTo]) paint.Box(middle + Up(y), size + new Vector3(.1f, .09f, .1f) - size * .02f, steel);
            foreach (float share in (ReadOnlySpan<float>)[.25f, .5f, .75f]) paint.Box(foot + along * share + Up((windowsFrom + windowsTo) / 2), new(.07f, windowsTo - windowsFrom, .07f), steel);
        }
        paint.Box(foot + towards * .16f + Up(Height / 2), new(.3f, Height, .3f), steel);
    }

    static void DoorWall(Painter paint)
    {
        const float z = Depth / 2, half = DoorWidth / 2, side = Width / 2 - half;
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
        {
            float from = way < 0 ? -Width / 2 : half;
            for (int i = 0; i < 2; i++) Bay(paint, new(from + i * side / 2, 0, z), new(side / 2, 0, 0), -Vector3.UnitZ, hasWindow: false);
            paint.Box(new(way * (half + .22f), DoorHeight / 2 + .2f, z - .12f), new(.44f, DoorHeight + .4f, .5f), yellow);
            for (int i = 0; i < 3; i++) paint.Box(new(way * (half + .22f), .28f + i * .56f, z - .13f), new(.46f, .26f, .52f), black);
        }
        paint.Wall(new(-half, DoorHeight, z), new(DoorWidth, 0, 0), new(0, Height - DoorHeight, 0), -Vector3.UnitZ, wall);
        paint.Box(new(0, DoorHeight + .42f, z - .35f), new(DoorWidth + .9f, .74f, .72f), Palette.Rgb(0x6A6E74)); // the rolled door
        paint.Box(new(0, DoorHeight + .02f, z - .14f), new(DoorWidth + .9f, .14f, .54f), yellow);
    }

    static void Girders(Painter paint)
    {
        for (float z = -Depth / 2 + bay; z < Depth / 2 - 1; z += bay * 2)
        {
            paint.Box(new(0, Height - .12f, z), new(Width, .2f, .22f), steel);
            paint.Box(new(0, Height - .95f, z), new(Width, .14f, .18f), steel);
            for (float x = -Width / 2; x < Width / 2 - .1f; x += 1.75f)
                foreach (int way in (ReadOnlySpan<int>)[-1, 1]) Strut(paint, new(x + (way < 0 ? 1.75f : 0), Height - .9f, z), new(x + .875f, Height - .2f, z));
        }
    }

    static void Strut(Painter paint, Vector3 from, Vector3 to)
    {
        var across = Vector3.Normalize(Vector3.Cross(to - from, Vector3.UnitZ)) * .04f;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            paint.Towards = new(0, 0, side);
            paint.Mesh.Face(paint.Towards, steel, from - across, from + across, to + across, to - across);
        }
    }
}
