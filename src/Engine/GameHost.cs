namespace Roadmirth.Engine;

/// One running game with everything that belongs to it. Ending it ends all of it, so many run side by side.
public sealed class GameHost : IDisposable, IOwner
{
    /// The only static that changes, one for each thread.
    [ThreadStatic] static GameHost? current;
    readonly Dictionary<Type, object> services = [];
    GameHost? before = current;
    bool isOver;

    public GameHost(ulong seed = 1)
    {
        current = this;
        Random = new(seed);
        Lives = new(this);
        Routines = new(this);
        Physics = new(this);
        Tweens = new(this);
        Scenes = new(this);
        Assets = new(this);
        Input = new(this);
        Sound = new(this);
    }

    /// Null where no game runs, for what also works without one.
    internal static GameHost? Running => current;
    public static GameHost Current => current ?? throw new InvalidOperationException("No game runs on this thread");

    public Clock Clock { get; init; } = new();
    public Chance Random { get; }
    public Log Log { get; } = new();
    /// Saves and preferences. Games that get none leave nothing behind.
    public DataFolder Folder { get; init; } = new MemoryFolder();
    public Preferences Preferences => field ??= new(this);
    public Localisation Texts { get; } = new();
    public Assets Assets { get; }
    public Scenes Scenes { get; }
    public Tweens Tweens { get; }
    public Physics Physics { get; }
    public PhysicsLayers Layers { get; } = new();
    /// What there is to see and to click.
    public Stage Stage { get; } = new();
    /// What there is to hear.
    public Sound Sound { get; }
    /// What the game wishes from its window.
    public Display Display { get; } = new();
    public Machine Machine { get; } = new();
    /// Null: nobody wants to know.
    public Timings? Timings { get; set; }
    /// What the player's hands do.
    public Input Input { get; }
    internal Lives Lives { get; }
    internal Routines Routines { get; }

    /// The window was minimised or came back, got or lost the keys; the game ends.
    public Signal<bool> Minimised { get; } = new();
    public Signal<bool> Focused { get; } = new();
    public Signal Quitting { get; } = new();
    /// Set it to close the window.
    public bool WantsToQuit { get; set; }

    // ---- What is static for the game's code ----

    /// The one component of this type that is marked as Single.
    public static T? Single<T>() where T : Component => Current.Singles.Get<T>();

    /// The same, made on an object of its own that lives until the game ends, if there is none yet.
    public static T Ensure<T>(string name) where T : Component, new()
    {
        if (Single<T>() is { } known) return known;
        var fresh = new T();
        Current.Scenes.Keep(Current.Add(new Thing(name, fresh)));
        return fresh;
    }

    /// The state of a static service: `static State Now => GameHost.State<State>();`
    public static T State<T>() where T : class, new() => Current.Of<T>();

    internal Singles Singles { get; } = new();

    public T Of<T>() where T : class, new()
    {
        if (!services.TryGetValue(typeof(T), out var service)) services.Add(typeof(T), service = new T());
        return (T)service;
    }

    // ---- Time goes by ----

    public void Frame(double realSeconds)
    {
        using var here = Enter();
        Clock.Advance(realSeconds);
        Input.Advance(Clock.RealDelta);
        IsAtWork = true;
        Scenes.Advance();
        Assets.Advance();
        Lives.StartExpected();
        if (Clock.OwesPhysicsStep) Physics.ShowExact();
        while (Clock.TakePhysicsStep())
        {
            Lives.Physics.Run();
            Physics.Step(Clock.PhysicsDelta);
            Lives.Stepped.Run();
            Routines.AfterPhysics();
        }
        Physics.ShowBetween(Clock.PhysicsShare);
        Lives.StartExpected();
        Lives.Updates.Run();
        Routines.AfterUpdates();
        Tweens.Run();
        Lives.Animations.Run();
        Lives.LateUpdates.Run();
        Stage.Advance(Clock, Log);
        Sound.Advance();
        Lives.Bury();
        IsAtWork = false;
    }

    /// What happens now happens by itself. All else is what the player has just done.
    internal bool IsAtWork { get; private set; }

    /// Virtual time, as fast as the machine can.
    public void Run(double seconds, int framesPerSecond = 60)
    {
        for (double left = Math.Round(seconds * framesPerSecond); left > 0; left--) Frame(1d / framesPerSecond);
    }

    public void Dispose()
    {
        if (isOver) return;
        using (Enter())
        {
            Quitting.Send();
            Scenes.CloseAll();
            Lives.Bury();
            Routines.EndAll();
        }
        Physics.Dispose();
        if (current == this) current = before is { isOver: false } ? before : null;
        (isOver, before) = (true, null);
    }

    // What listens in the game's own name listens until its end: `game.Scenes.Loaded.Listen(game, …)`.
    bool IOwner.Gone => isOver;
    bool IOwner.IsPresent => !isOver;
    int IOwner.Spell => 0;
    void IOwner.Report(string what, Exception mistake) => Log.Error(null, what, mistake);

    /// For owners that aren't components: after a screen was closed.
    public void EndHiddenRoutines() => Routines.EndHidden();

    internal static GameHost Of(IOwner? owner) => (owner as Component)?.Thing.Scene?.Game ?? owner as GameHost ?? Current;

    /// While this lasts, static members speak of this game.
    public Visit Enter() => new(this);

    /// A game that runs inside this one, and is advanced and ended by it.
    public GameHost Beside()
    {
        using var here = Enter();
        return new();
    }

    public readonly ref struct Visit
    {
        readonly GameHost? before;
        internal Visit(GameHost game) => (before, current) = (current, game);
        public void Dispose() => current = before;
    }

    // ---- Objects of all open scenes ----

    public Thing Add(Thing thing) => Scenes.Active.Add(thing);

    /// A lone component on an object of its own.
    public T Add<T>(T component) where T : Component
    {
        Add(new Thing(typeof(T).Name, component));
        return component;
    }

    public T? Find<T>(bool hiddenToo = false) where T : class
    {
        foreach (var scene in Scenes.Open)
            foreach (var root in scene.Roots) if (root.Down<T>(hiddenToo) is { } found) return found;
        return null;
    }

    public void All<T>(List<T> found, bool hiddenToo = false) where T : class
    {
        foreach (var scene in Scenes.Open)
            foreach (var root in scene.Roots) root.All(found, hiddenToo);
    }

    /// The first active object with this tag.
    public Thing? Tagged(Tag tag)
    {
        foreach (var scene in Scenes.Open)
            foreach (var root in scene.Roots) if (root.Tagged(tag) is { } found) return found;
        return null;
    }
}
