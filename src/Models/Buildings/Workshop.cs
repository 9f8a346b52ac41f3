/*
 * Puts together the hall: its measures, its lamp positions and the Scenery with floor and walls.
 * Build makes one WorkshopLight from the outlines of the furniture and gives it to both the floor
 * and the walls, so that the shading agrees where they meet. Walls adds bays, door wall, murals,
 * ceiling and girders to a single WorkshopPainter, whose mesh becomes one chunk. Fabric and Shine
 * are settings on that shared mesh, so whoever changes one sets it back afterwards. WorkshopFloor
 * and WorkshopLight read the public measures here, and a change reaches them too.
 */
namespace Roadmirth.Models;

/// The hall in which the player's truck stands: brick below, painted boards above, between timber posts; a row of windows under
/// the roof, a floor that shines, and a wide door ahead. The middle of the floor is its origin.
public static class Workshop
{
    /// <summary>
    /// Width and Depth are both eight bays of 3.5. The walls are laid in whole bays, so a size that
    /// is no multiple of that would make the last one stick out past the corner.
    /// </summary>
    public const float Width = 28, Height = 9.4f, Depth = 28, DoorWidth = 17, DoorHeight = 7, LampsHigh = 8.1f, Stand = 5.9f;
    public static readonly Vector2 LampsApart = new(6, 7);
    /// From which height to which the side walls have windows.
    public static readonly Vector2 Windows = new(windowsFrom, windowsTo);

    /// Where the lamp beside the sofa has its shade.
    public static readonly Vector3 FloorLamp = new(9.3f, 1.6f, Depth / 2 - .55f);

    const float bay = 3.5f, sill = courses * WorkshopPainter.BrickHigh, windowsFrom = 5.5f, windowsTo = 7.2f, stripe = .2f;
    const int courses = 7;

    static readonly Vector3 boards = Palette.Rgb(0xDCDCC8), timber = Palette.Rgb(0x9C744C), beam = Palette.Rgb(0x8A6643), roof = Palette.Rgb(0x9A7C5A), frame = Palette.Rgb(0x2F6F74),
        white = Palette.Rgb(0xE8E0D0);
    /// They run around the hall over its bricks.
    static readonly Vector3[] stripes = [Palette.Rgb(0xC8492F), Palette.Rgb(0xE58A33), Palette.Rgb(0xF0BE55), Palette.Rgb(0x3F8785)];

    /// The middle of each.
    public static IEnumerable<Vector3> Lamps =>
        from x in new[] { -1.5f, -.5f, .5f, 1.5f } from z in new[] { -1.5f, -.5f, .5f, 1.5f } select new Vector3(x * LampsApart.X, LampsHigh, z * LampsApart.Y);

    /// With the places of what stands in it, seen from above. Region: whose picture one sees beside the door; the others are at the back.
    public static Scenery Build(IEnumerable<(Vector2 Min, Vector2 Max)> standing, int region)
    {
        var light = new WorkshopLight(standing);
        var hall = new Scenery { IsHall = true };
        hall.Chunks.Add(new(Ground.Polished, [WorkshopFloor.Build(light)], [9000]));
        hall.Chunks.Add(new(Ground.Hall, [Walls(light, region)], [9000]));
        // Read for what its getter does, the value being dropped. It comes after both chunks have
        // been added, so that it meets the complete hall.
        _ = hall.Grid;
        return hall;
    }

    static Mesh Walls(WorkshopLight light, int region)
    {
        var paint = new WorkshopPainter(light);
        // Side is −1 or 1 and gives both the place of the wall and, negated, its direction into
        // the room. The −.1 in the loops keeps a rounding error from adding a ninth bay at the far
        // corner.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            for (float z = -Depth / 2; z < Depth / 2 - .1f; z += bay) Bay(paint, new(side * Width / 2, 0, z), new(0, 0, bay), new(-side, 0, 0), hasWindow: true);
        for (float x = -Width / 2; x < Width / 2 - .1f; x += bay) Bay(paint, new(x, 0, -Depth / 2), new(bay, 0, 0), Vector3.UnitZ, hasWindow: false);
        DoorWall(paint);
        Pictures(paint, region);
        paint.Wall(new(-Width / 2, Height, -Depth / 2), new(Width, 0, 0), new(0, 0, Depth), -Vector3.UnitY, roof, 1.75f);
        Girders(paint);
        return paint.Mesh.ToMesh();
    }

    static void Pictures(WorkshopPainter paint, int region)
    {
        // The wall beside the door runs from 8.5 to 14, with its middle at 11.25; the picture is
        // moved .25 towards the door, to 11.
        WorkshopMural.Paint(paint, region, new(Width / 4 + DoorWidth / 4 - .25f, 5.4f, Depth / 2), Vector3.UnitX, -Vector3.UnitZ, 1.5f);
        // The other regions, at x = −8.75, −1.75 and 5.25. These are middles of bays, two bays
        // apart, so with its border of 1.43 each picture stays clear of the posts.
        for (int i = 1; i < WorkshopMural.Count; i++) WorkshopMural.Paint(paint, region + i, new((i - 2.25f) * bay * 2, 5.4f, -Depth / 2), -Vector3.UnitX, Vector3.UnitZ, 1.3f);
    }

