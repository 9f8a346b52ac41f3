namespace Roadmirth.World;

/// Builds one building of a yard, near and far at once. In its own space x runs along its front, z looks at the yard.
sealed class Mason
{
    public static readonly Vector3 White = Hex(0xF1ECE0), Grey = Hex(0x5F6468), Steel = Hex(0x8C9498), Timber = Hex(0x8C6242), Lit = Hex(0xFFD08A), Concrete = Hex(0x9A9288),
        Teal = Hex(0x3F7F7C), Orange = Hex(0xE58B35), Red = Hex(0xB0482F), Pane = Hex(0x6F8996);

    public readonly MeshBuilder Near, Far;
    public readonly float Wide, Deep, High;
    public readonly Matrix4x4 Pose;

    readonly WallNames? names;

    /// Names: whoever only asks where it stands needs none.
    public Mason(MeshBuilder near, MeshBuilder far, Building building, Vector3 yard, WallNames? names = null)
    {
        this.names = names;
        (Near, Far, High) = (near, far, (float)building.Height);
        if (building.Area[0].Y != 0) yard.Y = (float)building.Area[0].Y; // it stands beside the yard, where the gate slopes
        Vector3 P(int i) => building.Area[i].At with { Y = yard.Y };
        Vector3 u = Vector3.Normalize(P(1) - P(0)), v = Vector3.Normalize(P(3) - P(0)), middle = (P(0) + P(2)) / 2;
        float w = Vector3.Distance(P(0), P(1)), d = Vector3.Distance(P(0), P(3));
        // long sides make better fronts
        Front = new[] { u, -u, v, -v }.MaxBy(n => Vector3.Dot(n, Vector3.Normalize(yard - middle)) + (Math.Abs(Vector3.Dot(n, w > d ? v : u)) > .5f ? .35f : 0));
        if (Math.Abs(Vector3.Dot(Front, u)) > .5f) (w, d) = (d, w);
        (Wide, Deep) = (w, d);
        var right = Vector3.Cross(Vector3.UnitY, Front);
        near.Pose = far.Pose = Pose = new(right.X, 0, right.Z, 0, 0, 1, 0, 0, Front.X, 0, Front.Z, 0, middle.X, yard.Y, middle.Z, 1);
        names?.Pose = Pose;
    }

    public Vector3 Front { get; }
    public double Heading => Math.Atan2(Front.X, Front.Z) * 180 / Math.PI;

    public void Both(Action<MeshBuilder> build)
    {
        build(Near);
        build(Far);
    }

    /// Walls on a plinth, with seams between their panels.
    public void Walls(float high, Vector3 colour, float seams = 2.2f, float x = 0, float z = 0, float wide = 0, float deep = 0)
    {
        var (w, d) = (wide > 0 ? wide : Wide, deep > 0 ? deep : Deep);
        Both(m =>
        {
            m.Box(new(x, high / 2 - 1, z), new(w, high + 2, d), colour);
            m.Box(new(x, -.6f, z), new(w + .16f, 2, d + .16f), Concrete);
        });
        const float seam = .13f, out1 = .045f; // metres: thinner ones break up into dashes as one drives past, and edges would glitter in a low sun
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            for (float o = -w / 2 + seams; o < w / 2 - .1f; o += seams) Seam(new(x + o, 0, z + s * (d / 2 + out1)), new(0, 0, s));
            for (float o = -d / 2 + seams; o < d / 2 - .1f; o += seams) Seam(new(x + s * (w / 2 + out1), 0, z + o), new(s, 0, 0));
        }

