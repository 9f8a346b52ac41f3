namespace Roadmirth.Engine.Desktop;

/// What the polished floor of a hall mirrors: the same view from as far below it, at half the size.
sealed class FloorMirror
{
    readonly Take take = new();
    Picture? picture;

    public uint Texture => picture?.Texture ?? 0;
    public bool Is(Take one) => one == take;

    public (Take Take, Picture Into) Aim(in Frame frame, Camera eye, Hall hall, float wide, float tall, int width, int height, Vector3 origin, Vector2 aside)
    {
        (width, height) = (Math.Max(8, width / 2), Math.Max(8, height / 2));
        if (picture == null || picture.Width != width || picture.Height != height) picture = new(width, height);
        take.Frame = frame;
        take.Aim(eye, wide, tall, height, origin, isUpsideDown: true, floor: hall.Thing.WorldPosition.Y);
        take.Shift(aside, width, height);
        take.Sight.Land = Doorway.Through(hall, take.Sight, origin);
        return (take, picture);
    }
}