    /// Between two posts: bricks, a shelf of wood, stripes, boards, window.
    static void Bay(WorkshopPainter paint, Vector3 foot, Vector3 along, Vector3 towards, bool hasWindow)
    {
        Vector3 Up(float y) => new(0, y, 0);
        // Foot is the lower corner where the bay starts, and towards has length 1 and points into
        // the room. Abs keeps the box sizes positive whichever way a wall faces.
        var (middle, size) = (foot + along / 2, Vector3.Abs(along));
        paint.Bricks(foot, along, towards, courses);
        paint.Box(middle + Up(sill + .04f), size + Vector3.Abs(towards) * .2f + Up(.1f), timber);
        // The top of the wooden shelf, whose middle is at sill + .04 and which is .1 thick. From
        // here y climbs by each stripe, and the boards begin where it ends.
        float y = sill + .09f;
        foreach (var colour in stripes)
        {
            paint.Wall(foot + Up(y), along, Up(stripe), towards, colour);
            y += stripe;
        }
        paint.Mesh.Fabric = Fabric.Boards;
        paint.Wall(foot + Up(y), along, Up((hasWindow ? windowsFrom : Height) - y), towards, boards);
        if (hasWindow) paint.Wall(foot + Up(windowsTo), along, Up(Height - windowsTo), towards, boards);
        paint.Mesh.Fabric = Fabric.None;
        if (hasWindow)
        {
            paint.Mesh.Shine = .5f;
            paint.Wall(foot + Up(windowsFrom), along, Up(windowsTo - windowsFrom), towards, white, 4);
            paint.Mesh.Shine = 0;
            // Sill, middle and head of the window at 5.5, 6.35 and 7.2. The bars are slightly
            // longer than the bay, so that their ends disappear in the posts.
            foreach (float bar in (ReadOnlySpan<float>)[windowsFrom, (windowsFrom + windowsTo) / 2, windowsTo]) paint.Box(middle + Up(bar), size + new Vector3(.1f, .09f, .1f) - size * .02f, frame);
            foreach (float share in (ReadOnlySpan<float>)[.25f, .5f, .75f]) paint.Box(foot + along * share + Up((windowsFrom + windowsTo) / 2), new(.07f, windowsTo - windowsFrom, .07f), frame);
        }
        // Only the post at the foot: the one at the other end belongs to the next bay, and drawing
        // both would put two in one place.
        paint.Box(foot + towards * .16f + Up(Height / 2), new(.3f, Height, .3f), timber);
    }

    static void DoorWall(WorkshopPainter paint)
    {
        // Side is the wall left on either side of the door, 14 − 8.5 = 5.5, built as a single wide
        // bay.
        const float z = Depth / 2, half = DoorWidth / 2, side = Width / 2 - half;
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
        {
            Bay(paint, new(way < 0 ? -Width / 2 : half, 0, z), new(side, 0, 0), -Vector3.UnitZ, hasWindow: false);
            paint.Box(new(way * (half + .22f), DoorHeight / 2 + .2f, z - .12f), new(.44f, DoorHeight + .4f, .5f), timber);
        }
        paint.Mesh.Fabric = Fabric.Boards;
        paint.Wall(new(-half, DoorHeight, z), new(DoorWidth, 0, 0), new(0, Height - DoorHeight, 0), -Vector3.UnitZ, boards);
        paint.Mesh.Fabric = Fabric.None;
        // Reaches .75 past the opening on both sides, over the door posts, and covers their tops,
        // which end at 7.4.
        paint.Box(new(0, DoorHeight + .26f, z - .3f), new(DoorWidth + 1.5f, .56f, .62f), beam);
    }

    static void Girders(WorkshopPainter paint)
    {
        // Gives z = −10.5, −3.5, 3.5 and 10.5, the same rows as the lamps, which hang below the
        // lower beam.
        for (float z = -Depth / 2 + bay; z < Depth / 2 - 1; z += bay * 2)
        {
            paint.Box(new(0, Height - .14f, z), new(Width, .26f, .26f), beam);
            paint.Box(new(0, Height - .95f, z), new(Width, .26f, .24f), beam);
            // In each 3.5 of the girder two struts climb from the lower corners to meet in the
            // middle, which makes a zigzag.
            for (float x = -Width / 2; x < Width / 2 - .1f; x += 3.5f)
                foreach (int way in (ReadOnlySpan<int>)[-1, 1]) Strut(paint, new(x + (way < 0 ? 3.5f : 0), Height - .9f, z), new(x + 1.75f, Height - .2f, z));
        }
    }

    /// <summary>
    /// From and to must differ in x or y, or the cross product is zero and has no direction to
    /// normalise. Only the two broad faces are made, .07 to either side of z.
    /// </summary>
    static void Strut(WorkshopPainter paint, Vector3 from, Vector3 to)
    {
        var across = Vector3.Normalize(Vector3.Cross(to - from, Vector3.UnitZ)) * .08f;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            paint.Towards = new(0, 0, side);
            var depth = paint.Towards * .07f;
            paint.Mesh.Face(paint.Towards, beam, from - across + depth, from + across + depth, to + across + depth, to - across + depth);
        }
    }
}
