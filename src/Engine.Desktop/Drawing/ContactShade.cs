namespace Roadmirth.Engine.Desktop;

/// The soft dark patch below whatever stands on the ground. Without sun nothing else keeps a car from floating.
static class ContactShade
{
    const float strength = .88f, reach = 300, smallest = .35f, widest = 1.5f;

    /// Its place, and the ground that it covers in its own space. Share: how much of it one sees.
    public static void Under(Sight sight, in Matrix4x4 world, Vector2 min, Vector2 max, float share = 1)
    {
        if (sight.IsShadow || min == max) return;
        // what lies on its side touches the ground elsewhere
        float away = Vector3.Distance(world.Translation, sight.Eye), upright = Math.Clamp((world.M22 - .7f) * 5, 0, 1);
        float dark = strength * share * upright * Math.Clamp((reach - away) / (reach * .3f), 0, 1);
        if (dark < .02f || !sight.Frustum.Sees(world.Translation, (max - min).Length())) return;
        sight.Decals.Add(Patch(world, min, max, dark, smallest));
    }

    /// Below who rides in the cab: with folded legs it takes little of its seat, and the air beside that stays clear.
    public static void Inside(Sight sight, in Matrix4x4 world, Vector2 min, Vector2 max)
    {
        var half = (max - min) / 2 * new Vector2(1, .3f);
        sight.InsideDecals.Add(Patch(world, -half, half, strength, smallest: 0));
    }

    static Lying Patch(in Matrix4x4 world, Vector2 min, Vector2 max, float dark, float smallest)
    {
        Vector2 middle = (min + max) / 2, half = (max - min) / 2;
        float rim = Math.Clamp(Math.Min(half.X, half.Y) * 1.1f, smallest, widest);
        half += new Vector2(rim * .45f);
        return new()
        {
            Middle = new(Vector3.Transform(new(middle.X, .03f, middle.Y), world), Lying.Shade), Colour = new(0, 0, 0, dark),
            X = new(Vector3.TransformNormal(Vector3.UnitX, world) * half.X, rim / half.X),
            Z = new(Vector3.TransformNormal(Vector3.UnitZ, world) * half.Y, rim / half.Y),
        };
    }
}
