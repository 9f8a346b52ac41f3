namespace Roadmirth.Models;

/// Where those who work at a toll have their coffee, beside the trucks' lane.
public static partial class Stops
{
    /// Its front looks to the left, towards the road. It stands on a plinth, as verges fall away.
    public static void TollHouse(Forge f)
    {
        const float half = 1.9f, length = 8.4f, high = 3.1f, front = -half, deep = 1.6f;
        RoadLooks.Set(f, 0xC8402F);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Fixed(Slot.Load, 0xB4AA9C);
            f.Box(new(-1.1f, .02f - deep / 2, 0), new(7, deep + .2f, 14), .04f);
            f.At(new Vector3(0, .12f, 0), () =>
            {
                f.With(Slot.Paint3);
                f.Hull(Flat.Rect(-length / 2, 0, length / 2, high), (_, _) => half, .05f);
                f.With(Slot.Paint);
                f.Box(new(0, .32f, 0), new(half * 2 + .05f, .64f, length + .05f), .02f);
                f.Hull([new(-length / 2 - .5f, high), new(length / 2 + .5f, high), new(length / 2 + .4f, high + .36f), new(-length / 2 - .4f, high + .36f)], (_, _) => half + .5f, .05f);
                f.At(Matrix4x4.CreateScale(-1, 1, 1), () =>
                {
                    foreach (float z in new[] { -2.9f, 2.7f }) f.Window(half + .005f, Flat.Rect(z - .95f, 1.0f, z + .95f, 2.5f), .04f, Slot.Paint);
                    f.Window(half + .005f, Flat.Rect(-1.25f, .1f, -.25f, 2.5f), .04f, Slot.Paint);
                });
                Lights(f, front, length, high);
                Awning(f, new(front, 2.78f, 2.7f), 2.5f);
                f.Fixed(Slot.Trim, 0xFAF0DC);
                f.Notice("COFFEE", new(front - .52f, high + .18f, .1f), -90, .28f, .2f, .02f);
                Outside(f, front);
            });
            uint[][] flags = [[0xD9762E, 0xF3E7D0, 0xC8402F], [0x2F6E8E, 0xF3E7D0, 0xE3A32E], [0x4E8C4A, 0xF3E7D0, 0x2F6E8E]];
            for (int i = 0; i < flags.Length; i++) f.FlagMast(new(-3.9f, .12f, -6.2f + i * .2f + (i == 2 ? 12 : i * 1.9f)), 7.4f, flags[i][0], flags[i][1], flags[i][2]);
        });
    }

    /// Behind the panes a lit room, and a string of bulbs under the eaves.
    static void Lights(Forge f, float front, float length, float high)
    {
        f.Look(Slot.Fog, 0xFFC878, .3f, .55f);
        f.With(Slot.Fog);
        foreach (float z in new[] { -2.9f, 2.7f }) f.Box(new(front - .02f, 1.75f, z), new(.02f, 1.36f, 1.74f));
        f.With(Slot.Paint);
        foreach (float z in new[] { -2.9f, 2.7f }) f.Box(new(front - .03f, 1.75f, z), new(.03f, 1.4f, .06f));
        if (f.Level == 2) return;
        f.Keep = true;
        f.Look(Slot.Marker, 0xFFDC9A, .3f, .45f); // with more glare around each bulb one wouldn't see the house from afar
        f.With(Slot.Marker);
        for (float z = -length / 2; z <= length / 2; z += .7f) f.Lathe(new(front - .42f, high - .14f, z), Vector3.UnitY, 6, (0, -.06f), (.06f, 0), (0, .07f));
        f.Keep = false;
    }

    /// Striped cloth over a window that looks to the left.
    static void Awning(Forge f, Vector3 top, float wide)
    {
        const int stripes = 8;
        f.Keep = true;
        for (int i = 0; i < stripes; i++)
        {
            float z = top.Z - wide / 2 + (i + .5f) * wide / stripes;
            f.Fixed(Slot.Load, i % 2 == 0 ? 0xF6EEDCu : 0x2F7C86u);
            f.At(Matrix4x4.CreateRotationZ(.42f) * Matrix4x4.CreateTranslation(top.X - .55f, top.Y - .22f, z), () => f.Box(default, new(1.2f, .04f, wide / stripes)));
            f.Box(new(top.X - 1.1f, top.Y - .56f, z), new(.03f, .2f, wide / stripes));
        }
        f.Keep = false;
    }

    /// A table under its parasol, flowers, and a machine with cold drinks.
    static void Outside(Forge f, float front)
    {
        f.Fixed(Slot.Load, 0x2F6E8E);
        f.Box(new(front - .4f, .95f, -4.9f + .55f), new(.75f, 1.9f, .95f), .04f);
        f.With(Slot.Head);
        f.Box(new(front - .79f, 1.25f, -4.35f), new(.02f, .95f, .7f), .01f);
        if (f.Level == 2) return;
        uint[] tins = [0xC8402F, 0xE3A32E, 0x4E8C4A, 0xD9762E];
        for (int i = 0; i < 12; i++)
        {
            f.Fixed(Slot.Load, tins[i % 4]);
            f.Box(new(front - .81f, .95f + i / 4 * .3f, -4.6f + i % 4 * .17f), new(.03f, .2f, .1f));
        }
        foreach (float z in new[] { -1.9f, .45f, 5.2f }) Tub(f, new(front - .5f, 0, z));
        var table = new Vector3(front - 2, 0, 3.1f);
        f.With(Slot.Paint3);
        f.Lathe(table, Vector3.UnitY, 14, (0, .74f), (.55f, .74f), (.55f, .78f), (0, .78f));
        f.With(Slot.Steel);
        f.Rod(table, table + new Vector3(0, 2.3f, 0), .03f, 8);
        f.Keep = true;
        for (int i = 0; i < 8; i++)
        {
            f.Fixed(Slot.Load, i % 2 == 0 ? 0xF6EEDCu : 0xE0762Eu);
            float from = i * MathF.Tau / 8, to = from + MathF.Tau / 8;
            foreach (int face in new[] { 1, -1 })
                f.Net(1, 1, (r, c) => table + (r == 0 ? new Vector3(0, 2.5f, 0) : new Vector3(1.35f * MathF.Cos(c == 0 ? from : to), 2.05f, 1.35f * MathF.Sin(c == 0 ? from : to))), _ => new(0, face, 0));
        }
        f.Keep = false;
    }

    /// Geraniums.
    static void Tub(Forge f, Vector3 foot)
    {
        f.Fixed(Slot.Load, 0x8A5A3A);
        f.Box(foot + new Vector3(0, .24f, 0), new(.42f, .48f, 1), .03f);
        for (int i = 0; i < 6; i++)
        {
            f.Fixed(Slot.Load, i % 2 == 0 ? 0x4C7A3Au : i % 3 == 0 ? 0xE0507Au : 0xD8402Fu);
            f.Lathe(foot + new Vector3(.06f * (i % 2 * 2 - 1), .46f, -.4f + i * .16f), Vector3.UnitY, 7, (0, 0), (.17f, .08f), (.12f, .24f), (0, .3f));
        }
    }
}
