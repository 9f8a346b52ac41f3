namespace Roadmirth.Models;

/// What makes one car differ from the next of its kind: a roof in another colour, a stripe, a taxi's sign, what lies on the roof.
/// All are hidden until a use of the car chooses some.
public static class CarExtras
{
    public const string Roof = "other roof", Stripe = "stripe", Taxi = "taxi sign";
    /// Of which at most one lies on a roof.
    public static readonly string[] Loads = ["surfboard", "suitcases", "roof box"];

    internal static void Extra(this Forge f, string name, Action build)
    {
        if (f.Level < 2) f.Loose(name, "body", Vector3.Zero, build, hidden: true);
    }

    /// Half: how wide the body is at (z, y), and where along it that bends. Lowest: where its sides are free of wheels.
    internal static void Extras(this Forge f, HouseShape s, Func<float, float, float> half, float[] cuts, float rear, float lowest)
    {
        float high = s.Belt - .095f, middle = (s.High.front + s.High.rear) / 2, top = s.Top + s.Rise;
        if (high - lowest > .04f)
            f.Extra(Stripe, () => f.Pair(() =>
            {
                f.With(Slot.Paint2);
                f.Sheet((z, y) => new(half(z, y), y, z), new(0, lowest, 0),
                    [[new(rear, lowest), new(s.Low.front - .1f, lowest), new(s.Low.front + .22f, lowest + .01f), new(s.Low.front - .1f, high), new(rear, high)]], cuts, [.5f, .7f], 0, .006f);
            }));
        f.Extra(Taxi, () => f.At(new Vector3(0, top, middle + .1f), () =>
        {
            f.With(Slot.Marker);
            f.Box(new(0, .07f, 0), new(.56f, .14f, .16f), .03f);
            f.Fixed(Slot.Load, 0x2A2A2E);
            foreach (int side in new[] { -1, 1 }) f.Text("TAXI", new(0, .07f, side * .08f), side > 0 ? 0 : 180, .085f, .2f);
        }));
        if (s.High.front - s.High.rear >= 1) f.OnRoof(new(0, top - .015f, middle), s.High.half);
    }

    /// What one takes along on holiday, on a rack. Half: of the roof.
    internal static void OnRoof(this Forge f, Vector3 at, float half)
    {
        void Rack()
        {
            f.With(Slot.Dark);
            foreach (float z in new[] { -.38f, .38f }) f.Box(new(0, .035f, z), new(2 * half - .30f, .04f, .05f));
        }
        Load(0, () =>
        {
            f.Fixed(Slot.Load, 0x3FA9A4);
            Vector2[] side = [new(-1.08f, 0), new(-.75f, .20f), new(-.2f, .265f), new(.45f, .24f), new(.95f, .12f), new(1.12f, 0)];
            Vector2[] board = [.. side, .. side.Reverse().Skip(1).SkipLast(1).Select(p => p with { Y = -p.Y })];
            f.Loft([[.. board.Select(p => new Vector3(p.Y, .06f, p.X - .2f))], [.. board.Select(p => new Vector3(p.Y, .115f, p.X - .2f))]]);
            f.Fixed(Slot.Load, 0xF6EBD3);
            f.Box(new(0, .115f, -.25f), new(.08f, .012f, 1.75f));
        });
        Load(1, () =>
        {
            foreach (var (at, size, colour) in new[] { (new Vector3(-.20f, .17f, -.16f), new Vector3(.52f, .22f, .62f), 0xA8623Fu), (new(.29f, .15f, -.22f), new(.38f, .18f, .50f), 0x3F7F86), (new(.10f, .14f, .34f), new(.74f, .16f, .30f), 0xD9B45A) })
            {
                f.Fixed(Slot.Load, colour);
                f.Box(at, size, .03f);
            }
        });
        Load(2, () =>
        {
            f.Fixed(Slot.Load, 0x3B434C);
            f.Hull(Flat.Round([new(-.85f, .06f), new(.80f, .06f), new(.92f, .12f), new(.55f, .33f), new(-.75f, .35f), new(-.88f, .28f)], .05f, f.Steps(1)), (_, _) => .36f, .05f, steps: 1);
        });

        void Load(int which, Action build) => f.Extra(Loads[which], () => f.At(at, () => { Rack(); build(); }));
    }
}
