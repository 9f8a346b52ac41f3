namespace Roadmirth.Models;

/// Things on flat walls: windows, lockers, stripes. Drawn in (z, y) on the plane x.
public sealed partial class Forge
{
    /// Cuts a shape from sheet metal and lays it on the right wall.
    public void OnWall(float x, Vector2[][] loops, float depth = 0, float lift = .003f) =>
        Sheet((z, y) => new(x, y, z), new(x - 1, loops[0][0].Y, loops[0][0].X), loops, [], [], depth, lift);

    /// Window in a closed wall: dark room behind the glass.
    public void Window(float x, Vector2[] zy, float round = .08f, Slot rim = Slot.Chrome)
    {
        var w = zy.Round(round, Steps(3));
        Fixed(Slot.Trim, 0x2A2622);
        OnWall(x, [w], 0, .003f);
        With(Slot.Glass);
        OnWall(x, [w], 0, .009f);
        With(rim);
        OnWall(x, [w.Inset(-.024f), w.Inset(.008f)], .014f, .016f);
    }

    /// Locker door with a handle.
    public void Locker(float x, float z0, float y0, float z1, float y1, bool rearHandle = false)
    {
        if (!Fine) return;
        var d = Flat.Rect(z0, y0, z1, y1).Round(.05f, 2);
        With(Slot.Dark);
        OnWall(x, [d.Inset(-.008f)], 0, .002f);
        With(Slot.Paint);
        Painted(() => OnWall(x, [d], .008f, .008f));
        With(Slot.Chrome);
        Box(new(x + .016f, (y0 + y1) / 2, rearHandle ? z0 + .10f : z1 - .10f), new(.02f, .05f, .11f), .008f);
    }
}
