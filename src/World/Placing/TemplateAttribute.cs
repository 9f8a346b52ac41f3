namespace Roadmirth.World;

/// A component that designers place on an object of its own: in placement files it goes by the name of its type.
[AttributeUsage(AttributeTargets.Class)]
public sealed class TemplateAttribute(string does) : Attribute
{
    public string Does => does;
    /// It belongs below one of these; where it is a point, a click on the ground adds the next one.
    public Type? Below { get; init; }
    public bool IsPoint { get; init; }
}
