using System.Collections.Concurrent;

namespace Roadmirth.Engine;

/// Large objects by id: regions, trucks, trailers. Ids come from saves, so they find registered builders and never paths.
public sealed class Assets(GameHost game)
{
    readonly Dictionary<string, Builder> builders = [];
    readonly ConcurrentQueue<Action> ready = new();

    /// Does the long work of a load. The desktop hands it to another thread, where static members speak of this game as well;
    /// tests do it at once.
    public Action<Action> Background
    {
        get;
        set => field = work => value(() =>
        {
            using var here = game.Enter();
            work();
        });
    } = static work => work();

    public IEnumerable<string> Ids => builders.Keys;
    public bool Has(string id) => builders.ContainsKey(id);

    public void Register(string id, Func<Thing> build) => Register(id, static _ => true, _ => build());

    /// Two halves: `prepare` works out meshes and the like off the main thread and may tell how far it is, from 0 to 1;
    /// `build` makes the object of it.
    public void Register<T>(string id, Func<Action<float>, T> prepare, Func<T, Thing> build) =>
        builders.Add(id, progress => { var parts = prepare(progress); return () => build(parts); });

    delegate Func<Thing> Builder(Action<float> progress);

    /// Comes with one of the next frames, never within the call: below the parent, or on top of the active scene.
    public Asset Load(string id, Thing? parent = null, Vector3 position = default, Quaternion? rotation = null)
    {
        var asset = new Asset(id);
        if (!builders.TryGetValue(id, out var builder)) ready.Enqueue(() => asset.Fail($"Nothing is known as '{id}'"));
        else Background(() =>
        {
            try
            {
                var build = builder(asset.Report);
                ready.Enqueue(() => Place(asset, build, parent, position, rotation ?? Quaternion.Identity));
            }
            catch (Exception mistake) { ready.Enqueue(() => asset.Fail($"{id}: {mistake.Message}")); }
        });
        return asset;
    }

    void Place(Asset asset, Func<Thing> build, Thing? parent, Vector3 position, Quaternion rotation)
    {
        if (asset.IsReleased) return;
        if (parent is { Gone: true }) { asset.Fail($"{asset.Id}: its place is gone"); return; }
        try
        {
            var thing = build();
            (thing.Position, thing.Rotation) = (position, rotation);
            asset.Succeed(parent?.Add(thing) ?? game.Add(thing));
        }
        catch (Exception mistake) { asset.Fail($"{asset.Id}: {mistake.Message}"); }
    }

    /// One a frame, so that two loads never make one long frame.
    internal void Advance()
    {
        if (ready.TryDequeue(out var next)) next();
    }
}

/// A load on its way: `var truck = await assets.Load("vehicle_truck01");`
public sealed class Asset
{
    readonly Answer<Thing> answer = new();
    volatile float progress;

    internal Asset(string id) => Id = id;

    public string Id { get; }
    public bool IsDone => answer.IsCompleted;
    public float Progress => IsDone ? 1 : progress;
    /// Null before it is done, after a failure, and once it is destroyed.
    public Thing? Object => answer.Value.IfAlive;
    public string? Error { get; private set; }
    internal bool IsReleased { get; private set; }

    public Answer<Thing> GetAwaiter() => answer;

    /// Takes back what was loaded, or what is still on its way.
    public void Release()
    {
        IsReleased = true;
        Object?.Destroy();
        answer.Give(null!);
    }

    internal void Report(float part) => progress = Math.Clamp(part, 0, .99f);
    internal void Succeed(Thing thing) => answer.Give(thing);
    internal void Fail(string error)
    {
        Error = error;
        answer.Give(null!);
    }
}
