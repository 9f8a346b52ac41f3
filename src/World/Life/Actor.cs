namespace Roadmirth.World;

/// Somebody or something in a region that moves by itself. Mind is what makes it move.
sealed record Actor(string Name, Model Model, Vector3 At, Quaternion Turn, Func<ModelView, Component> Mind, float Reach)
{
    public Thing NewThing()
    {
        var view = new ModelView(Model) { Reach = Reach };
        return new(Name, view, Mind(view)) { Position = At, Rotation = Turn };
    }

    public static Quaternion Facing(double heading) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)(heading * Math.PI / 180));
}
