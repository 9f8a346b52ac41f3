using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// A line across a lane that tells a driver where to stand.
static class StopLine
{
    public static ModelView New(Color colour)
    {
        var view = new ModelView(Casting.Once("stop line", static f => f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Paint);
            f.Box(new(0, .012f, 0), new(4.2f, .012f, .4f));
        }))) { CastsShadow = false, Reach = 160 };
        view[Slot.Paint] = new(colour.AsVector(), .1f, Glow: .35f);
        return view;
    }
}
