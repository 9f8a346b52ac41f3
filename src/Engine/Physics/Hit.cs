namespace Roadmirth.Engine;

/// What a ray, a thrown ball or a question for a place has found.
public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance, Tag Tag)
{
    /// None: it stands still.
    public Body? Body => Collider.Body;
    public Thing Thing => Collider.Thing;
}
