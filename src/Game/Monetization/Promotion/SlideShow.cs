/*
 * Plays pictures in an endless round, with a row of dots that tells which one is in front.
 * OnAttached starts the first, and Play shows one slide, grows it, fades the next in over it and
 * then calls itself for that next one. A single picture grows once and stays.
 */
namespace Roadmirth.Game.Monetization;

/// Pictures that grow a little while they are seen, and fade into each other. Dark below, for words that stand on them.
sealed class SlideShow : Layer
{
    const float slideSeconds = 3.2f, fadeSeconds = .6f, slideZoom = 1.06f;
    static readonly Color dotOn = new(0xFFFFFF), dotOff = new(0xFFFFFF, .35f);

    readonly Slide[] slides;
    readonly Layer shown = new();
    readonly Row dots = new Row(8).Packed(Align.Center);

    /// For the pointer: keys have a button.
    public override bool TakesFocus => false;

    public SlideShow(params IReadOnlyList<Picture> pictures)
    {
        slides = [.. pictures.Select(static picture => new Slide(picture))];
        foreach (var _ in slides) dots.Add(new Layer().Size(9, 9));
        Add(shown);
        Add(new Shade(new(0x121114, 0), new(0x121114, .8f)).Height(200).Pin(start: 0, end: 0, bottom: 0));
        Add(dots.Pin(bottom: 18));
        this.Clip();
    }

    protected override void OnAttached() => Play(0);

    void Play(int at)
    {
        // Without pictures there is no slide to take, and the remainder below would divide by
        // zero.
        if (slides.Length == 0) return;
        var (front, next) = (slides[at], slides[(at + 1) % slides.Length]);
        const float whole = slideSeconds + fadeSeconds;
        shown.Clear();
        shown.Add(front);
        front.Alpha = 1;
        // With one picture, next is front itself, so it is added once and has to stay opaque.
        if (next != front) shown.Add(next);
        next.Alpha = next == front ? 1 : 0;
        for (int i = 0; i < slides.Length; i++) dots.Children[i].Looks(new(new Paint { Fill = i == at ? dotOn : dotOff, Radius = 5 }));
        this.Still().Animate(whole, t =>
        {
            front.Zoom = 1 + (slideZoom - 1) * t;
            // The whole takes 3.8 seconds. The next slide stays invisible for the first 3.2, is
            // half there at 3.5 and full at the end.
            if (next != front) next.Alpha = Math.Clamp((t * whole - slideSeconds) / fadeSeconds, 0, 1);
        }, ease: Ease.Linear, done: () => { if (next != front) Play((at + 1) % slides.Length); });
    }

    sealed class Slide(Picture picture) : Drawn
    {
        public float Zoom { get; set => Change(ref field, value, Spoils.Picture); } = 1;

        /// <summary>
        /// The larger ratio fills the whole place and cuts off the rest: a picture of 1000 by 1000
        /// in 960 by 540 is scaled by .96, not .54, and loses height.
        /// </summary>
        protected override void Draw(Pen pen) =>
            pen.Window(picture, new(0, 0, Place.Width, Place.Height), new(picture.Width / 2f, picture.Height / 2f), Zoom * Math.Max(Place.Width / picture.Width, Place.Height / picture.Height));
    }
}
