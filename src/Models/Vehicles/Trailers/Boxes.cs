namespace Roadmirth.Models;

/// Dry box and refrigerated box: the same walls, other faces.
public static class Boxes
{
    const float Floor = 1.28f, Top = 4.02f, Rear = -12.4f;

    public static void Dry(Forge f)
    {
        f.Look(Slot.Paint, 0xEFE7D6, .35f);
        f.Look(Slot.Paint2, 0xC8402F, .4f);
        Walls(f);
        // its owner's mark stands on the ribs of both sides, large enough for the next hill
        f.With(Slot.Paint2);
        f.Pair(() => f.OnWall(1.304f, Peaks(new(-4.6f, 1.92f), 1.55f)));
        // corrugated sides: shallow waves as wide as a hand, which a coarse picture shows, too
        const float wave = .345f, deep = .02f;
        const int waves = 38;
        if (f.Fine)
            f.Pair(() =>
            {
                f.With(Slot.Paint);
                f.Net(1, waves * 4, (row, k) => new(1.283f + (k % 4 is 1 or 2 ? deep : 0), row == 0 ? Floor + .43f : Top - .19f, Rear + .27f + (k / 4 + k % 4 * .25f) * wave), _ => Vector3.UnitX);
            });
        Doors(f, [[new(0, 3.62f), new(.40f, 3.14f), new(.57f, 3.33f), new(1.10f, 2.66f), new(.52f, 2.66f), new(0, 3.16f)]]);
    }

    public static void Cold(Forge f)
    {
        f.Look(Slot.Paint, 0xF2F1EC, .62f);
        f.Look(Slot.Paint2, 0x2F7FA8, .55f);
        Walls(f);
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
            // snowflake
            f.With(Slot.Paint2);
            f.Keep = f.Level == 1;
            for (int i = 0; i < 6; i++)
            {
                float a = i * MathF.PI / 3;
                Vector2 D(float along, float side) => new Vector2(-4.2f, 2.95f) + along * new Vector2(MathF.Cos(a), MathF.Sin(a))
                    + side * new Vector2(-MathF.Sin(a), MathF.Cos(a));
                f.OnWall(1.275f, [new[] { D(.10f, -.035f), D(.72f, -.035f), D(.72f, .035f), D(.10f, .035f) }]);
                foreach (float t in new[] { .34f, .54f })
                    f.OnWall(1.275f, [new[] { D(t, 0), D(t + .17f, .17f), D(t + .22f, .13f), D(t + .08f, 0), D(t + .22f, -.13f),
                        D(t + .17f, -.17f) }]);
            }
            f.Keep = false;
        });
        Vector2 Arm(float along, float side) => new Vector2(.02f, 3.14f) + along * new Vector2(.866f, .5f) + side * new Vector2(-.5f, .866f);
        Vector2 Low(Vector2 p) => new(p.X, 6.28f - p.Y);
        Vector2[] arm = [Arm(.10f, -.035f), Arm(.34f, -.035f), Arm(.48f, -.17f), Arm(.54f, -.13f), Arm(.45f, -.035f), Arm(.72f, -.035f),
            Arm(.72f, .035f), Arm(.45f, .035f), Arm(.54f, .13f), Arm(.48f, .17f), Arm(.34f, .035f), Arm(.10f, .035f)];
        Doors(f, arm, [.. arm.Select(Low)],
            [new(.02f, 3.24f), new(.055f, 3.24f), new(.055f, 3.48f), new(.19f, 3.62f), new(.15f, 3.68f), new(.055f, 3.59f), new(.055f, 3.86f), new(.02f, 3.86f)],
            [new(.02f, 3.04f), new(.055f, 3.04f), new(.055f, 2.80f), new(.19f, 2.66f), new(.15f, 2.60f), new(.055f, 2.69f), new(.055f, 2.42f), new(.02f, 2.42f)]);
    }

    /// Two peaks, the left one lower: a mark that needs no words.
    static Vector2[][] Peaks(Vector2 foot, float high) =>
    [
        [.. new Vector2[] { new(-1.30f, 0), new(-.62f, .68f), new(-.36f, .42f), new(.22f, 1), new(1.22f, 0), new(.52f, 0), new(.16f, .40f), new(-.24f, 0) }.Select(p => foot + p * high)],
    ];

    static void Walls(Forge f)
    {
        f.TrailerGear(Rear, [-9.75f, -11.05f], Floor);
        f.With(Slot.Paint);
        f.Marks = new() { (Slot.Paint2, Flat.Rect(Rear - 1, Floor + .16f, 9, Floor + .42f)) };
        f.Hull(Flat.Round([new(Rear, Floor), new(Undercarriage.Nose, Floor), new(Undercarriage.Nose, Top), new(Rear, Top)], .06f,
            f.Steps(2)), (_, _) => 1.275f, .05f);
        f.Marks = new();
        f.With(Slot.Steel);
        f.Pair(() =>
        {
            f.Box(new(1.27f, Floor + .02f, (Rear + Undercarriage.Nose) / 2), new(.035f, .11f, Undercarriage.Nose - Rear), .012f);
            f.Box(new(1.262f, Top - .05f, (Rear + Undercarriage.Nose) / 2), new(.035f, .08f, Undercarriage.Nose - Rear), .012f);
            f.Marker(new(1.14f, Top - .06f, Undercarriage.Nose), Vector3.UnitZ, Slot.Marker);
            f.Marker(new(1.14f, Top - .06f, Rear - .01f), -Vector3.UnitZ, Slot.Tail);
        });
        f.LineSockets(new(0, Floor + .36f, Undercarriage.Nose + .008f));
        f.Socket("load", new(0, Floor, (Rear + Undercarriage.Nose) / 2));
    }

    /// Rear doors with their bars, and half of the owner's mark on each.
    static void Doors(Forge f, params Vector2[][] mark)
    {
        f.With(Slot.Steel);
        f.Box(new(0, Top - .05f, Rear - .01f), new(2.5f, .09f, .04f), .01f);
        f.Box(new(0, Floor + .05f, Rear - .01f), new(2.5f, .13f, .04f), .01f);
        f.Pair(() =>
        {
            f.Box(new(1.22f, (Floor + Top) / 2, Rear - .01f), new(.09f, Top - Floor, .04f), .01f);
            f.Moving("gate", new(1.20f, 2.6f, Rear - .01f), Vector3.UnitY, 0, 4.4f, () =>
            {
                f.With(Slot.Paint);
                f.Box(new(.5825f, (Floor + Top) / 2, Rear - .015f), new(1.165f, Top - Floor - .24f, .03f), .008f);
                f.With(Slot.Paint2);
                f.Box(new(.5825f, Floor + .62f, Rear - .033f), new(1.165f, .26f, .01f));
                foreach (var part in mark) f.Sheet((x, y) => new(x, y, Rear - .034f), new(.6f, 3, 0), [part], [], []);
                f.Keep = f.Level == 1;      // a driver has them before his eyes all day
                f.With(Slot.Steel);
                foreach (float x in new[] { .20f, .85f })
                {
                    f.Box(new(x, (Floor + Top) / 2, Rear - .05f), new(.05f, Top - Floor - .16f, .02f), .008f);
                    f.Box(new(x - .10f, 2.05f, Rear - .06f), new(.24f, .045f, .02f), .006f);
                    foreach (float y in new[] { Floor + .35f, 2.6f, Top - .35f })
                        f.Box(new(x, y, Rear - .045f), new(.08f, .05f, .03f), .006f);
                }
                f.Keep = false;
            });
        });
    }
}
