namespace Roadmirth.Models;

/// What all trailers share. Origin on the road below the kingpin; the fifth wheel meets it at 1.20 m.
public static class Undercarriage
{
    /// Front edge of an ordinary trailer, ahead of the kingpin.
    public const float Nose = 1.2f;

    /// EdgeTo: how far ahead the deck has an edge that carries side lamps.
    public static void TrailerGear(this Forge f, float rear, float[] axles, float deck, float legs = -1.75f, bool guard = true, float edgeTo = Nose,
        string wheel = "trailer", float spine = .48f, Slot frame = Slot.Dark)
    {
        float radius = wheel == "small" ? .40f : .50f;
        // thin neck over the tractor, deep rails behind it
        f.With(frame);
        float neck = MathF.Max(deck - .02f, 1.36f); // low decks step down behind the tractor
        f.Pair(() => f.Extrude([new(Nose - .05f, 1.22f), new(Nose - .05f, neck), new(-1.7f, neck), new(-2.4f, deck - .02f),
            new(rear + .1f, deck - .02f), new(rear + .1f, deck - .30f), new(-2.9f, deck - .42f), new(-1.5f, 1.22f)], spine - .03f, spine + .03f));
        if (f.Fine)
            for (float z = rear + .5f; z < -2.2f; z += 1.3f)
                f.Box(new(0, deck - .16f, z), new(spine * 2, .16f, .08f));
        f.With(Slot.Dark);
        f.Box(new(0, 1.215f, 0), new(.95f, .025f, 1.5f));
        f.Lathe(new(0, 1.21f, 0), -Vector3.UnitY, 12, (.045f, 0), (.045f, .03f), (.026f, .035f), (.026f, .07f), (.045f, .075f),
            (.045f, .09f), (0, .092f));
        f.Socket("kingpin", new(0, 1.2f, 0));

        foreach (float z in axles)
        {
            f.Axle(z, radius, .93f, wheel);
            f.Pair(() =>
            {
                f.With(Slot.Dark);
                f.Extrude([new(z + .62f, deck - .34f), new(z + .48f, radius - .08f), new(z + .38f, radius - .10f),
                    new(z - .30f, radius + .12f), new(z - .30f, radius + .24f), new(z + .30f, radius + .12f), new(z + .42f, deck - .34f)],
                    spine - .05f, spine + .05f, .01f);
                f.Rod(new(spine, radius + .2f, z - .32f), new(spine, deck - .32f, z - .32f), .10f, 10);
            });
        }
        float last = axles.Min();
        f.Pair(() =>
        {
            // landing leg; its foot comes down when the trailer stands alone
            f.With(Slot.Steel);
            f.Box(new(.62f, (deck + .50f) / 2 - .1f, legs), new(.11f, deck - .42f, .11f), .01f);
            f.Moving("leg", new(.62f, .3f, legs), -Vector3.UnitY, 0, .27f, () =>
            {
                f.With(Slot.Steel);
                f.Box(new(.62f, .56f, legs), new(.085f, .56f, .085f));
                f.Box(new(.62f, .285f, legs), new(.24f, .03f, .22f), .008f);
            }, slides: true);
            f.Flap(.93f, last - radius - .12f, .60f, deck - .2f, .26f);
            if (guard)
            {
                float from = axles.Max() + radius + .25f;
                f.With(Slot.Steel, 0xB4B8BE);
                foreach (float y in new[] { .62f, .90f })
                    f.Box(new(1.20f, y, (legs - .5f + from) / 2), new(.04f, .13f, legs - .5f - from), .012f);
                for (float z = from + .2f; z < legs - .4f; z += 1.5f)
                    f.Box(new(1.15f, (deck + .55f) / 2, z), new(.05f, deck - .55f, .07f));
            }
            f.With(Slot.Marker);
            for (float z = rear + .5f; z < edgeTo; z += 2.6f) f.Box(new(1.275f, deck - .08f, z), new(.03f, .05f, .12f), .01f);
        });
        f.With(Slot.Steel);
        f.Rod(new(-.62f, .95f, legs), new(.62f, .95f, legs), .025f, 6);
        f.Moving("crank", new(.70f, .95f, legs), Vector3.UnitX, 0, MathF.Tau, () =>
        {
            f.With(Slot.Steel);
            f.Rod(new(.64f, .95f, legs), new(.80f, .95f, legs), .022f, 6);
            f.Rod(new(.80f, .95f, legs), new(.80f, .68f, legs), .02f, 6);
            f.Rod(new(.80f, .68f, legs), new(.94f, .68f, legs), .026f, 6);
        });
        // bar that stops cars, and a panel for the number plate
        f.With(Slot.Steel);
        f.Wrapped(() =>
        {
            f.Box(new(0, .55f, rear + .10f), new(2.46f, .16f, .10f));
            f.Box(new(0, deck - .18f, rear + .04f), new(1.3f, .34f, .05f));
        });
        f.Pair(() => f.Box(new(.60f, (.55f + deck) / 2 - .1f, rear + .12f), new(.08f, deck - .62f, .08f)));
        f.RearLamps(rear + .03f, deck - .20f, .90f);
    }

    /// Deck of planks between steel edges.
    public static void PlankDeck(this Forge f, float rear, float front, float top, float half = 1.27f)
    {
        f.Wrapped(() =>
        {
            f.With(Slot.Paint);
            f.Pair(() => f.Box(new(half - .045f, top - .075f, (rear + front) / 2), new(.09f, .17f, front - rear)));
            foreach (float z in new[] { front, rear }) f.Box(new(0, top - .075f, z), new(half * 2, .17f, .06f));
        });
        var r = new Random(4);
        int n = f.Level == 0 ? 14 : 1;
        float w = (half - .09f) * 2 / n;
        for (int i = 0; i < n; i++)
        {
            f.Fixed(Slot.Load, f.Level > 0 ? 0xA98458u : new uint[] { 0xB08C5E, 0xA47F54, 0xB8966A, 0x9C7850 }[r.Next(4)]);
            f.Box(new((i + .5f - n / 2f) * w, top - .02f, (rear + front) / 2), new(w - (n > 1 ? .008f : 0), .05f, front - rear - .06f));
        }
    }
}
