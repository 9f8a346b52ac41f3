using System.Threading.Tasks;
using static Roadmirth.Engine.Shares;

namespace Roadmirth.Engine.Desktop;

/// Fair-weather clouds as one sees them from the ground, all around: level below, heaped up above. The zenith is in the middle, the
/// horizon at the rim. The first channel says how closed the sky must be for a cloud to be there, the second how much light reaches
/// it from above, the others where it faces: aside and up.
static partial class CloudHeaps
{
    public const int Size = 1024;
    /// How far beyond the horizon the picture reaches.
    public const float Rim = 1.02f;
    /// Where clouds end under a clear sky, how much they swell while it closes, and how far around them that shows.
    const float edge = .52f, swell = 1.3f, halo = .3f;
    /// In fair weather clouds end a little outside their puffs, and nothing is seen of the rare ones: they reach no more than this.
    const float fair = -.12f, rarest = .28f;
    /// How softly one cloud stands before the next: texels on its crown, shares of a puff below its floor.
    const float crisp = 1.6f, hazy = .6f;
    /// The least light of what is firm: below it a floor melts.
    const float melted = .08f;

    /// Lengths are in heights of the clouds' level floor. Owner: a number that all puffs of a cloud share; rare: how closed the sky must be for it.
    readonly record struct Puff(int Owner, Vector3 Middle, float Radius, Vector3 Parent, float Around, float Tall, float Rare);

    /// Light and Face are weighted sums over the nearest cloud's puffs. Firm: how little of its floor has melted into the air; Covers:
    /// how much of the others it hides, which left what is Behind.
    record struct Texel(float Presence, int Owner, float Best, float Weight, float Light, Vector2 Face, float Firm, float Covers, (float Presence, Vector4 Seen)? Behind)
    {
        /// What has melted altogether is sky: crowns below it would have dark rims.
        public readonly bool IsMelted => Firm < .1f && Behind == null;
        /// Light, where it faces: aside and up, how firm it is.
        readonly Vector4 Own => new Vector4(Light, Face.X, Face.Y, Firm * Weight) / Math.Max(Weight, 1e-9f);

        public readonly (float Presence, Vector4 Seen) Whole
        {
            get
            {
                if (Behind is not { } other) return (IsMelted ? 0 : Presence, Own);
                float firm = float.Lerp(other.Seen.W, 1, Covers);
                return (Math.Max(other.Presence, Presence * Covers), Vector4.Lerp(other.Seen, Own, Covers / Math.Max(firm, 1e-9f)) with { W = firm });
            }
        }
    }

    public static byte[] Picture() => Draw(Fair());

    /// Great banks that close the sky.
    public static byte[] Deck()
    {
        var picture = Draw(Banks(new(4)));
        Trim(picture);
        return picture;
    }

    static byte[] Draw(List<Puff> puffs)
    {
        var spots = puffs.ConvertAll(Spot);
        var picture = new byte[Size * Size * 4];
        Parallel.For(0, Size, () => new Texel[Size], (y, _, row) =>
        {
            Array.Clear(row);
            for (int i = 0; i < puffs.Count; i++) if (MathF.Abs(Place(y) - spots[i].Z) < spots[i].W) Draw(puffs[i], spots[i], y, row);
            for (int x = 0; x < Size; x++)
            {
                var (presence, seen) = row[x].Whole;
                var at = picture.AsSpan((y * Size + x) * 4, 4);
                (at[0], at[1], at[2], at[3]) = (Byte(presence), Byte(seen.W * melted + seen.X * (1 - melted)), Byte(seen.Y * .5f + .5f), Byte(seen.Z * .5f + .5f));
            }
            return row;
        }, static _ => { });
        return picture;
    }

    /// The sky next to a crown takes over its light: black would show as an outline.
    static void Trim(byte[] picture)
    {
        const int row = Size * 4;
        var before = (byte[])picture.Clone();
        for (int at = row + 4; at < picture.Length - row - 4; at += 4)
        {
            if (before[at] != 0) continue;
            int best = at;
            foreach (int next in (ReadOnlySpan<int>)[at - row - 4, at - row, at - row + 4, at - 4, at + 4, at + row - 4, at + row, at + row + 4]) if (before[next + 1] > before[best + 1]) best = next;
            before.AsSpan(best + 1, 3).CopyTo(picture.AsSpan(at + 1));
        }
    }

