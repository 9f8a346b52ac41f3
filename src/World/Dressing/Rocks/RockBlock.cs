namespace Roadmirth.World;

/// Where a block ends at a crack: the front of its foot, the front of its top, and how far its top reaches back.
readonly record struct BlockEnd(Vector3 Front, Vector3 Rim, Vector3 Back);

/// One block of rock between two cracks: a few great planes. Its sides and its top reach back into the hill, behind whatever stands beside it.
/// Whole: none of its pieces is much longer. Apart: metres from one plant to the next. Fall: how steeply its top falls forward at most.
sealed class RockBlock(Chisel chisel, BlockEnd a, BlockEnd b, int seed, float whole, float apart, float fall = float.MaxValue)
{
    static readonly Vector3 shade = new(.62f, .63f, .70f), cool = new(.84f, .87f, .98f), warm = new(1.15f, 1.10f, 1.03f);

    /// Metres by which it reaches into its neighbours.
    const float overlap = .08f;
    /// Metres by which it grows wider with each metre of height. The next block stands deep in it, between the same two cracks: their sides would
    /// lie in one plane, and flicker.
    const float widens = .01f;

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
        float deep = Math.Max(Vector3.Dot(back - foot, into), .1f), lean = Math.Clamp(Vector3.Dot((a.Rim + b.Rim) / 2 - foot, into) / tall, .03f, 1.2f), prow = wide * (.6f * Dice(1) - .3f);
        Vector3 front = up * lean - into, above = up + right * ((a.Back.Y - b.Back.Y) / wide) - into * Math.Min(.16f + .30f * Dice(8), fall);
        chisel.Begin(foot)
            .Take(into, foot + into * (deep + .4f), Chisel.Face.Hidden)
            .Take(-up, foot with { Y = low }, Chisel.Face.Hidden)
            .Take(Beside(a, -right) - up * widens, (a.Front + a.Rim) / 2 - right * overlap)
            .Take(Beside(b, right) - up * widens, (b.Front + b.Rim) / 2 + right * overlap)
            .Take(above, back, Chisel.Face.Level);
        // two great faces: one takes the light, the other stands in the shade. Where they end the hill is near
        float stands = Math.Min(.12f * wide, 1.4f);
        var nose = foot + right * prow - into * stands;
        chisel.Take(front - right * (stands / (wide / 2 + prow)), nose).Take(front + right * (stands / (wide / 2 - prow)) + up * .10f * Dice(7), nose);
        if (detail == 2)
            foreach (var (end, side, chance) in (ReadOnlySpan<(BlockEnd, Vector3, float)>)[(a, -right, Dice(14)), (b, right, Dice(15))])
            {
                chisel.Take(side * (.8f + .5f * chance) - into + up * (.3f * chance), end.Front - side * (Math.Min(.2f * wide, .3f * deep) * (.3f + .8f * chance)));
                if (chance < .3f) chisel.Take(side + up * (.6f + chance) - into * (.5f * chance), end.Back - side * (.16f * size) + into * .6f);
            }
        // frost has taken a shoulder, but leaves something for the next block to stand on
        if (detail > 0 && Dice(9) < .7f)
            chisel.Take(front + up * (.5f + .9f * Dice(10)) + right * (Math.Min(.6f, .5f * deep / wide) * (2 * Dice(11) - 1)), foot with { Y = back.Y } + into * (lean * tall) + right * (wide * .5f * (Dice(12) - .5f)) - up * (size * (.08f + .18f * Dice(13))));
        if (detail < 2) chisel.Build(mesh, (face, looks, at) => Colour(face, looks, at, 1), lit: Lit);
        else
            new Joints(chisel, right, -into, whole, seed).Part(foot with { Y = low }, wide, tall, (piece, light) =>
            {
                piece.Bevel(Math.Clamp(.05f * size, .08f, .35f));
                FindRoom(piece);
                piece.Build(mesh, (face, looks, at) => Colour(face, looks, at, .94f + .12f * light), bare: .13f * whole);
            });

        // from afar a flank that barely comes out from behind the next block is thinner than a pixel: its edge takes the front's light, or it would be a dashed line
        Vector3 Lit(Vector3 looks, Vector3 at)
        {
            float behind = Vector3.Dot(at - foot, into) - lean * (at.Y - foot.Y);
            return looks - into * (2 * Math.Clamp(1 - behind / 4, 0, 1) * Math.Max(1 + 2 * Vector3.Dot(looks, into), 0));
        }

        Vector3 Colour(Chisel.Face face, Vector3 looks, Vector3 at, float light)
        {
            float high = Math.Clamp((at.Y - low) / tall, 0, 1), turned = Vector3.Dot(looks, right);
            var colour = stone * light * Vector3.Lerp(shade, Vector3.One, .3f + .7f * high) * Vector3.Lerp(cool, warm, Math.Clamp(.55f + 1.5f * turned, 0, 1));
            return face switch
            {
                Chisel.Face.Level => cap,
                Chisel.Face.Edge => colour * (1 + .12f * Math.Max(looks.Y, 0)),
                Chisel.Face.Crack or Chisel.Face.Joint => colour * .8f,
                _ => Vector3.Lerp(colour, cap, .5f * Smooth(.40f, .80f, looks.Y) * Smooth(.4f, 1, high)), // moss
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
