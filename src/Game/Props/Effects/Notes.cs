namespace Roadmirth.Game.Props;

/// A word to whoever builds this place next. It stands on the component's page.
public sealed class Notes : Component
{
    [Setting] public string noteTitle { get; set; } = "Note";
    [Setting] public string noteText { get; set; } = "Write your note here...";
    public string Title => noteTitle;
    public string Note => noteText;
}

/// Marks an object that only matters to who builds a place.
public sealed class EditorHelper : Component;
