namespace Roadmirth.Game.Environment;

/// A lamp that isn't part of the land: near the player it lights what is around it, farther away a pool of light stands in.
public sealed class FakeLightDecal : Component
{
    sealed class State { public Group<FakeLightDecal> All { get; } = new(); }

    const float seen = .001f, same = 1e-6f;
    float lastAlpha = -1;

    public Beam? realLight { get => field.IfAlive; init; }
    public required Decal fakeDecalRenderer { get => field; init; }
    public bool enableRealLightNear { get; init; } = true;
    public bool showFakeWhileRealLightIsOn { get; init; }
    /// Metres; each at least the one before.
    public float realLightDistance { get; init; } = 35;
    public float fakeFadeInStartDistance { get; init; } = 25;
    public float fakeFullStartDistance { get; init; } = 45;
    public float fakeFadeOutStartDistance { get; init; } = 140;
    public float fakeEndDistance { get; init; } = 180;
    public Vector3 fakeColor { get; init; } = new(1, .78f, .42f);
    public float fakeIntensity { get; init; } = 1;

    public static Group<FakeLightDecal> ActiveDecals => GameHost.State<State>().All;

    protected override void OnEnabled() => ActiveDecals.Add(this);

    protected override void OnDisabled()
    {
        ActiveDecals.Remove(this);
        realLight?.Enabled = false;
        (fakeDecalRenderer.Enabled, lastAlpha) = (false, 0);
    }

    public void UpdateState(Vector3 observerPosition)
    {
        float away = Vector3.Distance(Thing.WorldPosition, observerPosition), night = FakeLightGroup.Night;
        bool isNear = enableRealLightNear && away <= realLightDistance;
        realLight?.Enabled = isNear && night > seen;
        float alpha = night * (isNear && !showFakeWhileRealLightIsOn ? 0 : Alpha(away));
        fakeDecalRenderer.Enabled = alpha > seen;
        if (Math.Abs(alpha - lastAlpha) <= same) return;
        (fakeDecalRenderer.Colour, fakeDecalRenderer.Strength, lastAlpha) = (fakeColor, fakeIntensity * alpha, alpha);
    }

    internal float Alpha(float away)
    {
        float begins = fakeFadeInStartDistance, full = Math.Max(begins, fakeFullStartDistance), fades = Math.Max(full, fakeFadeOutStartDistance), end = Math.Max(fades, fakeEndDistance);
        if (away < begins || away > end) return 0;
        return away < full ? (away - begins) / (full - begins) : away <= fades ? 1 : 1 - (away - fades) / (end - fades);
    }
}
