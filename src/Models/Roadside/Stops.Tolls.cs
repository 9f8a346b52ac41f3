namespace Roadmirth.Models;

/// Toll stations: islands with their booths, and the roof over all lanes.
public static partial class Stops
{
    public const float LanePitch = 6.0f;
    /// How high a toll's roof begins, and the middle of its edge.
    const float Under = 5.35f, EdgeMiddle = 5.5f;

    /// One island of a toll station with its boom over the lane to the right; lanes repeat every six metres.
    public static void TollIsland(Forge f)
    {
        RoadLooks.Set(f, 0xC8402F);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Island(Lanes);
            f.At(new Vector3(0, .18f, .6f), () => f.Booth(.72f, 2.9f, 2.5f));
            f.With(Slot.Paint3);
            f.Box(new(0, .92f, .6f), new(1.5f, .16f, 2.96f), .01f);
            if (f.Level < 2) foreach (float z in new[] { -1.75f, 2.75f }) Tub(f, new(0, .18f, z));
            f.Post(new(0, .18f, -2.2f), 5.2f, .16f);
            f.Post(new(0, .18f, 3.4f), 5.2f, .16f);
            f.BarrierBox(new(.55f, .18f, 4.3f), 1.0f);
            Shield(f);
            // card reader on its stalk
            f.With(Slot.Paint2);
            f.Box(new(.78f, .80f, -1.35f), new(.26f, 1.25f, .34f), .03f);
            f.Box(new(.78f, 1.75f, -1.35f), new(.32f, .70f, .40f), .04f);
            f.With(Slot.Marker);
            f.Box(new(.945f, 1.85f, -1.35f), new(.012f, .20f, .24f));
            f.With(Slot.Reverse);
            f.Box(new(.945f, 1.60f, -1.35f), new(.012f, .06f, .14f));
        });
        f.BarrierArm("BarrierArm", "Body", new(.55f, 1.08f, 4.3f), 1, 3.7f);
        Signal(f, new(.55f, 2.55f, 4.15f));
        f.With(Slot.Paint2);
    }

    /// Before the booth.
    static void Shield(Forge f)
    {
        f.With(Slot.Paint3);
        f.Hull(Flat.Round([new(-7.6f, .18f), new(-3.4f, .18f), new(-3.4f, 1.15f), new(-6.9f, 1.0f)], .08f, f.Steps(2)), (_, _) => .42f,
            .08f);
        f.Stripes(new(0, .62f, -7.42f), Vector3.UnitX, new Vector3(0, .97f, .24f), .62f, .62f, 3, 0xC8402F);
        f.Bollard(new(0, .18f, -7.95f), .8f);
    }

    /// Thin roof over four lanes, cars inside and trucks outside: one sees the land above it. Its edges tell those who arrive what they pay.
    public static void TollRoof(Forge f, int price)
    {
        const float half = LanePitch * 2, deep = 11.8f, edge = deep + .15f, top = 5.66f, lights = 5.36f;
        RoadLooks.Set(f, 0xC8402F);
        f.Look(Slot.Head, 0xFFDCA2, .3f, .42f); // so many lamps: brighter ones would dazzle whoever arrives
        f.Look(Slot.Marker, 0xFFB030, .3f, .7f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint3);
            f.Hull([new(-deep, Under), new(deep, Under), new(deep + .3f, Under + .06f), new(deep + .3f, top - .06f), new(deep, top), new(-deep, top), new(-deep - .3f, top - .06f), new(-deep - .3f, Under + .06f)],
                (_, _) => half, .03f);
            f.With(Slot.Paint);
            f.Box(new(0, EdgeMiddle, 0), new(half * 2 + .04f, .22f, deep * 2 + .68f), .02f);
            f.Fixed(Slot.Trim, 0x4A6036); // stonecrop grows on it: by night a pale one outshone the moon
            f.Box(new(0, top, 0), new(half * 2 - .5f, .06f, deep * 2 - .5f), .01f);
            Ceiling(f, half, deep);
            Rim(f, half, deep);
            foreach (int way in new[] { -1, 1 }) // -1: seen by who drives along z
            {
                Board(-way * 3, way, "CARS", 3.1f);
                Board(-way * 9, way, $"TRUCKS ${price}", 6);
                Board(way * 6, way, "GOOD TRIP", 5.1f);
            }
        });
        foreach (int way in new[] { -1, 1 })
        foreach (int lane in new[] { 3, 9 })
        {
            float x = -way * lane;
            f.Switched($"RedLightOn_{x:0}", "Body", [new(x - .30f, lights, way * (edge + .25f))], Vector3.UnitZ * way, .17f, Slot.Tail);
            f.Switched($"GreenLightOn_{x:0}", "Body", [new(x + .30f, lights, way * (edge + .25f))], Vector3.UnitZ * way, .17f, Slot.Reverse);
        }

        // enamel in a pale frame, which from afar would be a row of dashes
        void Board(float x, int way, string words, float wide)
        {
            const float high = .92f;
            float rim = f.Fine ? .06f : 0;
            var middle = new Vector3(x, top + high / 2, way * (deep - .1f));
            f.Fixed(Slot.Trim, 0xF6EEDC);
            if (f.Fine) f.Box(middle, new(wide, high, .12f), .04f);
            f.Notice(words, middle + new Vector3(0, 0, way * .09f), way < 0 ? 180 : 0, .56f, .22f, .02f);
            f.Fixed(Slot.Trim, 0x1F5F56);
            f.Box(middle, new(wide - 2 * rim, high - 2 * rim, .16f), .03f);
        }
    }

    /// Bulbs along both fronts, and the lanes' numbers over those who arrive.
    static void Rim(Forge f, float half, float deep)
    {
        if (f.Level < 2)
        {
            f.With(Slot.Head);
            for (float x = -half + .5f; x < half; x += 1)
                foreach (int s in new[] { -1, 1 }) f.Lathe(new(x, EdgeMiddle, s * (deep + .34f)), Vector3.UnitZ * s, 6, (.07f, 0), (.05f, .07f), (0, .09f));
        }
        int number = 0;
        foreach (int way in new[] { -1, 1 })
        foreach (int lane in new[] { 9, 3 })
        {
            var at = new Vector3(-way * lane, 4.62f, way * (deep - .6f));
            f.With(Slot.Paint2);
            f.Box(at, new(1.1f, 1.1f, .14f), .05f);
            foreach (int s in new[] { -1, 1 }) f.Box(at + new Vector3(s * .4f, .65f, 0), new(.05f, .4f, .05f));
            f.With(Slot.Marker);
            f.Notice($"{++number}", at + new Vector3(0, 0, way * .08f), way < 0 ? 180 : 0, .74f, .2f, .02f);
        }
    }

    /// Girders over the islands, timber across them, and a lamp in every second field of each lane.
    static void Ceiling(Forge f, float half, float deep)
    {
        const float pitch = 2.9f;
        if (f.Level < 2)
        {
            f.With(Slot.Paint);
            foreach (float x in new[] { -half + .35f, -6, 0, 6, half - .35f }) f.Box(new(x, Under - .15f, 0), new(.22f, .30f, deep * 2 - .3f), .03f);
            f.Fixed(Slot.Trim, 0xB98753);
            for (int i = -3; i <= 4; i++) f.Box(new(0, Under - .13f, (i - .5f) * pitch), new(half * 2 - .4f, .26f, .20f), .02f);
        }
        foreach (float x in new[] { -9, -3, 3, 9f })
        foreach (int i in new[] { -3, -1, 1, 3 })
        {
            f.With(Slot.Paint2);
            f.Box(new(x, Under - .22f, i * pitch), new(3.1f, .12f, .62f), .03f);
            f.With(Slot.Head);
            f.Box(new(x, Under - .29f, i * pitch), new(2.8f, .04f, .40f), .01f);
        }
    }
}
