namespace Roadmirth.Engine;

/// What one component lets developers set, read and do. Its words are English for everybody.
public sealed class ComponentPage : Layer
{
    /// What it says in words stands last: it grows and shrinks, and no button may slip away under the pointer.
    public ComponentPage(Component target) =>
        Add(HandleRow.Stack(new(10), Handles.Of(target.GetType()).OrderBy(static handle => handle.Type == typeof(string)).Select(handle => new HandleRow(handle, () => target.IfAlive))));
}
