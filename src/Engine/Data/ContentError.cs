namespace Roadmirth.Engine;

/// What is wrong with a content file, and where. Line 0 speaks of the whole file.
public sealed record ContentError(string File, int Line, string Reason)
{
    public override string ToString() => Line > 0 ? $"{File}:{Line}: {Reason}" : $"{File}: {Reason}";
}

public sealed class ContentException(IReadOnlyList<ContentError> errors) : Exception(string.Join("\n", errors))
{
    public IReadOnlyList<ContentError> Errors => errors;
}

/// A record that knows more rules than its types say: "toll must not be negative".
public interface IChecked
{
    IEnumerable<string> Faults();
}
