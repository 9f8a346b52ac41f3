/*
 * Turns one angle, taken from the clock, into two effects: the brightness of the beacon's lenses
 * for the camera, and a patch of light that circles on the ground. OnLateUpdate decides in each
 * frame whether the beacon is on and calls Shine, or clears both effects once when it goes off.
 * The field wasOn remembers the frame before, so the beacon writes nothing while it stays off.
 */
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// The orange lamps on the roof, if the truck has any: they turn, flash towards whoever looks, and throw a glow onto the road.
[Order(30)]
public sealed class BeaconFlasher : Component
{
    /// <summary>
    /// The ray starts 4 above the lamp and goes 10 down, so it finds ground as far as 6 below the
    /// lamp.
    /// </summary>
    const float searches = 10, above = 4; // metres
    /// From dusk on one sees it on the road.
    const float dusk = .05f;
    /// <summary>
    /// Whatever belongs to a body is passed over, so the glow falls on the road and not on this
    /// truck or another vehicle.
    /// </summary>
    static readonly Func<Collider, bool> isGround = static collider => collider.Thing.Up<Body>() == null;
    readonly Thing blob;
    readonly Decal glow = new(3.4f, 4.6f) { IsLight = true, Reach = 90 };
    /// <summary>
    /// True at first, so that a beacon that starts switched off still clears its lenses once.
    /// </summary>
    bool wasOn = true;

    public BeaconFlasher() => blob = new("Beacon's glow", glow) { Active = false };

    public required ModelView view { get; init; }
    public VehicleController? vehicle { get => field.IfAlive; init; }
    public float turnsPerSecond { get; init; } = 1.6f;
    public float sharpness { get; init; } = 6;
    public float baseGlow { get; init; } = .12f;
    public Color spotColor { get; init; } = new(0xFF8C14);
    public bool roadGlow { get; init; } = true;
    public float blobDistance { get; init; } = 4;
    /// <summary>
    /// Counts from the lamp's own height, and only where the ray finds no ground.
    /// </summary>
    public float blobHeight { get; init; } = -.7f;
    public float blobAboveGround { get; init; } = .15f;
    public float blobIntensity { get; init; } = .4f;
    public bool followHazards { get; init; }
    public bool followExtraLights { get; init; }
    public bool forceOn { get; set; }
    public bool switchedOn { get; set; }

    /// The model that it wears now has some.
    public bool Fitted
    {
        get
        {
            foreach (var piece in view.Model.Levels[0].Pieces) if (piece.Slot == Slot.Beacon) return true;
            return false;
        }
    }

    public bool IsOn => Fitted && (forceOn || switchedOn || Follows);
    bool Follows => vehicle?.Lights is { } lights && (followHazards && lights.Hazards || followExtraLights && lights.Extra);

    protected override void OnCreated() => Thing.Add(blob);

    protected override void OnLateUpdate()
    {
        // Fitted searches the model's pieces, so it is asked last, only when something wants the
        // beacon on.
        bool isOn = (forceOn || switchedOn || Follows) && Fitted;
        // Whole turns are dropped before the cast to float, so the angle stays fine after hours of
        // play. At 1.6 turns a second, second 1 gives .6 of a turn, about 3.77 radians.
        if (isOn) Shine((float)(Clock.Now * turnsPerSecond % 1) * MathF.Tau);
        else if (wasOn) (view[Slot.Beacon].Glow, blob.Active) = (0, false);
        wasOn = isOn;
    }

    void Shine(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        var ahead = Thing.Forward * cos + Thing.Right * sin;
        view[Slot.Beacon].Glow = Intensity(ahead, Game.Stage.Eye is { } eye ? eye.Thing.WorldPosition - Thing.WorldPosition : null, sharpness, baseGlow);
        blob.Active = roadGlow && blobIntensity > .004f && Game.Stage.Air.Dark > dusk;
        if (!blob.Active) return;
        var up = Thing.Upward;
        var at = Thing.WorldPosition + up * above + ahead * blobDistance;
        bool isFound = Game.Physics.Ray(at, -up, searches, out var ground, counts: isGround);
        // With no ground it lands 4 + .7 below the start of the ray, which is .7 below the lamp.
        blob.WorldPosition = isFound ? ground.Point + up * blobAboveGround : at - up * (above - blobHeight);
        blob.WorldRotation = Turns.Looking(ahead, up);
        (glow.Colour, glow.Strength) = (spotColor.AsVector(), blobIntensity * Game.Stage.Air.Dark);
    }

    /// How bright it is for somebody who stands there; halfway when nobody looks.
    public static float Intensity(Vector3 ahead, Vector3? viewer, float sharpness, float baseGlow)
    {
        // The .5 goes in before the power, so with sharpness 6 and baseGlow .12 nobody looking
        // gives about .13. A beam straight at the viewer gives 1, and one that points sideways or
        // away gives .12.
        float facing = viewer is { } to ? Math.Max(0, Vector3.Dot(Level(ahead), Level(to))) : .5f;
        return baseGlow + MathF.Pow(facing, sharpness) * (1 - baseGlow);
    }

    static Vector3 Level(Vector3 way)
    {
        way.Y = 0;
        // A viewer right above or below has no level direction; zero makes the dot product 0 and
        // leaves just the base glow.
        return way.Length() < 1e-5f ? Vector3.Zero : Vector3.Normalize(way);
    }

    /// <summary>
    /// Setting wasOn makes the next frame after enabling clear the lenses again if the beacon is
    /// off by then.
    /// </summary>
    protected override void OnDisabled() => (view[Slot.Beacon].Glow, blob.Active, wasOn) = (0, false, true);
}
