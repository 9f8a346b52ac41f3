/*
 * Stages the moment a pet is won as one timeline in seconds. Play resets the state and starts a
 * long linear animation; its step, Show, derives every scale, alpha and shift from the elapsed
 * time alone. Show also hands that time to the nested Sky, which keeps a list of flying shapes,
 * adds and drops them in Step, and computes their places only when drawing. The burst and the
 * pet's greeting happen once for each Play, guarded by hasBurst.
 */
namespace Roadmirth.Game.Companions;

/// A pet has become the player's: rays turn, hearts and paws fly, and it says hello.
public sealed class PetCelebration : Layer
{
    const float bursts = .3f, high = 330; // seconds; units
    static readonly Font title = new(42, 50, 800, -.02f);
    static readonly Vector2[] sparkles = [new(-150, -70), new(155, -95), new(-140, 70), new(148, 56), new(-86, -110), new(100, -112)];

    readonly Layer picture = new();
    readonly Text unlocked = new Text(CompanionText.Unlocked, title).In(Look.Road).Whole(), yours = new Text("", Font.Body).Fits().Aligned(Align.Center);
    readonly Sky sky = new();
    Node? lower;
    bool hasBurst;
    CompanionDefinition? pet;

    public PetCelebration()
    {
        Add(sky.Pin(0, 0, 0, 0));
        Add(picture.Size(264, 206).Clip().Looks(new(new Paint { Fill = Look.Asphalt1, Radius = 16, Line = Look.Road, LineWidth = 3 })).Pin(top: 16));
        Add(unlocked.Pin(bottom: 34));
        Add(yours.Pin(start: 0, end: 0, bottom: 4));
        this.Height(high);
    }

    /// The lower half of the pop-up waits until he has seen who it is.
    public void Play(CompanionDefinition who, Node lower)
    {
        (pet, this.lower, hasBurst) = (who, lower, false);
        picture.Clear();
        picture.Add(PetPicture.Whole(who).Pin(0, 0, 0, 0));
        yours.Words = CompanionText.IsYoursName.With(CompanionManager.GetName(who.id));
        sky.Begin();
        // Sets the starting state at once: the picture tiny and the lower half transparent before
        // the first animation step.
        Show(0);
        // The ease has to stay linear, because t * 3600 is read as elapsed seconds.
        this.Still().Animate(3600, t => Show(t * 3600), ease: Ease.Linear); // until it is closed
    }

    static float Share(float t) => Math.Clamp(t, 0, 1);

    void Show(float t)
    {
        // Each share runs 0 to 1 over its own window: b from .1 to .6 s, l from .42 to .7 s, r
        // from .65 to .95 s. At .35 s b is .5 and the others are still 0.
        float b = Share((t - .1f) * 2), l = Share((t - .42f) / .28f), r = Share((t - .65f) / .3f);
        // BackOut gives 0 at the start, so the floor keeps the scale above zero.
        picture.Scale = Math.Max(.001f, CompanionUiAnim.BackOut(b, 2.8f));
        // Three half swings that die out: the squared factor is 0 at b = 1, which leaves the
        // picture upright.
        picture.Rotation = 9 * (1 - b) * (1 - b) * MathF.Sin(3 * MathF.PI * b) * Deg;
        (unlocked.Scale, unlocked.Alpha) = (1.9f - .9f * CompanionUiAnim.EaseOut(l) + (l >= 1 ? .025f * MathF.Sin((t - .7f) * 2.6f) : 0), l);
        (yours.Alpha, yours.Shift) = (r, new(0, 14 * MathF.Pow(1 - r, 3)));
        lower?.Alpha = Share((t - .85f) / .3f);
        // The centre is that of the picture: 16 from the top plus half of its height of 206. Step
        // has to come before Burst, which stamps its shapes with the time stored here.
        sky.Step(t, new(Place.Width / 2, 16 + 103));
        if (hasBurst || t < bursts) return;
        hasBurst = true;
        sky.Burst();
        if (pet is { } who) CompanionVoice.SayHello(who);
    }

    /// Rays, glow, sparkles, and all that flies.
    sealed class Sky : Drawn
    {
        static readonly Color heart = new(0xFF4D6D), gold = new(0xE5A900), spark = new(0xFFED99);

        record struct Flying(Stencil Shape, Color Ink, float Size, Vector2 From, Vector2 Speed, float Gravity, float Born, float Life, float Spin);

        readonly List<Flying> all = [];
        Vector2 middle;
        float time, nextHeart;

