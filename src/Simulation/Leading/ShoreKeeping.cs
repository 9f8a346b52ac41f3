using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Where no lane leads him, who only keeps his foot on the throttle comes to rest before deep water and before a drop.
static class ShoreKeeping
{
    const float sees = 40, apart = 2, keeps = 3, brakes = 1; // metres, m/s²
    const float over = 2, drop = 2.5f;                       // metres above the ground, and of a fall between two looks

    /// Metres from his bonnet to there, the way that his wheels point. Through a ford he may go.
    public static float Room(VehicleController truck)
    {
        var at = truck.Thing.ToWorld(new(0, 0, truck.Bounds.Max.Z));
        float heading = Bearing.Of(truck.Thing.Forward.Plan()), turns = MathF.Tan(truck.Steering.Angle * MathF.PI / 180) / truck.Wheels.Wheelbase, shore = float.MaxValue;
        for (float metres = 0; metres < sees; metres += apart)
        {
            if (!truck.Game.Physics.Ray(at + new Vector3(0, over, 0), -Vector3.UnitY, over + drop, out var ground, Layers.Ground)) return metres;
            if (ground.Tag == Tags.Wall) break;
            shore = ground.Tag == Surfaces.Water || ground.Tag == Surfaces.DeepWater ? MathF.Min(shore, metres) : float.MaxValue;
            if (ground.Tag == Surfaces.DeepWater) return shore;
            var ahead = Bearing.Forward(heading += turns * apart) * apart;
            at = ground.Point + new Vector3(ahead.X, 0, ahead.Y);
        }
        return float.MaxValue;
    }

    /// Metres a second that end there.
    public static float Pace(float room) => room < sees ? Braking.Pace(0, brakes, room - keeps) : float.MaxValue;
}
