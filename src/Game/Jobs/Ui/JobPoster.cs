/*
 * Paints the picture behind the jobs and fades from one to the next. Show only notes what is
 * wanted; the next Draw passes it to Ask, which starts Paint on a worker when ride or frame have
 * changed. The poll in the constructor sees the task end and calls Turn, which swaps the pictures
 * and starts the fade. One task runs at a time, and it gets its input as values instead of reading
 * the fields.
 */
using System.Threading.Tasks;
using SkiaSharp;

namespace Roadmirth.Game.Jobs;

/// Behind the jobs: the chosen one's load on the road to where it goes. It is put together in the background.
sealed class JobPoster : Drawn
{
    /// Where lists and buttons lie: beside them the rig is seen.
    const float listEnds = 640, margin = 48, fades = .35f;
    static readonly SKColor shade = new(0x1E, 0x1A, 0x22, 0xE2), calm = shade.WithAlpha(0x70), none = shade.WithAlpha(0);

    /// What lies on it: a little clear.
    public static readonly Color Card = new(0x262229, .94f);

    readonly record struct Ride(string Town, string? Trailer, string Truck);

    /// Its window, and where in it the rig's middle lies.
    readonly record struct Frame(SKSizeI Size, float Middle);

    Ride? wanted;
    (Ride, Frame)? asked;
    Task<Picture?>? next;
    Picture? shown, before;
    /// <summary>
    /// Share of the fade that is done: at 0 before is seen alone, at 1 shown alone.
    /// </summary>
    float fresh;

    public JobPoster() => this.Poll(() => next is { IsCompleted: true } ? next : null, static (poster, _) => poster.Turn());

    public void Show(JobTerms job, string trailerID, string truckID)
    {
        wanted = new(LocationDatabase.Instance?.GetByID(job.destinationLocationID)?.regionID ?? "", JobPictures.NameOf(job.trailerSkinId, job.cargoDetailID, trailerID), truckID);
        Spoil(Spoils.Picture);
    }

    /// To the one that is ready now.
    void Turn()
    {
        Spoil(Spoils.Picture); // another may have been chosen meanwhile
        // A failed or empty result keeps the picture that is there.
        if (next is not { IsCompletedSuccessfully: true, Result: { } picture } || picture == shown) return;
        before?.Leave();
        (before, shown, fresh) = (shown, picture, 0);
        this.Still().Animate(fades, Lighten);
    }

    void Lighten(float share)
    {
        fresh = share;
        Spoil(Spoils.Picture);
    }

    protected override void Draw(Pen pen)
    {
        Ask(Math.Min(pen.PixelsPerUnit, RigPictures.Height / 720f));
        // before stays at full strength under the new picture, so the background doesn't shine
        // through halfway.
        if (fresh < 1) Fill(pen, before, 1);
        Fill(pen, shown, fresh);
    }

    void Fill(Pen pen, Picture? picture, float share)
    {
        if (picture == null) return;
        float alpha = pen.Now.Alpha;
        pen.Now.Alpha *= share;
        pen.Window(picture, new(0, 0, Place.Width, Place.Height), new(picture.Width / 2f, picture.Height / 2f), Place.Width / picture.Width);
        pen.Now.Alpha = alpha;
    }

    void Ask(float pixelsPerUnit)
    {
        if (wanted is not { } ride || next is { IsCompleted: false }) return;
        // At a width of 1280: (640 + 1280 - 48) / 2 / 1280 = 0.73, or 0.27 when mirrored.
        float middle = (listEnds + Place.Width - margin) / 2 / Place.Width;
        var frame = new Frame(new((int)MathF.Round(Place.Width * pixelsPerUnit), (int)MathF.Round(Place.Height * pixelsPerUnit)), Mirrored ? 1 - middle : middle);
        // asked is kept even if painting fails, so the same ride isn't tried again at each Draw.
        if (asked == (ride, frame)) return;
        asked = (ride, frame);
        next = Task.Run(() => Paint(ride, frame, pixelsPerUnit));
    }

    static Picture? Paint(Ride ride, Frame frame, float pixelsPerUnit)
    {
        var (width, height) = (frame.Size.Width, frame.Size.Height);
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        if (!RigPictures.Paint(surface.Canvas, frame.Size, frame.Middle, ride.Town, ride.Trailer, ride.Truck)) return null;
        Darken(new(0, 0), new(0, 150 * pixelsPerUnit), shade, calm, none);
        Darken(new(0, height), new(0, height - 360 * pixelsPerUnit), shade, shade, none);
        // The shade begins at the side of the lists. With 1280 pixels at scale 1 it ends at 688,
        // or mirrored at 592.
        float start = frame.Middle < .5f ? width : 0, end = Math.Abs(start - (listEnds + margin) * pixelsPerUnit);
        Darken(new(start, 0), new(end, 0), shade, shade, none);
        return new(surface.Snapshot());

        // so that words on it can be read
        void Darken(SKPoint from, SKPoint to, params SKColor[] colours)
        {
            // Clamp carries the end colours on, so the whole canvas can be painted.
            using var paint = new SKPaint { Shader = SKShader.CreateLinearGradient(from, to, colours, SKShaderTileMode.Clamp), IsDither = true };
            surface.Canvas.DrawPaint(paint);
        }
    }
}
