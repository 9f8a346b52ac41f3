namespace Roadmirth.Simulation;

/// Whether somebody steers his load into its bay himself. As in a bend he holds the key to the side where its tail has to go, and the truck helps him
/// to meet his way; the other key takes it elsewhere.
public sealed class ParkingByHand
{
    const float half = .5f, much = .4f, least = 3, sets = 2; // of where it has to turn, and of the way; metres
    const float rests = 1.5f; // seconds for which his hands stay on the wheel between two keys
    float own, rested, turns, way, back, since = float.MaxValue;
    int times;
    Vector2? bay;

    /// He steers it now.
    public bool IsHis { get; private set; }
    public bool HasBegun => times > 0;

    /// He has steered it in himself where it had to turn, and not only touched a key on a straight way in.
    public bool IsByHand => turns > least && own > half * turns && own > much * way;
    /// The same, without driving on again.
    public bool IsAtOnce => IsByHand && times <= 1;

    /// `tail`: where the truck leads it now, 1 to the right and −1 to the left. Null: it doesn't.
    public void Go(VehicleController truck, float wish, int? tail, Vector2? bay, float seconds)
    {
        if (bay != this.bay || truck.Hitch is not { IsAttached: true }) (this.bay, own, rested, turns, way, back, times) = (bay, 0, 0, 0, 0, 0, 0);
        IsHis = truck.Input.IsReversing && wish != 0;
        since = IsHis ? 0 : since + seconds;
        if (!truck.Input.IsReversing) { back = 0; return; }
        float metres = truck.Speed * seconds;
        if (back <= sets && (back += metres) > sets) times++;
        if (tail == null && !IsHis) return;
        way += metres;
        if (tail == 0 && !IsHis) return;
        turns += metres;
        rested = since < rests ? rested + metres : 0;
        if (IsHis) (own, rested) = (own + rested, 0);
    }
}
