namespace Roadmirth.Engine;

// What a component offers to developers stands in one line beside what it acts on. Its page shows all of it. Nothing is
// looked up before a developer asks, so none of this costs players anything.

/// A property that developers may change: `[Setting(0, 24)] public float startHour { get; set; } = 12;`
/// A component that wants to hear of it is an `IEdited`.
[AttributeUsage(AttributeTargets.Property)]
public sealed class SettingAttribute(double least = double.NegativeInfinity, double most = double.PositiveInfinity) : Attribute
{
    public double Least => least;
    public double Most => most;
    /// Begins a group on the page, under this heading.
    public string Group { get; init; } = "";
    /// It is kept with its component, but no page shows it.
    public bool IsHidden { get; init; }
    /// What its words name: a type whose static `Names` lists all that there are.
    public Type? Of { get; init; }
    public IEnumerable<string> Words => Of == null ? [] : (IEnumerable<string>)Of.GetProperty("Names")!.GetValue(null)!;
}

/// A property that they may only read.
[AttributeUsage(AttributeTargets.Property)]
public sealed class ReadingAttribute : Attribute;

/// Something that they may do: `[Command("time.hour", "Sets the clock")] public void SetDebugHour(float hour)`.
/// A name makes it a command of the log console, too. A text that the method returns is its answer.
[AttributeUsage(AttributeTargets.Method)]
public sealed class CommandAttribute(string name = "", string does = "") : Attribute
{
    public string Name => name;
    public string Does => does;
    /// On its component's page; otherwise it says what the method is called.
    public string? Label { get; init; }
    /// Arguments that work, for whoever gave others.
    public string? Example { get; init; }
}

/// Puts a setting or command on the developer's panel, too: `[OnPanel("Time", "An hour later")]`.
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method, AllowMultiple = true)]
public sealed class OnPanelAttribute(string group, string label, params object[] arguments) : Attribute
{
    public string Group => group;
    public string Label => label;
    public object[] Arguments => arguments;
    /// A property of the same component that says whether there is anything to act on now.
    public string? When { get; init; }
    /// One that says it in words: a setting's value, a button's label.
    public string? Says { get; init; }
}

/// Hears when a developer has changed one of its settings.
public interface IEdited { void OnEdited(); }
