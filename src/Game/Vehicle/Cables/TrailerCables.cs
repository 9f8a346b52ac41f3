using Roadmirth.Game.Shell;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// The three lines between a truck and its trailer. Without a trailer the truck's own hang stowed; when one couples, their
/// ends go over and plug themselves in. This part knows who is coupled; how the lines hang stands beside it.
[Order(100)]
public sealed partial class TrailerCables : Component
{
    /// Emergency air, service air, power.
    public enum CableKind { Emergency, Service, Electrical }

    /// The line leaves its socket along its direction. Its loose end hangs at the stow point.
    public readonly record struct Cable(CableKind kind, Socket truckSocket, Vector3? stowPoint);

    public required IReadOnlyList<Cable> cables { get; init; }
    /// Red, blue, black; air lines have plugs of metal.
    static readonly uint[] colours = [0xC8402F, 0x3A82B4, 0x2A2A2E];
    const uint metal = 0xA8ACB2;
    const float open = .6f;

    /// The truck, with the part of it that shows the stowed lines.
    public required ModelView View { get; init; }
    public string hideWhenConnected { get; init; } = Chassis.StowedLines;
    public required Hitch hitch { get => field; init; }
    public required Body truckBody { get => field; init; }
    /// A dolly's lines always go to the same trailer.
    public TrailerCableSockets? fixedSockets { get => field.IfAlive; set; }
    public IReadOnlyList<CableKeepOutBox> keepOut { get; init; } = [];
    /// The most dirt that they show.
    public float maxDirt { get; init; } = .8f;

    CableLine[] lines = [];
    LiveTubes? tubes;
    LiveMesh? shown;
    bool wantConnected, polledOnce;

    Kingpin? trailer { get => field.IfAlive; set; }
    TrailerCableSockets? sockets { get => field.IfAlive; set; }

    public bool CablesShown { get; private set; }
    /// They were pulled off, and stay off until another trailer comes, or the same one again.
    public bool Broken { get; private set; }
    public bool Asleep => CablesShown && asleep;
    public bool CabView { get; private set; }
    public int VertexCount => tubes?.Corners ?? 0;
    public Signal CablesBroken { get; } = new();

    public float Stretch(int cable) => cable >= 0 && cable < lines.Length ? lines[cable].Stretch : 0;
    /// Where it hangs, on the truck.
    public ReadOnlySpan<Vector3> Points(int cable) => lines[cable].Points;
    public void SetCabView(bool inCab) => CabView = inCab;

    /// From 0 to 1, as the truck's body has them.
    public void SetDirt(float bodyDirt, float wetness)
    {
        ref var finish = ref View[Slot.Load];
        (finish.Dirt, finish.Wet) = (Math.Clamp(bodyDirt, 0, 1) * maxDirt, wetness);
    }

    protected override void OnCreated() => (atPlug, atBody) = (new(Thing, truckBody, cables is [var first, ..] ? first.truckSocket.At : default) { Rate = 1 / .08f }, new(Thing, truckBody) { Rate = 1 / .3f });

    protected override void OnLateUpdate()
    {
        PollTrailer();
        if (!CablesShown) return;
        atPlug.Measure();
        atBody.Measure();
        if (ScreenFadeController.HidesWorld(Game)) Finish();
        if (asleep && !ShouldWake()) return;
        if (asleep) WakeUp();
        Simulate(Math.Min(Clock.Delta, .1f));
    }

    /// At once where nobody sees it: a trailer that hangs there already, or couples behind a covered screen.
    void PollTrailer()
    {
        var now = hitch.Trailer;
        if (now != trailer || now == null && (wantConnected || Broken)) // a trailer that is gone reads as none
        {
            (Broken, overLimitTime) = (false, 0);
            if (trailer != null || wantConnected) Disconnect();
            trailer = now;
            if (now != null) Connect(now, !polledOnce || ScreenFadeController.HidesWorld(Game));
        }
        polledOnce = true;
    }

    void Connect(Kingpin pin, bool instant)
    {
        sockets = fixedSockets ?? pin.Thing.Get<TrailerCableSockets>();
        if (sockets is not { HasAny: true } || cables.Count == 0) return;
        if (lines.Length == 0) Build();
        for (int i = 0; i < lines.Length; i++)
        {
            ReadPlug(lines[i]);
            if (!CablesShown) lines[i].Connect = instant ? 1 : 0;
            lines[i].Delay = instant ? 0 : connectStagger * i;
        }
        wantConnected = true;
        WakeUp();
        if (!CablesShown) Show(true);
    }

    /// The last one leaves first.
    void Disconnect()
    {
        wantConnected = false;
        if (!CablesShown) return;
        WakeUp();
        for (int i = 0; i < lines.Length; i++) lines[i].Delay = connectStagger * (lines.Length - 1 - i) * .5f;
    }

    /// Behind a covered screen nobody waits for them.
    void Finish()
    {
        WakeUp();
        isStale = true;
        foreach (var line in lines) (line.Connect, line.Delay) = (wantConnected ? 1 : 0, 0);
    }

    void Build()
    {
        lines = [.. cables.Select(cable => new CableLine(this, cable))];
        tubes = new(open, [.. lines.SelectMany(line => (LiveTubes.Tube[])
        [
            new(line.Rings, wireSides, wireRadius, wireRadius, colours[(int)line.Cable.kind]),
            new(2, Math.Max(wireSides + 1, 6), wireRadius * 2.6f, wireRadius * 2.6f, line.Cable.kind == CableKind.Electrical ? colours[2] : metal, IsClosed: true),
        ])]);
        shown = View.Add(new LiveMesh(Slot.Load, tubes.Mesh));
    }

    void Show(bool isShown)
    {
        CablesShown = shown!.IsShown = isShown;
        View.Show(hideWhenConnected, !isShown);
        asleep = false;
        if (!isShown) { sockets = null; return; }
        ReadEnds();
        Reset();
    }

    protected override void OnDisabled()
    {
        if (CablesShown) Show(false);
        trailer = null;
        (wantConnected, polledOnce, Broken, overLimitTime) = (false, false, false, 0);
    }
}
