using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// The hands of a driver on foot: a click touches what it hits, and his answering key what he looks at.
public sealed class FppInteractor : Component
{
    const float reach = 4, aim = .2f, around = 1.4f; // metres
    const float still = 6; // pixels: a finger that moves farther turns his head

    readonly List<Hit> before = [];
    Finger? pressed;
    float dragged;
    /// Of what he looks at.
    Offer? hint;

    public required Camera camera { get; init; }
    /// The one that was touched last.
    public ObjectInteractor? objectInteractor { get => field.IfAlive; private set; }
    public uint interactableLayerMask { get; init; } = Layers.Interactable.Mask;

    protected override void OnUpdate()
    {
        Look();
        if (Clicked() is not { } pixel) return;
        var (from, way) = camera.Through(pixel);
        if (Game.Physics.Ray(from, way, reach, out var hit, interactableLayerMask) && hit.Collider.Thing.Get<ObjectInteractor>() is { } touched) Touch(touched);
    }

    /// Looking at something roughly is enough.
    void Look()
    {
        var eye = camera.Thing;
        bool isAny = Game.Physics.Ray(eye.WorldPosition, eye.Forward, reach, out var hit, interactableLayerMask)
            || Game.Physics.Sweep(aim, eye.WorldPosition, eye.Forward, reach, out hit, interactableLayerMask);
        var now = (isAny ? hit.Thing : Before(eye))?.Get<ObjectInteractor>()?.Hint(this);
        if (now == hint) return;
        hint?.Close();
        hint = now;
        if (now != null) GameUiManager.Instance?.DriverScreen.Here.Show(now, 1);
    }

    /// Who stands before a board sees it, though he looks past its edge.
    Thing? Before(Thing eye)
    {
        Game.Physics.Overlaps(eye.WorldPosition + eye.Forward * (reach / 2), around, before, interactableLayerMask);
        var (nearest, least) = ((Thing?)null, float.MaxValue);
        foreach (var hit in before)
            if (Vector3.DistanceSquared(hit.Thing.WorldPosition, eye.WorldPosition) is var away && away < least) (nearest, least) = (hit.Thing, away);
        return nearest;
    }

    /// Where a finger came down on the world and went up again without turning the view.
    Vector2? Clicked()
    {
        foreach (var finger in Game.Input.Fingers)
        {
            if (finger is { Phase: Phase.Began, BeganOnScreen: false, Id: < 1000 }) (pressed, dragged) = (finger, 0);
            if (finger != pressed) continue;
            dragged += finger.Moved.Length();
            if (finger.Phase != Phase.Ended) continue;
            pressed = null;
            if (dragged <= still) return finger.At;
        }
        return null;
    }

    public void Touch(ObjectInteractor touched)
    {
        Game.Log.Info(touched.Thing.Name);
        if (objectInteractor?.ObjectID != touched.ObjectID) objectInteractor = touched;
        objectInteractor!.onInteract.Send();
    }

    protected override void OnDisabled()
    {
        hint?.Close();
        (hint, pressed) = (null, null);
    }
}
