namespace Roadmirth.World;

/// Where a block ends at a crack: the front of its foot, and the back of its top.
readonly record struct BlockEnd(Vector3 Front, Vector3 Back);

/// One block of rock between two cracks. Its sides and its top reach back into the hill: no slit opens, however its neighbours stand.
static class RockBlock
{
    /// By which share of its size its front swells.
    const float swell = .07f;

    public static void Hew(MeshBuilder mesh, BlockEnd a, BlockEnd b, Vector3 stone, Vector3 cap, int seed, bool isFine, bool isSoft)
    {
        float Dice(int k) => Noise.Dice(seed, k, 84);
        Vector3 along = b.Front - a.Front, intoA = (a.Back - a.Front) with { Y = 0 }, intoB = (b.Back - b.Front) with { Y = 0 };
        float deep = Math.Min(intoA.Length(), intoB.Length()), tall = Math.Min(a.Back.Y - a.Front.Y, b.Back.Y - b.Front.Y), wide = along.Length();
        (intoA, intoB) = (Vector3.Normalize(intoA), Vector3.Normalize(intoB));
        float notch = Math.Min(.2f * wide, .4f * deep), chipped = Math.Min(.22f * tall, .5f * deep), lean = Math.Clamp(.04f * tall + .12f * deep, 0, .4f * deep), round = isFine ? Math.Clamp(.28f * tall, 0, Math.Min(.16f * wide, .3f * deep)) : 0;
        ReadOnlySpan<(float Along, float Into)> plan = [(0, notch * (.4f + .6f * Dice(1))), (.12f + .26f * Dice(2), notch * .4f * Dice(3)), (.88f - .26f * Dice(4), notch * .4f * Dice(5)), (1, notch * (.4f + .6f * Dice(6)))];
        Span<Vector3> foot = stackalloc Vector3[4], shoulder = stackalloc Vector3[4], rim = stackalloc Vector3[4];
        for (int i = 0; i < plan.Length; i++)
        {
            var into = Vector3.Lerp(intoA, intoB, plan[i].Along);
            float top = float.Lerp(a.Back.Y, b.Back.Y, plan[i].Along) - chipped * Dice(7 + i);
            foot[i] = Vector3.Lerp(a.Front, b.Front, plan[i].Along) + into * plan[i].Into;
            shoulder[i] = (foot[i] + into * lean) with { Y = Math.Max(top - round, foot[i].Y) };
            rim[i] = (shoulder[i] + into * round) with { Y = Math.Max(top, foot[i].Y) };
        }
        var before = -(intoA + intoB);
        bool isRound = isFine && isSoft;
        var worn = Vector3.Lerp(stone, cap, isRound ? .2f + .5f * Dice(12) : .25f);
        var above = Vector3.Normalize(Vector3.UnitY * .8f + before); // lit from above alone, tops look like loose plates by moonlight
        ReadOnlySpan<Vector3> edge = rim;
        if (isRound)
        {
            Vector3[] feet = Rounded(foot), shoulders = Rounded(shoulder), rims = Rounded(rim);
            var belly = new Vector3[feet.Length];
            for (int i = 0; i < belly.Length; i++) belly[i] = Vector3.Lerp(feet[i], shoulders[i], .55f) - (i == 0 || i == belly.Length - 1 ? Vector3.Zero : intoA * (swell * Math.Min(tall, wide) * (.4f + .6f * Dice(13 + i))));
            mesh.Rows([Row(feet, stone * .72f), Row(belly, stone), Row(shoulders, stone * 1.05f), Row(rims, worn)], before);
            edge = rims;
        }
        else
        {
            var sides = new RockSides(intoA + intoB, foot, shoulder);
            sides.Build(mesh, [stone * .74f, stone, stone, stone * .74f], new(.76f));
            mesh.LitAs = above;
            if (isFine) sides.Edge(mesh, rim, worn);
            mesh.LitAs = null;
        }
        mesh.Face(-along, stone * .82f, foot[0], shoulder[0], rim[0], a.Back, a.Back with { Y = foot[0].Y });
        mesh.Face(along, stone * .82f, foot[3], shoulder[3], rim[3], b.Back, b.Back with { Y = foot[3].Y });
        mesh.LitAs = above;
        mesh.Face(Vector3.UnitY, worn, [.. edge, b.Back, a.Back]);
        mesh.LitAs = null;
    }

    /// Weather takes the corners between its flanks and its front.
    static Vector3[] Rounded(ReadOnlySpan<Vector3> plan)
    {
        const float taken = .3f;
        return [plan[0], Vector3.Lerp(plan[1], plan[0], taken), Vector3.Lerp(plan[1], plan[2], taken), Vector3.Lerp(plan[2], plan[1], taken), Vector3.Lerp(plan[2], plan[3], taken), plan[3]];
    }

    /// Dark in the cracks beside it.
    static (Vector3, Vector3)[] Row(Vector3[] points, Vector3 colour) => [.. points.Select((at, i) => (at, i == 0 || i == points.Length - 1 ? colour * .62f : colour))];
}
