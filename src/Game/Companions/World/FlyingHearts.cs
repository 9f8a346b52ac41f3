/*
 * Draws small hearts that drift upwards, grow, and fade out. Rise turns window pixels into canvas
 * units and hands the start to Sky, which owns the list. Nothing moves by itself: the owner must
 * call Step with the seconds passed, which ages the hearts, drops the old ones and asks for a new
 * picture.
 */
namespace Roadmirth.Game.Companions;

/// Hearts that rise over the picture of the road.
sealed class FlyingHearts : Screen
{
    sealed class Sky : Drawn
    {
        const float life = 1.3f, size = 40;
        static readonly Color ink = new(0xFF4D6D);

        /// <summary>
        /// Age runs from 0 to 1 as a share of life, not in seconds.
        /// </summary>
        struct Heart { public Vector2 From; public float Drift, Rise, Size, Age; }

        readonly List<Heart> hearts = [];

        public void Add(Vector2 from, float spread)
        {
            var dice = Engine.GameHost.Current.Random;
            hearts.Add(new() { From = from, Drift = dice.Between(-spread, spread), Rise = dice.Between(110, 170), Size = size * dice.Between(.7f, 1) });
            // The first heart asks for a picture at once; later ones come with the next Step.
            if (hearts.Count == 1) Step(0);
        }

        public void Step(float seconds)
        {
            if (hearts.Count == 0) return;
            for (int i = hearts.Count - 1; i >= 0; i--)
            {
                // A struct, so this is a copy and must be written back.
                var heart = hearts[i];
                heart.Age += seconds / life;
                if (heart.Age >= 1) hearts.RemoveAt(i);
                else hearts[i] = heart;
            }
            Spoil(Spoils.Picture);
        }

        protected override void Draw(Pen pen)
        {
            foreach (var heart in hearts)
            {
                // Full width is reached at a quarter of its life: a heart of 40 is 20 wide at
                // first and 30 at p = .125. Fading starts at .6 and is half done at .8.
                float p = heart.Age, wide = heart.Size * (.5f + .5f * Math.Min(1, 4 * p));
                var at = heart.From + new Vector2(6 * MathF.Sin(9 * p) + p * heart.Drift, -CompanionUiAnim.EaseOut(p) * heart.Rise);
                pen.Stencil(CompanionArt.Heart, new(at.X - wide / 2, at.Y - wide / 2, wide, wide), ink.Faded(1 - Math.Clamp((p - .6f) / .4f, 0, 1)));
            }
        }
    }

    readonly Sky sky = new();

    public FlyingHearts()
    {
        Modal = false;
        Content = sky.Unmirrored().Pin(0, 0, 0, 0);
        this.Untouchable();
    }

    public override bool Press(Key key) => false;

    /// In pixels of the window.
    public void Rise(Vector2 pixel, float spread) => sky.Add(pixel / Canvas!.PixelsPerUnit, spread);
    public void Step(float seconds) => sky.Step(seconds);
}
