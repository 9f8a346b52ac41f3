using Roadmirth.Game.Shell;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The driver's own eyes. The player looks around within what a neck allows; clicking twice in the middle looks ahead again.
/// Its object is called CameraCabin: others know by it that somebody sits inside.
[Order(100)]
public sealed class CameraCabin : Component
{
    const float rest = 5, doubleTap = .3f, tapMoves = 40, centre = .25f;

    public required VehicleController vehicle { get; init; }
    /// Where the eye is, and the driver with it.
    public required Vector3 Seat { get; init; }

    // ---- What a neck allows, in degrees ----

    public float leftHorizontalAngle { get; set; } = 100;
    public float rightHorizontalAngle { get; set; } = 100;
    public float verticalAngle { get; set; } = 35;
    public float minVerticalAngle { get; set; } = -30;

    /// A bed stands behind the seats, and nothing keeps him at the wheel: he looks back over the other shoulder.
    public bool looksAtBed { get; set; }
    /// Far to the right his head moves past his own headrest: metres, between these two angles.
    public Vector3 headRightShift { get; init; }
    public float headRightShiftFrom { get; init; } = 60;
    public float headRightShiftFull { get; init; } = 130;

    // ---- The player's choices ----

    /// 1.3 is the usual multiplier: with it, both views turn alike.
    const float usual = 1.3f;
    float sensitivity = 1;
    public bool invertInput { get; private set; }
    public bool steeringLookSetting { get; private set; }
    public CabinViewSetup ViewSetup { get; private set; } = new();

    const float steeringLook = 15, steeringLookSmooth = 3, follows = 25, looksAway = 8, gathers = 60;
    /// Degrees to either side, down the other road of a junction, for as long as a key is held.
    const float glances = 78;

    float targetYaw, targetPitch = rest, steeringYaw, pace = follows;
    bool wasAway;
    (double At, Vector2 Where) lastTap = (-10, default);
    (Vector2 From, bool Moved) touch;

    public Camera Camera { get; } = new() { FieldOfView = 61, Near = .25f, Room = 1.8f };
    public string ModelKey => CabinViewSettings.ModelKey(vehicle.Thing);
    public float RestPitch => rest + ViewSetup.headTilt;
    public Vector3 SeatLocalPosition => Seat + new Vector3(0, ViewSetup.seatHeight, ViewSetup.seatForward);
    /// As far as his head has come, from −180 to 180.
    public float LookYaw { get; private set; }
    /// Where he wants to look: to the right, and down.
    public Vector2 Look => new(targetYaw + steeringYaw, targetPitch);

    protected override void OnCreated()
    {
        Thing.Add(Camera);
        Game.Input[Controls.LookAhead].Pressed.Listen(this, ResetView);
        ApplyViewSetup(CabinViewSettings.Load(ModelKey), snap: true);
    }

    /// Again and again the same: nothing adds up.
    public void ApplyInputSettings(float sensitivityMultiplier, bool invert) => (sensitivity, invertInput) = (Math.Clamp(sensitivityMultiplier, .8f, 2) / usual, invert);
    public void SetSteeringLookEnabled(bool enabled) => steeringLookSetting = enabled;

    public void ApplyViewSetup(CabinViewSetup setup, bool snap)
    {
        ViewSetup = setup.Clamped();
        vehicle.Thing.Down<CabinView>()?.Seat = SeatLocalPosition - Seat;
        if (!snap) return;
        ResetView();
        (Thing.Position, Thing.Angles) = (SeatLocalPosition, new(targetPitch, steeringYaw, 0));
    }

    public void ResetView() => (targetYaw, targetPitch) = (0, RestPitch);

    protected override void OnLateUpdate()
    {
        float seconds = Clock.Delta;
        Camera.Watches.Clear();
        for (var part = vehicle; part != null; part = part.Hitch?.Trailer?.Vehicle) Camera.Watches.Add(part.Thing);
        Tap();
        var turned = LookInput.Read(Game) * sensitivity * (invertInput ? -1 : 1);
        targetYaw = Math.Clamp(targetYaw + turned.X, -leftHorizontalAngle, rightHorizontalAngle);
        targetPitch = Math.Clamp(targetPitch + turned.Y, minVerticalAngle + ViewSetup.headTilt, verticalAngle + ViewSetup.headTilt);

        // into the bend, if the player likes that
        float wanted = steeringLookSetting ? steeringLook * Math.Clamp(vehicle.Steering.Angle / vehicle.Steering.Range(vehicle.Speed), -1, 1) : 0;
        steeringYaw += (wanted - steeringYaw) * Approach.Share(steeringLookSmooth, seconds);
        float side = LookInput.Side(Game);
        bool isBack = Game.Input[Controls.LookBack].IsHeld, isAway = isBack || side != 0;
        float yaw = isBack ? looksAtBed ? rightHorizontalAngle : -leftHorizontalAngle - 35
            : Math.Clamp(side != 0 ? side * glances : targetYaw + steeringYaw, -leftHorizontalAngle, rightHorizontalAngle);
        pace = Math.Min(isAway ? looksAway : follows, (isAway == wasAway ? pace : 0) + gathers * seconds); // a head doesn't start at full speed
        wasAway = isAway;
        Thing.Rotation = Quaternion.Slerp(Thing.Rotation, Turns.Of(targetPitch, yaw), Approach.Share(pace, seconds));
        LookYaw = Turns.Angles(Thing.Rotation).Y;
        float past = Ease.Smooth(Math.Clamp((LookYaw - headRightShiftFrom) / (headRightShiftFull - headRightShiftFrom), 0, 1));
        Thing.Position = Vector3.Lerp(Thing.Position, SeatLocalPosition + headRightShift * past, Approach.Share(10, seconds));
    }

    /// Two short touches in the middle look ahead again.
    void Tap()
    {
        if (Game.Input.Fingers is not [{ BeganOnScreen: false } finger]) return;
        if (finger.Phase == Phase.Began) touch = (finger.At, false);
        touch.Moved |= Vector2.Distance(finger.At, touch.From) > tapMoves;
        if (finger.Phase != Phase.Ended || touch.Moved) return;
        var window = new Vector2(Game.Stage.Window.Width, Game.Stage.Window.Height);
        float size = Math.Min(window.X, window.Y);
        if (Vector2.Distance(finger.At, window / 2) > centre * size) return;
        bool isSecond = Clock.RealNow - lastTap.At <= doubleTap && Vector2.Distance(finger.At, lastTap.Where) <= Math.Max(80, .04f * size);
        lastTap = isSecond ? (-10, default) : (Clock.RealNow, finger.At);
        if (isSecond) ResetView();
    }
}
