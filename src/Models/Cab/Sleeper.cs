namespace Roadmirth.Models;

/// Bunk, cupboards and curtains behind the seats, in the truck's own space.
static class Sleeper
{
    public static void Build(Forge f, CabinStyle style, float front, float back, float floor) => f.Part("Sleeper", null, new(0, floor, back), () =>
    {
        const float half = 1.10f, top = 3.5f;
        // open towards the seats; above them a strip closes the step in the ceiling
        Vector3[] Ring(float z) => [new(-half, floor, z), new(half, floor, z), new(half, top, z), new(-half, top, z)];
        f.Inside = true;
        f.Fixed(Slot.Trim, style.Lining);
        f.Loft([Ring(back), Ring(front + .02f)], false);
        f.Patch(new(0, (floor + top) / 2, back), new(half, 0, 0), new(0, (top - floor) / 2, 0), -Vector3.UnitZ);
        f.Patch(new(0, top - .26f, front + .02f), new(half, 0, 0), new(0, .26f, 0), Vector3.UnitZ);
        f.Inside = false;
        float deep = MathF.Min(.98f, front - back - .55f), z = back + deep / 2 + .02f;
        f.Fixed(Slot.Load, style.Face);
        f.Box(new(0, floor + .28f, z), new(2.12f, .56f, deep), .02f);
        foreach (int s in new[] { -1, 0, 1 }) f.Box(new(s * .70f, 3.05f, back + .24f), new(.68f, .46f, .40f), .02f);
        f.Fixed(Slot.Trim, 0xEADBBE);
        f.Box(new(0, floor + .64f, z), new(2.06f, .20f, deep - .02f), .07f);
        f.Box(new(-.42f, floor + .725f, z + .01f), new(.24f, .115f, deep + .03f), .05f);
        f.Fixed(Slot.Trim, 0x3F6F7E);
        f.Box(new(.18f, floor + .71f, z + .01f), new(1.55f, .12f, deep + .02f), .05f);
        f.Fixed(Slot.Trim, 0xF4ECDC);
        f.Box(new(-.80f, floor + .78f, z - .02f), new(.40f, .15f, .62f), .06f);
        f.Fixed(Slot.Chrome, 0xE4E6EA);
        foreach (int s in new[] { -1, 0, 1 }) f.Box(new(s * .70f, 2.90f, back + .45f), new(.12f, .012f, .02f), .003f);
        f.Fixed(Slot.Trim, style.Accent);
        foreach (int s in new[] { -1, 1 }) // drawn curtains
            for (int i = 0; i < 5; i++) f.Box(new(s * (1.0f - i * .035f), 2.35f, front - .10f - (i & 1) * .022f), new(.04f, 1.25f, .05f), .014f);
    });
}
