/*
 * Moves the seat and tilts the head with a live preview. Open builds the panel, pauses the
 * gameplay controls and remembers the setup in use; OpenFromSettings first checks that the truck
 * may be adjusted now. In each frame Move adds the held arrows to a working copy, and Apply limits
 * it, hands it to the cab camera and writes the values. Confirm stores the copy; closing in
 * another way puts the remembered setup back.
 */
using System.Globalization;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Cab;

/// The driver moves his seat and tilts his head, and sees at once what he sees then. Only what he saves is kept.
public sealed class CabinAdjustPanel : Screen
{
    /// <summary>
    /// From the middle to its limit the seat takes 2.5 s forward (.15 m) and about 1.7 s up (.1 m);
    /// the head takes just under 2 s (15°).
    /// </summary>
    const float maxOpenSpeedKmh = 5, seatSpeed = .06f, tiltSpeed = 8; // metres and degrees a second

    static readonly Font values = new(14, 20, 700, .03f, true), name = new(16, 22, 600);

    /// <summary>
    /// Filled by Arrows while the constructor builds the rows; Move goes through it.
    /// </summary>
    readonly List<CabinAdjustHoldButton> arrows = [];
    readonly Text seatValueText = new Text("", values).Dim(), headValueText = new Text("", values).Dim();
    readonly Node first;
    /// <summary>
    /// Null once the camera is gone, so each use has to allow for that.
    /// </summary>
    CameraCabin? cabin { get => field.IfAlive; set; }
    /// <summary>
    /// The first is what closing puts back, the second what the arrows change.
    /// </summary>
    CabinViewSetup saved = new(), working = new();
    bool isKept;

    public override Node? First => first;

    CabinAdjustPanel()
    {
        // Cancel only closes: the old seat is put back by what Open hangs on the closing.
        Content = new Layer(new Column(6,
            new Row(12, new Sign("seat", 24), new Text(B.Seat, Font.Head).Grow(), new Button(B.Reset, ResetSeat).Small().Ghost()).Pad(16, 0, 8, 0),
            seatValueText.Pad(16, 0, 0, 4),
            first = Arrows(B.Height, CabinAdjustHoldButton.Axis.SeatHeight),
            Arrows(B.Forward, CabinAdjustHoldButton.Axis.SeatForward),
            new Rule().Pad(16, 8),
            new Row(12, headValueText.Grow(), new Button(B.Reset, ResetHead).Small().Ghost()).Pad(16, 0, 8, 0),
            Arrows(B.Tilt, CabinAdjustHoldButton.Axis.HeadTilt),
            new Row(12, new Button(B.Cancel, Close).Grow(), new Button(B.Save, Confirm).Go().Grow()).Pad(8, 14, 8, 0)).Pad(14).Width(440).Looks(Look.Panel).Pin(end: 24, bottom: 24),
            Bars.Keys((Key.Left, T.KeyChange), (Key.Up, T.KeySelect), (Key.Back, T.KeyBack)));
        // The frame's number is new each time, so Move runs once a frame, on real seconds whatever
        // the scale of the game's clock.
        this.Poll(static () => GameHost.Current.Clock.Frame, static (panel, _) => panel.Move(GameHost.Current.Clock.RealDelta));
    }

    Node Arrows(Words says, CabinAdjustHoldButton.Axis axis)
    {
        var (less, more) = (new CabinAdjustHoldButton(axis, -1), new CabinAdjustHoldButton(axis, 1));
        arrows.AddRange([less, more]);
        // An arrow looks for its focused row exactly two parents up: this Row, then Held. A
        // further layer between them would cut it off from the keys.
        return new Held(new Row(8, new Text(says, name).Fits().Grow(), less, more));
    }

    /// One row to choose with the keys: left and right belong to its arrows.
    sealed class Held : Layer
    {
        public Held(Row row)
        {
            Add(row);
            this.Pad(16, 0, 8, 0).Height(48).Looks(Look.Row.Round(12));
            RingOnEdge = true;
        }

        public override bool TakesFocus => true;
        public override bool InnerFocus => false;
        /// <summary>
        /// Only claims the two keys; the movement comes from the arrows, which ask whether the key
        /// is held while this row has the focus.
        /// </summary>
        public override bool Take(Key key) => key is Key.Left or Key.Right;
    }

    // ---- Opening ----

    /// Asked for in the settings, which close with the pause behind them.
    public static void OpenFromSettings()
    {
        var truck = VehicleManager.Instance?.ActiveVehicle;
        // The first test also makes sure of a truck for the second. Speed comes in metres a
        // second: 5 km/h is about 1.39.
        string? refused = truck is not { vc: not null, IsOnFoot: false } || TruckSleeper.Own is { IsBusy: true } ? "Get in the truck to adjust the seat."
            : Math.Abs(truck.GetVehicleSpeed()) * 3.6f > maxOpenSpeedKmh ? "Stop the truck to adjust the seat." : null;
        SettingsUIManager.Instance?.CloseSettingsMenu();
        GameUiManager.Instance?.TogglePausePanel(false);
        if (refused == null) Open();
        else GameUiManager.Instance?.ShowSimpleDialogPopup(refused, 2.5f, playAudio: false, isAnswer: true);
    }

