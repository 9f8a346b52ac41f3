/*
 * Moves one piece of a stem from Held through Falling to Rest, and to Hidden if it is cleared
 * away. The owner poses it with Put while it is held, calls Release with its place on the pile,
 * then calls Fall each step. Positions are those of the Thing within its parent.
 */
namespace Roadmirth.Game.Props;

/// One piece of a stem, from the head to the pile.
public sealed class StemPiece(Thing thing, int index)
{
    public enum PieceState { Held, Falling, Rest, Hidden }

    const float gravity = 9.81f, bounceTime = .22f, bounce = .2f, leastFall = .15f, released = 1;
    Vector3 from, to;
    Quaternion fromRot, toRot;
    float timer, fallTime;

    public Thing? Thing { get => field.IfAlive; } = thing;
    public int Index => index;
    public PieceState State { get; private set; }

    public void Hold() => State = PieceState.Held;

    public void Show() => Thing?.Active = true;

    public void Put(Vector3 at, Quaternion turn) { if (Thing is { } one) (one.Position, one.Rotation) = (at, turn); }

    public void Lay((Vector3 At, Quaternion Turn) place)
    {
        Put(place.At, place.Turn);
        (State, timer) = (PieceState.Rest, 0);
    }

    public void Release((Vector3 At, Quaternion Turn) place)
    {
        if (Thing is not { } one) return;
        (from, fromRot, to, toRot) = (one.Position, one.Rotation, place.At, place.Turn);
        (State, timer) = (PieceState.Falling, 0);
        // Free fall, plus .12 seconds for each level metre: 4 m down and 5 m across take .9 + .6 =
        // 1.5 seconds. leastFall keeps the time above zero, as Fall divides by it.
        fallTime = MathF.Sqrt(2 * Math.Max(from.Y - to.Y, leastFall) / gravity) + .12f * ((to - from) with { Y = 0 }).Length();
    }

    /// HideAfter: seconds on the pile, or nothing for a log that stays. Drawn: how fast a chain takes it away meanwhile.
    /// Returns true when it hits the ground.
    public bool Fall(float dt, float thick, float? hideAfter, Vector3 drawn = default)
    {
        if (State == PieceState.Rest && hideAfter is { } seconds)
        {
            timer += dt;
            // The chain does not pull for the first second, then takes hold gradually until the
            // second is over.
            Thing?.Position += drawn * (dt * Math.Clamp(timer - released, 0, 1));
            if (timer >= seconds)
            {
                Thing?.Active = false;
                State = PieceState.Hidden;
            }
        }
        if (State != PieceState.Falling) return false;
        // Noted before the timer moves on, so true comes back once per fall, even if a long step
        // skips the whole bounce.
        bool flew = timer <= fallTime;
        timer += dt;
        if (timer <= fallTime)
        {
            float t = Math.Clamp(timer / fallTime, 0, 1), e = Ease.Smooth(t);
            // Level movement and turning are eased, while the height follows t squared, as in a
            // real fall.
            Put(Vector3.Lerp(from, to, e) with { Y = from.Y + (to.Y - from.Y) * t * t }, Quaternion.Slerp(fromRot, toRot, e));
            return false;
        }
        float up = (timer - fallTime) / bounceTime;
        if (up >= 1) Lay((to, toRot));
        else Put(to + Vector3.UnitY * (bounce * thick * MathF.Sin(MathF.PI * up)), toRot);
        return flew;
    }
}
