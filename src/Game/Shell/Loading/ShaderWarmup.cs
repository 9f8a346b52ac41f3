using System.Globalization;

namespace Roadmirth.Game.Shell;

/// Makes the listed shader variants while the loading screen is up, a few a frame, so that the first minute of driving
/// doesn't stutter. It gives up in time: loading never hangs on it.
public static class ShaderWarmup
{
    public const string ListResource = "ShaderWarmupList";
    public const int VariantsPerFrame = 4;
    public const double MaxSeconds = 8;

    public sealed record Variant(int Pass, string[] Keywords);

    sealed class State
    {
        public Dictionary<string, List<Variant>>? List;
        public readonly HashSet<int> WarmedShaders = [];
    }

    /// By the shaders' names. Read once a run.
    public static Dictionary<string, List<Variant>> List
    {
        get => GameHost.State<State>().List ??= ReadList();
        set => GameHost.State<State>().List = value;
    }

    public static async Routine RunAsync()
    {
        var game = GameHost.Current;
        double start = game.Clock.RealNow;
        await MakeListed(game, start);
        // The world's own shaders and meshes get ready by themselves while a loading screen is up.
        while (game.Stage.Prepared < 1 && game.Clock.RealNow - start < MaxSeconds)
        {
            Report(game.Stage.Prepared);
            await Wait.Frames(1);
        }
    }

    static void Report(float done) => LoadingManager.Instance?.UpdateSubProgress(.9f + .1f * Math.Clamp(done, 0, 1), "Preparing graphics...");

    static async Routine MakeListed(GameHost game, double start)
    {
        var state = game.Of<State>();
        var (variants, shaders) = Collect(game, state);
        if (variants.Count == 0) return;
        int made = 0, frames = 0;
        while (made < variants.Count)
        {
            made += Make(game, variants, made);
            frames++;
            if (frames % 10 == 0) Report((float)frames * VariantsPerFrame / variants.Count);
            if (game.Clock.RealNow - start > MaxSeconds) break;
            await Wait.Frames(1);
        }
        state.WarmedShaders.UnionWith(shaders);
        string end = made < variants.Count ? " (time cap, the rest warm on first use)" : "";
        game.Log.Info(string.Create(CultureInfo.InvariantCulture,
            $"[ShaderWarmup] {variants.Count} variants of {shaders.Count} shaders warmed in {(game.Clock.RealNow - start) * 1000:0} ms over {frames} frames{end}."));
    }

    static int Make(GameHost game, List<ShaderVariant> variants, int from)
    {
        int count = Math.Min(VariantsPerFrame, variants.Count - from);
        try { for (int i = 0; i < count; i++) game.Stage.Shaders?.Make(variants[from + i]); }
        catch (Exception mistake)
        {
            game.Log.Warn($"[ShaderWarmup] skipped: {mistake.Message}");
            return variants.Count - from;
        }
        return count;
    }

    static (List<ShaderVariant> Variants, List<int> Shaders) Collect(GameHost game, State state)
    {
        var (variants, shaders) = (new List<ShaderVariant>(), new List<int>());
        if (List.Count == 0 || game.Stage.Shaders is not { } known) return (variants, shaders);
        foreach (var (id, name) in known.Loaded)
        {
            if (state.WarmedShaders.Contains(id) || !List.TryGetValue(name, out var wanted)) continue;
            shaders.Add(id);
            foreach (var (pass, keywords) in wanted)
                if (new ShaderVariant(id, pass, keywords) is var variant && known.Has(variant)) variants.Add(variant);
        }
        return (variants, shaders);
    }

    public static Dictionary<string, List<Variant>> ReadList() =>
        Content.File(ListResource + ".txt") is var file && File.Exists(file) ? Read(File.ReadAllText(file)) : [];

    /// A line for each variant: name, number of the pass, keywords, with tabs between them.
    public static Dictionary<string, List<Variant>> Read(string text)
    {
        var list = new Dictionary<string, List<Variant>>();
        foreach (var ended in text.Split('\n'))
        {
            var line = ended.EndsWith('\r') ? ended[..^1] : ended;
            if (line == "" || line[0] == '#') continue;
            var fields = line.Split('\t');
            if (fields.Length < 2 || !int.TryParse(fields[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out int pass)) continue;
            if (!list.TryGetValue(fields[0], out var variants)) list.Add(fields[0], variants = []);
            variants.Add(new(pass, fields.Length > 2 && fields[2] != "" ? fields[2].Split(' ') : []));
        }
        return list;
    }
}
