using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// Where a job leads, painted behind its trailer. On a card it fades towards the words, and the sun comes out over the chosen one.
sealed class JobLand : Drawn
{
    const float rest = .93f;
    static readonly Color sun = new(0xFFB84A, .26f), none = new(0xFFB84A, 0);
    readonly string yard;
    bool isWaiting;

    public JobLand(string yard)
    {
        this.yard = yard;
        AwaitPicture(() => isWaiting);
    }

    /// Without words beside it.
    public bool IsWhole { get; init; }

    protected override void Draw(Pen pen)
    {
        float radius = Parent!.Skin!.Rest.Radius, width = IsWhole ? Place.Width : Postcard.Width;
        if (Parent.Chosen) pen.Across(new(0, 0, Place.Width, Place.Height), radius, Mirrored ? none : sun, Mirrored ? sun : none);
        else if (!IsWhole) pen.Now.Alpha *= rest;
        var land = Postcard.Of(yard, IsWhole ? WordsAt.None : Mirrored ? WordsAt.Left : WordsAt.Right, Pixels(width), Pixels(Place.Height));
        isWaiting = land is { IsCompleted: false };
        if (land is { IsCompletedSuccessfully: true, Result: var picture }) pen.Picture(picture, new(Mirrored ? Place.Width - width : 0, 0, width, Place.Height), radius);

        int Pixels(float units) => (int)MathF.Round(units * pen.PixelsPerUnit);
    }
}
