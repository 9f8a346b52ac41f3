using System.Text;
using System.Text.Json;

namespace Roadmirth.World;

/// What designers placed in a region, open for work: all of it stands below this object, follows every change, and can be taken
/// back and saved. What can't be understood stays in the file as it is until somebody removes it.
public sealed class Workbench(string region, DataFolder folder) : Component
{
    /// As stored, and as the object wrote itself when it was stored: only what differs from that was changed.
    sealed record Known(string Stored, string? Live);

    readonly Dictionary<string, Known> known = [];
    readonly Stack<List<(string Id, string? Before)>> steps = [];
    string file = "{}\n";

    string Name => $"{region}.json";
    public string Region => region;
    public DataFolder Folder => folder;

    /// Ids that stay closed, and why.
    public SortedDictionary<string, string> Faults { get; } = [];
    /// Grows with each step that was noted or taken back.
    public int Edition { get; private set; }
    public bool CanUndo => steps.Count > 0;
    public bool IsSaved => Text() == file;
    /// Something was noted since it was saved; asked in every frame, so it may be wrong after steps were taken back.
    public bool IsEdited => saved != Edition;
    int saved;
    /// An object came, went or was made anew.
    public Signal Changed { get; } = new();

    /// Reads the file. What is wrong with the whole of it throws.
    public void Open()
    {
        if (folder.Read(Name) is { } bytes) file = Encoding.UTF8.GetString(bytes);
        using var all = JsonDocument.Parse(file);
        foreach (var one in all.RootElement.EnumerateObject()) Grow(one.Name, one.Value.GetRawText());
    }

    void Grow(string id, string text)
    {
        Faults.Remove(id);
        var faults = new List<string>();
        Thing? thing = null;
        try { thing = ContentReader.Parse<PlacedThing>(text).Grow(id, faults); }
        catch (JsonException mistake) { faults.Add(mistake.Message); }
        // a wrong word can be mended on its page; whatever would get lost stays as it is
        bool isWhole = thing != null && faults.TrueForAll(static fault => fault.Contains(Settings.NamesNothing, StringComparison.Ordinal));
        known[id] = new(text, isWhole ? PlacedText.Of(thing!) : null);
        if (faults.Count > 0) Faults[id] = string.Join("; ", faults);
        if (isWhole) Thing.Add(thing!);
    }

    // ---- One step after the other ----

    public Thing? Find(string id)
    {
        foreach (var child in Thing.Children) if (child.Name == id) return child;
        return null;
    }

    /// The whole that something belongs to. Nothing for what the file doesn't know.
    public Thing? Whole(Thing part)
    {
        for (var at = part; at.Parent is { } parent; at = parent) if (parent == Thing) return at;
        return null;
    }

    public string FreeId(string wish)
    {
        string id = wish;
        for (int number = 2; known.ContainsKey(id) || Find(id) != null; number++) id = $"{wish}{number}";
        return id;
    }

    /// Call it after everything that somebody did: whatever changed becomes one step that can be taken back.
    public bool Note()
    {
        var step = new List<(string, string?)>();
        var live = new HashSet<string>();
        foreach (var thing in Thing.Children)
        {
            if (Templates.Of(thing) == null) continue;
            live.Add(thing.Name);
            string now = PlacedText.Of(thing);
            if (known.GetValueOrDefault(thing.Name) is { } before && before.Live == now) continue;
            step.Add((thing.Name, known.GetValueOrDefault(thing.Name)?.Stored));
            known[thing.Name] = new(now, now);
        }
        foreach (var (id, before) in known.Where(one => one.Value.Live != null && !live.Contains(one.Key)).ToArray())
        {
            step.Add((id, before.Stored));
            known.Remove(id);
        }
        return Keep(step);
    }

    bool Keep(List<(string, string?)> step)
    {
        if (step.Count == 0) return false;
        steps.Push(step);
        Tell();
        return true;
    }

    public bool Undo()
    {
        Note();
        if (!steps.TryPop(out var step)) return false;
        foreach (var (id, before) in step)
        {
            Find(id)?.DestroyNow();
            known.Remove(id);
            Faults.Remove(id);
            if (before != null) Grow(id, before);
        }
        Tell();
        return true;
    }

    void Tell()
    {
        Edition++;
        Changed.Send();
    }

    /// Also what couldn't be opened.
    public void Remove(string id)
    {
        Find(id)?.DestroyNow();
        if (Faults.Remove(id) && known.Remove(id, out var broken) && broken.Live == null) Keep([(id, broken.Stored)]);
        else Note();
    }

    // ---- As a whole ----

    string Text()
    {
        var now = known.ToDictionary(one => one.Key, one => one.Value.Stored);
        using var all = JsonDocument.Parse(file);
        bool isSame = all.RootElement.EnumerateObject().Count() == now.Count && all.RootElement.EnumerateObject().All(one => now.GetValueOrDefault(one.Name) == one.Value.GetRawText());
        return isSame ? file : PlacedText.File(now);
    }

    /// The old file or the new one, whole. Answers why it didn't work.
    public string? Save()
    {
        Note();
        string text = Text();
        try { folder.Replace(Name, Encoding.UTF8.GetBytes(text)); }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException) { return mistake.Message; }
        (file, saved) = (text, Edition);
        return null;
    }

    /// For the land, which makes room for it.
    public Roadsides Now()
    {
        var now = new Roadsides();
        foreach (var (id, one) in known) if (one.Live != null) now[id] = ContentReader.Parse<PlacedThing>(one.Stored);
        return now;
    }
}
