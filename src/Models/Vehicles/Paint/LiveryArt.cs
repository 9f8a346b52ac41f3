namespace Roadmirth.Models;

/// What the liveries show: land and sea as their companies know them. All of it fits a long side as well as a pair of doors.
static class LiveryArt
{
    public static void Dusk(Poster on)
    {
        on.Sky(0x40558C, 0xFBA962);
        on.Sun(on.IsNarrow ? .62f : .70f, on.IsNarrow ? .40f : .52f, on.IsNarrow ? .46f : .56f, 0xFFD98E);
        on.Peaks(4, .28f, on.IsNarrow ? .30f : .48f, 2.2f, 0x7A5E88, 0xBE7A86, 0xFBE0C4);
        on.Pines(2, .22f, .46f, 0x4A4670);
        on.Pines(9, .08f, .66f, 0x2B2E4E);
    }

    public static void Wood(Poster on)
    {
        on.Sky(0x2F6F6C, 0xF0DCA0);
        on.Sun(on.IsNarrow ? .64f : .72f, on.IsNarrow ? .42f : .62f, .42f, 0xFBEBB4);
        on.Pines(3, .30f, .62f, 0x86A97E);
        on.Pines(5, .18f, .92f, 0x4C7F5E);
        on.Pines(8, .02f, 1.15f, 0x234B39);
    }

    public static void Orchard(Poster on)
    {
        on.Box(0, 0, on.Wide, on.High, 0x3A5A40);
        on.Rays(on.IsNarrow ? .5f : .80f, .10f, 26, 0x41664A);
        uint[] skins = [0xC8382A, 0xE8842A, 0xE9B53A, 0xB93434];
        float from = on.IsNarrow ? .42f : on.Wide * .64f, apart = on.IsNarrow ? .86f : 1.0f;
        for (int i = 0; from + i * apart < on.Wide + .5f; i++) Fruit(on, from + i * apart, on.Y(i % 2 * -.07f + .24f), (on.IsNarrow ? .50f : .62f) - i % 3 * .05f, skins[i % 4]);
    }

    static void Fruit(Poster on, float x, float y, float r, uint skin)
    {
        on.Disc(x + r * .06f, y + r * .06f, r, 0x17301F, .45f);
        on.Disc(x, y, r, Palette.Darker(skin, .80f));
        on.Disc(x - r * .08f, y - r * .08f, r * .90f, skin);
        on.Disc(x - r * .36f, y - r * .38f, r * .20f, 0xFFF4E0, .55f);
        on.Shape(0x4A3020, new(x - .03f, y - r * .85f), new(x + .05f, y - r * .85f), new(x + .12f, y - r * 1.28f), new(x + .05f, y - r * 1.31f));
        on.Shape(0x8DBB55, new(x + .07f, y - r * 1.02f), new(x + r * .45f, y - r * 1.40f), new(x + r * .95f, y - r * 1.32f), new(x + r * .62f, y - r * 1.02f));
    }

    public static void Ice(Poster on)
    {
        on.Sky(0x1A5F7C, 0xB5E0E2);
        on.Sun(on.IsNarrow ? .70f : .66f, on.IsNarrow ? .46f : .72f, .30f, 0xF6FBF4);
        on.Peaks(6, .26f, on.IsNarrow ? .36f : .62f, 1.7f, 0x63ABC2, 0xD5ECEE, 0xFAFDFB);
        on.Waves(.27f, .9f, 0x2F8CA6, 0x1F6F8C, 0x17566F);
    }

    public static void Harvest(Poster on)
    {
        on.Box(0, 0, on.Wide, on.High, 0xF0C765);
        on.Rays(on.IsNarrow ? .5f : .70f, .36f, 28, 0xF5D98C);
        on.Sun(on.IsNarrow ? .5f : .70f, on.IsNarrow ? .32f : .40f, on.IsNarrow ? .48f : .62f, 0xE9803A);
        on.Hills(.32f, .05f, 8, 2, 0xD8932F);
        float barn = on.IsNarrow ? on.Wide * .70f : on.Wide * .86f, foot = on.Y(.27f), size = on.IsNarrow ? .46f : .66f;
        on.Shape(0x8E2F24, new(barn - size, foot), new(barn - size, foot - size * .75f), new(barn - size * .62f, foot - size * 1.25f), new(barn, foot - size * 1.45f), new(barn + size * .62f, foot - size * 1.25f), new(barn + size, foot - size * .75f), new(barn + size, foot));
        on.Shape(0xF4E3C0, new(barn - size * .3f, foot), new(barn - size * .3f, foot - size * .62f), new(barn + size * .3f, foot - size * .62f), new(barn + size * .3f, foot));
        on.Hills(.22f, .05f, 6, 0, 0xBE7429);
        on.Hills(.10f, .04f, 7, 3, 0x934F24);
    }