    static float Place(int pixel) => ((pixel + .5f) / Size * 2 - 1) * Rim;

    /// What of the picture a puff touches: a ball in the sky is a circle there. x, z; its radius.
    static Vector4 Spot(Puff puff)
    {
        float away = puff.Middle.Length(), wide = MathF.Asin(Math.Min(.99f, puff.Radius * (1 + halo) / away)), down = MathF.Acos(puff.Middle.Y / away);
        float near = MathF.Tan((down - wide) / 2), far = MathF.Tan((down + wide) / 2);
        var flat = Vector3.Normalize(puff.Middle with { Y = 0 }) * ((near + far) / 2);
        return new(flat, (far - near) / 2);
    }

    static void Draw(in Puff puff, Vector4 spot, int y, Texel[] row)
    {
        float q = Place(y), reach = MathF.Sqrt(Math.Max(0, spot.W * spot.W - (q - spot.Z) * (q - spot.Z))), soft = -14 / puff.Tall, texelWide = 2 * Rim / Size;
        for (int x = Pixel(spot.X - reach), to = Pixel(spot.X + reach); x <= to; x++)
        {
            float p = Place(x), r = p * p + q * q, high = (1 - r) / (1 + r);
            if (high < .004f) continue;
            var way = new Vector3(p * (1 + high), high, q * (1 + high));
            float ahead = Vector3.Dot(puff.Middle, way), beside = Math.Max(0, puff.Middle.LengthSquared() - ahead * ahead), half = MathF.Sqrt(Math.Max(0, puff.Radius * puff.Radius - beside));
            float within = 1 - MathF.Sqrt(beside) / puff.Radius, over = ((ahead + half) * high - 1) / puff.Radius, inside = Math.Min(within, over);
            ref var texel = ref row[x];
            if (texel.Owner != 0 && texel.Owner != puff.Owner && texel.IsMelted) texel = default;
            float ends = puff.Rare > 0 ? 0 : fair;
            if (inside > ends && texel.Owner != puff.Owner) texel = texel.Owner == 0 ? new() { Presence = texel.Presence, Owner = puff.Owner } : new() { Owner = puff.Owner, Behind = texel.Whole };
            else if (inside < -halo || inside <= ends && texel.Owner != puff.Owner && texel.Owner != 0) continue;

            texel.Presence = Math.Max(texel.Presence, Math.Min(edge + swell * inside - puff.Rare, puff.Rare > 0 ? rarest : 1));
            float firm = Math.Clamp((over - ends) / hazy, 0, 1);
            texel.Firm = Math.Max(texel.Firm, firm);
            texel.Covers = Math.Max(texel.Covers, Math.Min(Math.Min(1, 2 * firm), (within - ends) * puff.Radius / (crisp * texelWide * ahead)));

            // what lies nearest counts most, so that puffs melt into each other
            float near = ahead - half, score = near * soft + 20 * Math.Min(0, inside), weight = 1;
            if (texel.Weight == 0) texel.Best = score;
            if (score > texel.Best)
            {
                float before = MathF.Exp(texel.Best - score);
                texel = texel with { Best = score, Weight = texel.Weight * before, Light = texel.Light * before, Face = texel.Face * before };
            }
            else weight = MathF.Exp(score - texel.Best);
            // also where the level floor cuts it off: there edges would be ragged
            Vector3 at = way * near, faces = Vector3.Normalize(at - puff.Middle);
            float open = puff.Around == 0 ? 0 : Math.Clamp((Vector3.Distance(at, puff.Parent) / puff.Around - 1) * 2.2f, 0, 1);
            texel.Weight += weight;
            texel.Light += weight * Ease.Smooth(0, .5f, (at.Y - 1) / puff.Tall) * (.75f + .25f * open);
            texel.Face += weight * new Vector2((faces.X * way.Z - faces.Z * way.X) / MathF.Sqrt(1.0001f - high * high), faces.Y);
        }

        static int Pixel(float place) => Math.Clamp((int)((place / Rim + 1) / 2 * Size), 0, Size - 1);
    }
}
