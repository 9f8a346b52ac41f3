namespace Roadmirth.Engine;

/// What one component lets developers set, read and do. Its words are English for everybody.
public sealed class ComponentPage : Layer
{
    static readonly Font heading = new(13, 16, 700);

    /// What it says in words stands last: it grows and shrinks, and no button may slip away under the pointer.
    public ComponentPage(Component target)
    {
        var page = new Column(10);
        var rows = new List<HandleRow>();
        var handles = Handles.Of(target.GetType()).Where(static handle => handle.Setting is not { IsHidden: true }).ToArray();
        bool isLong = Array.Exists(handles, static handle => handle.Setting is { Group.Length: > 0 }); // then what it does stands first
        foreach (var handle in handles.OrderBy(handle => isLong && handle.IsDone ? -1 : handle.Type == typeof(string) && handle.Setting == null ? 1 : 0))
        {
            if (handle.Setting is { Group: { Length: > 0 } group })
            {
                End();
                page.Add(new Text(group, heading).Faint());
            }
            rows.Add(new(handle, () => target.IfAlive));
        }
        End();
        Add(page);

        void End()
        {
            HandleRow.Stack(page, rows);
            rows.Clear();
        }
    }
}
