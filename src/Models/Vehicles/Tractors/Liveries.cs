namespace Roadmirth.Models;

/// Paint schemes for trucks with a bonnet. Areas of one scheme must not overlap.
public static class Liveries
{
    /// Three warm stripes that climb the sleeper.
    public static Livery Sunset()
    {
        var line = new Vector2[] { new(5, 1.42f), new(-.15f, 1.42f), new(-1.35f, 2.62f), new(-4, 2.62f) };
        return new Livery().Stripe(Slot.Paint2, .135f, .0f, line).Stripe(Slot.Paint3, .135f, -.155f, line);
    }

    /// Flames from the nose back over the doors.
    public static Livery Flames() => new Livery()
        .Flames(Slot.Paint2, new(4.6f, 2.6f), new(4.6f, 1.0f), (new(-.15f, 2.02f), new(1.9f, 1.80f)),
        (new(-2.15f, 1.76f), new(.95f, 1.56f)), (new(-1.35f, 1.42f), new(1.15f, 1.32f)), (new(-.35f, 1.14f), new(2.2f, 1.10f)));

    /// Two colours, parted by a wave with a thin line.
    public static Livery Wave()
    {
        var top = Livery.Soft(new(5, 1.50f), new(3, 1.50f), new(1.3f, 1.62f), new(-.3f, 2.02f), new(-1.6f, 2.10f),
            new(-2.6f, 1.98f), new(-4, 1.9f));
        return new Livery().Add(Slot.Paint2, top.Append(new(-4, .5f)).Append(new(5, .5f)).ToArray())
            .Stripe(Slot.Paint3, .045f, -.085f, top);
    }
}
