/*
 * Builds the plate once in OnCreated, as a pane with a canvas of its own, and leaves it hidden.
 * Show then changes the words and turns it on or off, so it may only be called after OnCreated has
 * made the plate.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// A plate with the driver's name behind the windscreen, on the other side than he sits. Nobody has one before he chose a name.
public sealed class NamePlate(string vehicle) : Component
{
    const string unnamed = "Player";
    const float wide = .60f, high = .14f, away = .06f;
    const int pixels = 448;
    static readonly Font letters = new(64, 76, 800, .02f);

    readonly Text text = new Text("", letters).Fits().Aligned(Align.Center);
    Pane plate = null!;

    protected override void OnCreated()
    {
        var glass = Cabins.GlassOf(vehicle);
        // As many units high as keeps the plate's shape: 448 * .14 / .60 is about 104.5, of which
        // the picture below gets 104 whole pixels.
        var canvas = new Canvas(pixels, pixels * high / wide);
        canvas.Open(new Sign(text));
        plate = new Pane(wide, high).Showing(canvas, pixels, (int)(pixels * high / wide));
        plate.Shines = 0;
        Thing.Add(new Thing("Name plate", plate) { Position = glass.At + new Vector3(.42f, high * .62f, 0) + glass.Forward * away, Rotation = Turns.Looking(glass.Forward), Active = false });
    }

    public void Show(string? name)
    {
        // Literal, so that signs in a name aren't taken for markup.
        text.Words = Markup.Literal(name ?? "");
        plate.Thing.Active = !string.IsNullOrWhiteSpace(name) && name != unnamed;
    }

    sealed class Sign : Screen
    {
        public Sign(Text text) => Behind = new Layer(new Shade(new(0xFFF6E6), new(0xF6E7C8)), text.In(new(0x241A06)).Pin(start: 14, end: 14));
    }
}
