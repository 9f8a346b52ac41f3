namespace Roadmirth.Models;

/// Dry box and refrigerated box: the same walls, other faces.
public static class Boxes
{
    const float Floor = 1.28f, Top = 4.02f, Rear = -12.4f;
    /// Companies' pictures fit both.
    public static readonly Wrap Wrap = new(Rear, Undercarriage.Nose, Floor, Top, 1.28f, .47f);

    public static void Dry(Forge f)
    {
        f.Look(Slot.Paint, 0xEFE7D6, .35f);
        f.Look(Slot.Paint2, 0xC8402F, .4f);
        Walls(f, "roadmirth");
        Doors(f);
    }

    public static void Cold(Forge f)
    {
        f.Look(Slot.Paint, 0xF2F1EC, .62f);
        f.Look(Slot.Paint2, 0x2F7FA8, .55f);
        Walls(f, "saltmere-cold");
        // cooling unit on the nose
        float z = Undercarriage.Nose;
        f.With(Slot.Paint);
        f.Hull(Flat.Round([new(z, 2.30f), new(z + .30f, 2.30f), new(z + .42f, 2.55f), new(z + .42f, 3.70f), new(z + .30f, 3.88f),
            new(z, 3.88f)], .05f, f.Steps(2)), (_, _) => .92f, .07f, steps: 3);
        f.Grille(Flat.Rect(-.74f, 2.62f, .74f, 3.06f).Round(.05f, f.Steps(2)), z + .425f, Bars.Level, 7, .02f, 0,
            Slot.Dark, Slot.Steel, .02f);
        f.Pair(() =>
        {
            f.With(Slot.Dark);
            f.Lathe(new(.40f, 3.42f, z + .41f), Vector3.UnitZ, 24, (.26f, 0), (.26f, .02f), (.24f, .022f), (.235f, .005f), (0, .005f));
            f.With(Slot.Steel);
            for (int i = 0; i < 3; i++)
                f.At(Matrix4x4.CreateRotationZ(i * MathF.PI / 3) * Matrix4x4.CreateTranslation(.40f, 3.42f, z + .425f),
                    () => f.Box(Vector3.Zero, new(.44f, .05f, .008f)));
            // diesel tank of the unit
            f.With(Slot.Steel);
            f.Box(new(.95f, .78f, -3.6f), new(.50f, .46f, 1.1f), .06f);
        });
        Doors(f);
    }

    /// Two peaks, the left one lower: a mark that needs no words.
    static Vector2[][] Peaks(Vector2 foot, float high) =>
    [
        [.. new Vector2[] { new(-1.30f, 0), new(-.62f, .68f), new(-.36f, .42f), new(.22f, 1), new(1.22f, 0), new(.52f, 0), new(.16f, .40f), new(-.24f, 0) }.Select(p => foot + p * high)],
    ];

    static void Walls(Forge f, string livery)
    {
        f.Wear(livery, Wrap);
        f.TrailerGear(Rear, [-9.75f, -11.05f], Floor);
        float middle = (Rear + Undercarriage.Nose) / 2, length = Undercarriage.Nose - Rear;
        f.Wrapped(() =>
        {
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(Rear, Floor), new(Undercarriage.Nose, Floor), new(Undercarriage.Nose, Top), new(Rear, Top)], .06f, f.Steps(2)), (_, _) => 1.275f, .05f);
            f.Pair(() =>
            {
                f.Box(new(1.27f, Floor + .02f, middle), new(.035f, .13f, length));
                f.Box(new(1.262f, Top - .05f, middle), new(.035f, .10f, length));
            });
            if (f.Fine) return;
            // what stands about in yards wears no picture: a band and two peaks in its owner's colour
            f.With(Slot.Paint2);
            f.Pair(() => f.OnWall(1.279f, [Flat.Rect(Rear, Floor + .16f, Undercarriage.Nose, Floor + .42f), .. Peaks(new(-4.6f, 1.92f), 1.55f)]));
        });
        f.Pair(() =>
        {
            f.Marker(new(1.14f, Top - .06f, Undercarriage.Nose), Vector3.UnitZ, Slot.Marker);
            f.Marker(new(1.14f, Top - .06f, Rear - .01f), -Vector3.UnitZ, Slot.Tail);
        });
        f.LineSockets(new(0, Floor + .36f, Undercarriage.Nose + .008f));
        f.Socket("load", new(0, Floor, middle));
    }

    /// A frame and two doors. Their bars, hinges and handles are painted.
    static void Doors(Forge f) => f.Wrapped(() =>
    {
        f.With(Slot.Paint);
        f.Box(new(0, Top - .05f, Rear - .01f), new(2.55f, .11f, .05f));
        f.Box(new(0, Floor + .04f, Rear - .01f), new(2.55f, .15f, .05f));
        f.Pair(() =>
        {
            f.Box(new(1.22f, (Floor + Top) / 2, Rear - .01f), new(.11f, Top - Floor, .05f));
            f.Moving("gate", new(1.20f, 2.6f, Rear - .01f), Vector3.UnitY, 0, 4.4f, () =>
            {
                f.With(Slot.Paint);
                f.Box(new(.5825f, (Floor + Top) / 2, Rear - .012f), new(1.165f, Top - Floor - .24f, .03f));
            });
        });
    });
}
