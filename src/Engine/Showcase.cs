namespace Roadmirth.Engine;

/// Marks a static method that fills an empty game with one thing to look at: a model, a screen, a state.
/// `./play --showcase NAME` opens it, `./play --picture NAME FILE.png` takes its picture; one test opens them all.
[AttributeUsage(AttributeTargets.Method)]
public sealed class ShowcaseAttribute(string name) : Attribute
{
    public string Name => name;
}
