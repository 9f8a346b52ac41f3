namespace Roadmirth.Models;

/// Who sits in the vehicles around the player, as one sees them through the glass from near by. Nobody is seen until a use of
/// the vehicle chooses who drives it, and who comes along.
public static class Riders
{
    enum Head { Hair, Long, Cap, Straw }

    sealed record Look(uint Skin, uint Hair, uint Shirt, Head Head = Head.Hair, uint Hat = 0, bool Beard = false, bool Shades = false);

    static readonly Look[] drivers =
    [
        new(0xEDB893, 0x5B3F2C, 0x4F8FC0, Head.Cap, 0xD8392B), new(0xD9A47C, 0x3A2620, 0xF2C14E, Head.Long, Shades: true), new(0xA97450, 0x2A2426, 0xEFE7D6, Beard: true),
        new(0xF0BE9C, 0xC8582A, 0x4FA08C, Head.Long), new(0xE6AC86, 0xE4E0D8, 0xD96A45, Head.Straw, 0xE9CF8C, Beard: true),
    ];
    static readonly Look[] companions = [new(0xEDB893, 0xE8BE5C, 0xE0718A, Head.Long), new(0x8A583E, 0x2B2022, 0x7FB8D6, Shades: true), new(0xE3B08E, 0x6E4A30, 0x8FB45A, Head.Cap, 0x3F7396)];

    public static readonly string[] Drivers = [.. drivers.Select((_, i) => $"driver {i + 1}")], Companions = [.. companions.Select((_, i) => $"companion {i + 1}")];

    public const string Passengers = "passengers";

    /// Eye: the driver's. The seat beside him is on the other side. Wheel: its middle and radius.
    public static void Riding(this Forge f, Vector3 eye, Vector3 wheel, float radius)
    {
        if (!f.Fine) return;
        for (int i = 0; i < drivers.Length; i++)
            f.Loose(Drivers[i], "body", eye, () => f.Sitting(eye, drivers[i], wheel - eye + new Vector3(0, radius * .35f, 0), radius * .93f), hidden: true);
        for (int i = 0; i < companions.Length; i++)
            f.Loose(Companions[i], "body", eye with { X = -eye.X }, () => f.Sitting(eye with { X = -eye.X }, companions[i], new(0, -.56f, .26f), .09f), hidden: true);
    }

    /// Who looks out of a bus. Eyes: where they have them.
    public static void Travelling(this Forge f, params Vector3[] eyes)
    {
        if (f.Fine) f.Loose(Passengers, "body", Vector3.Zero, () =>
        {
            for (int i = 0; i < eyes.Length; i++) f.Sitting(eyes[i], i % 2 == 0 ? companions[i / 2 % companions.Length] : drivers[(i * 3 + 1) % drivers.Length], new(0, -.52f, .22f), .09f);
        }, hidden: true);
    }

    /// Hands: the place between them, seen from the eyes, and how far each is from there.
    static void Sitting(this Forge f, Vector3 eye, Look look, Vector3 hands, float apart) => f.At(eye, () =>
    {
        f.Fixed(Slot.Trim, look.Shirt);
        f.Loft([Ring(-.62f, .16f, .11f), Ring(-.32f, .20f, .12f), Ring(-.195f, .19f, .10f), Ring(-.13f, .07f, .06f)], caps: false);
        foreach (int side in new[] { -1, 1 })
        {
            var hand = hands + new Vector3(side * apart, 0, -.03f);
            f.Fixed(Slot.Trim, look.Shirt);
            f.Tube([new(side * .17f, -.20f, -.01f), new(side * .25f, (hand.Y - .20f) / 2 - .10f, hand.Z * .42f), hand], .046f, 4, false);
            f.Fixed(Slot.Trim, look.Skin);
            f.Box(hand, new(.075f, .08f, .075f));
        }
        f.Lathe(default, Vector3.UnitY, 8, (.058f, -.16f), (.102f, -.06f), (.112f, .05f), (0, .135f));
        f.Fixed(Slot.Trim, 0x2A2022);
        if (look.Shades) f.Box(new(0, .018f, .092f), new(.17f, .042f, .04f));
        else foreach (int side in new[] { -1, 1 }) f.Patch(new(side * .038f, .012f, .107f), new(.011f, 0, 0), new(0, .016f, 0), Vector3.UnitZ);
        if (!look.Beard)
        {
            f.Fixed(Slot.Trim, 0xA8504A);
            f.Patch(new(0, -.052f, .1035f), new(.030f, 0, 0), new(0, .006f, 0), Vector3.UnitZ); // a friendly mouth
        }
        f.Fixed(Slot.Trim, look.Hair);
        if (look.Beard) f.Box(new(0, -.085f, .055f), new(.14f, .085f, .105f));
        if (look.Head == Head.Long) f.Box(new(0, -.07f, -.07f), new(.21f, .25f, .11f));
        f.Lathe(new(0, .012f, -.012f), new(0, 1, -.55f), 8, (.119f, 0), (.108f, .07f), (0, .14f)); // leaves the face free
        if (look.Head is not (Head.Cap or Head.Straw)) return;
        f.Fixed(Slot.Trim, look.Hat);
        f.Lathe(new(0, .055f, 0), new(0, 1, -.12f), 8, (.122f, 0), (.112f, .07f), (0, .105f));
        if (look.Head == Head.Cap) f.Box(new(0, .062f, .15f), new(.15f, .016f, .12f));
        else f.Lathe(new(0, .05f, 0), new(0, 1, -.12f), 8, (0, 0), (.20f, .006f), (0, .02f));
    });

    static Vector3[] Ring(float high, float half, float deep) => [.. Enumerable.Range(0, 8).Select(i =>
    {
        var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 8);
        return new Vector3(cos * half, high, sin * deep);
    })];
}
