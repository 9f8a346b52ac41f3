using Roadmirth.Models.Creatures;

namespace Roadmirth.Models;

/// Who sits in the vehicles around the player, as one sees them through the glass from near by. Nobody is seen until a use of
/// the vehicle chooses who drives it, and who comes along.
public static class Riders
{
    /// Colours of skin, hair, top, what he wears under or over it, and hat.
    sealed record Look(Person.Shape Shape, uint Skin, uint Hair, uint Shirt, uint Under = 0x4A5A74, uint Extra = 0xF4EEE0)
    {
        readonly Lazy<(uint Colour, Vector3[] Corners)[]> parts = new(() => Bust.Of(Shape, [0xFFFFFF, Skin, Hair, Shirt, Under, 0, Extra, 0]));
        /// Head, neck and chest, seen from between the eyes.
        public (uint Colour, Vector3[] Corners)[] Parts => parts.Value;
    }

    static readonly Look[] drivers =
    [
        new(Person.Medium with { Head = "cap", Top = "jacket" }, 0xEDB893, 0x5B3F2C, 0x3F78AC, Extra: 0xE04A38), new(Person.Slim with { Head = "bob", Top = "stripes" }, 0xD9A47C, 0x3A2620, 0x2F8C86),
        new(Person.Medium with { Head = "quiff", Face = "beard", Top = "shirt" }, 0xA97450, 0x2A2426, 0xEFE7D6), new(Person.Slim with { Head = "ponytail", Top = "dungarees" }, 0xF0BE9C, 0xC8582A, 0xF2E7CC, 0x3D6E8E),
        new(Person.Stout with { Head = "straw hat", Face = "beard", Top = "braces" }, 0xE6AC86, 0xE4E0D8, 0xC9503C, Extra: 0x3A3A44),
    ];
    static readonly Look[] companions =
    [
        new(Person.Slim with { Head = "long hair", Top = "jacket" }, 0xEDB893, 0xE8BE5C, 0xD75C72), new(Person.Slim with { Head = "curls", Top = "stripes" }, 0x8A583E, 0x2B2022, 0x4F9CC4),
        new(Person.Medium with { Head = "beanie" }, 0xE3B08E, 0x6E4A30, 0x6F9A4A, Extra: 0xE9B23C),
    ];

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
        float was = f.Smooth;
        f.Smooth = 72;
        foreach (var (colour, corners) in look.Parts)
        {
            f.Fixed(Slot.Trim, colour);
            for (int i = 0; i < corners.Length; i += 3) f.Tri(corners[i], corners[i + 1], corners[i + 2], Vector3.Cross(corners[i + 1] - corners[i], corners[i + 2] - corners[i]));
            f.Done();
        }
        float shoulder = .098f * look.Shape.Height * look.Shape.Shoulders;
        bool isBare = look.Shape.ShortSleeves;
        foreach (int side in new[] { -1, 1 })
        {
            Vector3 hand = hands + new Vector3(side * apart, 0, -.03f), elbow = new(side * (shoulder + .07f), (hand.Y - .27f) / 2 - .12f, hand.Z * .42f);
            f.Fixed(Slot.Trim, look.Shirt);
            f.Tube([new(side * shoulder, -.27f, -.03f), Vector3.Lerp(new(side * shoulder, -.27f, -.03f), elbow, .5f) + new Vector3(side * .012f, 0, 0), elbow], .052f, 6, false);
            if (isBare) f.Fixed(Slot.Trim, look.Skin);
            f.Tube([elbow, hand], .042f, 6, false);
            f.Fixed(Slot.Trim, look.Skin);
            f.Lathe(hand - new Vector3(0, .045f, 0), Vector3.UnitY, 6, (.022f, 0), (.046f, .040f), (0, .090f));
        }
        f.Smooth = was;
    });
}
