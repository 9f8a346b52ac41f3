namespace Roadmirth.Game.Garage;

/// How the garage's camera gets to a close-up, to another distance, and back to where the player left it.
public sealed partial class GarageCameraController
{
    /// At each mode's number less one. The first would be the free orbit's, which has its own settings.
    public IReadOnlyList<CameraPreset> presets { get; init; } = [];
    public float transitionDuration { get; init; } = 1;
    public KeyCurve transitionCurve { get; init; } = new(new(0, 0), new(1, 1));
    public float customizationDistance { get; init; } = 7;
    public float garagePurchaseDistance { get; init; } = 10;

    GarageCameraMode currentMode = GarageCameraMode.FreeOrbit;
    bool transitioning;
    float transitionTimer, freeOrbitDistance;
    float? distanceBeforeTemporaryOverride;
    (Vector3 At, Quaternion Turn) start, goal, freeOrbit;

    public bool IsFlying => transitioning;

    public void FocusFreeOrbit() => SetCameraMode(GarageCameraMode.FreeOrbit, null, false);

    public void SetCameraMode(GarageCameraMode mode, Thing? focusOverride, bool forceRefresh)
    {
        if (!forceRefresh && mode == currentMode) return;
        int number = (int)mode - 1;
        if (mode != GarageCameraMode.FreeOrbit && (number < 0 || number >= presets.Count)) return;
        // on the way back from another part, what counts is where that way leads
        if (currentMode == GarageCameraMode.FreeOrbit) (freeOrbit, freeOrbitDistance) = (transitioning ? goal : (Thing.WorldPosition, Thing.WorldRotation), distance);

        if (mode == GarageCameraMode.FreeOrbit)
        {
            (orbitPivot, targetOffset, distance) = (target, defaultTargetOffset, freeOrbitDistance);
            Begin(freeOrbit.At, freeOrbit.Turn);
        }
        else if ((focusOverride ?? target) is { } pivot)
        {
            var preset = presets[number];
            (orbitPivot, targetOffset, distance) = (pivot, preset.targetOffset, Within(preset.distance));
            var rotation = Turns.Of(preset.rotation);
            Begin(From(pivot, targetOffset, rotation, distance), rotation);
        }
        currentMode = mode;
    }

    void Begin(Vector3 at, Quaternion turn)
    {
        (start, goal) = ((Thing.WorldPosition, Thing.WorldRotation), (at, turn));
        (transitionTimer, transitioning, canDrag) = (0, true, false);
    }

    void Fly(float seconds)
    {
        transitionTimer += seconds / Math.Max(.01f, transitionDuration);
        float share = Math.Clamp(transitionCurve[transitionTimer], 0, 1);
        Thing.WorldPosition = Vector3.Lerp(start.At, goal.At, share);
        Thing.WorldRotation = Quaternion.Slerp(start.Turn, goal.Turn, share);
        if (transitionTimer < 1) return;
        (transitioning, canDrag, rotationVelocity) = (false, true, default);
        TakeAngles();
        if (orbitPivot is { } pivot) distance = Vector3.Distance(Thing.WorldPosition, pivot.WorldPosition + targetOffset);
    }

    // ---- Distances ----

    public void ApplyCustomizationDistance() => ApplyTemporaryDistance(customizationDistance);
    public void ApplyGaragePurchaseDistance() => ApplyTemporaryDistance(garagePurchaseDistance);

    public void ApplyTemporaryDistance(float newDistance)
    {
        distanceBeforeTemporaryOverride ??= distance;
        ApplyDistanceWithTransition(newDistance);
    }

    public void RestoreTemporaryDistance()
    {
        if (distanceBeforeTemporaryOverride is not { } before) return;
        distanceBeforeTemporaryOverride = null;
        ApplyDistanceWithTransition(before);
    }

    public void RestoreDefaultDistance()
    {
        distanceBeforeTemporaryOverride = null;
        ApplyDistanceWithTransition(defaultDistance);
    }

    /// During a flight only its end moves.
    public void ApplyDistanceWithTransition(float targetDistance)
    {
        if (orbitPivot is not { } pivot) return;
        distance = Within(targetDistance);
        if (transitioning) RecalculateTransitionTargetWithCurrentDistance();
        else if (Turns.Of(y, x) is var rotation) Begin(From(pivot, targetOffset, rotation, distance), rotation);
    }

    public void RecalculateTransitionTargetWithCurrentDistance()
    {
        if (transitioning && orbitPivot is { } pivot) goal.At = From(pivot, targetOffset, goal.Turn, distance);
    }
}
