namespace Roadmirth.Game.Shell;

/// The rest of the parts: what opens, scrolls and takes letters, shapes, and text in all its forms.
public sealed class MoreStates : Screen
{
    [Showcase("states-more")]
    static void Show(GameHost game) => game.Add(new CanvasView()).Canvas.Open(new MoreStates());

    public MoreStates()
    {
        Modal = false;
        Content = new Layer(
            new Shade(new(0x2B2827), new(0x2B2827)),
            new Row(40,
                new Column(22,
                    States.Named("Drop-down: resting, pointer, disabled", Choice(State.Rest), Choice(State.Hover), Choice(State.Off)),
                    States.Named("Typing: empty, written, with focus", Entry(""), Entry("Old Betsy"), Entry("Old Betsy", focus: true)),
                    States.Named("Pages", new Pager(new(1), new(4)))).Width(360),
                new Column(22,
                    States.Named("Dial, wheel, lane", new Row(24, new Dial(56, 6) { Value = .68f }, new Dial(56, 6) { Value = .2f, Ink = Look.Bad }, new LaneBar { Value = .6f }.Height(8).Grow())),
                    States.Named("List", new Scroll(new Column([.. Enumerable.Range(1, 12).Select(i => new Text($"Line {i} of a list"))])).Height(110)),
                    States.Named("Free shapes; lines with round, square and flat ends", new Shapes().Height(90)),
                    States.Named("Keys, and buttons of a gamepad", new Row(8, new KeyCap("W"), new KeyCap("Space"), new KeyCap(Key.Accept, Device.Gamepad), new KeyCap(Key.Up, Device.Gamepad),
                        new KeyCap(Pad.Right), new KeyCap(Pad.StickRight), new KeyCap(Pad.LookUp), new KeyCap(Pad.RightTrigger), new KeyCap(Pad.Select), new KeyCap(Pad.Start)))).Width(360),
                new Column(22,
                    States.Named("Tags", new Text("Now <color=#FFBE2E>$4860</color> <size=66%><s>$6100</s></size> and <b>bold</b>", Font.Head)),
                    States.Named("Becomes smaller, then ends in …", new Text("A long name of a place", Font.Strong).Fits().Width(170), new Text("A very long name of a very long place", Font.Strong).Cuts().Width(170)),
                    States.Named("Scripts", new Text("Русский Tiếng Việt", Font.Strong), new Text("العربية 340 km", Font.Strong), new Text("हिन्दी 中文", Font.Strong)),
                    States.Named("Several lines", new Text("The apples go back to the farm, and you pay for the empty way back.").Lines(3).Width(300))).Width(360))
                .Aligned(Align.Start).Pin(start: 40, top: 28));
    }

    static Node Choice(State state)
    {
        var choice = new Choice(new(0), "sort", "Recommended", "Highest pay") { Pose = state };
        return choice.Width(240);
    }

    static Node Entry(string value, bool focus = false) => new Entry("Name of the truck", 16) { Value = value, PosesFocus = focus };

    sealed class Shapes : Drawn
    {
        static readonly Vector2[] arrow = [new(0, 80), new(36, 0), new(72, 80), new(36, 62)];

        protected override void Draw(Pen pen)
        {
            pen.Shape([arrow[0], arrow[1], arrow[3]], Look.Cream);
            pen.Shape([arrow[1], arrow[2], arrow[3]], Look.Cream2);
            Span<Vector2> round = stackalloc Vector2[7];
            for (int i = 0; i < round.Length; i++) round[i] = new Vector2(130, 42) + 38 * new Vector2(MathF.Sin(i * MathF.Tau / 7), -MathF.Cos(i * MathF.Tau / 7));
            pen.Shape(round, Look.Road);
            pen.Line(new(200, 16), new(330, 16), 12, Look.Cream);
            pen.Line(new(200, 42), new(330, 42), 12, Look.Cream, Ends.Square);
            pen.Line(new(200, 68), new(330, 68), 12, Look.Cream, Ends.Flat);
        }
    }
}
