namespace Roadmirth.World;

/// Somebody or something in a region that moves by itself. Parts: its looks and what makes it move.
sealed record Actor(string Name, Vector3 At, Quaternion Turn, Func<Component[]> Parts)
{
    public Actor(string name, Model model, Vector3 at, Quaternion turn, Func<ModelView, Component> mind, float reach) : this(name, at, turn, () =>
    {
        var view = new ModelView(model) { Reach = reach };
        return [view, mind(view)];
    }) { }

    public Thing NewThing() => new(Name, Parts()) { Position = At, Rotation = Turn };

    public static Quaternion Facing(double heading) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)(heading * Math.PI / 180));
}
