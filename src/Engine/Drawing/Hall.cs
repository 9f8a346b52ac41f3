namespace Roadmirth.Engine;

/// A lit hall: what stands in it gets the light of its lamps, and that of the day only through its door. Its object is the
/// middle of the floor; the door is in the wall ahead. The corners of its own scenery say how much light each of them gets.
public sealed class Hall(float width, float height, float depth) : Component
{
    public float Width => width;
    public float Height => height;
    public float Depth => depth;
    /// From which height to which the walls beside the door are windows, milky ones: the sun falls in, nobody looks out.
    public Vector2 Windows { get; set; }
    public float DoorWidth { get; set; } = 6;
    /// How far up it is, in metres.
    public float DoorOpen { get; set; }
    /// Linear, as in the middle of the room.
    public Vector3 Light { get; set; } = new(.5f, .46f, .4f);
    /// Long lamps hang in rows towards the door, two on either side of the middle: metres from row to row, and from lamp to lamp.
    public Vector2 LampsApart { get; set; } = new(6, 6);

    protected override void OnEnabled() => Game.Stage.Hall = this;
    protected override void OnDisabled() { if (Game.Stage.Hall == this) Game.Stage.Hall = null; }
}
