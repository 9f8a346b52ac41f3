namespace Roadmirth.Game.Props;

public enum PloughScaleAxis { X, Y, Z }

/// Ploughed earth that grows while the plough passes.
public sealed class PloughPatchVisual
{
    const float none = 1e-5f;
    Vector3 fullScale;

    public Thing? visual { get => field.IfAlive; init; }
    /// The shares of the lane at which it begins to grow, and at which it is whole.
    public float revealStart { get; init; }
    public float revealEnd { get; init; } = 1;
    public PloughScaleAxis scaleAxis { get; init; } = PloughScaleAxis.Z;
    public float hiddenAxisScale { get; init; } = .01f;

    /// Its size when whole. Once is enough: later it may be half grown.
    public void CacheScale() { if (visual is { } patch && fullScale.Length() < none) fullScale = patch.Scale; }

    public void ApplyScale(float reveal)
    {
        if (visual is not { } patch) return;
        CacheScale();
        var scale = fullScale;
        int axis = (int)scaleAxis;
        scale[axis] = float.Lerp(hiddenAxisScale, fullScale[axis], Math.Clamp(reveal, 0, 1));
        patch.Scale = scale;
    }

    public void Show(float progress)
    {
        if (visual is not { } patch) return;
        float r = revealEnd == revealStart ? 0 : Math.Clamp((progress - revealStart) / (revealEnd - revealStart), 0, 1);
        patch.Active = progress >= revealEnd || r > 0;
        ApplyScale(r);
    }

    public void Hide()
    {
        visual?.Active = false;
        ApplyScale(0);
    }
}

public sealed record PloughLaneVisual(int laneIndex, IReadOnlyList<PloughPatchVisual> patches);