        static Chance Dice => GameHost.Current.Random;

        public void Begin()
        {
            all.Clear();
            // The first lone heart waits until the burst has mostly gone by.
            nextHeart = 1.5f;
        }

        public void Burst()
        {
            for (int i = 0; i < 16; i++)
            {
                // Five of the sixteen are paws (i = 2, 5, 8, 11, 14), the rest hearts.
                bool isPaw = i % 3 == 2;
                // Even steps of 22.5° with up to about 11° of chance either way, so the ring has
                // no large gap.
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / 16 + Dice.Between(-.2f, .2f));
                float speed = Dice.Between(280, 420), size = isPaw ? Dice.Between(30, 40) : Dice.Between(34, 48);
                all.Add(new(isPaw ? CompanionArt.Paw : CompanionArt.Heart, isPaw ? gold : heart, size, new(Dice.Between(-22, 22), Dice.Between(-22, 22)),
                    new(speed * cos * 1.15f, -speed * (sin * .85f + .35f)), 460, time, Dice.Between(1.1f, 1.45f), isPaw ? Dice.Between(-200, 200) : 0));
            }
        }

        public void Step(float now, Vector2 centre)
        {
            (time, middle) = (now, centre);
            all.RemoveAll(one => now - one.Born >= one.Life);
            if (now > nextHeart)
            {
                // Counted from now, not from when it was due, so a long frame brings one heart and
                // not a whole batch.
                nextHeart = now + Dice.Between(.45f, .8f);
                // Turns 0 or 1 into -1 or 1, for the left or right of the picture.
                int side = Dice.Index(2) * 2 - 1;
                all.Add(new(CompanionArt.Heart, heart.Faded(.85f), Dice.Between(22, 32), new(side * Dice.Between(160, 200), Dice.Between(-20, 70)), new(side * Dice.Between(0, 24), -Dice.Between(85, 125)), 0, now, 1.8f, 0));
            }
            Spoil(Spoils.Picture);
        }

        protected override void Draw(Pen pen)
        {
            float e = Share((time - .15f) * 2);
            if (e <= 0) return;
            Put(pen, CompanionArt.Glow, gold.Faded((.5f + .15f * MathF.Sin(3.4f * time)) * e), middle, 400 * (1 + .06f * MathF.Sin(3.4f * time)), 0);
            Put(pen, CompanionArt.Rays, gold.Faded(.5f * e), middle, 560 * (.5f + .5f * CompanionUiAnim.EaseOut(e) + .04f * MathF.Sin(2 * time)), -14 * time);
            for (int i = 0; i < sparkles.Length && time >= bursts; i++)
            {
                // The negative half of the sine is cut off, so a sparkle shows for about 1.1 s and
                // then hides as long. The .37 * i keeps them from twinkling together.
                float size = MathF.Max(0, MathF.Sin(((time - bursts) * .9f + .37f * i) * MathF.PI));
                if (size > .02f) Put(pen, CompanionArt.Sparkle, spark, middle + sparkles[i], (i % 2 == 0 ? 46 : 34) * size * size, 60 * time + 40 * i);
            }
            foreach (var one in all)
            {
                float age = time - one.Born;
                // Position follows from age alone: start, speed and half gravity times age
                // squared, with a small sideways sway. Nothing is stored from frame to frame.
                var at = one.From + one.Speed * age + new Vector2(5 * MathF.Sin(7 * age), one.Gravity / 2 * age * age);
                // Full ink until 60% of its life, then it fades to nothing: a heart of 1.8 s
                // begins to fade at 1.08 s. It grows from 30% to full size within .12 s.
                Put(pen, one.Shape, one.Ink.Faded(1 - Share((age / one.Life - .6f) / .4f)), middle + at, one.Size * (.3f + .7f * Share(age / .12f)), one.Spin * age);
            }
        }

        static void Put(Pen pen, Stencil shape, Color ink, Vector2 at, float size, float turned)
        {
            // The pen's state is shared by all that is drawn, so it is put back after each shape;
            // otherwise turns and origins would add up.
            var before = pen.Now;
            pen.Now.Origin = pen.Map(at.X, at.Y);
            var (sin, cos) = MathF.SinCos(turned * Deg);
            pen.Now.Axis = new(before.Axis.X * cos - before.Axis.Y * sin, before.Axis.X * sin + before.Axis.Y * cos);
            pen.Stencil(shape, new(-size / 2, -size / 2, size, size), ink);
            pen.Now = before;
        }
    }
}
