namespace Roadmirth.Models;

/// Road signs, whole or in pieces. A sign is a list of coloured areas on a plate; broken, the same areas are cut along cracks.
public static class Signs
{
    /// Lift: ahead of the plate, so that later areas lie on earlier ones.
    record struct Area(uint Colour, Vector2[] Outline, float Lift);

    /// Size and High: of the letters, and of the plate's middle above the road.
    sealed record Kind(Area[] Areas, string Text, uint Ink, float Size, float High, float[] Posts, string Back = "");

    /// Pieces of a plate: each keeps what lies on one side of every crack, nx·x + ny·y > offset.
    static readonly Vector3[][] cracks =
        [[new(.94f, .34f, .04f)], [new(-.94f, -.34f, -.04f), new(.30f, -.95f, -.02f)], [new(-.94f, -.34f, -.04f), new(-.30f, .95f, .02f)]];

    /// Letters have a slot to themselves, so that a sign can be shown without them.
    public const Slot Ink = Slot.Paint3;
    /// Metres: the tallest letters.
    public const float Tall = .32f;
    const float bold = .22f; // letters
    const float behind = .11f; // from a plate to the other on the same posts
    const float ahead = .01f; // each area before the one below it: closer ones flicker from afar, where depths are coarse
    const uint white = 0xF6F0E2, red = 0xC23A2A, dark = 0x26262A, yellow = 0xF0B030, green = 0x2F6E58, blue = 0x2F5E8E;

    public static void Stop(Forge f, bool broken = false) => Put(f, broken,
        new([new(white, Ring(8, .46f, 22.5f), 0), new(red, Ring(8, .42f, 22.5f), ahead)], "STOP", white, .19f, 2.3f, [0]));

    public static void Yield(Forge f, bool broken = false) => Put(f, broken,
        new([new(red, Ring(3, .56f, 270), 0), new(white, Ring(3, .36f, 270), ahead)], "", 0, 0, 2.3f, [0]));

    /// Back: what holds for those who see it from behind.
    public static void Limit(Forge f, int speed, bool broken = false, int back = 0) => Put(f, broken,
        new([new(red, Ring(24, .45f), 0), new(white, Ring(24, .35f), ahead)], $"{speed}", dark, Math.Max(speed, back) > 99 ? .24f : .32f, 2.3f, [0], back > 0 ? $"{back}" : ""));

    /// An arrow for a sharp bend, as drivers see it.
    public static void Bend(Forge f, bool left, bool broken = false)
    {
        Vector2[] arrow = [new(-.30f, -.28f), new(-.12f, -.28f), new(.20f, 0), new(-.12f, .28f), new(-.30f, .28f), new(.02f, 0)];
        if (left) arrow = [.. arrow.Select(p => p with { X = -p.X })];
        Put(f, broken, new([new(dark, Flat.Rect(-.52f, -.40f, .52f, .40f), 0), new(yellow, Flat.Rect(-.49f, -.37f, .49f, .37f), ahead), new(dark, arrow, 2 * ahead)],
            "", 0, 0, 1.5f, [0]));
    }

    /// A town's name, or the way to one: "PINE BAY >". As wide as its words need. Who comes from behind may read something, too.
    public static void Town(Forge f, string name, bool broken = false, string back = "")
    {
        float half = Math.Max(.8f, Math.Max(Forge.Width(name, .23f), Forge.Width(back, .23f)) / 2 + .22f);
        Put(f, broken, new([new(white, Flat.Rect(-half, -.36f, half, .36f), 0), new(green, Flat.Rect(-half + .055f, -.305f, half - .055f, .305f), ahead)],
            name, white, Math.Min(Fill(name, half), Fill(back, half)), 2.2f, half > 1 ? [-half * .7f, half * .7f] : [0], back));
    }

    /// The way to fuel, rest or a workshop.
    public static void Service(Forge f, string word, bool broken = false)
    {
        float half = Math.Max(.5f, Forge.Width(word, .2f) / 2 + .16f);
        Put(f, broken, new([new(white, Flat.Rect(-half, -.30f, half, .30f), 0), new(blue, Flat.Rect(-half + .04f, -.26f, half - .04f, .26f), ahead)],
            word, white, Fill(word, half), 2.2f, [0]));
    }

    /// Something ahead that makes drivers wait: a toll, a check, a railway, a bridge with one lane.
    public static void Ahead(Forge f, string word, bool broken = false)
    {
        float half = Math.Max(.6f, Forge.Width(word, .22f) / 2 + .18f);
        Put(f, broken, new([new(dark, Flat.Rect(-half, -.33f, half, .33f), 0), new(yellow, Flat.Rect(-half + .04f, -.29f, half - .04f, .29f), ahead)],
            word, dark, Fill(word, half), 2.2f, half > 1 ? [-half * .7f, half * .7f] : [0]));
    }

    /// Letters as large as a plate allows: whoever drives towards it has little time.
    static float Fill(string words, float half) => words == "" ? Tall : Math.Min(Tall, (2 * half - .24f) / Forge.Width(words, 1));

    static Vector2[] Ring(int n, float r, float turn = 0) => [.. Enumerable.Range(0, n).Select(i => r * Hinge.Dir(turn + i * 360f / n))];

    /// A narrow rim would be there and gone with each part of a pixel: it goes, or grows as wide as a far pixel.
    static Area[] FromAfar(Area[] areas)
    {
        const float narrow = .06f, pixel = .14f;
        float whole = areas[0].Outline.Max(p => p.X), inner = areas[1].Outline.Max(p => p.X), share = Math.Min(1, (whole - pixel) / inner);
        return whole - inner > narrow ? [areas[0], areas[1] with { Outline = [.. areas[1].Outline.Select(p => p * share)] }, .. areas[2..]] : [areas[1] with { Outline = areas[0].Outline, Lift = 0 }, .. areas[2..]];
    }

