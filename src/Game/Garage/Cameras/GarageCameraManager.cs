using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Two cameras, one around the truck and one in its cab; exactly one of them sees.
public sealed class GarageCameraManager : Component
{
    Thing? currentInteriorAnchor { get => field.IfAlive; set; }
    Routine switching;
    bool hasRehearsed;

    public required Camera exteriorCamera { get => field; init; }
    public required Camera interiorCamera { get => field; init; }
    public required Thing exteriorCameraGO { get => field; init; }
    /// Stands at the driver's eye; its camera turns within.
    public required Thing interiorCameraGO { get => field; init; }
    public TruckPreviewManager? truckPreviewManager { get => field.IfAlive; init; }
    public float cameraSwitchFadeDuration { get; init; } = .25f;

    public GarageCameraContext CurrentContext { get; private set; }
    public Camera ActiveCamera => CurrentContext == GarageCameraContext.Interior ? interiorCamera : exteriorCamera;

    protected override void OnCreated() => Apply(GarageCameraContext.Exterior);
    protected override void OnEnabled() => truckPreviewManager?.OnPreviewChanged.Listen(this, Follow);
    protected override void OnStart() => Follow(truckPreviewManager?.CurrentPreviewRoot);

    /// Turns the eye in the cab towards a place, so that it is seen above the middle.
    public void LookAt(Vector3 place)
    {
        const float above = 14; // degrees
        var way = Turns.Angles(Quaternion.Conjugate(interiorCameraGO.WorldRotation) * Turns.Looking(place - interiorCameraGO.WorldPosition));
        interiorCamera.Thing.Get<CameraCabinGarage>()?.Turn(way.Y > 180 ? way.Y - 360 : way.Y, (way.X > 180 ? way.X - 360 : way.X) + above);
    }

    public void SetCamera(GarageCameraContext context) { if (context != CurrentContext) Apply(context); }

    public void SwitchCameraWithFade(GarageCameraContext context)
    {
        switching.Stop();
        switching = Switch(context);
    }

    /// Nobody waits in the dark for a cab that isn't built yet, or for its first picture.
    async Routine Switch(GarageCameraContext context)
    {
        if (context == GarageCameraContext.Interior)
        {
            await Until(() => truckPreviewManager is not { IsCabReady: false });
            await Rehearse();
        }
        try
        {
            if (ScreenFadeController.Instance is { } cover) await cover.FadeOut(cameraSwitchFadeDuration);
            SetCamera(context);
        }
        finally { ScreenFadeController.Instance?.FadeIn(cameraSwitchFadeDuration); } // also for a player who has left for the road meanwhile
    }

    /// Draws the cab once behind the picture that the player still sees.
    async Routine Rehearse()
    {
        if (hasRehearsed || CurrentContext == GarageCameraContext.Interior) return;
        try
        {
            (hasRehearsed, Game.Stage.IsRehearsing) = (true, true);
            Apply(GarageCameraContext.Interior);
            await NextFrame;
        }
        finally
        {
            Game.Stage.IsRehearsing = false;
            Apply(GarageCameraContext.Exterior);
        }
    }

    void Apply(GarageCameraContext context)
    {
        CurrentContext = context;
        bool isInside = context == GarageCameraContext.Interior;
        (exteriorCameraGO.Active, interiorCameraGO.Active) = (!isInside, isInside);
        Place();
    }

    void Follow(Thing? truck)
    {
        currentInteriorAnchor = truck?.All<GarageInteriorCameraAnchor>() is [var anchor, ..] ? anchor.Thing : null;
        Place();
    }

    void Place()
    {
        bool isInside = CurrentContext == GarageCameraContext.Interior;
        truckPreviewManager?.ShowInside(isInside);
        if (isInside && currentInteriorAnchor is { } anchor) (interiorCameraGO.WorldPosition, interiorCameraGO.WorldRotation) = (anchor.WorldPosition, anchor.WorldRotation);
    }
}
