namespace Roadmirth.Game.Shell;

/// Darkens the screen but for one part of it, with a sentence beside that part. Clicks and keys go through, unless the step
/// wants them for itself: then only the lit part answers.
public sealed class Spotlight : Screen
{
    const float room = 5, gap = 18;

    readonly Layer content;
    readonly Shadow shadow = new();
    readonly Node door;

    public InstructorUI instructorUI { get; } = new();
    /// What is lit; none: nothing is dark.
    public Node? Target { get => shadow.Target; set { shadow.Target = value; Arrange(); } }
    public bool inputBlocker { get => Modal; set { Modal = value; shadow.TakesInput = value; door.Visible = value; } }

    public Spotlight()
    {
        Modal = false;
        Content = content = new Layer(shadow.Pin(start: 0, top: 0, end: 0, bottom: 0), door = new Layer { Clicked = () => Target?.Clicked?.Invoke() }, instructorUI);
        shadow.Clicked = instructorUI.OnNextClicked; // a click beside it goes on, too
        inputBlocker = false;
        this.Poll(() => Target?.OnScreen, static (screen, _) => screen.Arrange());
    }

    public override Node? First => Target != null ? door : instructorUI.Next;
    public override bool Press(Key key) => key == Key.Back && instructorUI.tutorialManager?.Dismiss() == true;

    /// What it belongs to must be seen, too, and what stands above that.
    public bool KeepsAround { get; set { field = value; Arrange(); } }

    /// The sentence stands above what is low on the screen, and beside the rest, where there is more room.
    void Arrange()
    {
        if (Canvas is not { } canvas) return;
        if (Target?.OnScreen is not { Width: > 0 } lit) { instructorUI.Pin(top: 96); return; }
        var whole = KeepsAround && Target.Parent is { } around ? around.OnScreen : lit;
        float width = content.Place.Width, margin = (canvas.Size.X - width) / 2, left = lit.X - margin;
        bool isRight = left + lit.Width / 2 > width / 2, isLow = lit.Center.Y > canvas.Size.Y / 2;
        float? top = isLow ? null : Math.Clamp(lit.Center.Y - 60, 24, canvas.Size.Y - 200), bottom = isLow ? canvas.Size.Y - lit.Y + room + gap : null;
        if (isLow && KeepsAround) (bottom, isLow) = (canvas.Size.Y - lit.Y - lit.Height, false);
        float beside = isLow ? 0 : whole.Width + room + gap, fromStart = whole.X - margin + beside, fromEnd = width + margin - whole.X - whole.Width + beside;
        if (canvas.RightToLeft) (fromStart, fromEnd, isRight) = (fromEnd, fromStart, !isRight);
        instructorUI.Pin(start: isRight ? null : fromStart, top: top, end: isRight ? fromEnd : null, bottom: bottom);
        door.Size(lit.Width, lit.Height).Pin(start: canvas.RightToLeft ? width - left - lit.Width : left, top: lit.Y);
        Spoil(Spoils.Layout);
    }

    /// Four sides and the round corners of what stays bright.
    sealed class Shadow : Drawn
    {
        static readonly Skin dark = new(new Paint { Fill = new(0x0C0B0D, .6f) });

        public Node? Target { get; set => Change(ref field, value, Spoils.Picture); }

        protected override void Draw(Pen pen)
        {
            if (Target?.OnScreen is not { Width: > 0 } lit) return;
            var (own, hole, paint) = (OnScreen, lit.Grown(room), dark.Rest);
            hole = hole with { X = hole.X - own.X, Y = hole.Y - own.Y };
            float radius = Math.Min((Target.Skin?.Rest.Radius ?? 16) + room, hole.Height / 2), far = 3000;
            pen.Box(new(-far, -far, own.Width + 2 * far, far + hole.Y), paint);
            pen.Box(new(-far, hole.Y + hole.Height, own.Width + 2 * far, far), paint);
            pen.Box(new(-far, hole.Y, far + hole.X, hole.Height), paint);
            pen.Box(new(hole.X + hole.Width, hole.Y, far, hole.Height), paint);
            for (float row = 0; row < radius; row++)
            {
                float up = radius - row - .5f, inset = radius - MathF.Sqrt(radius * radius - up * up);
                foreach (float y in (ReadOnlySpan<float>)[hole.Y + row, hole.Y + hole.Height - row - 1])
                {
                    pen.Box(new(hole.X, y, inset, 1), paint);
                    pen.Box(new(hole.X + hole.Width - inset, y, inset, 1), paint);
                }
            }
            pen.Ring(hole, radius, 0, 2.5f, Look.Road);
        }
    }
}
