namespace Roadmirth.Game.Drive;

/// One visit to a pump. It begins slowly and runs faster, anew with each press; what it gave is billed at the end.
public sealed class Pump
{
    /// Litres a second, and how much more each second.
    public float FillRate { get; init; } = 10;
    public float FillMultiplier { get; init; } = 3.5f;

    /// Litres a second just now.
    public float Rate { get; private set; }
    public bool IsPressed { get; private set; }
    /// Something was begun that isn't billed yet.
    public bool IsStarted { get; private set; }
    /// The tank before the first press, and now.
    public float Initial { get; private set; }
    public float Amount { get; private set; }
    public float Filled => IsStarted ? Math.Max(0, Amount - Initial) : 0;

    public void Press(float amount)
    {
        if (IsPressed) return;
        (Amount, Rate) = (amount, FillRate);
        if (!IsStarted) Initial = amount;
        IsPressed = IsStarted = true;
    }

    public void Release() => IsPressed = false;

    /// True while something runs.
    public bool Advance(float capacity, float seconds)
    {
        if (!IsPressed || Amount >= capacity) return false;
        Amount = Math.Clamp(Amount + Rate * seconds, 0, capacity);
        Rate += FillMultiplier * seconds;
        return true;
    }

    public void End() => IsPressed = IsStarted = false;

    // ---- Whole dollars. Cents first: what a panel shows as $300 must not cost 299 ----

    public static int Bill(float litres, float price) => litres > 0 ? Math.Max(1, (int)Math.Floor(Cents(litres, price))) : 0;
    /// Brought to where he stands.
    public static int FullTank(float missing, float price) => missing > 0 ? Math.Max(1, (int)Math.Ceiling(Cents(missing, price))) : 0;

    static double Cents(float litres, float price) => Math.Round((double)litres * price, 2);
}
