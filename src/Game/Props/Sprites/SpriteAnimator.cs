namespace Roadmirth.Game.Props;

/// One picture of a flip-book: which part of a sheet, from left, top to right, bottom.
public readonly record struct Sprite(Picture Sheet, Vector4 Part);

/// A flat figure: its pictures, and which one is shown.
public sealed class SpriteAnimData
{
    public required Pane renderer { get => field; init; }
    public Sprite[] frames { get; init; } = [];
    public int currentFrame { get; set; }
    public float timer { get; set; }
    /// Pictures a second for who stands before it.
    public float baseFrameRate { get; init; }
    /// What turns to the camera: its forward axis points there.
    public required Thing transform { get => field; init; }

    public void Show()
    {
        if (frames.Length > 0) (renderer.Picture, renderer.Part) = (frames[currentFrame].Sheet, frames[currentFrame].Part);
    }
}

/// Puts a flat figure into the hands of its region's manager.
public sealed class SpriteAnimator : Component
{
    public SpriteAnimData? data { get; init; }

    protected override void OnCreated() => data?.Show();

    public void Init()
    {
        if (data == null) Game.Log.Info("Data is null! cannot registered");
        else SpriteAnimationManager.Instance?.Register(data);
    }

    protected override void OnDestroyed()
    {
        if (data != null) SpriteAnimationManager.Instance?.Unregister(data);
    }
}
