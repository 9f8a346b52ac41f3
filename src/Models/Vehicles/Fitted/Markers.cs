/*
 * Adds small lamps to a truck in the form that its outfit asks for. RoofMarker places one and
 * SideMarkers a row; both read the form and leave the building to Shaped, which hands form 0 on to
 * the forge's own Marker.
 */
namespace Roadmirth.Models;

/// Small lamps on roof and sides, in three shapes.
public static class Markers
{
    public static void RoofMarker(this Forge f, Vector3 at, Vector3 up, float size = 1)
    {
        f.Socket("roof marker", at, up);
        f.Shaped(at, up, Slot.Marker, f.Outfit[Fit.RoofMarkers], size);
    }

    /// A row along the right side, mirrored on the left. Few factories put any there.
    public static void SideMarkers(this Forge f, float x, float y, float from, float to, int count, bool hasOwn = false)
    {
        int form = f.Outfit[Fit.SideMarkers];
        // With form 0 only a model that says it has its own lamps gets a row.
        if (form == 0 && !hasOwn) return;
        // Max keeps a single lamp from dividing by zero: it stands at from. Three stand at 0, .5
        // and 1 of the way.
        f.Pair(() => { for (int i = 0; i < count; i++) f.Shaped(new(x, y, float.Lerp(from, to, i / MathF.Max(1, count - 1f))), Vector3.UnitX, Slot.SideMarker, form, .8f); });
    }

    static void Shaped(this Forge f, Vector3 at, Vector3 up, Slot lens, int form, float size)
    {
        switch (form)
        {
            case 1: // a bullet
                f.With(Slot.Chrome);
                f.Lathe(at, up, 10, (.050f * size, 0), (.050f * size, .014f * size), (.040f * size, .03f * size));
                f.With(lens);
                f.Lathe(at, up, 10, (.040f * size, .028f * size), (.034f * size, .07f * size), (.016f * size, .115f * size), (0, .125f * size));
                f.Socket("marker", at, up);
                break;
            case 2: // a long low bar
                // The helper axis must not be parallel to up. Up along Y makes the bar lie across
                // the truck, up along X makes it lie lengthwise.
                var across = Vector3.Normalize(Vector3.Cross(up, MathF.Abs(up.X) > .8f ? Vector3.UnitY : Vector3.UnitZ));
                var along = Vector3.Cross(across, up);
                f.At(new Matrix4x4(across.X, across.Y, across.Z, 0, up.X, up.Y, up.Z, 0, along.X, along.Y, along.Z, 0, at.X, at.Y, at.Z, 1), () =>
                {
                    f.With(Slot.Dark);
                    f.Box(new(0, .010f, 0), new(.17f * size, .022f, .058f * size), .006f);
                    f.With(lens);
                    f.Box(new(0, .030f, 0), new(.15f * size, .026f, .040f * size), .010f);
                });
                f.Socket("marker", at, up);
                break;
            default: f.Marker(at, up, lens, size); break;
        }
    }
}