        void Seam(Vector3 foot, Vector3 towards)
        {
            Vector3 aside = new Vector3(towards.Z, 0, towards.X) * (seam / 2), up = Vector3.UnitY * high;
            Near.Face(towards, colour * .91f, foot - aside, foot + aside, foot + aside + up, foot - aside + up);
        }
    }

    /// A low gable roof with a ridge, gutters and skylights.
    public void Gable(float eave, float ridge, Vector3 wall, Vector3 roof, float over = .7f)
    {
        float slope = (ridge - eave) / (Deep / 2), low = eave - over * slope, reach = Deep / 2 + over, half = Wide / 2 + over;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            Both(m =>
            {
                m.Face(new(s, 0, 0), wall, new(s * Wide / 2, eave, -Deep / 2), new(s * Wide / 2, eave, Deep / 2), new(s * Wide / 2, ridge, 0));
                m.Face(new(0, 2, s), roof, new(-half, ridge + .1f, 0), new(half, ridge + .1f, 0), new(half, low + .1f, s * reach), new(-half, low + .1f, s * reach));
            });
            Near.Face(new(0, 0, s), White, new(-half, low + .1f, s * reach), new(half, low + .1f, s * reach), new(half, low - .15f, s * reach), new(-half, low - .15f, s * reach));
            Near.Face(-Vector3.UnitY, wall * .6f, new(-half, ridge, 0), new(half, ridge, 0), new(half, low, s * reach), new(-half, low, s * reach));
            for (float x = -half + 2.4f; x < half - 1; x += 2.4f) // seams of the sheets
                Near.Face(new(0, 2, s), roof * .88f, new(x, ridge + .13f, 0), new(x + .09f, ridge + .13f, 0), new(x + .09f, low + .13f, s * reach), new(x, low + .13f, s * reach));
            for (float x = -Wide / 2 + 5; x < Wide / 2 - 4; x += 9)
                Both(m => m.Face(new(0, 2, s), Hex(0xA9C0C8), Up(x), Up(x + 1.5f), Down(x + 1.5f), Down(x)));
            Vector3 Up(float x) => new(x, float.Lerp(ridge, low, .3f) + .16f, s * reach * .3f);
            Vector3 Down(float x) => new(x, float.Lerp(ridge, low, .6f) + .16f, s * reach * .6f);
        }
        for (float x = -Wide / 2 + 7; x < Wide / 2 - 5; x += 14) Near.Tube(new(x, ridge - .2f, 0), new(x, ridge + .9f, 0), .45f, .45f, 8, Steel);
    }

    /// A flat roof behind a low wall, with what makes cold and air.
    public void Flat(float high, Vector3 trim, float over = .3f)
    {
        Near.Box(new(0, high + .1f, 0), new(Wide + over * 2, .5f, Deep + over * 2), trim);
        Far.Box(new(0, high - .1f, 0), new(Wide + over * 2, .9f, Deep + over * 2), trim); // a thinner one would twinkle
        for (float x = -Wide / 2 + 3; x < Wide / 2 - 2; x += 7.5f)
        {
            Near.Box(new(x, high + .95f, -Deep * .2f), new(2.2f, 1.2f, 1.6f), Steel);
            Near.Tube(new(x, high + 1.55f, -Deep * .2f), new(x, high + 1.62f, -Deep * .2f), .6f, .6f, 8, Grey);
        }
    }

    /// A tall door of panels in the front; open ones show light inside.
    public void Gate(float x, float wide, float high, Vector3 colour, bool isOpen = false)
    {
        float z = Deep / 2;
        Near.Box(new(x, high / 2, z + .05f), new(wide + .5f, high + .3f, .12f), White);
        Near.Shine = isOpen ? .55f : 0;
        Near.Face(Vector3.UnitZ, isOpen ? Lit * .55f : colour, new(x - wide / 2, .02f, z + .13f), new(x + wide / 2, .02f, z + .13f), new(x + wide / 2, high, z + .13f), new(x - wide / 2, high, z + .13f));
        Near.Shine = 0;
        Far.Face(Vector3.UnitZ, isOpen ? Lit * .45f : colour, new(x - wide / 2, .02f, z + .06f), new(x + wide / 2, .02f, z + .06f), new(x + wide / 2, high, z + .06f), new(x - wide / 2, high, z + .06f));
        if (!isOpen) for (float y = .7f; y < high - .3f; y += .7f) Near.Box(new(x, y, z + .14f), new(wide, .05f, .02f), colour * .82f);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) Near.Box(new(x + s * (wide / 2 + .6f), .55f, z + .5f), new(.22f, 1.1f, .22f), Hex(0xF0B73A)); // so that nobody rams the frame
        Near.Shine = .9f;
        Near.Box(new(x, high + .55f, z + .25f), new(.5f, .14f, .3f), Lit);
        Near.Shine = 0;
    }

    /// A band of windows in the front and the back.
    public void Windows(float low, float high, float inset = 1)
    {
        const float bar = .16f; // metres: thinner ones come and go in lit windows
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            float z = s * (Deep / 2 + .06f);
            Both(m =>
            {
                m.Shine = .55f;
                m.Face(new(0, 0, s), Vector3.Lerp(Pane, Lit, .62f), new(-Wide / 2 + inset, low, z), new(Wide / 2 - inset, low, z), new(Wide / 2 - inset, high, z), new(-Wide / 2 + inset, high, z));
                m.Shine = 0;
            });
            for (float x = -Wide / 2 + inset; x <= Wide / 2 - inset + .01f; x += (Wide - 2 * inset) / Math.Max(2, (int)(Wide / 1.8f)))
                Near.Box(new(x, (low + high) / 2, z), new(bar, high - low, .08f), White * .9f);
        }
    }

    /// The company's name on a board that stands over the eaves, or over a gable so high.
    public void Board(string text, float high, Vector3 colour, float foot)
    {
        const float letters = 1.15f;
        var board = Hex(0x2C4648);
        float wide = Math.Min(Wide * .7f, Forge.Width(text.ToUpperInvariant(), letters)) + 1.4f;
        Both(b => b.Box(new(0, high + .75f, Deep / 2 - .7f), new(wide, 1.9f, .14f), board, true));
        Write(text, new(0, high + .75f, Deep / 2 - .6f), Vector3.UnitZ, letters, colour, Wide * .7f, board: board);
        for (float x = -.45f; x < .5f; x += .225f) Near.Box(new(x * wide, foot, Deep / 2 - .82f), new(.1f, 2.8f, .1f), Grey);
    }

    /// The company's name over the front.
    public void Name(string text, float y, float high, Vector3 colour, float out1 = .12f, Vector3? board = null) =>
        Write(text, new(0, y, Deep / 2 + out1), Vector3.UnitZ, high, colour, Wide * .86f, board: board);

    public void Write(string text, Vector3 middle, Vector3 towards, float high, Vector3 colour, float most = float.MaxValue, float shine = .92f, Vector3? board = null) =>
        names?.Write(text, middle, towards, high, colour, most, shine, board);
}
