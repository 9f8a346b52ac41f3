using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Jobs;

/// A sign above a bay that can be seen from some way off and gives way when one is near.
public sealed class DeliveryParkingBeaconFade : Component
{
    static readonly KeyCurve fadeCurve = new(new(0, 0), new(1, 1));
    double nextUpdateTime;

    /// Whose distance counts. Without one, the truck's.
    public Thing? distanceTarget { get => field.IfAlive; set; }
    /// Metres: unseen beyond, whole from, fading from, gone at.
    public float outerVisibleDistance { get; private set; } = 50;
    public float fullyVisibleDistance { get; private set; } = 35;
    public float innerFadeStartDistance { get; private set; } = 8;
    public float innerHiddenDistance { get; private set; } = 5;
    public float updateInterval { get; init; } = .05f;
    public float alphaSmoothingSpeed { get; init; } = 10;
    public float invisibleAlphaThreshold { get; init; } = .01f;
    /// Above a trailer that is backed in the sign would stick out of its load.
    public required TrailerParkingZone Bay { get; init; }
    /// What fades, below this object.
    public required Thing Sign { get; init; }

    public float currentAlpha { get; private set; }

    protected override void OnEnabled() => RefreshFade(instant: true);

    public void SetDistanceTarget(Thing? target)
    {
        distanceTarget = target;
        RefreshFade(instant: true);
    }

    /// Each at least a little farther than the one before it.
    public void SetVisibleDistances(float outerDistance, float fullDistance, float nearFadeStart, float nearHidden)
    {
        const float apart = .01f;
        innerHiddenDistance = Math.Max(0, nearHidden);
        innerFadeStartDistance = Math.Max(nearFadeStart, innerHiddenDistance + apart);
        fullyVisibleDistance = Math.Max(fullDistance, innerFadeStartDistance + apart);
        outerVisibleDistance = Math.Max(outerDistance, fullyVisibleDistance + apart);
        RefreshFade(instant: true);
    }

    protected override void OnUpdate()
    {
        if (Clock.Now < nextUpdateTime) return;
        nextUpdateTime = Clock.Now + updateInterval;
        RefreshFade(instant: false);
    }

    public float CalculateDistanceAlpha(float distance)
    {
        if (distance >= outerVisibleDistance || distance <= innerHiddenDistance) return 0;
        float far = Math.Clamp((outerVisibleDistance - distance) / (outerVisibleDistance - fullyVisibleDistance), 0, 1);
        float near = Math.Clamp((distance - innerHiddenDistance) / (innerFadeStartDistance - innerHiddenDistance), 0, 1);
        return fadeCurve[far * near];
    }

    void RefreshFade(bool instant)
    {
        distanceTarget ??= VehicleManager.Instance?.ActiveVehicle?.vehicle;
        var way = (distanceTarget?.WorldPosition ?? new(float.MaxValue)) - Thing.WorldPosition;
        float wanted = distanceTarget == null || Bay.currentTrailer != null ? 0 : CalculateDistanceAlpha(new Vector2(way.X, way.Z).Length());
        currentAlpha = instant ? wanted : currentAlpha + (wanted - currentAlpha) * Approach.Share(alphaSmoothingSpeed, Math.Max(updateInterval, Clock.Delta));
        Sign.Active = currentAlpha > invisibleAlphaThreshold;
        Sign.Scale = new(currentAlpha);
    }
}
