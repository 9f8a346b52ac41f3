using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The tassels of a short curtain: they hang where gravity and the drive pull them, and tremble with bumps and engine. In the
/// garage they only stir.
public sealed class CurtainTassels : Swaying
{
    public required ModelView Room { get => field; init; }
    /// None in the garage.
    public VehicleController? vehicle { get => field.IfAlive; init; }

    public float frequency { get; init; } = 1.9f;
    public float damping { get; init; } = .12f;
    /// Degrees.
    public float maxLean { get; init; } = 35;
    public float wobblePerSwing { get; init; } = .05f;
    public float wobblePerBump { get; init; } = .5f;
    public float engineWobble { get; init; } = 1.5f;
    public float ambientWobble { get; init; } = 4;
    public float maxWobble { get; init; } = 14;

    Fringe? fringe;
    /// Radians.
    Spring lean;
    float wobble, bump;

    public Vector2 LeanDegrees => lean.At / Deg;
    public float WobbleDegrees => wobble / Deg;

    protected override void OnCreated()
    {
        if (SoftPart.Of(Room, Hangings.Tassels) is { } cloth) fringe = new(cloth);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Rest();
    }

    protected override PointMotion Watch(Body? body) => new(Thing, body) { Jump = 5 };
    protected override bool IsSeen => fringe is { IsSeen: true };
    protected override void Rest() => (lean, bump, wobble) = (default, 0, vehicle == null ? ambientWobble * Deg : 0);

    protected override void Sway(float seconds)
    {
        var (goal, wanted) = vehicle is { } truck ? Feel(truck, seconds) : (Vector2.Zero, ambientWobble);
        lean.Ring(goal, frequency, damping, seconds);
        lean.Limit(1.3f * maxLean * Deg);
        wanted = Math.Min(wanted, maxWobble) * Deg;
        wobble += (wanted - wobble) * Approach.Share(1 / (wanted > wobble ? .15f : 1.2f), seconds);
        fringe!.Hang(lean.At, wobble, (float)(Clock.Now % 1000));
    }

    (Vector2 Lean, float Wobble) Feel(VehicleController truck, float seconds)
    {
        var pull = Vector3.Transform(Game.Physics.Gravity - Motion.Acceleration, Quaternion.Conjugate(Thing.WorldRotation));
        float down = Math.Max(.5f, -pull.Y), most = maxLean * Deg;
        var goal = new Vector2(MathF.Atan2(pull.X, down), -MathF.Atan2(pull.Z, down));
        if (goal.Length() > most) goal *= most / goal.Length();
        bump += (Math.Abs(pull.Y + Game.Physics.Gravity.Length()) - bump) * Approach.Share(1 / .05f, seconds);
        return (goal, (truck.Powertrain is { Engine.IsRunning: true } ? engineWobble : 0) + wobblePerBump * bump + wobblePerSwing * lean.Speed.Length() / Deg);
    }

    /// All tassels of a curtain as one soft part. Each trembles in its own time.
    sealed class Fringe
    {
        const float apart = .02f, quick = 11;
        readonly SoftPart cloth;
        /// Of each corner: where its tassel hangs.
        readonly (Vector3 Knot, float Phase)[] places;

        public Fringe(SoftPart cloth)
        {
            this.cloth = cloth;
            var tops = new List<Vector3>();
            places = new (Vector3, float)[cloth.Count];
            for (int i = 0; i < cloth.Count; i++)
            {
                int tassel = tops.FindIndex(top => Math.Abs(top.X - cloth.At(i).X) < apart);
                if (tassel < 0) (tassel, tops) = (tops.Count, [.. tops, cloth.At(i)]);
                if (cloth.At(i).Y > tops[tassel].Y) tops[tassel] = cloth.At(i);
                places[i].Phase = tassel;
            }
            for (int i = 0; i < places.Length; i++) places[i] = (tops[(int)places[i].Phase], places[i].Phase * 2.4f);
        }

        public bool IsSeen => cloth.IsSeen;

        public void Hang(Vector2 lean, float wobble, float time)
        {
            for (int i = 0; i < places.Length; i++)
            {
                var (knot, phase) = places[i];
                float aside = lean.X + wobble * MathF.Sin(time * quick + phase), ahead = -lean.Y + wobble * MathF.Sin(time * quick * .83f + phase * 1.7f);
                var way = cloth.At(i) - knot;
                cloth.Move(i, cloth.At(i) + new Vector3(-way.Y * MathF.Sin(aside), way.Y * (MathF.Cos(aside) * MathF.Cos(ahead) - 1), -way.Y * MathF.Sin(ahead)));
            }
            cloth.Done();
        }
    }
}
