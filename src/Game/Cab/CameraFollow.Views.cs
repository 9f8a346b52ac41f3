namespace Roadmirth.Game.Cab;

/// The views themselves, and the way from one to the next.
public sealed partial class CameraFollow
{
    /// Seconds; and the share of a narrow room that is used, so that not every beam of a ceiling pushes the camera.
    const float approaches = .4f, passes = .4f, spare = .93f;
    /// Not quite opposite: so it always knows which way round.
    const float opposite = 178;

    /// The point it goes around, above the truck's origin.
    public Vector3 targetOffset { get; init; } = new(0, 2.3f, -1.2f);

    // From the truck, along the world's axes: what the truck's springs do doesn't shake the picture, and speed leaves nothing behind.
    Vector3 offset;
    Quaternion turn = Quaternion.Identity;
    readonly Gaze gaze = new();
    const float quick = 3.5f;
    float haste = 1;
    /// Metres that the camera has behind the pivot.
    float room, roomSpeed;
    // From the truck, along its own axes.
    (Vector3 At, Quaternion Turn) fixedPose;
    float transition = 1;
    (Vector3 Offset, Quaternion Turn) leaving;
    /// Metres that it backs away further, so that truck and waiting trailer are both in the picture.
    float apart;

    // ---- What it looks at ----

    /// Over the truck's roof lies the road. With a trailer its middle moves back, so that all of it is in the picture.
    const float behind = .4f, over = 1.3f, settles = 5, alone = 5; // metres: who backs up without a trailer sees what lies there
    static readonly Vector3 middle = new(0, 1.5f, -4), tail = new(0, 1.5f, -8.5f), nose = new(0, 1.5f, 0); // of a trailer, from its kingpin: from above he looks for what lies behind it
    /// From the truck, along its axes.
    Vector3 pivot;
    Vector3 Pivot => target.ToWorld(pivot);

    /// Backwards it is a trailer's tail that the driver leads: the view turns with it, not with the truck.
    Thing Led => (isReversing || isShunting) && engineController.Hitch?.Trailer is { } trailer ? trailer.Vehicle.Thing : target;

    Vector3 WantedPivot(bool back)
    {
        if (Led != target) return target.ToLocal(Led.ToWorld(!isShunting ? middle : Vector3.Lerp(tail, nose, backed)));
        var own = targetOffset + new Vector3(0, IsUnderRoof ? 0 : over * orbit.Over, -behind * orbit.TrailerRoom);
        if (raised > 0) own = Vector3.Lerp(own, AboveCab, raised);
        var wanted = WaitingTrailer(back) is { } way ? engineController.Hitch!.At + way / 2 : isShunting ? own - Vector3.UnitZ * alone : own;
        return wanted == own || HasAir(target.ToWorld(wanted)) ? wanted : own;
    }

    /// The way from the saddle to a kingpin close behind it, when one looks back to see it.
    Vector3? WaitingTrailer(bool back)
    {
        const float near = 24, aside = 9;
        return (back || isReversing || isShunting) && engineController.Hitch is { IsAttached: false, Nearest: { } pin } && pin.Way is { Z: < 1 and > -near, X: < aside and > -aside } ? pin.Way : null;
    }

    /// Steep enough to see the saddle behind the cab.
    float OverCab(bool back)
    {
        const float roof = 3.4f, cab = 2.3f, most = 58; // above the saddle; from the truck's origin back to the cab's end
        if (WaitingTrailer(back) is not { } way) return 0;
        float free = -(engineController.Hitch!.At.Z + way.Z / 2) - cab;
        return Math.Min(most, MathF.Atan2(roof, Math.Max(.1f, free)) * 180 / MathF.PI) - orbit.Pitch;
    }

    // ---- Choosing one ----

    public void SetCameraMode(DrivingCameraMode mode)
    {
        if (mode == CurrentMode && transition >= 1) return;
        (previousMode, CurrentMode, transition) = (CurrentMode, mode, 0);
        leaving = (offset, turn);
        if (mode == DrivingCameraMode.FreeOrbit) (orbit.Yaw, orbit.Pitch) = Orbit.Driving;
    }

