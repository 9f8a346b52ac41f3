namespace Roadmirth.Engine;

/// What one component lets developers set, read and do. Its words are English for everybody.
public sealed class ComponentPage : Layer
{
    public ComponentPage(Component target) =>
        Add(HandleRow.Stack(new(10), Handles.Of(target.GetType()).Select(handle => new HandleRow(handle, () => target.IfAlive))));
}