    public static CabinAdjustPanel? Open()
    {
        var game = GameHost.Current;
        if (VehicleManager.Instance?.ActiveVehicle is not { vc: { } truck, ve: { } view }) { game.Log.Warn("[CabinAdjustPanel] No truck to adjust."); return null; }
        view.ShowCabinCamera();
        if (truck.Thing.Down<CameraCabin>() is not { } cabin) { game.Log.Warn("[CabinAdjustPanel] The truck has no cab camera."); return null; }
        if (GameUiManager.Instance is not { } ui) return null;
        // Clamped gives a new object, so moving the working setup can't change the saved one.
        var panel = new CabinAdjustPanel { cabin = cabin, saved = cabin.ViewSetup, working = cabin.ViewSetup.Clamped() };
        // Each return of null lies above this line: controls are paused only once there is a panel
        // whose closing releases them.
        ui.SetGameplayControlsPaused(true);
        ui.Front.Open(panel);
        Driver.HoldWhile(panel);
        // A tow closes the panel without saving, so the old seat comes back.
        panel.Poll(static () => VehicleRecoveryManager.Instance is { IsRecovering: true }, static (open, isTowed) => { if (isTowed) open.Close(); });
        panel.OnceClosed(() =>
        {
            if (!panel.isKept) panel.cabin?.ApplyViewSetup(panel.saved, snap: true);
            ui.IfAlive?.SetGameplayControlsPaused(false);
        });
        // Fills the two value texts, which are empty until now.
        panel.Apply();
        return panel;
    }

    // ---- Moving ----

    void Move(float seconds)
    {
        bool isMoved = false;
        foreach (var arrow in arrows)
        {
            if (!arrow.IsHeld) continue;
            isMoved = true;
            // At 60 frames a second the seat moves 1 mm a frame. Both arrows of an axis held
            // together cancel out.
            float by = arrow.direction * seconds;
            if (arrow.axis == CabinAdjustHoldButton.Axis.SeatForward) working.seatForward += by * seatSpeed;
            else if (arrow.axis == CabinAdjustHoldButton.Axis.SeatHeight) working.seatHeight += by * seatSpeed;
            else working.headTilt += by * tiltSpeed;
        }
        if (isMoved) Apply();
    }

    void Apply()
    {
        // The limited values are kept, so holding an arrow at the limit piles nothing up and the
        // opposite arrow works at once.
        working = working.Clamped();
        cabin?.ApplyViewSetup(working, snap: true);
        seatValueText.Words = B.Values.With(Centimetres(working.seatHeight), Centimetres(working.seatForward));
        headValueText.Words = B.Head.With(string.Create(CultureInfo.InvariantCulture, $"{(working.headTilt >= 0 ? "+" : "")}{working.headTilt:0}°"));
    }

    /// <summary>
    /// Rounds before it picks the sign: .052 gives "+5 cm", .004 gives "0 cm" without a plus. The
    /// pattern only names the number and always matches.
    /// </summary>
    static string Centimetres(float metres) => (int)MathF.Round(metres * 100) is var whole ? string.Create(CultureInfo.InvariantCulture, $"{(whole > 0 ? "+" : "")}{whole} cm") : "";

    public void ResetSeat()
    {
        // Changes the working copy alone; it still has to be saved.
        working.seatForward = working.seatHeight = 0;
        Apply();
    }

    public void ResetHead()
    {
        working.headTilt = 0;
        Apply();
    }

    // ---- Closing: what isn't saved never was ----

    public void Confirm()
    {
        // Must be set before Close, because the closing reads it to decide whether to put the old
        // seat back.
        isKept = true;
        if (cabin is { } eyes) CabinViewSettings.Save(eyes.ModelKey, working);
        Close();
    }
}

/// The words of seat and bed.
static class B
{
    /// <summary>
    /// Values takes the height first, then the distance forward, as Apply passes them.
    /// </summary>
    public static readonly Words
        Seat = Words.Of("seat.title"), Height = Words.Of("seat.height"), Forward = Words.Of("seat.forward"), Tilt = Words.Of("seat.tilt"), Values = Words.Of("seat.values"),
        Head = Words.Of("seat.head"), Reset = Words.Of("seat.reset"), Cancel = Words.Of("seat.cancel"), Save = Words.Of("seat.save"),
        Bed = Words.Of("bed.title"), Sleep = Words.Of("rest.go"), ToSeat = Words.Of("bed.seat"), Cupboard = Words.Of("bed.open"), Refused = Words.Of("bed.refused"),
        Tired = Words.Of("hint.bed"), Inside = Words.Of("bed.inside"), Look = Words.Of("bed.look");
}