    public void TogglePreviousMode() => SetCameraMode(previousMode);
    public void NextCameraMode() => SetCameraMode((DrivingCameraMode)(((int)CurrentMode + 1) % 4));

    DrivingCameraModePreset? Preset
    {
        get
        {
            for (int i = 0; i < modePresets.Count; i++) if (modePresets[i].mode == CurrentMode) return modePresets[i];
            return null;
        }
    }

    // ---- Around the truck ----

    void Follow(float seconds, bool mayTurn)
    {
        LookForRoofs();
        LookBehind();
        bool isTurned = mayTurn && Turn();
        if (mayTurn) ReturnAhead(isTurned, seconds);
        bool back = mayTurn && IsLookingBack;
        var waiting = WaitingTrailer(back);
        LookOverLoad(back, seconds);
        bool isRig = isTrailerAttached || isShunting && waiting != null;
        apart += ((isShunting ? rigs : (waiting?.Length() ?? 0) * .6f) - apart) * Approach.Share(settles, seconds);
        pivot = Vector3.Lerp(pivot, WantedPivot(back), Approach.Share(settles, seconds));
        GoBeside(back, seconds);
        GoRound(back, seconds);
        float up = Math.Max(Math.Max(Lift(back) + (IsUnderRoof ? 0 : OverTurn) + DownToCab, OverLoad(back)), Math.Max(OverRoofs(back), isShunting && !back ? above + steeper * backed - orbit.Pitch : OverCab(back)));
        lift = Approach.Softly(lift, up, ref liftSpeed, isReversing || back ? .4f : up < lift && !IsUnderRoof ? sinks : rises, seconds);
        // softly after the truck, at once after the player's hand
        haste += ((back || isTurned ? quick : 1) - haste) * Approach.Share(isTurned ? 30 : 3, seconds);
        float steepest = back || isShunting ? MostLift : Math.Min(MostLift, MostAhead);
        gaze.Follow(NotFromBelow(orbit.Way(Led.WorldRotation, back ? opposite : beside + dodge.Aside + IntoBend, Math.Min(Math.Max(lift, dodge.Up) - flatter * Cruises * Math.Max(0, beside / strolls), steepest))), haste, seconds);
        turn = gaze.Turn;
        orbit.Advance(isRig, isReversing ? 180 : Behind, TrailerShare, seconds);

        var backward = Vector3.Transform(-Vector3.UnitZ, turn);
        float most = orbit.Distance + apart, free = Free(Pivot, backward, most * Math.Max(1, Thrust(seconds))), wanted = Math.Min(Feel(backward, most), Math.Min(free, FreeSoon(backward, most)));
        if (wanted < most) wanted *= spare;
        if (engineController.Speed < crawls) wanted = BeforePosts(backward, wanted);
        room = Math.Min(free, Approach.Softly(room, wanted, ref roomSpeed, approaches, seconds));
        offset = Pivot - target.WorldPosition + backward * Math.Min(free, room * thrust * closer);
        KeepOffRig();
        Place(target.WorldPosition + offset, turn);
    }

    /// On a short steep slope, up a railway's bank, the truck looks at the sky: the camera stays above it, unless the player
    /// himself looks from below.
    Vector3 NotFromBelow(Vector3 way)
    {
        const float least = 5;
        float down = MathF.Tan(Math.Min(least, orbit.Pitch) * MathF.PI / 180) * new Vector2(way.X, way.Z).Length();
        return way with { Y = Math.Min(way.Y, -down) };
    }

