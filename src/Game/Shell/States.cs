namespace Roadmirth.Game.Shell;

/// Every common part in every state, for people and for pictures.
public sealed class States : Screen
{
    static readonly Font caption = new(14, 22, 600);

    [Showcase("states")]
    static void Show(GameHost game) => game.Add(new CanvasView()).Canvas.Open(new States());

    public States()
    {
        Modal = false;
        Content = new Layer(
            new Shade(new(0x2B2827), new(0x2B2827)),
            Buttons().Pin(start: 40, top: 28),
            Named("Drop-down, open", new Column(
                Option("Recommended", 700, State.Rest, new Sign("check", 18).In(Look.Road)), Option("Highest pay", 500, State.Hover), Option("Shortest distance", 500, State.Rest))
                .Pad(6).Width(200).Looks(Look.Panel.Round(14))).Pin(start: 1040, top: 28),
            new Row(20,
                Named("Row: resting, pointer, chosen, chosen with focus", new Column(14, Card(State.Rest), Card(State.Hover), Card(State.Chosen), Card(State.Chosen, true))).Width(386),
                new Column(22, Named("Tabs", Tabs()), Named("Switch and slider, resting and with focus", Switches())).Width(372),
                new Column(22,
                    Named("Bars: plain, on the way, good, bad", new Column(12,
                        new Bar { Value = .6f }, new Bar(Look.Road, 12) { Value = .62f }, new Bar(Look.Good) { Value = 1 }, new Bar(Look.Bad) { Value = .14f })),
                    Named("Chips", new Row(8, new Chip("42:18", icon: "clock"), new Chip("Riding", Look.ChipRoad), new Chip("-25%", Look.ChipGood), new Chip("Over tow limit", Look.ChipBad), new Badge("!"))),
                    Named("The same hints for keyboard and gamepad", Hints(Device.Keyboard), Hints(Device.Gamepad)),
                    Named("Money notice", new Row(12, Notice("+ $250"), Notice("- $45")))).Width(380)).Aligned(Align.Start).Pin(start: 40, top: 284));
    }

    internal static Node Named(Words name, params ReadOnlySpan<Node?> parts) => new Column(10, [new Text(name, caption).Dim(), .. parts]);

    static Node Card(State state, bool ring = false) => Ringed(16, ring, new Row(14,
        new Sign("cargo").In(Look.Cream2),
        new Column(new Text("Apples (18.2t)", Font.Strong.Figures), new Way("Northfield", "Port Harlow")).Grow(),
        new Text("$4860", Font.Head.Figures).Whole()) { Pose = state }.Pad(18, 0).Height(66).Looks(Look.Card));

    static Node Tabs()
    {
        var tabs = new Tabs(new(1), "Active job", "Quick jobs", "Career");
        tabs.All[2].Pose = State.Hover;
        return tabs;
    }

    static Node Switches() => new Column(12,
        new Row(16, new Switch(new(1), "Off", "On"), new Ring(new Switch(new(1), "Off", "On") { PosesFocus = true }, 12), new Spacer()),
        new Slider(.4f), new Ring(new Slider(.7f) { PosesFocus = true }, 10));

    static Node Hints(Device device) => Bars.Hints(device, (Key.Accept, "Select"), (Key.Back, "Back"), (Key.TabLeft, "Tabs"));

    static Node Notice(Words says) => new Layer(new Text(says, new(20, 24, 800, 0, true)).Whole()).Pad(16, 8).Looks(Look.SmallHud);

    static Node Option(Words name, int weight, State state, Node? end = null)
        => new Row(new Text(name, new(16, 22, weight)).Grow(), end) { Pose = state }.Pad(12, 0).Height(40).Looks(Look.Row.Round(9));

    // ---- Buttons ----

    static readonly (string Name, State State)[] states =
        [("Resting", State.Rest), ("Pointer on it", State.Hover), ("Focus", State.Rest), ("Pressed", State.Pressed), ("Disabled", State.Off)];

    static Node Buttons() => new Column(18,
        Line("", state => new Text(state, caption).Dim()),
        Line("Go on", _ => new Button("DRIVE", null).Go()),
        Line("Other ways", _ => new Button("SELL", null)),
        Line("Cannot undo", _ => new Button("ABANDON", null).Risk()));

    static Node Line(Words name, Func<string, Node> make)
    {
        var row = new Row(20, new Text(name, caption).Dim().Width(118));
        foreach (var (says, state) in states)
        {
            var part = make(says).Width(150);
            part.Pose = state;
            row.Add(Ringed(12, says == "Focus" && part is Button, part));
        }
        return row;
    }

    /// A focus ring that is always there.
    static Node Ringed(float radius, bool ring, Node part) => ring ? new Ring(part, radius) : part;

    sealed class Ring(Node part, float radius) : Layer(part)
    {
        protected override void DrawLast(Pen pen) => pen.Ring(new(0, 0, Place.Width, Place.Height), radius, 3, 3, Look.Cream);
    }
}
