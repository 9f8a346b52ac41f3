namespace Roadmirth.World;

/// Small flocks that circle over the main loop: gulls by the sea, large ones in the canyon, dark ones elsewhere.
static class Birds
{
    /// Across the wings in metres, how many, how high.
    sealed record Kind(string Name, uint Back, uint Tips, float Wide, int Count, float High);

    static readonly Kind gulls = new("gulls", 0xF2F0EA, 0x5A6068, 1.5f, 8, 22), crows = new("crows", 0x3A3C44, 0x2C2E34, 1.2f, 7, 17), eagles = new("eagles", 0x5E4432, 0x2E2622, 2.8f, 3, 46);
    static readonly Dictionary<Kind, Lazy<Model>> models = new[] { gulls, crows, eagles }.ToDictionary(kind => kind, kind => new Lazy<Model>(() => Cast(kind)));

    /// Wings up to wings down, and back; the first is how they glide.
    public static readonly float[] Beats = [.12f, .45f, .62f, .30f, -.15f, -.32f, -.10f];

    public static IEnumerable<Actor> All(Layout region, GroundShape ground)
    {
        var kind = region.Record.Id switch { "WorldRegion2" => gulls, "WorldRegion4" => eagles, _ => crows };
        int number = 0;
        foreach (var scene in region.Record.MainLoop.Scenes)
        {
            var (at, ahead) = DriversEye.Along(region, scene.From + (scene.To - scene.From) * scene.Picture);
            float radius = 24 + 7 * (number % 4);
            var middle = at + ahead * 130 + new Vector3(ahead.Z, 0, -ahead.X) * (number++ % 2 == 0 ? 45 : -40);
            middle = ground.On(middle.X, middle.Z, kind.High + number % 3 * 5);
            yield return new("Birds", models[kind].Value, middle, Quaternion.Identity, view => new Flock(view, middle, radius, number), 420);
        }
    }

    static Model Cast(Kind kind) => new()
    {
        Name = kind.Name,
        Joints = [.. Beats.Select((_, i) => new Joint($"{i}", Vector3.Zero, Vector3.UnitY, StartsHidden: i > 0))],
        Levels = [new(float.MaxValue, [.. Beats.Select((_, i) => new Piece(i, Engine.Slot.Trim, Cast(kind, i)))])],
        Finishes = new Dictionary<Engine.Slot, Finish> { [Engine.Slot.Trim] = new(Vector3.One, .05f) },
        Min = new(-9, -3, -9), Max = new(9, 3, 9),
    };

    static Mesh Cast(Kind kind, int beat)
    {
        var mesh = new MeshBuilder { Shine = 1 };
        var dice = new Random(kind.Count);
        for (int i = 0; i < kind.Count; i++)
        {
            var at = new Vector3(dice.NextSingle() - .5f, (dice.NextSingle() - .5f) * .3f, dice.NextSingle() - .5f) * (kind.Wide * 8);
            float half = kind.Wide / 2, lift = Beats[(beat + i * (beat == 0 ? 0 : 2)) % Beats.Length];
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 wrist = at + new Vector3(side * half * .5f, lift * half * .8f, half * .12f), tip = at + new Vector3(side * half, lift * half * .9f, -half * .22f);
                Both(Hex(kind.Back), at + new Vector3(0, 0, half * .22f), wrist, at + new Vector3(0, 0, -half * .16f));
                Both(Hex(kind.Tips), wrist, tip, at + new Vector3(side * half * .42f, lift * half * .62f, -half * .16f));
            }
            Both(Hex(kind.Back) * .94f, at + new Vector3(0, -.02f, half * .55f), at + new Vector3(half * .10f, 0, -half * .1f), at + new Vector3(-half * .10f, 0, -half * .1f));
            Both(Hex(kind.Tips), at + new Vector3(0, 0, -half * .05f), at + new Vector3(half * .14f, 0, -half * .55f), at + new Vector3(-half * .14f, 0, -half * .55f));
        }
        return mesh.ToMesh();

        void Both(Vector3 colour, Vector3 a, Vector3 b, Vector3 c)
        {
            mesh.Face(Vector3.UnitY, colour, a, b, c);
            mesh.Face(-Vector3.UnitY, colour * .8f, a, b, c);
        }
    }
}

/// Circles, leaning inwards; beats its wings for a while and glides for a while.
sealed class Flock(ModelView view, Vector3 middle, float radius, int number) : Component
{
    const float speed = 8, beatsASecond = 16, gliding = 5, flapping = 2.2f;
    float now = number * 3.7f;
    int shown;

    protected override void OnStart() => view.CastsShadow = false;

    protected override void OnUpdate()
    {
        now += Clock.Delta;
        float angle = now * speed / radius;
        var (sin, cos) = MathF.SinCos(angle);
        Thing.Position = middle + new Vector3(sin * radius, 2 * MathF.Sin(now * .4f), cos * radius);
        Thing.Rotation = Quaternion.Concatenate(Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -.3f), Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle + MathF.PI / 2));
        float moment = now % (gliding + flapping);
        int beat = moment < gliding ? 0 : (int)((moment - gliding) * beatsASecond) % Birds.Beats.Length;
        if (beat == shown) return;
        (view.Poses[shown], view.Poses[beat]) = (default, Matrix4x4.Identity);
        shown = beat;
    }
}
