/*
 * Runs the flat figures of a region from one update. Initialize has each animator register its
 * data here through Instance, and until then OnUpdate does nothing. Each frame Advance turns the
 * figures in range to the eye and steps their pictures; an animator takes its data out again when
 * it is destroyed.
 */
namespace Roadmirth.Game.Props;

/// Turns the flat figures of a region to whoever looks, and shows their pictures one after the other: the farther, the slower.
[Single(Second.Replaces)]
public sealed class SpriteAnimationManager : Component
{
    const float slowest = 2, above = .001f; // pictures a second; square metres

    readonly List<SpriteAnimData> anims = [];

    public static SpriteAnimationManager? Instance => GameHost.Single<SpriteAnimationManager>();

    public Group<SpriteAnimator> animators { get; init; } = new();
    public Thing? cam { get => field.IfAlive; private set; }
    public float maxDistance { get; init; } = 100;
    public bool isInitialized { get; private set; }

    public void Initialize(Thing? camera)
    {
        cam = camera;
        if (camera == null) { Game.Log.Error("[SpriteAnimationManager] camera is null"); return; }
        foreach (var one in animators) one.Init();
        isInitialized = true;
    }

    /// <summary>
    /// Leaves anims filled, so a later Initialize meets the same data again; registered twice, it
    /// would run at double speed.
    /// </summary>
    public void Shutdown() => (cam, isInitialized) = (null, false);

    /// Each once, however often its region begins.
    public void Register(SpriteAnimData data)
    {
        if (!anims.Contains(data)) anims.Add(data);
    }

    public void Unregister(SpriteAnimData data) => anims.Remove(data);

    protected override void OnUpdate()
    {
        if (!isInitialized) return;
        // A destroyed camera reads as null, and everything rests until the next Initialize.
        if (cam == null) { isInitialized = false; return; }
        var eye = (Game.Stage.Eye?.Thing ?? cam).WorldPosition; // he may have left his truck
        foreach (var one in anims) if (one is { frames.Length: > 0, transform.Gone: false, renderer.Gone: false }) Advance(one, eye);
    }

    void Advance(SpriteAnimData one, Vector3 eye)
    {
        var way = eye - one.transform.WorldPosition;
        float distance = way.Length();
        if (distance > maxDistance) return;
        // Only the level part counts, so figures stay upright; from straight above there is no
        // direction to turn to.
        if ((way with { Y = 0 }).LengthSquared() > above) one.transform.WorldRotation = Turns.Looking(way with { Y = 0 });
        // A base rate of 14 falls to 8 at half of maxDistance and to 2 at its end.
        float rate = float.Lerp(one.baseFrameRate, slowest, Math.Clamp(distance / maxDistance, 0, 1));
        one.timer += Clock.Delta;
        // The first test also keeps 1 / rate from dividing by zero.
        if (rate <= 0 || one.timer < 1 / rate) return;
        (one.currentFrame, one.timer) = ((one.currentFrame + 1) % one.frames.Length, 0);
        one.Show();
    }
}
