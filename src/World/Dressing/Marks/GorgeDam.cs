/*
 * Builds an unfinished dam on both sides of a road, in three levels of detail. The public Build
 * sets m, isNear and warns for each level and calls the private one, which sets side and draws
 * piers, bays, crane and lamps outwards until the rock is reached. P turns distances from the
 * road's middle, along the road and above it into world points, and everything is drawn through it
 * or the station itself. Deep, Proud and Bow give the wall's shape, so parts that use them stay
 * joined. Block lays plain collision boxes along the same curve.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// Half-built across the gorge, with a gap for the road: buttressed bays between two piers and the rock.
sealed partial class GorgeDam
{
    // metres, up from the road's height and out from its middle
    const int mostBays = 10;
    /// <summary>
    /// Gap is half the opening, from the road's middle to a pier. The first bay therefore starts at
    /// 9 + 6 = 15.
    /// </summary>
    const float gap = 9, pier = 6, bay = 7, foot = -12, deep = 6.2f, slim = 2.6f, parapet = 6.5f, lip = .5f;
    const float beside = 7.6f; // lamps on the piers
    static readonly Vector3 sand = Hex(0xE3B593), damp = Hex(0xB57F60), edge = Hex(0xF5D8B6), rust = Hex(0x8C5033), dark = Hex(0x3B2A26), paint = Hex(0x1E5F6B), steel = Hex(0xF0AE32), timber = Hex(0xC98A4E);

    readonly GroundShape ground;
    readonly Station at;
    readonly float crest, band;
    readonly string[] words;
    /// <summary>
    /// Replaced for each level by the public Build. Nothing can be drawn before that, as it is null
    /// until then.
    /// </summary>
    MeshBuilder m = null!;
    bool isNear, warns;
    /// <summary>
    /// Either -1 or 1. P mirrors by it, so it must be set before P, Rock or anything built on them
    /// is used.
    /// </summary>
    int side;

    public GorgeDam(GroundShape ground, Station at, Landmark mark)
    {
        (this.ground, this.at) = (ground, at);
        // With a height of 50 the crest is at 31 and band, where the parapet starts, at 24.5. Up
        // to band the wall narrows, above it stays slim.
        crest = (float)mark.Height * .62f;
        band = crest - parapet;
        // The first word is written on one face and the last on the other, so a name of one word
        // appears on both.
        words = mark.Name.Split(' ');
    }

    /// How far the wall has bent away there: it leans on the rock as an arch does.
    static float Bow(float o)
    {
        // Grows with the square of the bays passed, but straight from joint to joint, because a
        // bay is drawn flat. Joint 3 is off by 9 * .085 = .77 metres and joint 10 by 8.5. Along
        // the pier it is 0.
        float k = MathF.Max(0, (o - gap - pier) / bay), low = MathF.Floor(k);
        return float.Lerp(low * low, (low + 1) * (low + 1), k - low) * .085f;
    }

    static float Joint(int k) => gap + pier + k * bay;
    Vector3 P(float o, float along, float y) => at.Beside(side * o, y) + at.Ahead * (along + Bow(o));
    /// <summary>
    /// Half the wall's thickness: 6.2 at the foot, 2.6 from band upwards.
    /// </summary>
    float Deep(float y) => float.Lerp(deep, slim, Math.Clamp((y - foot) / (band - foot), 0, 1));
    /// <summary>
    /// How far the buttresses come out. At band it is 3.1, just as far as the parapet, so they end
    /// flush below it.
    /// </summary>
    float Proud(float y) => Deep(y) + float.Lerp(3.4f, lip, Math.Clamp((y - foot) / (band - foot), 0, 1));
    /// <summary>
    /// The ground's height at a joint, counted from the road's as crest and band are.
    /// </summary>
    float Rock(int k) => P(Joint(k), 0, 0) is var foot ? ground.Height(foot.X, foot.Z) - at.Position.Y : 0;
    Vector3 Tone(float y) => Vector3.Lerp(damp, sand, Math.Clamp(y / band, 0, 1));

    /// By night lamps on its crest shine on the name, and those on the piers around the gap.
    public float LampLight(Vector3 place)
    {
        const float reach = 9; // metres
        // Distances from a pier's lamp: o is 0 in the middle of either pier, as both sides are
        // folded into one.
        float y = place.Y - at.Position.Y, o = MathF.Abs(Vector3.Dot(place - at.Position, at.Right)) - gap - pier / 2;
        // Faint below the parapet, .45 to .75 up across it, and nothing from 6 above the crest.
        // The pier's share is added to that: .6 at the lamp and half as much 9 metres away.
        float fromCrest = y < band - .1f ? .10f : y > crest + 6 ? 0 : .45f + .3f * Math.Clamp((y - band) / parapet, 0, 1);
        return Math.Min(1, fromCrest + .6f / (1 + (o * o + (y - beside) * (y - beside)) / (reach * reach)));
    }

    public static void Block(Pieces pieces, Station at, Landmark mark)
    {
        const int each = 2; // bays a box
        float high = (float)mark.Height * .6f - foot;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            pieces.Block(at.Beside(side * (gap + pier / 2), foot), new(pier, high, 2 * (deep + 2)), at.Heading);
            for (int k = 0; k < mostBays; k += each)
            {
                // One box covers two bays, so it is turned to the line between its two outer
                // joints: from 15 to 29 the wall bends by .34, which is 1.4 degrees. The extra
                // metre of length lets boxes overlap, leaving no slit where they meet at an angle.
                float from = Joint(k), to = Joint(k + each), bend = (Bow(to) - Bow(from)) / (to - from);
                pieces.Block(at.Beside(side * (from + to) / 2, foot) + at.Ahead * (Bow(from) + Bow(to)) / 2, new(to - from + 1, high, 2 * (deep + 1.2f)), at.Heading - side * MathF.Atan(bend) * 180 / MathF.PI);
            }
        }
    }

    /// From nearby, as weak computers draw that, and from afar.
    public void Build(Pieces pieces, float near)
    {
        // Level 0 has all details, level 1 only the warning stripes and the footbridge besides the
        // plain shape, level 2 neither.
        MeshBuilder[] levels = [pieces.LitMesh(LampLight), pieces.LitMesh(LampLight), pieces.LitMesh(LampLight)];
        for (int i = 0; i < levels.Length; i++)
        {
            (m, isNear, warns) = (levels[i], i == 0, i < 2);
            Build(pieces);
        }
        pieces.Add(Engine.Ground.Solid, levels, [near, near, float.MaxValue], shadow: true)!.LushLevels = 1;
    }

    void Build(Pieces pieces)
    {
        // P already gives places in the world, so the mesh must not move them again.
        m.Pose = Matrix4x4.Identity;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            side = s;
            int bays = 0;
            while (bays < mostBays && Rock(bays) < crest - 2) bays++;
            // Full height is reached only as far as the longest word needs letters. Bays beyond it
            // stay unfinished.
            int done = Math.Min(bays, words.Max(word => word.Length));
            Pier();
            for (int k = 0; k < bays; k++)
            {
                // The first unfinished bay ends at band and each further one 3.5 lower, like
                // steps. Where the rock is higher than that, the wall is over.
                float top = k < done ? crest : band - 3.5f * (k - done);
                if (Rock(k) > top) break;
                foreach (int face in (ReadOnlySpan<int>)[-1, 1]) Bay(k, face, top);
                m.Face(Vector3.UnitY, edge, P(Joint(k), -slim - lip, top), P(Joint(k), slim + lip, top), P(Joint(k + 1), slim + lip, top), P(Joint(k + 1), -slim - lip, top));
                // From the last finished bay on the next one is lower or missing, so the end of
                // each shows and needs a face.
                if (k >= done - 1) m.Face(at.Right * side, sand, P(Joint(k + 1), -Deep(0), 0), P(Joint(k + 1), Deep(0), 0), P(Joint(k + 1), slim, top), P(Joint(k + 1), -slim, top));
            }
            // On the last finished bay, 3 metres before its end. Lamps puts the red light at the
            // same place.
            Crane(Joint(done) - 3);
            if (isNear) Lamps(pieces, done);
        }
        if (warns) Footbridge();
    }

    void Bay(int k, int face, float top)
    {
        float from = Joint(k), to = Joint(k + 1), low = Math.Min(top, band);
        var towards = at.Ahead * face;
        const float lift = 4.8f; // metres poured at once
        for (float y = foot, next; y < low - .1f; y = next)
        {
            // From afar it is one wall. Nearby the first layer goes up to 2 and the others are 4.8
            // each, unless less than 6.72 is left: then the last takes it all, so no thin strip
            // remains. With band at 24.5 the seams are at 2, 6.8, 11.6, 16.4 and 21.2.
            next = !isNear ? low : y < 0 ? Math.Min(low, 2) : low - y < lift * 1.4f ? low : y + lift;
            // Each layer above the ground starts a tenth darker than its colour, and the jump to
            // the one below shows as a seam.
            m.Wall(towards, Tone(y) * (isNear && y > 0 ? .90f : 1), Tone(next), P(from, face * Deep(y), y), P(to, face * Deep(y), y), P(to, face * Deep(next), next), P(from, face * Deep(next), next));
        }
        // Joint 0 touches the pier and needs none.
        if (k > 0) Buttress(from, face, low);
        if (top < crest)
        {
            if (isNear) Boards(k, face, top);
            return;
        }
        // The slanted underside that carries the parapet out from slim to slim + lip.
        m.Wall(towards, damp * .8f, damp * .8f, P(from, face * slim, band - .6f), P(to, face * slim, band - .6f), P(to, face * (slim + lip), band), P(from, face * (slim + lip), band));
        m.Wall(towards, sand, edge, P(from, face * (slim + lip), band), P(to, face * (slim + lip), band), P(to, face * (slim + lip), crest), P(from, face * (slim + lip), crest));
        if (k % 2 == 1) Spillway((from + to) / 2, face);
        string word = side * face < 0 ? words[^1] : words[0]; // it is read from left to right from both sides
        // Counted outwards on one face and inwards on the other. For a word of 3 letters bays 0, 1
        // and 2 get letters 0, 1, 2 or 2, 1, 0. Bays past the word get a number outside it and
        // stay blank.
        int letter = side * face < 0 ? k : word.Length - 1 - k;
        // Letters follow the bent wall, not the road's direction. The cross product may point
        // either way, so it is turned to the face's side.
        var looks = Vector3.Normalize(Vector3.Cross(P(to, 0, 0) - P(from, 0, 0), Vector3.UnitY));
        if (Vector3.Dot(looks, towards) < 0) looks = -looks;
        if (letter >= 0 && letter < word.Length) Write(word[letter..(letter + 1)], P((from + to) / 2, face * (slim + lip), band + parapet * .5f) + looks * .08f, looks, 4.4f);
        if (!isNear) return;
        Railing(from, to, face);
        // Both tests mean the same bay, the second one after the word's last letter, as the two
        // faces count in opposite directions. It is reached only if the other word is long enough
        // to have the wall finished there.
        if (letter == word.Length + 1 || letter == -2) Scaffold(k, face, band);
    }

    void Write(string text, Vector3 middle, Vector3 looks, float high) => Letters.Write(m, text, middle, looks, high, paint, shine: 0);

    void Buttress(float o, int face, float top)
    {
        const float half = .9f;
        // The inner edge lies .2 within the wall, so no gap opens where the two slopes meet.
        Vector3 Q(float x, float y, bool isOut) => P(o + x * half, face * (isOut ? Proud(y) : Deep(y) - .2f), y);
        m.Wall(at.Ahead * face, damp * 1.1f, edge, Q(-1, foot, true), Q(1, foot, true), Q(1, top, true), Q(-1, top, true));
        foreach (int x in (ReadOnlySpan<int>)[-1, 1]) m.Wall(at.Right * (side * x), damp, sand, Q(x, foot, false), Q(x, foot, true), Q(x, top, true), Q(x, top, false));
    }

    /// Rust has run down below its gate.
    void Spillway(float o, int face)
    {
        const float half = 1.9f, sill = 7, high = 5.4f;
        var towards = at.Ahead * face;
        Vector3 Q(float x, float y, float proud = .05f) => P(o + x, face * (Deep(y) + proud), y);
        m.Face(towards, dark, Q(-half, sill), Q(half, sill), Q(half, sill + high * .7f), Q(half * .6f, sill + high), Q(-half * .6f, sill + high), Q(-half, sill + high * .7f));
        // The gate fills the lower .6 of the opening and lies .1 before its dark face, which stays
        // visible above it.
        m.Wall(towards, rust * .8f, rust * 1.3f, Q(-half, sill, .15f), Q(half, sill, .15f), Q(half, sill + high * .6f, .15f), Q(-half, sill + high * .6f, .15f));
        if (!isNear) return;
        foreach (float x in (ReadOnlySpan<float>)[-1, 0, 1])
        {
            m.Face(towards, rust * .6f, Q(x * 1.2f - .12f, sill, .25f), Q(x * 1.2f + .12f, sill, .25f), Q(x * 1.2f + .12f, sill + high * .6f, .25f), Q(x * 1.2f - .12f, sill + high * .6f, .25f));
            // Streaks end at 4.3, 3 and 1.7, so they don't look cut off in a line. They narrow
            // downwards and fade into nearly the wall's own colour there.
            float end = sill - 4 - x * 1.3f;
            m.Wall(towards, Tone(end) * .97f, Vector3.Lerp(rust, damp, .3f), Q(x * 1.2f - .15f, end), Q(x * 1.2f + .1f, end), Q(x * 1.2f + .5f, sill - .3f), Q(x * 1.2f - .5f, sill - .3f));
        }
        foreach (var (y, wide, proud) in ((float, float, float)[])[(sill - .3f, half + .4f, .8f), (sill + high + .1f, half * .6f + .8f, 1)])
        {
            m.Face(towards, edge, Q(-wide, y, proud), Q(wide, y, proud), Q(wide, y + .45f, proud), Q(-wide, y + .45f, proud));
            m.Face(Vector3.UnitY, edge, Q(-wide, y + .45f, 0), Q(wide, y + .45f, 0), Q(wide, y + .45f, proud), Q(-wide, y + .45f, proud));
            m.Face(-Vector3.UnitY, damp * .7f, Q(-wide, y, 0), Q(wide, y, 0), Q(wide, y, proud), Q(-wide, y, proud));
        }
    }

    /// Only its outside is ever seen from below. Thick, so that it doesn't break into dots from afar.
    void Railing(float from, float to, int face)
    {
        const float high = 1.2f, thick = .17f;
        Vector3 Q(float o, float y) => P(o, face * (slim + lip), crest + y);
        m.Face(at.Ahead * face, Slate, Q(from, high - thick), Q(to, high - thick), Q(to, high), Q(from, high));
        // Three posts a bay. The one at the far joint is left to the next bay, which starts with
        // it.
        for (float o = from; o < to - 1; o += bay / 3) m.Face(at.Ahead * face, Slate, Q(o, 0), Q(o + thick, 0), Q(o + thick, high), Q(o, high));
    }

    /// Hold the next layer, over a scaffold for those who pour it.
    void Boards(int k, int face, float top)
    {
        float from = Joint(k) + .2f, to = Joint(k + 1) - .2f, low = top - 1, high = top + 1.8f;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            // Two faces .1 apart, one looking out and one in, as the boards can be seen from both
            // sides above the wall.
            float along = face * (slim + .6f + s * .05f);
            m.Wall(at.Ahead * (face * s), timber * .8f, timber, P(from, along, low), P(to, along, low), P(to, along, high), P(from, along, high));
        }
        for (float o = from + .8f; o < to; o += 2.6f) m.Tube(P(o, face, top), P(o, face, top + 2.8f), .07f, .07f, 3, rust, false);
        Scaffold(k, face, top);
    }

    /// Hangs on the wall, higher than any truck.
    void Scaffold(int k, int face, float top)
    {
        const float storey = 3, wide = 1.6f, thick = .2f, clear = 5;
        // As many storeys of 3 metres as fit while the lowest floor stays 5 above the higher rock
        // of the two joints, at most 4. With top at 24.5 and rock at 10 that is 9.5 / 3, so 3.
        // Where not even one fits, nothing is drawn.
        int storeys = Math.Min(4, (int)((top - clear - Math.Max(Rock(k), Rock(k + 1))) / storey));
        if (storeys < 1) return;
        // Buttresses reach furthest out at the bottom, so the distance is taken at the lowest
        // floor and clears them all the way up.
        float from = Joint(k) + .3f, to = Joint(k + 1) - .3f, lowest = top - storeys * storey, inner = face * (Proud(lowest) + .2f), outer = inner + face * wide;
        for (int i = 0; i < storeys; i++)
        {
            float y = lowest + i * storey;
            m.Face(Vector3.UnitY, timber, P(from, inner, y), P(to, inner, y), P(to, outer, y), P(from, outer, y));
            m.Face(-Vector3.UnitY, timber * .6f, P(from, inner, y - thick), P(to, inner, y - thick), P(to, outer, y - thick), P(from, outer, y - thick));
            m.Face(at.Ahead * face, timber * 1.1f, P(from, outer, y - thick), P(to, outer, y - thick), P(to, outer, y), P(from, outer, y));
            Bar(from, to, y + 1, y + 1.12f);
        }
        foreach (float o in (ReadOnlySpan<float>)[from, (from + to) / 2, to]) Bar(o - .08f, o + .08f, lowest - 1, top);

        // A flat strip .02 before the floors' outer edge, used for rails and posts alike.
        void Bar(float left, float right, float low, float high) =>
            m.Face(at.Ahead * face, steel, P(left, outer + face * .02f, low), P(right, outer + face * .02f, low), P(right, outer + face * .02f, high), P(left, outer + face * .02f, high));
    }
}
