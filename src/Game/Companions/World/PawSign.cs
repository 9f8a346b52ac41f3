using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Companions;

/// A paw over the pet that somebody is looking for. Who walks has it at the edge of the picture while he looks elsewhere, and
/// reads how far he has to go.
sealed class PawSign : Screen
{
    sealed class Paw : Drawn
    {
        public const float Size = 46;
        static readonly Skin disc = new(new Paint { Fill = new(0x1F1D1F, .86f), Radius = Size / 2 });

        static readonly Font font = new(15, 18, 700, 0, true);

        public Vector2? At { get; set => Change(ref field, value, Spoils.Picture); }
        /// None: he doesn't read it.
        public float? Metres { get; set => Change(ref field, value, Spoils.Picture); }

        protected override void Draw(Pen pen)
        {
            if (At is not { } at) return;
            var box = new Rect(at.X - Size / 2, at.Y - Size / 2, Size, Size);
            pen.Box(box, disc.Rest);
            pen.Stencil(CompanionArt.Paw, box.Grown(-11), Look.Road);
            if (Metres is not { } metres) return;
            var words = Typesetter.Set(new(UnitFormatter.FormatSteps(metres), font, float.PositiveInfinity, 1, false));
            var (x, y) = (at.X - words.Size.X / 2, box.Y - words.Size.Y - 2);
            pen.Text(words, x, y, Look.Asphalt1, rim: 2.2f);
            pen.Text(words, x, y, Look.Cream);
        }
    }

    const float edge = 60, above = .55f; // units of the canvas; metres
    readonly Paw paw = new();

    public PawSign()
    {
        Modal = false;
        Content = paw.Unmirrored().Pin(0, 0, 0, 0);
        this.Untouchable();
    }

    public override bool Press(Key key) => false;
    public bool IsShown => paw.At != null;
    internal float? Metres => IsShown ? paw.Metres : null;

    /// None: nobody is looked for.
    public void Follow(WorldPet? pet, Camera? eye, bool walks)
    {
        if (pet == null || eye == null || Canvas is not { } canvas) { paw.At = null; return; }
        var seen = eye.ToWindow(pet.HeadPosition + Vector3.UnitY * above);
        var at = new Vector2(seen.X, seen.Y) / canvas.PixelsPerUnit;
        at.Y -= Paw.Size / 2; // from afar it would hide him
        if (!walks && (seen.Z <= 0 || at.X < 0 || at.Y < 0 || at.X > canvas.Size.X || at.Y > canvas.Size.Y)) { paw.At = null; return; }
        if (seen.Z <= 0) at.Y = canvas.Size.Y / 2; // behind him
        at = Vector2.Clamp(at, new(edge), canvas.Size - new Vector2(edge));
        if (GameUiManager.Instance is { } ui) at = ui.DriverScreen.Beside(at, Paw.Size / 2);
        paw.At = new(MathF.Round(at.X), MathF.Round(at.Y));
        paw.Metres = walks ? MathF.Round(CompanionWorldSpawner.Flat(eye.Thing.WorldPosition, pet.Thing.WorldPosition)) : null;
    }
}
