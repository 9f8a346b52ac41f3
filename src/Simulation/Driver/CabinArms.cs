using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// The driver's arms as he sees them: hands on wheel and gear lever, shoulders that come along when an arm is too short, and
/// elbows that make room for each other.
public sealed class CabinArms
{
    /// How this game's driver does it: hand over hand, one arm over the other, leaning only when he must.
    public static readonly CabinSteeringGrip.Settings Steering = new()
    {
        restClock = 58, crossOverGrip = true, crossingAngle = 100, lowerGripAngle = 130, crossHoldDown = 140, crossOverReach = 100, crossGrab = 25, crossPush = 60, crossTime = .85f,
        regripTime = .8f, minimumRegripTime = .7f, settleTime = .5f, straightRange = 7, restShoulderRetraction = .35f, shoulderDrop = .2f,
    };
    public static readonly CabinGearShiftReach.Settings Shifting = new() { enabled = true, reachTime = .9f, holdTime = .8f, returnTime = .9f };

    readonly Rim rim;
    readonly CabinSteeringGrip.Settings settings;
    readonly Elbows elbows;
    /// Who sits close to the wheel leans back, or his elbows would be in its rim.
    readonly float back;
    float leftAhead, rightAhead, leftOpen, rightOpen, turns;

    public CabinArms(Rim wheel, CabinSteeringGrip.Settings settings, CabinGearShiftReach.Settings gearShift)
    {
        const float near = .47f, most = .08f;
        (rim, this.settings, back) = (wheel, settings, Math.Clamp(wheel.Centre.Z - near, -most, 0));
        (Grip, Gear, elbows) = (new(wheel, settings), new(gearShift), new(wheel));
    }

    public CabinSteeringGrip Grip { get; }
    public CabinGearShiftReach Gear { get; }
    /// How he leans and turns, from where he leans back.
    public Matrix4x4 Body { get; private set; } = Matrix4x4.Identity;
    public Reach Left { get; private set; }
    public Reach Right { get; private set; }

    public void Reset(float wheel, (Vector3, Quaternion) leftWrist, (Vector3, Quaternion) rightWrist, bool blendIn)
    {
        Gear.Reset();
        Grip.Reset(wheel, leftWrist, rightWrist, blendIn);
        elbows.Reset();
        leftAhead = rightAhead = back;
        Lean();
    }

    /// Hands that may not let go stay where they are on the rim.
    public void Advance(float seconds, float wheel, bool mayLetGo = true)
    {
        Grip.Tick(seconds, mayLetGo && !Gear.Active, wheel);
        if (Gear.Weight > .9f) Grip.KeepRightHandFree(seconds);
        Gear.Tick(seconds, Grip.CanReleaseRightHand, Grip.SteeringNeedsBothHands, Grip.Right.Position, Grip.Right.Rotation);
        Reach(ref leftAhead, Grip.Left, Grip.Left.Position, seconds);
        Reach(ref rightAhead, Grip.Right, Gear.Position, seconds);
        bool reachesOn = Grip.Left.Moving || Grip.Right.Moving;
        turns += ((reachesOn ? 0 : 1) - turns) * Approach.Share(reachesOn ? 12 : 6, seconds);
        Lean();
        float onItsWay = Math.Min(1, 2.5f * MathF.Sin(MathF.PI * Gear.Weight)); // between wheel and lever
        elbows.Place(Body, new(Grip.Left.Position, Grip.Left.Rotation, Grip.Left.Over, Grip.Left.Moving, 0), new(Gear.Position, Gear.Rotation, Grip.Right.Over, Grip.Right.Moving || Gear.Active, onItsWay), seconds);
        bool isOnItsWay = Gear.phase is CabinGearShiftReach.Phase.Reach or CabinGearShiftReach.Phase.Return;
        (Left, Right) = (elbows.Left with { Open = Opens(Grip.Left, false, ref leftOpen), Askew = Askew(Grip.Left) },
            elbows.Right with { Open = Opens(Grip.Right, isOnItsWay, ref rightOpen), Askew = Askew(Grip.Right), OnKnob = Gear.Weight });

        float Askew(CabinSteeringGrip.Hand hand) => DriverRig.LiesAskew(hand.IsRight, hand.Clock, rim, hand.Rotation);

        float Opens(CabinSteeringGrip.Hand hand, bool isOnItsWay, ref float open)
        {
            const float loosely = .35f;
            float wanted = hand.Open || isOnItsWay ? 1 : hand.Slides && !Gear.Active ? loosely : 0;
            return open += (wanted - open) * Approach.Share(14, seconds);
        }
    }

    /// A shoulder goes ahead only when its hand needs it, quickly there and slowly back.
    void Reach(ref float ahead, CabinSteeringGrip.Hand hand, Vector3 place, float seconds)
    {
        var shoulder = DriverRig.Shoulder(hand.IsRight);
        float need = RequiredShoulderAdvance(place, shoulder), soon = hand.Moving ? RequiredShoulderAdvance(hand.Lands, shoulder) : back; // he leans while he reaches, not when he has arrived
        float wanted = Math.Max(Math.Max(need, soon), settings.maxShoulderAdvance - settings.restShoulderRetraction + back);
        ahead += (wanted - ahead) * Approach.Share(wanted > ahead ? 12 : 4, seconds);
        ahead = Math.Clamp(Math.Max(ahead, need), back, settings.maxShoulderAdvance);
    }

    /// He turns, so that the shoulder of a hand that is near stays behind. While one passes the other arm he leans.
    void Lean()
    {
        const float most = .57f; // the sine of how far he turns
        float half = DriverRig.Shoulder(true).X, turn = Math.Clamp((leftAhead - rightAhead) / (2 * half), -most, most) * turns, lean = Math.Max(leftAhead - half * turn, rightAhead + half * turn);
        Body = Matrix4x4.CreateRotationY(MathF.Asin(turn) * Grip.EntryBlend) * Matrix4x4.CreateTranslation(Grip.ShoulderDirection * (lean * Grip.EntryBlend));
    }

    /// How far a shoulder must come so that its hand reaches a place.
    float RequiredShoulderAdvance(Vector3 place, Vector3 shoulder)
    {
        const float bent = .97f; // no arm is quite straight
        var way = place - shoulder;
        float reach = bent * DriverRig.Length, along = Vector3.Dot(way, Grip.ShoulderDirection);
        return Math.Clamp(along - MathF.Sqrt(Math.Max(0, reach * reach - Math.Max(0, way.LengthSquared() - along * along))), back, settings.maxShoulderAdvance);
    }
}
