namespace Roadmirth.Engine;

/// Everything in one game that can be seen. Components enter and leave it by themselves; whoever draws reads it.
public sealed class Stage
{
    public List<Camera> Cameras { get; } = [];
    public List<ModelView> Models { get; } = [];
    public List<BodyView> Bodies { get; } = [];
    public List<Beam> Beams { get; } = [];
    public List<Scenery> Sceneries { get; } = [];
    public List<CanvasView> Canvases { get; } = [];
    public Atmosphere Air { get; } = new();
    public PictureSettings Settings { get; set; } = PictureSettings.Medium;

    /// Through which the player looks now.
    public Camera? Eye => Cameras.MaxBy(camera => camera.Rank);
}
