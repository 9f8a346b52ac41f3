using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// A shader program and where its own values go: asked amid a picture, the driver would first finish all it was given.
sealed class Program
{
    readonly Dictionary<string, int> places = [];
    public uint Id { get; }

    public Program(GL gl, uint id)
    {
        Id = id;
        gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms, out int count);
        for (uint i = 0; i < count; i++)
        {
            string name = gl.GetActiveUniform(id, i, out _, out _);
            places[name.Split('[')[0]] = gl.GetUniformLocation(id, name);
        }
    }

    /// -1, which sets nothing, for what the shader does without.
    public int this[string name] => places.GetValueOrDefault(name, -1);
}

/// All shaders, each built once for every variant that somebody asked for.
sealed class Programs(GL gl)
{
    /// Which picture lies where, the same in all shaders.
    static readonly string[] samplers = ["Depths", "Grain", "Map", "Picture", "Occlusion", "Bloom", "Bones", "Patches", "Last", "Floor", "Wear", "Heaps", "Leaves", "Hewn", "Jointed", "Deck"];
    readonly Dictionary<(string, string, Look, int), Program> known = [];
    public int Count => known.Count;
    /// The last one that was built.
    public string Newest { get; private set; } = "";

    /// How many shadow maps there are.
    public int Maps { get; set; }

    /// Without a graphics card shaders know it, and leave out what nobody misses.
    public bool IsSoftware { get; set; }

    /// How many lamps a pixel asks for on strong settings. Without a graphics card it pays for each that there may be, whether it shines or not.
    public int Beams => IsSoftware ? 4 : Frame.MostBeams;

    public static int Unit(string sampler) => Array.IndexOf(samplers, sampler);

    public Program Use(string vertex, string fragment, Look look = Look.None)
    {
        (look, int maps) = Simplest(fragment, look);
        if (!known.TryGetValue((vertex, fragment, look, maps), out var program))
            known[(vertex, fragment, look, maps)] = program = Build(vertex, fragment, look, maps);
        gl.UseProgram(program.Id);
        return program;
    }

    /// Frees those with any of these looks: a hall's take some forty megabytes that nobody needs on the road.
    public void Leave(Look looks)
    {
        foreach (var (kind, program) in known)
            if ((kind.Item3 & looks) != 0 && known.Remove(kind)) gl.DeleteProgram(program.Id);
    }

    /// Looks that don't differ in a shader share it: without a graphics card each takes a tenth of a second to build.
    (Look, int) Simplest(string fragment, Look look)
    {
        look &= ~(Look.Thin | Look.Going);
        if (IsSoftware && fragment == "scenery" && look.HasFlag(Look.Prop | Look.Fine)) look |= look.HasFlag(Look.Hall) ? Look.Night : 0;       // a garage shows few plants
        else if (fragment != "sky") look &= ~Look.Night;
        if (fragment is not ("scenery" or "part" or "body")) return (look & ~(Look.Lamped | Look.Unshaded | (fragment == "depth" ? Look.None : Look.Fading)), fragment is "sunbeams" or "wire" ? Maps : 0);
        // weak computers do without shadows in gloomy nights, when lamps shine on most of what is seen
        bool isShaded = !look.HasFlag(Look.Unshaded) || (look & (Look.Fading | Look.Hall)) != 0 || look.HasFlag(Look.Lamped | Look.Fine);
        if (fragment == "part" && (!isShaded || (look & (Look.Fine | Look.Hall)) != 0)) look &= ~Look.Own;
        bool isFarSoil = !isShaded && Maps > 0 && look.HasFlag(Look.Soil | Look.Fine);
        if (!look.HasFlag(Look.Inside) && !isFarSoil) look &= ~Look.Unshaded;
        // few things fade at a time: for them one shader does all
        if (look.HasFlag(Look.Fading)) look |= Look.Lamped | (look.HasFlag(Look.Soil) ? Look.Rock : 0);
        if (look.HasFlag(Look.Fading) || look.HasFlag(Look.Hall)) look |= Look.Hewn;
        if (fragment != "scenery" || !look.HasFlag(Look.Fine) || look.HasFlag(Look.Ground)) look &= ~Look.Hewn;
        if (look.HasFlag(Look.Hall | Look.Soil)) look |= Look.Rock;     // films in a garage show both
        return (look, isShaded ? Maps : 0);
    }

    Program Build(string vertex, string fragment, Look look, int maps)
    {
        var head = new System.Text.StringBuilder("#version 330\n").Append("#define CASCADES ").Append(maps).Append("\n#define BEAMS ").Append(Beams).Append(IsSoftware ? "\n#define CARDLESS\n" : "\n");
        foreach (var part in Enum.GetValues<Look>())
            if (part != Look.None && look.HasFlag(part)) head.Append("#define ").Append(part.ToString().ToUpperInvariant()).Append('\n');
        Newest = $"{vertex} and {fragment} ({look}), {maps} shadow maps";
        uint id = gl.Link(Newest, head + Text(vertex + ".vert.glsl"), head + Text(fragment + ".frag.glsl"));
        gl.UseProgram(id);
        uint frame = gl.GetUniformBlockIndex(id, "Frame");
        if (frame != uint.MaxValue) gl.UniformBlockBinding(id, frame, 0);
        for (int unit = 0; unit < samplers.Length; unit++) gl.Uniform1(gl.GetUniformLocation(id, samplers[unit]), unit);
        return new(gl, id);
    }

    /// A shader's text with the files that it includes.
    static string Text(string file)
    {
        using var stream = typeof(Programs).Assembly.GetManifestResourceStream(file) ?? throw new FileNotFoundException("No shader", file);
        using var reader = new StreamReader(stream);
        return string.Join('\n', reader.ReadToEnd().Split('\n').Select(line => line.StartsWith("#include ") ? Text(line[9..].Trim()) : line));
    }
}