    /// Whatever pushes it close, it never looks out of the rig's inside: over the roof there is room.
    void KeepOffRig()
    {
        const float near = 1.6f, air = .8f, steepest = 75;
        float up = 0;
        for (var part = engineController; part != null; part = part.Hitch?.Trailer?.Vehicle)
        {
            var at = part.Thing.ToLocal(target.WorldPosition + offset);
            var (min, max) = part.Bounds;
            float away = Vector2.Distance(new(at.X, at.Z), new(Math.Clamp(at.X, min.X, max.X), Math.Clamp(at.Z, min.Z, max.Z)));
            float top = part == engineController ? max.Y : Math.Max(max.Y, tall);
            up = Math.Max(up, (top + air) * Math.Min(1, 2 * (1 - away / near)) - at.Y);
        }
        if (up <= 0) return;
        offset.Y += up;
        var way = Pivot - target.WorldPosition - offset;
        turn = Turns.Of(Math.Min(steepest, MathF.Atan2(-way.Y, new Vector2(way.X, way.Z).Length()) * 180 / MathF.PI), gaze.Yaw);
    }

    // ---- On the truck ----

    void Stay(float seconds)
    {
        if (Preset is not { } preset) { CurrentMode = DrivingCameraMode.FreeOrbit; return; }
        var (at, turned) = preset.On(target);
        float share = Math.Clamp(preset.damping * seconds, 0, 1);
        if (preset.useTargetSpaceOffset)
        {
            var back = Quaternion.Conjugate(target.WorldRotation);
            fixedPose = (Vector3.Lerp(fixedPose.At, Vector3.Transform(at - target.WorldPosition, back), share), Quaternion.Slerp(fixedPose.Turn, back * turned, share));
            (offset, turn) = (Vector3.Transform(fixedPose.At, target.WorldRotation), target.WorldRotation * fixedPose.Turn);
        }
        else (offset, turn) = (Vector3.Lerp(offset, at - target.WorldPosition, share), Quaternion.Slerp(turn, turned, share));
        KeepOut();
        Place(target.WorldPosition + offset, turn);
    }

    // ---- From one to the other ----

    void Pass(float seconds)
    {
        transition = Math.Min(1, transition + seconds / passes);
        var (at, turned) = Goal();
        float share = Ease.Smooth(transition);
        (offset, turn) = (Vector3.Lerp(leaving.Offset, at - target.WorldPosition, share), Quaternion.Slerp(leaving.Turn, turned, share));
        KeepOut();
        Place(target.WorldPosition + offset, turn);
        Settle();
    }

    /// From here on it goes around the truck.
    void Settle()
    {
        gaze.Look(Vector3.Transform(Vector3.UnitZ, turn));
        (room, roomSpeed) = (Vector3.Distance(target.WorldPosition + offset, Pivot), 0);
    }

    (Vector3 At, Quaternion Turn) Goal()
    {
        if (Preset is { } preset) return preset.On(target);
        var turned = Turns.Looking(NotFromBelow(orbit.Way(target.WorldRotation, beside, lift)));
        return (Pivot - Vector3.Transform(Vector3.UnitZ, turned) * orbit.Distance, turned);
    }

    /// The truck was put elsewhere: from there on, as if it had always been there.
    public void Cut() { if (IsRunning) Snap(); }

    void Snap()
    {
        transition = 1;
        orbit.Advance(isTrailerAttached, opposite - Math.Abs(orbit.Yaw), TrailerShare, seconds: 1);
        LookForRoofs();
        pivot = WantedPivot(false);
        (lift, liftSpeed) = (Lift(false) + DownToCab, 0);
        (var at, turn) = Goal();
        offset = at - target.WorldPosition;
        KeepOut();
        Settle();
        Place(target.WorldPosition + offset, turn);
        Remember();
    }

    void Place(Vector3 at, Quaternion turned)
    {
        (Thing.WorldPosition, Thing.WorldRotation) = (at, turned);
        Camera.Watched = Preset == null ? Pivot : null;
        Camera.Watches.Clear();
        Camera.Watches.Add(target);
        // nor does the trailer vanish that he backs up to
        if ((engineController.Hitch?.Trailer ?? (WaitingTrailer(false) != null ? engineController.Hitch!.NearestPin : null)) is { } trailer) Camera.Watches.Add(trailer.Vehicle.Thing);
    }

    void Remember()
    {
        var back = Quaternion.Conjugate(target.WorldRotation);
        fixedPose = (Vector3.Transform(offset, back), back * turn);
    }
}
