/*
 * Makes a fixed stock of stones once, then lays one on each live particle every frame, matched by
 * position in the list. All children of its Thing count as stones, so nothing else should be hung
 * there.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Stones that fall where particles do: dust alone looks like smoke.
[Order(120)]
public sealed class Rubble : Component
{
    const int most = 40;
    const float size = 1.7f; // of a particle's radius
    bool isFalling;

    public required Particles? falls { get => field.IfAlive; init; }

    protected override void OnCreated()
    {
        for (int i = 0; i < most; i++) Thing.Add(new Thing("Stone", new ModelView(Works.Get("rubble")) { Reach = 160, IsCarried = true }) { Active = false });
    }

    protected override void OnLateUpdate()
    {
        var live = falls is { } all ? all.Live : default;
        // The first frame without particles still goes through, to hide the last stones.
        if (!isFalling && live.IsEmpty) return;
        isFalling = !live.IsEmpty;
        int i = 0;
        foreach (var stone in Thing.Children)
        {
            // Particles beyond the fortieth get no stone.
            stone.Active = i < live.Length;
            if (!stone.Active) continue;
            ref readonly var one = ref live[i++];
            (stone.WorldPosition, stone.WorldRotation, stone.Scale) = (one.Position, Turns.Of(one.Turn * 57 + one.Age * 300, one.Turn * 91), new(one.Size * size));
        }
    }
}
