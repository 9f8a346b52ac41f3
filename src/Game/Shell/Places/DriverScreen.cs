using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Shell;

/// What a driver sees above the road: eight places, and nothing beside them. The left tells where to go, the right is where
/// he acts, the top speaks, and the middle is the road's. Whatever is new asks one of them for room through
/// `GameUiManager.Instance`; only this file knows where they are.
///
/// `Notes`     what isn't as it should be: `DriverScreen.Notes.Add("rest", value, says, isBad)`.
/// `Sign`      one message: an `AlertScreen` in `Alerts`, then `ShowAlert(key, …)`. His own key's answer: `replaceCurrent`.
///             News: `ShowSimpleDialogPopup(words)`; they wait for their turn.
/// `Purse`     his money. A screen that names a price sets `NamesPrice`. Buttons: `DriverScreen.Purse.AddButton(…)`.
/// `Route`     where he drives: `DriverScreen.Route.Add(part)`.
/// `Dials`     the truck: `DriverScreen.Dials.Gauges.Add(TruckPanel.Gauge(…))`, `DriverScreen.Dials.Readings.Add(chip)`.
/// `Here`      what this spot offers: an `Offer` in `Popups`, `ShowPopup(key)` on arrival, `ClosePopup(key)` when he leaves.
/// `Panel`     a tool: `DriverScreen.Add(new UtilityPopout(icon, part), key)`. Or an offer opened: a screen in `Panels` that
///             isn't modal, best an `Asking`, and `OpenUI(key)`.
/// `Question`  a modal screen in `Panels`, then `OpenModalUI(key, reason)`. It has the screen for itself, and the next waits.
///
/// F and R answer what asks, never a key of one's own: give `Asking` its `Answer` and `Second`, and they get them in turn.
public sealed partial class DriverScreen : Screen
{
    const float edge = 24, gap = 12, overDials = edge + 178 + gap, overHere = overDials + 64 + gap, pads = 104;

    readonly Layer all, instruments;

    public Notes Notes { get; } = new();
    public Stand Sign { get; } = new Stand().Size(468, 76);
    public Purse Purse { get; }
    public Layer Route { get; } = new();
    public TruckPanel Dials { get; } = new();
    public Stand Here { get; } = new Stand().Width(376);
    public Stand Panel { get; } = new Stand().Width(376);

    /// Seen by who drives, and by who walks.
    public Node Driving => instruments;
    public Node Walking { get; } = new WalkerHud();
    readonly Node around = new WalkerMap();

    public DriverScreen()
    {
        Modal = false;
        Purse = new(() => (NamesPrice, HasQuestion));
        instruments = new(Route, Dials);
        all = new(new TouchPads(), Notes.Poll(() => Driving.Visible || Walking.Visible, static (notes, isSeen) => notes.Visible = isSeen), instruments, Walking, around.Poll(() => Walking.Visible, static (map, isSeen) => map.Visible = isSeen), Sign, Here, Panel);
        Content = new Layer(all, Purse);
        all.Poll(static () => HasQuestion && !IsRehearsal, (_, _) => ShowUnlessAsked());
        this.Poll(() => IsInBed, static (screen, isInBed) => screen.Route.Alpha = screen.Dials.Alpha = screen.Sign.Alpha = screen.Purse.Alpha = isInBed ? 0 : 1);
        this.Poll(() => (KeepsSides: Canvas!.RightToLeft && IsInCab, PointerWatch.IsTouched, IsOffer: Panel.Top is Asking && !IsInReach, IsOnFoot: Walking.Visible),
            static (screen, now) => screen.Arrange(now.KeepsSides, now.IsTouched, now.IsOffer, now.IsOnFoot));
        this.Poll(Whose, static (screen, now) => screen.GiveKeys(now));
    }

    public override bool Press(Key key) => false;

    void ShowUnlessAsked() => all.Visible = !HasQuestion || IsRehearsal;

    /// He lies behind the seats: only the clock is left, and what he may do there.
    public bool IsInBed { get; set; }

    /// Somebody looks from the driver's seat: its dashboard tells the time, the way and the truck.
    public static bool IsInCab => Vehicle.VehicleManager.Instance?.ActiveVehicle?.ve?.IsPlayerInside == true;

    static bool HasQuestion => GameUiManager.Instance is { HasQuestion: true };
    /// A drive's first pictures are drawn behind the loading screen. This belongs to them: its maps and letters would hold up the first that one sees.
    static bool IsRehearsal => GameHost.Current.Stage is { IsLoading: false } && LoadingManager.Instance is { LoaderUI.Alpha: >= 1 };
    /// The pause has his money on its own screen.
    bool NamesPrice => GameUiManager.Instance?.Front.Top is var front and not PausePanel && (IsPriced(Sign) || IsPriced(Here) || IsPriced(Panel) || front is Asking { NamesPrice: true });
    static bool IsPriced(Stand place) => place.Top is Asking { NamesPrice: true };

    /// Places change sides with the direction of reading, but not in a cab: mirror and dashboard don't either. An offer that
    /// was opened takes the room of its line; who drives with his fingers has the pedals above it. On foot there are no dials:
    /// all stands lower, or it would cover the pet's face before which he stands.
    void Arrange(bool keepsSides, bool isTouched, bool isOffer, bool isOnFoot)
    {
        bool isLow = isOnFoot && !isTouched;
        Put(Notes, isLeft: true, top: edge);
        Put(Purse, isLeft: false, top: edge);
        Put(Route, isLeft: true, bottom: edge);
        Put(around, isLeft: true, bottom: edge);
        Put(Dials, isLeft: false, bottom: edge);
        Put(Walking, isLeft: false, bottom: isLow ? edge : overDials - gap - WalkerHud.High);
        Put(Here, isLeft: false, bottom: isLow ? edge + WalkerHud.High + gap : overDials);
        Put(Panel, isLeft: false, bottom: isTouched ? overHere + pads + gap : isOffer ? overDials : overHere);
        Sign.Pin(top: edge);
        Here.Visible = !isOffer || isTouched;

        void Put(Node place, bool isLeft, float? top = null, float? bottom = null)
        {
            bool isStart = isLeft != keepsSides;
            place.Pin(start: isStart ? edge : null, top: top, end: isStart ? null : edge, bottom: bottom);
        }
    }

    /// What is drawn over the world makes way for what he reads: the same point, or the nearest with so much room around it.
    public Vector2 Beside(Vector2 at, float room)
    {
        var middle = Canvas!.Size / 2;
        foreach (var place in (ReadOnlySpan<Node>)[Sign, Here, Panel, Walking, around, Purse, Route, Dials])
        {
            if (!place.Visible || place is Stand { Top: null } || !Driving.Visible && (place == Route || place == Dials)) continue;
            var (x, y, width, height) = place.OnScreen.Grown(room);
            if (at.X < x || at.Y < y || at.X > x + width || at.Y > y + height) continue;
            var free = new Vector2(x + width / 2 > middle.X ? x : x + width, y + height / 2 > middle.Y ? y : y + height);
            at = MathF.Abs(free.X - at.X) < MathF.Abs(free.Y - at.Y) ? at with { X = free.X } : at with { Y = free.Y };
        }
        return at;
    }

    /// Between an offer's line and what stands above it.
    public static Node RoomForPads() => new Layer().Height(pads).Poll(static () => PointerWatch.IsTouched, static (room, isTouched) => room.Visible = isTouched);

    /// A tool, with its key and its button.
    public void Add(UtilityPopout tool, Control key)
    {
        Purse.AddButton(tool.Opener);
        GameHost.Current.Input[key].Pressed.Listen(this, tool.Toggle);
    }
}
