using Roadmirth.Ui;
using SkiaSharp;

namespace Roadmirth.Models;

/// A truck's cab around its driver, on an object at the truck's own origin: room, dials, mirrors, driver, and what he sees of
/// his truck. Whoever drives writes the values; the truck itself is shown with Views = InMirrors meanwhile.
public sealed class CabinView(string truck, Outfit outfit = default) : Component
{
    /// What the driver sees of himself.
    public (uint Skin, uint Shirt) Sleeves
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Hands is not { } hands) return;
            hands.Model = Wear().Model;
            Dye();
            HoldWheel();
        }
    } = (0xD9A47C, 0x3F6C7A);

    /// For what only mirrors see while the player sits inside.
    public const uint InMirrors = 2;
    /// The radio's amber glass takes less to be as bright.
    const float DialGlow = .40f, RadioGlow = .20f;

    readonly Model cabin = Cabins.Get(truck);
    readonly Group<Pane> faces = new();
    Pane radio = null!;
    readonly List<SideMirrors> mirrors = [];
    static readonly Lazy<Picture> off = new(static () => Shades([new(0xFF2C3B40), new(0xFF172024), new(0xFF10171A)], [0, .45f, 1]));
    float dark = -1;
    readonly Text gear = new("N", new Font(34, 40, 700));

    /// Joints: see Cabins.
    public ModelView Room { get; } = new(Cabins.Get(truck)) { IsInside = true };
    public ModelView Own { get; } = new(OwnTruck.Get(truck, outfit)) { IsOwn = true, CastsShadow = false };
    /// On the dashboard. A joint "head" nods, if it has one.
    public ModelView Trinket { get; } = new(Trinkets.Get(Cabins.Style(truck).Trinket)) { IsInside = true };
    public ModelView Driver { get; } = new(Models.Driver.Inside) { IsInside = true };
    public ModelView Hands { get; private set; } = null!;
    public DriverRig Arms { get; private set; } = null!;
    /// The screen on the dashboard; it stays dark until somebody shows something there.
    public Pane Screen { get; private set; } = null!;
    public CabGlass Glass { get; } = new(Cabins.Get(truck));
    public Vector3 Eye => At("eye").At;
    /// How far the driver moved from his usual place, with his seat.
    public Vector3 Seat
    {
        get;
        set
        {
            field = value;
            int seat = cabin.Joint("Driver's seat");
            Room.Poses[seat] = Matrix4x4.CreateTranslation(cabin.Joints[seat].Pivot + value);
        }
    }

    /// What the wheel is turned by, in degrees to the right.
    public float Wheel { get; set { field = value; Room.Pose("steering", value * Deg); } }

    public void Show(Dial dial, float value) => Room.Pose(dial.Needle, dial.Pose(value));
    /// What the speed's dial counts: the usual one, or Dial.Miles.
    public Dial Speed
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Paint();
        }
    } = Dial.All[0];

    void Paint()
    {
        var picture = DialFaces.Draw(Cabins.Style(truck), Speed);
        foreach (var face in faces) face.Picture = picture;
    }

    /// Both side panes: 1 is down. Their cranks turn with them; rain stays on the glass.
    public void LowerWindows(float share, float degrees)
    {
        const float travel = .58f;
        foreach (var side in (ReadOnlySpan<string>)["Left", "Right"])
        {
            Room.Pose(side + " window", share * travel);
            Room.Pose(side + " crank", degrees * Deg);
        }
        Glass.Lowered = share * travel;
    }

    /// "telltale left", "telltale right", "telltale beam" or "telltale brake": its joint.
    public void Light(string telltale, bool isLit) => Room.Show(telltale, isLit);
    /// "R", "N", "7".
    public string Gear { get; set => gear.Words = field = value; } = "N";

    protected override void OnCreated()
    {
        Thing.Add(Room);
        Thing.Add(Own);
        Room[Slot.Glass].Alpha = .05f; // clean: the mirror is behind it
        Thing.Add(new Thing("Trinket", Trinket) { Position = At("trinket").At });
        Thing.Add(new Thing("Driver", Driver, Hands = new(Wear().Model) { IsInside = true }));
        Dye();
        foreach (var dial in Dial.All)
        {
            faces.Add(Put("dial " + dial.Name, new(dial.Whole * 2, dial.Whole * 2) { Part = DialFaces.Part(dial), IsRound = true }));
            Show(dial, dial.Least);
        }
        faces.Add(radio = Put("radio", new(DialFaces.Radio.Z, DialFaces.Radio.W) { Part = DialFaces.Area(DialFaces.Radio) }));
        Paint();
        var window = new Canvas(66, 50);
        window.Open(new GearWindow(gear.In(new(0xFFC462)).Aligned(Align.Center)));
        Put("gear", new Pane(.033f, .025f).Showing(window, 66, 50));
        var screen = At("screen").Span;
        Screen = Put("screen", new(screen.X, screen.Y) { Picture = off.Value });
        Thing.Add(new Thing("Steam", new Steam()) { Position = At("steam").At });
        foreach (string side in (ReadOnlySpan<string>)["left", "right"])
        {
            if (Own.Model.Socket("mirror " + side) is not { } tall) continue;
            mirrors.Add(new(side, tall, Own.Model.Socket("wing mirror " + side), Thing));
            ShowMirror(side, Live);
        }
        HoldWheel();
        Thing.Add(Glass);
    }

    SoftArms Wear()
    {
        var arms = new SoftArms(Sleeves.Skin);
        Arms = new(Driver, arms);
        return arms;
    }

    void Dye() => Driver[Slot.Paint].Colour = Hands[Slot.Paint].Colour = Palette.Rgb(Sleeves.Shirt);

    sealed class GearWindow : Screen
    {
        public GearWindow(Text gear) => Content = new Layer(new Shade(new(0x101418), new(0x101418)), gear);
    }

    Socket At(string socket) => cabin.Socket(socket)!.Value;

    Pane Put(string socket, Pane pane)
    {
        pane.IsInside = true;
        var place = At(socket);
        Thing.Add(new Thing(socket, pane) { Position = place.At, Rotation = Turns.Looking(-place.Forward) });
        return pane;
    }

    /// How often a mirror's picture is drawn, in frames: as smoothly as what he sees ahead, or so that it isn't black for who lies in his bed.
    public const int Live = 1, Rarely = 45;

    /// "left" or "right". Without a picture, which costs time, they are dull glass: every 0.
    public void ShowMirror(string side, int every)
    {
        foreach (var pair in mirrors) if (pair.Side == side) pair.Show(every);
    }

    /// What a pane without a picture of its own shows, from its top.
    internal static Picture Shades(SKColor[] colours, float[] places)
    {
        using var surface = SKSurface.Create(new SKImageInfo(32, 32));
        using var paint = new SKPaint();
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 32), colours, places, SKShaderTileMode.Clamp);
        surface.Canvas.DrawPaint(paint);
        return new(surface.Snapshot());
    }

    /// Places are told from between his shoulders.
    public void Hold(in Matrix4x4 body, in Reach left, in Reach right)
    {
        Driver.Thing.Position = At("driver").At + Seat;
        Arms.Pose(body, left, right);
    }

    /// Both hands where they rest.
    public void HoldWheel()
    {
        const float rest = 58;
        var rim = Rim.Of(truck, Seat);
        Hold(Matrix4x4.Identity, Hand(false), Hand(true));

        Reach Hand(bool isRight)
        {
            var (wrist, turn) = DriverRig.Hold(isRight, (isRight ? rest : -rest) + Wheel, rim);
            return new(wrist, turn, DriverRig.Shoulder(isRight) + new Vector3(isRight ? .16f : -.16f, -.30f, .10f));
        }
    }

    protected override void OnUpdate()
    {
        foreach (var pair in mirrors) pair.Watch(Game.Stage);
        // the dials are lit at night
        if (dark == Game.Stage.Air.Dark) return;
        dark = Game.Stage.Air.Dark;
        foreach (var face in faces) face.Shines = .04f + (face == radio ? RadioGlow : DialGlow) * dark;
    }
}
