namespace Roadmirth.Simulation;

/// How a train runs along its route: it pulls off, keeps its speed, and brakes by itself to stand exactly at the end.
sealed class TrainMotion(float routeLength, float topSpeed)
{
    const float pull = .5f, service = .8f, emergency = 2, atEnd = .2f;

    // Said by the driver.
    public bool StopsAtEnd { get; set; }
    public bool IsEngineOn { get; set; }
    public bool BrakesHard { get; set; }
    public float Brake { get; set; }
    public float Throttle { get; set; }

    /// Of the first bogie, from the route's start.
    public float Along { get; set; }
    /// m/s, negative backwards.
    public float Speed { get; set; }

    public void Step(float seconds)
    {
        float force = IsEngineOn ? Math.Clamp(Throttle, -1, 1) * pull : 0, speed = Speed;
        if (MathF.Abs(speed) < topSpeed || force * speed < 0) speed += force * seconds;
        float brake = MathF.Max(Math.Clamp(Brake, 0, 1) * service, BrakesHard ? emergency : 0) * seconds;
        speed = MathF.Abs(speed) <= brake ? 0 : speed - MathF.Sign(speed) * brake;
        speed = Math.Clamp(speed, -topSpeed, topSpeed);
        if (StopsAtEnd) speed = Approach(speed, seconds);
        Speed = speed;
        Along += speed * seconds;
    }

    /// v² = 2·b·d ends in finite time, and the last step lands on the end.
    float Approach(float speed, float seconds)
    {
        float left = speed >= 0 ? routeLength - Along : Along;
        float allowed = MathF.Sqrt(1.5f * service * MathF.Max(left, 0));
        if (MathF.Abs(speed) > allowed) speed = MathF.Sign(speed) * allowed;
        if (left >= atEnd || MathF.Abs(speed) * seconds < left - .002f) return speed;
        Along = speed >= 0 ? routeLength : 0;
        return 0;
    }
}
