namespace Roadmirth.Simulation;

/// What a tyre does on the ground. Its tread bends along and across until the force is there, and slides beyond that. At
/// rest the bend is a spring, so a parked truck stays where it is.
public sealed class Tyre
{
    const float bendsAlong = .30f, bendsAcross = .35f; // metres it rolls to build up a force
    const float gripsAlong = 11, gripsAcross = 7;       // force per slip, in loads
    const float gravity = 9.81f, calm = .35f;
    const float walks = 1.5f, town = 8; // m/s: up to there it takes out the trembling, and the nose's swinging after a bend

    float along, across, most, slopeAlong, slopeAcross, steadies;

    /// Newtons per metre of bend along, and what is left of a bend after the step.
    internal float Pull { get; private set; }
    internal float Left { get; private set; }
    /// How far it is bent along the way it rolls, in metres.
    internal float Along => along;
    /// Takes the trembling out at walking pace, in newtons per m/s.
    internal float Calm { get; private set; }

    public Vector2 Force { get; private set; }
    /// The most it can hold at this moment, in newtons.
    internal float Grip => most;
    /// 1 and more: it slides.
    public float Strain { get; private set; }

    internal void Lift()
    {
        (along, across, most, Pull, Left, Calm, Strain) = (0, 0, 0, 0, 0, 0, 0);
        Force = default;
    }

    /// Takes the load of this moment; `fastest` is the larger of road speed and rim speed.
    internal void Press(float load, float rated, float grip, float fastest, float seconds)
    {
        float full = load / rated;
        most = grip * load * (1.08f - .08f * Math.Min(full, 2.5f));
        slopeAlong = gripsAlong * load / bendsAlong;
        slopeAcross = gripsAcross * load * (1.15f - .25f * Math.Min(full, 2)) / bendsAcross;
        Pull = Share(Length(along, across) / most) * slopeAlong;
        Left = 1 / (1 + seconds * fastest / bendsAlong);
        float slow = Math.Max(0, 1 - fastest / walks), unsteady = Math.Max(0, 1 - fastest / town), each = calm * 2 * load / gravity;
        Calm = each * slow * slow * MathF.Sqrt(slopeAlong * gravity / load);
        steadies = each * unsteady * MathF.Sqrt(slopeAcross * gravity / load);
    }

    /// Bends it by a step of slipping, and gives the force: x along the wheel's way, y to its right.
    internal void Slip(float slipSpeed, float sideSpeed, float fastest, float seconds)
    {
        along = Left * (along + seconds * slipSpeed);
        across = (across + seconds * sideSpeed) / (1 + seconds * fastest / bendsAcross);
        float strain = Length(along, across) / most, cap = 3 + 7 * Math.Min(1, fastest / 3);
        if (strain > cap)
        {
            along *= cap / strain;
            across *= cap / strain;
            strain = cap;
        }
        float share = Share(strain);
        var force = new Vector2(
            -share * slopeAlong * along - Calm * slipSpeed,
            -share * slopeAcross * across - steadies * sideSpeed);
        float size = force.Length();
        Force = size > most ? force * (most / size) : force;
        Strain = strain / 3;
    }

    float Length(float along, float across)
    {
        float x = slopeAlong * along, y = slopeAcross * across;
        return MathF.Sqrt(x * x + y * y);
    }

    /// How much of the tread's stiffness is left at a strain: rises to the grip at 3, then slides at four fifths of it.
    static float Share(float strain) => strain switch
    {
        < 1e-4f => 1,
        < 3 => 1 - strain / 3 + strain * strain / 27,
        _ => (1 - .18f * Math.Min(1, (strain - 3) / 6)) / strain,
    };
}
