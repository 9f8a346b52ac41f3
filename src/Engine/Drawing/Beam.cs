namespace Roadmirth.Engine;

/// A lamp that lights its surroundings while the game runs: head lamps, beacons. Along its object's z axis.
/// Lamps that never move are baked into the scenery and cost nothing.
public sealed class Beam : Component
{
    public Vector3 Colour { get; set; } = new(1, .78f, .42f);
    public float Strength { get; set; } = 1;
    public float Reach { get; set; } = 95;
    /// Half the opening, in degrees; 180 shines all round.
    public float Angle { get; set; } = 36;

    /// So many metres ahead it lights the ground most.
    public float Pool { get; init; } = 17;

    /// From so many metres away one sees its light in the night's thin haze.
    public float ShaftReach { get; init; } = 160;

    /// It passes far above everything that it could light.
    public bool IsHigh { get; init; }

    /// A lamp beside the road: it lights vehicles alone, and one of them at most shines. The ground has its light baked in.
    public bool IsPassed { get; init; }

    protected override void OnEnabled() => Game.Stage.Beams.Add(this);
    protected override void OnDisabled() => Game.Stage.Beams.Remove(this);
}
