using SkiaSharp;

namespace Roadmirth.Models;

/// How a picture lies around a long body: its side, its roof and its rear beside each other, in metres from the body's own edges.
/// Sill: how far down the rear goes, below the doors.
public sealed record Wrap(float Rear, float Nose, float Floor, float Top, float Half, float Sill)
{
    /// Of vehicles with a cab: where words have room between windows. Their roof and nose keep one colour. Nothing for plain boxes.
    public Lettering? Lettering { get; init; }

    /// Dots for each metre. A driver looks at the rear all day.
    const float post = .045f, side = 110, roof = 80, back = 160;
    /// The corner before the first part stays white.
    public const int Apart = 16;

    public float Length => Nose - Rear;
    public float High => Top - Floor;
    public float Wide => Half * 2;
    /// A bare deck: its edge is all there is to paint.
    public bool IsDeck => High < 1;
    public SKRect Side => Part(Apart, Apart, Length * side, High * side);
    public SKRect Roof => Part(Apart, Side.Bottom + Apart, Length * roof, Wide * roof);
    public SKRect Back => Part(Side.Right + Apart, Apart, Wide * back, (Top - Sill) * back);
    public SKSizeI Size => new((int)Back.Right + Apart, (int)MathF.Max(Roof.Bottom, Back.Bottom) + Apart);

    static SKRect Part(float x, float y, float wide, float high) => SKRect.Create(x, y, MathF.Ceiling(wide), MathF.Ceiling(high));

    /// Where on the picture a place on a face lies that looks this way. The side's end goes on over the nose. Nothing for what looks down.
    public Vector2 On(Vector3 at, Vector3 way)
    {
        var size = Vector3.Abs(way);
        float along = (at.Z - Rear) / Length;
        if (size.X >= size.Y && size.X >= size.Z) return In(Side, way.X > 0 ? along : 1 - along, (Top - at.Y) / High);
        if (Lettering != null && (way.Z >= 0 || size.Y >= size.Z)) return default;
        if (size.Y >= size.Z) return way.Y > 0 ? In(Roof, along, .5f + at.X / Wide) : default;
        return way.Z < 0 ? In(Back, .5f + at.X / Wide, (Top - at.Y) / (Top - Sill)) : In(Side, 1 - post / Length, (Top - at.Y) / High);
    }

    Vector2 In(SKRect part, float across, float down) =>
        new((part.Left + Math.Clamp(across, 0, 1) * part.Width) / Size.Width, (part.Top + Math.Clamp(down, 0, 1) * part.Height) / Size.Height);
}

/// Left end and foot of the words on the side, in metres from its upper left corner; their foot on the rear; their size.
public sealed record Lettering(float Along, float Down, float Behind, float Size);
