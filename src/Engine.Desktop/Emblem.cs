using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// The game's sign in the task bar: a truck on road-marking yellow.
static unsafe class Emblem
{
    const int size = 64;

    public static void Put(SDL_Window* window)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using (var canvas = new SKCanvas(bitmap))
        {
            using var paint = new SKPaint { IsAntialias = true, Color = new(0xFF, 0xBE, 0x2E) };
            canvas.Clear(SKColors.Transparent);
            canvas.DrawRoundRect(new(0, 0, size, size), 14, 14, paint);
            paint.ColorFilter = SKColorFilter.CreateBlendMode(new(0x24, 0x1A, 0x06), SKBlendMode.SrcIn);
            canvas.SaveLayer(paint);
            canvas.Translate(size * .14f, size * .14f);
            Icon.Named("truck").Draw(size * .72f).Draw(canvas);
            canvas.Restore();
        }
        var surface = SDL_CreateSurfaceFrom(size, size, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, bitmap.GetPixels(), bitmap.RowBytes);
        if (surface == null) return;
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
