namespace Roadmirth.Simulation;

/// Whether somebody steers his load into its bay himself. As in a bend he holds the key to the side where its tail has to go, and the truck helps him
/// to meet his way; the other key takes it elsewhere.
public sealed class ParkingByHand
{
    const float most = .6f, least = 3, sets = 2, rests = 1.5f; // of where it has to turn; metres; seconds for which his hands stay on the wheel
    float own, turns, back, since = float.MaxValue;
    int times;
    Vector2? bay;

    /// He steers it now.
    public bool IsHis { get; private set; }
    public bool HasBegun => times > 0;

    /// He has steered it in himself, wherever it had to turn.
    public bool IsByHand => turns > least && own > most * turns;
    /// The same, without driving on again.
    public bool IsAtOnce => IsByHand && times <= 1;

    /// `tail`: where it has to go now, 1 to the right and −1 to the left.
    public void Go(VehicleController truck, float wish, int tail, Vector2? bay, float seconds)
    {
        if (bay != this.bay || truck.Hitch is not { IsAttached: true }) (this.bay, own, turns, back, times) = (bay, 0, 0, 0, 0);
        IsHis = truck.Input.IsReversing && wish != 0;
        since = IsHis ? 0 : since + seconds;
        if (!truck.Input.IsReversing) { back = 0; return; }
        float metres = truck.Speed * seconds;
        if (back <= sets && (back += metres) > sets) times++;
        if (tail == 0 && !IsHis) return;
        turns += metres;
        if (since < rests) own += metres;
    }
}
