using Roadmirth.Engine;

namespace Roadmirth.Ui;

/// What players know by its shape on a gamepad: its cross with the arms that are meant, a stick and where to push it, the two small buttons.
public sealed class PadSign : Drawn
{
    static readonly Icon cross = new("M9 2H15V9H22V15H15V22H9V15H2V9H9Z", line: 1.5f),
        left = new("M12 4A8 8 0 1 1 12 20A8 8 0 1 1 12 4M10.2 8.2V15.8H14.2", line: 1.8f),
        right = new("M12 4A8 8 0 1 1 12 20A8 8 0 1 1 12 4M9.8 15.8V8.2H12.2A2.1 2.1 0 0 1 12.2 12.5H9.8M12.2 12.5L14.4 15.8", line: 1.8f);
    static readonly Icon up = new("M7.5 2L12 -2.5L16.5 2Z", line: 0), ahead = new("M22 7.5L26.5 12L22 16.5Z", line: 0),
        down = new("M7.5 22L12 26.5L16.5 22Z", line: 0), back = new("M2 7.5L-2.5 12L2 16.5Z", line: 0);

    static readonly Dictionary<Pad, (Icon Whole, Icon? Part)> shapes = new()
    {
        [Pad.Up] = (cross, new("M9 2H15V9L12 12L9 9Z", line: 0)), [Pad.Right] = (cross, new("M22 9V15H15L12 12L15 9Z", line: 0)),
        [Pad.Down] = (cross, new("M9 22H15V15L12 12L9 15Z", line: 0)), [Pad.Left] = (cross, new("M2 9V15H9L12 12L9 9Z", line: 0)),
        [Pad.StickUp] = (left, up), [Pad.StickRight] = (left, ahead), [Pad.StickDown] = (left, down), [Pad.StickLeft] = (left, back),
        [Pad.LookUp] = (right, up), [Pad.LookRight] = (right, ahead), [Pad.LookDown] = (right, down), [Pad.LookLeft] = (right, back),
        [Pad.Select] = (new("M3 5H15V14H3ZM9 17.5V19H21V10H18.5"), null), [Pad.Start] = (new("M4 6H20M4 12H20M4 18H20"), null),
    };

    /// All of the same cross or stick: either will do.
    public IReadOnlyList<Pad> Buttons { get; set => Change(ref field, value, Spoils.Picture); } = [];

    /// The others are known by what is printed on them.
    public static bool Knows(Pad button) => shapes.ContainsKey(button);

    protected override void Draw(Pen pen)
    {
        var box = new Rect(0, 0, Place.Width, Place.Height);
        for (int i = 0; i < Buttons.Count; i++)
        {
            var (whole, part) = shapes[Buttons[i]];
            if (i == 0) pen.Icon(whole, box, pen.Now.Ink);
            if (part != null) pen.Icon(part, box, pen.Now.Ink);
        }
    }
}
