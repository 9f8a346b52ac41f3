/*
 * Sends events and user properties through one instance, which EnsureInstance creates when there
 * is none. Before Initialize has enabled the service, events wait in queuedEvents and properties
 * are not kept; Initialize then flushes the queue and sets the core properties afresh. From then
 * on events go out at once, while changed properties wait for SendOneByOne. Calls to the service
 * run inside Try, so a failure becomes a warning.
 */
namespace Roadmirth.Game.Foundation;

/// The one sender of analytics. Events wait for the service; properties go out one a frame, and only when they changed.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed partial class FirebaseAnalyticsManager : Component
{
    readonly record struct QueuedAnalyticsEvent(string Name, IReadOnlyList<KeyValuePair<string, object>> Parameters);

    readonly Queue<QueuedAnalyticsEvent> queuedEvents = [];
    readonly Dictionary<string, string> lastSentUserProperties = [], pendingUserProperties = [];
    /// <summary>
    /// Holds the same names as pendingUserProperties, in order of arrival. Add to and remove from
    /// both together, or a value is never sent.
    /// </summary>
    readonly List<string> pendingUserPropertyOrder = [];
    Routine sending;
    bool isReady, missingFirebaseManagerLogged;

    public static FirebaseAnalyticsManager? Instance => GameHost.Single<FirebaseAnalyticsManager>();

    public bool enableAnalytics { get; init; } = true;
    public bool logDebugMessages { get; init; }
    public int maxQueuedEvents { get; init; } = 50;
    public int UserPropertySends { get; private set; }
    public int UserPropertySkips { get; private set; }

    public static FirebaseAnalyticsManager EnsureInstance() =>
        Instance ?? GameHost.Current.Add(new Thing(nameof(FirebaseAnalyticsManager), new FirebaseAnalyticsManager())).Get<FirebaseAnalyticsManager>()!;

    protected override void OnEnabled() => FirebaseManager.OnFirebaseReady.Listen(this, Initialize);
    protected override void OnStart() => Initialize();

    void Initialize()
    {
        // Reached from OnStart, from the ready signal and from each Send or Set before readiness,
        // so repeated calls have to be harmless.
        if (isReady || !enableAnalytics) return;
        if (!FirebaseManager.IsFirebaseReady)
        {
            if (!missingFirebaseManagerLogged && Game.Find<FirebaseManager>(hiddenToo: true) == null)
            {
                missingFirebaseManagerLogged = true;
                Game.Log.Warn("[FirebaseAnalyticsManager] FirebaseManager not found. Add FirebaseManager to the bootstrap scene before logging analytics.");
            }
            Debug("Waiting for FirebaseManager.");
            return;
        }
        if (!Try("Firebase Analytics initialization failed.", OutsideServices.Current.EnableAnalytics)) return;
        // Set before the refresh below, which returns at once while this is false.
        isReady = true;
        // An event leaves the queue before it is sent, so one that fails is not tried again.
        while (queuedEvents.TryDequeue(out var one))
            if (Try($"Failed to flush queued event: {one.Name}", () => OutsideServices.Current.LogEvent(one.Name, one.Parameters))) Debug($"Queued event flushed: {one.Name}");
        RefreshCoreUserProperties();
        Debug("Firebase Analytics initialized.");
    }

    // ---- Events ----

    public static void LogEvent(string eventName, IReadOnlyDictionary<string, object?>? parameters = null) => EnsureInstance().Send(eventName, parameters);

    void Send(string eventName, IReadOnlyDictionary<string, object?>? parameters)
    {
        if (AnalyticsNames.Name(eventName, AnalyticsNames.Event) is not { Length: > 0 } name) return;
        var safe = AnalyticsNames.Parameters(parameters);
        if (isReady)
        {
            if (Try($"Failed to log event: {name}", () => OutsideServices.Current.LogEvent(name, safe))) Debug($"Event logged: {name}");
            return;
        }
        while (queuedEvents.Count >= Math.Max(1, maxQueuedEvents)) queuedEvents.Dequeue();
        // With the limit at 50, the oldest event was dropped to make room for a 51st. The lower
        // bound of 1 matters: at 0 the loop would dequeue from an empty queue and throw.
        queuedEvents.Enqueue(new(name, safe));
        Debug($"Event queued: {name}");
        // Called after queuing, so if Firebase is already up this very event is flushed too.
        Initialize();
    }

    // ---- Properties of the player ----

    public static void SetUserProperty(string propertyName, string? value) => EnsureInstance().Set(propertyName, value);

    void Set(string propertyName, string? value)
    {
        if (AnalyticsNames.Name(propertyName, AnalyticsNames.Property) is not { Length: > 0 } name) return;
        if (!isReady) { Initialize(); return; } // the core ones are set again once it is
        var safe = AnalyticsNames.PropertyValue(value);
        // A waiting name keeps its place and takes the newer value: level 4 and then 5 before its
        // turn sends only 5.
        if (pendingUserProperties.ContainsKey(name)) { pendingUserProperties[name] = safe; return; }
        if (!IsNews(name, safe)) return;
        // Outside a running component the value goes out directly and no routine is started.
        if (!IsRunning) { SendProperty(name, safe); return; }
        pendingUserProperties.Add(name, safe);
        pendingUserPropertyOrder.Add(name);
        if (!sending.IsRunning) sending = SendOneByOne();
    }

    async Routine SendOneByOne()
    {
        while (pendingUserPropertyOrder.Count > 0)
        {
            await NextFrame;
            SendNext();
        }
    }

    void SendNext()
    {
        if (pendingUserPropertyOrder is not [var name, ..]) return;
        pendingUserPropertyOrder.RemoveAt(0);
        // Compared again at sending time, because the value may have returned to the last one
        // sent: after A was sent, B and then A while waiting sends nothing.
        if (pendingUserProperties.Remove(name, out var value) && IsNews(name, value)) SendProperty(name, value);
    }

    bool IsNews(string name, string value)
    {
        // A name not sent before yields null, which differs from any value, so the first one
        // counts as news.
        if (lastSentUserProperties.GetValueOrDefault(name) != value) return true;
        UserPropertySkips++;
        return false;
    }

    void SendProperty(string name, string value)
    {
        if (!Try($"Failed to set user property: {name}", () => OutsideServices.Current.SetUserProperty(name, value))) return;
        // Recorded only after success, so a failed property is still news when it is set again.
        lastSentUserProperties[name] = value;
        UserPropertySends++;
        Debug($"User property set: {name}={value}");
    }

    protected override void OnDisabled()
    {
        // The routine stops first; then the rest is sent in one go, not one a frame, and both
        // collections are left empty.
        sending.Stop();
        while (isReady && pendingUserPropertyOrder.Count > 0) SendNext();
        pendingUserPropertyOrder.Clear();
        pendingUserProperties.Clear();
    }

    /// A failing service never reaches whoever reports something.
    bool Try(string failure, Action act)
    {
        try { act(); return true; }
        catch (Exception mistake)
        {
            Game.Log.Warn($"[FirebaseAnalyticsManager] {failure} {mistake.Message}");
            return false;
        }
    }

    void Debug(string text) { if (logDebugMessages) Game.Log.Info($"[FirebaseAnalyticsManager] {text}"); }
}
