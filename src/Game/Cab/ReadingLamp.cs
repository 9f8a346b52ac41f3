using Roadmirth.Models;

namespace Roadmirth.Game.Cab;

/// Burns by the pillow at night.
public sealed class ReadingLamp(CabinView cab) : Component
{
    const float strength = .5f;
    bool? isLit;

    protected override void OnUpdate()
    {
        float dark = Game.Stage.Air.Dark;
        if (isLit != dark > .1f) cab.Room.Show("reading lamp", (isLit = dark > .1f).Value);
        Game.Stage.ReadingLamp = (Thing.ToWorld(cab.Room.Model.Socket("reading lamp")!.Value.At), strength * dark);
    }

    protected override void OnDisabled() => Game.Stage.ReadingLamp = default;
}