    /// Whole: one plate on its posts. Broken: parts "Piece0" to "Piece4" with hinges in their middles, drawn where the sign stood.
    static void Put(Forge f, bool broken, Kind kind)
    {
        RoadLooks.Set(f);
        if (f.Level == 2) kind = kind with { Areas = FromAfar(kind.Areas) };
        var at = new Vector3(0, kind.High, -.05f);
        if (!broken)
        {
            f.Part("Body", null, Vector3.Zero, () =>
            {
                Stake(f, kind, 0, kind.High + .3f);
                Plate(f, kind, at, []);
                if (kind.Text == "") return;
                f.Fixed(Ink, f.Level == 2 ? Forge.Blurred(Palette.Rgb(kind.Ink), Palette.Rgb(kind.Areas[^1].Colour)) : Palette.Rgb(kind.Ink));
                Write(kind.Text, at, 180);
                Write(kind.Back, at + Vector3.UnitZ * behind, 0);
            });
            return;
        }
        for (int i = 0; i < cracks.Length; i++)
        {
            var outline = Clip(kind.Areas[0].Outline, cracks[i]);
            var middle = outline.Aggregate((a, b) => a + b) / outline.Length;
            f.Part("Piece" + i, null, at + new Vector3(middle, 0), () => Plate(f, kind, at, cracks[i]));
        }
        f.Part("Piece3", null, new(0, .25f, 0), () => Stake(f, kind, 0, .55f));
        f.Part("Piece4", null, new(0, (kind.High + .8f) / 2, 0), () => Stake(f, kind, .55f, kind.High + .3f));

        void Write(string words, Vector3 at, float bearing)
        {
            const float lift = ahead + .008f;
            if (f.Level == 2) f.Bands(words, at, bearing, kind.Size, lift);
            else f.Text(words, at, bearing, kind.Size, bold, lift);
        }
    }

    static void Stake(Forge f, Kind kind, float low, float top)
    {
        const float thin = .045f, texel = .088f; // of weak computers' shadows, which show the farther level: a thinner post's would be there and gone
        f.With(Slot.Steel);
        f.Keep = true; // or the plate floats from afar
        foreach (float x in kind.Posts) f.Rod(new(x, low, 0), new(x, top, 0), f.Level == 2 ? texel : thin, 8);
        f.Keep = false;
    }

    static void Plate(Forge f, Kind kind, Vector3 at, Vector3[] along)
    {
        f.Keep = true;
        foreach (var area in kind.Areas)
            if (area.Outline.Length == 6 && along.Length > 0) // the arrow is bent: cut its two halves
            {
                var o = area.Outline;
                Face(Clip([o[0], o[1], o[2], o[5]], along), area);
                Face(Clip([o[5], o[2], o[3], o[4]], along), area);
            }
            else Face(Clip(area.Outline, along), area);
        if (along.Length > 0)
            foreach (var stroke in Forge.Strokes(kind.Text, kind.Size, bold)) Face(Clip(stroke, along), new(kind.Ink, [], ahead + .008f));
        if (kind.Back != "") // around the posts
        {
            Behind(behind - ahead, kind.Areas[0].Colour, kind.Areas[0].Outline);
            Behind(behind, kind.Areas[^1].Colour, kind.Areas[^1].Outline);
        }
        else
        {
            var outline = kind.Areas[0].Outline;
            float wide = outline.Max(p => p.X) * .62f, high = outline.Max(p => p.Y) * .42f;
            bool isFar = f.Level == 2; // from there its rim is thinner than a pixel
            if (!isFar) Behind(ahead, 0x4E5456, outline);
            Behind(2 * ahead, 0x747B7A, isFar ? outline : [.. outline.Select(p => p * .93f)]);
            foreach (float y in new[] { -high, high }) // rails that hold it to its post, by clamps
            {
                Behind(.055f, 0xA9AEA9, Flat.Rect(-wide, y - .03f, wide, y + .03f));
                Behind(.055f + ahead, 0x4E5456, Flat.Rect(-.09f, y - .05f, .09f, y + .05f));
            }
        }
        f.Keep = false;

        void Behind(float far, uint colour, Vector2[] outline)
        {
            f.Fixed(Slot.Load, colour);
            var back = Clip(outline, along);
            if (back.Length > 2) f.Sheet((x, y) => at + new Vector3(x, y, far), at, [back], [], []);
        }

        void Face(Vector2[] outline, Area area)
        {
            if (outline.Length < 3) return;
            f.Fixed(Slot.Load, area.Colour);
            f.Sheet((x, y) => at + new Vector3(x, y, -area.Lift), at + Vector3.UnitZ, [outline], [], [], area.Lift == 0 ? .012f : 0);
        }
    }

    static Vector2[] Clip(Vector2[] outline, Vector3[] along)
    {
        foreach (var crack in along)
        {
            var kept = new List<Vector2>();
            for (int i = 0; i < outline.Length; i++)
            {
                var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
                float da = a.X * crack.X + a.Y * crack.Y - crack.Z, db = b.X * crack.X + b.Y * crack.Y - crack.Z;
                if (da >= 0) kept.Add(a);
                if (da * db < 0) kept.Add(Vector2.Lerp(a, b, da / (da - db)));
            }
            outline = [.. kept];
        }
        return outline;
    }
}
