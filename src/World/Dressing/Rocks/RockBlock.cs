namespace Roadmirth.World;

/// Where a block ends at a crack: the front of its foot, the front of its top, and how far its top reaches back.
readonly record struct BlockEnd(Vector3 Front, Vector3 Rim, Vector3 Back);

/// One block of rock between two cracks: a few great planes. Its sides and its top reach back into the hill, behind whatever stands beside it.
/// Whole: none of its pieces is much longer. Apart: metres from one plant to the next.
sealed class RockBlock(Chisel chisel, BlockEnd a, BlockEnd b, int seed, float whole, float apart)
{
    static readonly Vector3 shade = new(.60f, .61f, .66f);

    /// Metres by which it reaches into its neighbours.
    const float overlap = .08f;

    readonly (float Into, Vector3? At)[] ledge = [.. Enumerable.Repeat((float.MaxValue, default(Vector3?)), (int)(PlaneMaths.XZDistance(a.Front, b.Front) / apart))];
    /// Where something may grow, as long as it is hewn for close by.
    public IEnumerable<Vector3> Ledge => ledge.Select(static place => place.At).OfType<Vector3>();

    readonly Vector3 foot = (a.Front + b.Front) / 2, back = (a.Back + b.Back) / 2;

    float Dice(int k) => Noise.Dice(seed, k, 84);

    /// Detail: 0 from afar, 2 from close by, with worn edges.
    public void Hew(MeshBuilder mesh, Vector3 stone, Vector3 cap, int detail)
    {
        Vector3 right = PlaneMaths.XZDirection(b.Front - a.Front), into = new(-right.Z, 0, right.X), up = Vector3.UnitY;
        if (Vector3.Dot(into, back - foot) < 0) into = -into;
        float wide = PlaneMaths.XZDistance(a.Front, b.Front), tall = back.Y - foot.Y, size = Math.Min(tall, wide), low = Math.Min(a.Front.Y, b.Front.Y);
        float deep = Math.Max(Vector3.Dot(back - foot, into), .1f), lean = Math.Clamp(Vector3.Dot((a.Rim + b.Rim) / 2 - foot, into) / tall, .03f, 1.2f), prow = wide * (.4f * Dice(1) - .2f);
        Vector3 front = up * lean - into, above = up + right * ((a.Back.Y - b.Back.Y) / wide) - into * (.16f + .30f * Dice(8));
        chisel.Begin(foot)
            .Take(into, foot + into * (deep + .4f), Chisel.Face.Hidden)
            .Take(-up, foot with { Y = low }, Chisel.Face.Hidden)
            .Take(Beside(a, -right), a.Front - right * overlap)
            .Take(Beside(b, right), b.Front + right * overlap)
            .Take(above, back, Chisel.Face.Level);
        if (detail < 2) chisel.Take(front, foot);
        else
        {
            float turn = .04f + .16f * Dice(2);
            var nose = foot + right * prow - into * (.05f * wide);
            chisel.Take(front - right * turn, nose).Take(front + right * (.24f - turn) + up * .06f * Dice(7), nose);
        }
        // frost has taken a shoulder, but leaves something for the next block to stand on
        if (detail > 0 && Dice(9) < .7f)
            chisel.Take(front + up * (.5f + .9f * Dice(10)) + right * (Math.Min(.6f, .5f * deep / wide) * (2 * Dice(11) - 1)), foot with { Y = back.Y } + into * (lean * tall) + right * (wide * .5f * (Dice(12) - .5f)) - up * (size * (.08f + .18f * Dice(13))));
        if (detail < 2) chisel.Build(mesh, (face, looks, at) => Colour(face, looks, at, 1));
        else
            new Joints(chisel, right, -into, whole, seed).Part(foot with { Y = low }, wide, tall, (piece, light) =>
            {
                piece.Bevel(Math.Clamp(.045f * size, .07f, .25f), hang: light < .6f ? whole * (.10f + .25f * light) : 0);
                FindRoom(piece);
                piece.Build(mesh, (face, looks, at) => Colour(face, looks, at, .94f + .12f * light));
            });

        Vector3 Colour(Chisel.Face face, Vector3 looks, Vector3 at, float light)
        {
            if (face is Chisel.Face.Level or Chisel.Face.Lip) return cap;
            float high = Math.Clamp((at.Y - low) / tall, 0, 1), turned = Vector3.Dot(looks, right), aside = Math.Abs(Vector3.Dot(at - foot, right) - prow) / wide;
            var colour = stone * light * Vector3.Lerp(shade, Vector3.One, .3f + .7f * high) * (1.08f - .26f * turned * turned - .18f * aside);
            return face switch
            {
                Chisel.Face.Edge => colour * (1.12f + .10f * Math.Max(looks.Y, 0)),
                Chisel.Face.Crack => colour * (1.05f + .25f * looks.Y),
                Chisel.Face.Joint => colour * .9f,
                _ => colour,
            };
        }
    }

    /// Blocks on both sides of a crack end in the same plane: no slit opens where the hill bends.
    static Vector3 Beside(BlockEnd end, Vector3 outward)
    {
        var into = PlaneMaths.XZDirection(end.Back - end.Front);
        Vector3 side = new(into.Z, 0, -into.X);
        return Vector3.Dot(side, outward) < 0 ? -side : side;
    }

    /// Finds room along the edge of its top, each time on the piece that stands foremost.
    void FindRoom(Chisel piece)
    {
        const float step = .25f;
        for (int i = 0; i < ledge.Length; i++)
        {
            float along = (i + Dice(20 + i)) / ledge.Length;
            Vector3 from = Vector3.Lerp(a.Front, b.Front, along), way = Vector3.Lerp(a.Back, b.Back, along) - from;
            float deep = PlaneMaths.XZDistance(way, Vector3.Zero);
            way /= deep;
            for (float into = step; into < Math.Min(deep, ledge[i].Into); into += step)
                if (piece.Stand(from + way * into) != null)
                {
                    ledge[i] = (into, piece.Stand(from + way * (into + step * (1 + Dice(50 + i)))));
                    break;
                }
        }
    }
}
