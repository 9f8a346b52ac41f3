namespace Roadmirth.Simulation;

/// Litres on board. The engine drains it.
public sealed class FuelTank(float capacity)
{
    const float litresPerKilowattHour = .172f / .835f;

    public float Capacity { get; set => field = Math.Max(0, value); } = capacity;
    public float Amount { get; set => field = float.IsFinite(value) ? Math.Max(0, value) : field; } = capacity;
    /// How much faster than in a real truck it empties.
    public float Consumption { get; set => field = Math.Max(0, value); } = 1;
    public float Used { get; private set; }

    internal void Burn(float kilowatts, float seconds)
    {
        float litres = Math.Min(Amount, kilowatts * seconds / 3600 * litresPerKilowattHour * Consumption);
        Used += litres;
        Amount -= litres;
    }
}