    public static void Meadows(Poster on)
    {
        on.Sky(0x2E7FA6, 0xD9E8D4);
        on.Hills(.36f, .07f, 9, 0, 0x9CC27A);
        float x = on.Wide * (on.IsNarrow ? .70f : .80f), foot = on.Y(on.IsNarrow ? .22f : .30f), tall = on.IsNarrow ? .24f * on.High : 1.25f, hub = foot - tall;
        on.Shape(0xF3E8D2, new(x - tall * .26f, foot), new(x - tall * .15f, hub), new(x + tall * .15f, hub), new(x + tall * .26f, foot));
        on.Shape(0x8A3F30, new(x - tall * .19f, hub), new(x, hub - tall * .24f), new(x + tall * .19f, hub));
        for (int i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .32f) * MathF.PI / 2);
            Vector2 At(float along, float aside) => new Vector2(x, hub) + tall * new Vector2(cos * along - sin * aside, sin * along + cos * aside);
            on.Shape(0x3A3F4A, At(0, -.02f), At(.72f, -.02f), At(.72f, .02f), At(0, .02f));
            on.Shape(0xFBF6E8, At(.14f, .02f), At(.72f, .02f), At(.72f, .15f), At(.14f, .15f));
        }
        on.Hills(.26f, .07f, 7, 3, 0x6CA45C);
        on.Hills(.11f, .05f, 8, 5, 0x3A7448);
    }

    public static void Canyon(Poster on)
    {
        on.Sky(0x2A7482, 0xF4C183);
        on.Sun(on.IsNarrow ? .66f : .60f, on.IsNarrow ? .42f : .56f, .42f, 0xFFE9B8);
        on.Mesas(5, .18f, on.IsNarrow ? .40f : .66f, 2.2f, 0xA24A36, 0xC96843, 0xAD523B, 0xD9804F, 0xBE6145);
        on.Hills(.20f, .03f, 6, 0, 0x84392E);
        on.Hills(.09f, .03f, 9, 2, 0x5A2927);
    }

    public static void Coast(Poster on)
    {
        on.Sky(0x29567A, 0xF5BC8C);
        on.Sun(on.IsNarrow ? .36f : .66f, on.IsNarrow ? .34f : .40f, on.IsNarrow ? .40f : .50f, 0xFFE2A6);
        float x = on.Wide * (on.IsNarrow ? .74f : .86f), foot = on.Y(.24f), tall = on.IsNarrow ? .80f : 1.45f;
        on.Shape(0x2A3E52, new(x - tall * .9f, foot + .3f), new(x - tall * .42f, foot - tall * .06f), new(x + tall * .46f, foot - tall * .06f), new(x + tall * 1.1f, foot + .3f));
        for (int i = 0; i < 5; i++)
        {
            float low = foot - tall * i * .17f, high = low - tall * .17f, half = tall * (.15f - i * .011f);
            on.Shape(i % 2 == 0 ? 0xF4EBDAu : 0xC2402Fu, new(x - half, low), new(x - half + .01f * tall, high), new(x + half - .01f * tall, high), new(x + half, low));
        }
        float top = foot - tall * .85f;
        on.Shape(0xFFF3C0, new(x, top - tall * .07f), new(x - tall * 1.5f, top - tall * .28f), new(x - tall * 1.5f, top + tall * .10f));
        on.Shape(0x2A3242, new(x - tall * .13f, top), new(x - tall * .13f, top - tall * .03f), new(x + tall * .13f, top - tall * .03f), new(x + tall * .13f, top));
        on.Shape(0xFFE9A0, new(x - tall * .075f, top - tall * .03f), new(x - tall * .075f, top - tall * .13f), new(x + tall * .075f, top - tall * .13f), new(x + tall * .075f, top - tall * .03f));
        on.Shape(0xC2402F, new(x - tall * .10f, top - tall * .13f), new(x, top - tall * .24f), new(x + tall * .10f, top - tall * .13f));
        on.Waves(.27f, 1.1f, 0x4F8EA0, 0x33708A, 0x24546F, 0x1B3F58);
    }

    /// For polished tanks: two bands that rise in a wave. They end as high as they begin, so that they meet over the nose.
    public static void Swell(Poster on, uint colour, uint line)
    {
        on.Box(0, 0, on.Wide, on.High, 0xEDEFF0);
        float Low(float x)
        {
            float t = Math.Clamp((x / on.Wide - .52f) / .44f, 0, 1);
            return on.High * (.80f - (on.IsNarrow ? 0 : .52f * (.5f - .5f * MathF.Cos(t * MathF.Tau))));
        }
        foreach (var (lift, tone) in ((float, uint)[])[(.30f, line), (.17f, 0xEDEFF0), (.11f, colour)])
        {
            var edge = new List<Vector2> { new(0, on.High) };
            for (float x = 0; x <= on.Wide + .09f; x += .1f) edge.Add(new(x, Low(x) - lift));
            on.Shape(tone, [.. edge, new(on.Wide, on.High)]);
        }
    }

    /// For what is knocked about: one colour, with broad arrows at the end. Behind words they are faint.
    public static void Chevrons(Poster on, uint colour, uint second)
    {
        on.Box(0, 0, on.Wide, on.High, colour);
        float from = on.IsNarrow ? 0 : on.Wide * .62f, size = on.High / 2;
        for (float x = from - size; x < on.Wide + size; x += 1.1f) on.Shape(on.IsNarrow ? Palette.Darker(colour, .86f) : second, new(x, 0), new(x + .55f, 0), new(x + .55f + size, size), new(x + .55f, on.High), new(x, on.High), new(x + size, size));
    }
}
