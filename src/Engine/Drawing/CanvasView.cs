namespace Roadmirth.Engine;

/// A canvas over the picture, as long as its object is active. Screens count 1280×720 unless told otherwise.
public sealed class CanvasView(float width = 1280, float height = 720) : Component
{
    public Canvas Canvas { get; } = new(width, height, GameHost.State<Atlases>());
    /// Higher ones lie on top and hear keys and clicks first.
    public int Order { get; set; }

    protected override void OnEnabled()
    {
        (Canvas.PartLeft, Canvas.Label) = (Game.EndHiddenRoutines, key => Game.Input.Label(key));
        (Canvas.Acted, Canvas.IsAsked) = (Game.Stage.Acted.Send, () => !Game.IsAtWork);
        Game.Input.Device.Watch(this, device => Canvas.Device.Now = device);
        Game.Texts.Changed.Listen(this, Speak);
        Speak();
        Game.Stage.Canvases.Add(this);
    }

    void Speak() => Game.Texts.Tell(Canvas);

    protected override void OnDisabled() => Game.Stage.Canvases.Remove(this);
    protected override void OnDestroyed()
    {
        Canvas.IsGone = true;
        Game.EndHiddenRoutines();
    }
}
