/*
 * Lays a short notice with title and explanation over the dimmed game; its single button closes it
 * and has the focus from the start, so the keyboard or gamepad can dismiss it at once.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Explains the first property that the player finds.
sealed class PropertyGreeting : Screen
{
    readonly Button go;
    public override Node First => go;

    public PropertyGreeting()
    {
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .5f));
        Content = new Layer(new Column(10, new Row(14, new Layer(new Sign("property", 28).Pin()).Size(48, 48).Looks(Look.NoticeSign), new Text(P.Greeting, Dialog.Title).Lines(2).Grow()),
            new Text(P.GreetingWhy, Dialog.Message).Dim().Lines(6), new Row((go = new Button(Words.Of("ok"), Close).Big().Go()).Grow()).Pad(0, 14, 0, 0)).Pad(28).Width(520).Looks(Look.Panel).Pin());
    }
}
