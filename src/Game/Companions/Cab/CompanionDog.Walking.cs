/*
 * Moves the pet along the points in way, which start at its home on both legs of a trip. In each
 * frame Walk adds to walked, finds the place with Along, bends the heading towards a point further
 * on, and sets height and pitch from the ground under the paws. HeadOff must have filled way and
 * cleared walked and riding; at the end Walk calls Arrive.
 */
namespace Roadmirth.Game.Companions;

/// Walking along a way of straight legs, up and down over what lies there.
public sealed partial class CompanionDog
{
    const float starts = .3f, looksAhead = .12f, bends = 140, softly = .07f, steepest = .6f; // seconds; metres; degrees a second; seconds

    public float walkSpeed { get; init; } = .47f;
    /// From the body's middle to the front and hind paws, and how far each reaches.
    public (float Front, float Hind) pawReach { get; init; } = (.2f, .15f);
    public float pawStride { get; init; } = .08f;

    double walkStart;
    float walked, height, heightSpeed, pitch, pitchSpeed;
    Quaternion heading = Quaternion.Identity;
    /// It has taken a step.
    bool riding;

    float WayLength
    {
        get
        {
            float length = 0;
            for (int i = 1; i < way.Count; i++) length += Vector3.Distance(way[i - 1], way[i]);
            return length;
        }
    }

    Vector3 Along(float metres)
    {
        // Takes off one leg after another: with legs of 1 and 2 m, 1.5 m is a quarter into the
        // second. Distances outside the way give its first or last point.
        for (int i = 1; i < way.Count; i++)
        {
            float leg = Vector3.Distance(way[i - 1], way[i]);
            if (metres <= leg) return Vector3.Lerp(way[i - 1], way[i], leg > 0 ? Math.Clamp(metres / leg, 0, 1) : 0);
            metres -= leg;
        }
        return way.Count > 0 ? way[^1] : Vector3.Zero;
    }

    void Walk()
    {
        float seconds = Clock.Delta, length = WayLength, haste = .35f + .65f * Math.Clamp((float)(Clock.Now - walkStart) / starts, 0, 1);
        int side = TripLeg == Leg.Out ? 1 : -1;
        walked = Math.Min(length, walked + seconds * walkSpeed * haste);
        animator.Speed = haste;
        float at = side > 0 ? walked : length - walked;
        var place = Along(at);
        // The first step starts from the present turn and the way's height, with no speed left
        // over from an earlier walk.
        if (!riding) (riding, heading, height, heightSpeed, pitch, pitchSpeed) = (true, Thing.Rotation, place.Y, 0, 0, 0);
        var on = (Along(at + side * looksAhead) - place) with { Y = 0 };
        // At the very end the point ahead falls on the place itself, and the heading stays as it
        // is.
        if (on.LengthSquared() > 1e-5f) heading = Turns.Towards(heading, Turns.Looking(on), bends * seconds);
        float front = Paws(at + side * pawReach.Front), hind = Paws(at - side * pawReach.Hind), slope = Math.Clamp((front - hind) / (pawReach.Front + pawReach.Hind), -steepest, steepest);
        // The body's middle lies on the line between the paws: the hind height plus .15 m of
        // slope.
        height = Approach.Softly(height, hind + pawReach.Hind * slope, ref heightSpeed, softly, seconds);
        pitch = Approach.Softly(pitch, MathF.Asin(slope) / Deg, ref pitchSpeed, softly, seconds);
        // The last step drops the softened height and the pitch, and lands exactly on the end of
        // the way.
        bool isThere = walked >= length;
        (Thing.Position, Thing.Rotation) = isThere ? (place, heading) : (place with { Y = height }, heading * Turns.Of(-pitch, 0));
        if (isThere) Arrive();
    }

    /// <summary>
    /// The higher of two points .08 m to either side counts, so a paw is up before an edge and
    /// stays up until past it.
    /// </summary>
    float Paws(float at) => Math.Max(Along(at - pawStride).Y, Along(at + pawStride).Y);
}
