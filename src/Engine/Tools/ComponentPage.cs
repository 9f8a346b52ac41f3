namespace Roadmirth.Engine;

/// What one component lets developers set, read and do. Its words are English for everybody.
public sealed class ComponentPage : Layer
{
    public ComponentPage(Component target)
    {
        var rows = new Column(10);
        foreach (var handle in Handles.Of(target.GetType())) rows.Add(new HandleRow(handle, handle.Label, () => target.IfAlive).New());
        Add(rows);
    }
}
