namespace Roadmirth.Game.Vehicle;

/// How dirty and wet the truck is. So far it only keeps what the last drive left.
public sealed class VehicleGroundDetection : Component
{
    public float currentBodyDirt { get; private set; }
    public float currentWetness { get; private set; }
    public float currentWindshieldDirt { get; private set; }
    public float currentWindshieldWipedDirt { get; private set; }
    public float currentPaintSmoothness { get; private set; } = .8f;
    public bool isRaining { get; set; }

    public void Apply(VehicleStateData state)
    {
        (currentBodyDirt, currentWetness, currentPaintSmoothness) = (state.bodyDirt, state.wetness, state.paintSmoothness);
        (currentWindshieldDirt, currentWindshieldWipedDirt) = (state.windshieldDirt, Math.Min(state.windshieldWipedDirt, state.windshieldDirt));
    }

    public void Write(VehicleStateData state)
    {
        (state.bodyDirt, state.wetness, state.paintSmoothness) = (currentBodyDirt, currentWetness, currentPaintSmoothness);
        (state.windshieldDirt, state.windshieldWipedDirt) = (currentWindshieldDirt, currentWindshieldWipedDirt);
    }
}
