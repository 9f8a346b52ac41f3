namespace Roadmirth.Simulation;

/// The steering wheel that one sees. Keys turn a truck's wheels faster than anybody's hands could turn this one: it follows as
/// quickly as they can, and starts and stops softly.
public sealed class SteeringColumn
{
    public const float Fastest = 170; // degrees a second
    const float haste = 12, firmness = 25;
    float speed;

    /// Degrees to the right.
    public float Turned { get; private set; }

    public void Follow(float goal, float seconds)
    {
        float wanted = Math.Clamp((goal - Turned) * haste, -Fastest, Fastest);
        speed += (wanted - speed) * Approach.Share(firmness, seconds);
        float next = Turned + speed * seconds;
        Turned = (goal - Turned) * (goal - next) < 0 ? goal : next;
    }
}
