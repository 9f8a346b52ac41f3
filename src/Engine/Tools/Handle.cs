using System.Reflection;

namespace Roadmirth.Engine;

/// One thing of a type that developers can get hold of: a setting, a reading or a command.
public sealed class Handle
{
    readonly PropertyInfo? property;
    readonly MethodInfo? method;

    /// Behind a setting or a reading.
    public PropertyInfo? Property => property;

    internal Handle(MemberInfo member)
    {
        (Owner, property, method) = (member.DeclaringType!, member as PropertyInfo, member as MethodInfo);
        (Setting, Command) = (member.GetCustomAttribute<SettingAttribute>(), member.GetCustomAttribute<CommandAttribute>());
        Places = [.. member.GetCustomAttributes<OnPanelAttribute>()];
        Parameters = method?.GetParameters() ?? [];
        Label = Command?.Label ?? Spoken(member.Name);
    }

    /// Where it is declared.
    public Type Owner { get; }
    public string Label { get; }
    public SettingAttribute? Setting { get; }
    public CommandAttribute? Command { get; }
    public IReadOnlyList<OnPanelAttribute> Places { get; }
    public IReadOnlyList<ParameterInfo> Parameters { get; }
    public bool IsDone => method != null;
    /// It belongs to nobody in particular, and so is always there.
    public bool IsStatic => (method ?? property!.GetMethod!).IsStatic;
    /// Of its value.
    public Type Type => property?.PropertyType ?? typeof(void);

    /// What it may say, if that is one of a few words.
    public string[] Options => Setting is { Of: not null } && Type == typeof(string) ? ["", .. Setting.Words.Order(StringComparer.Ordinal)] : Values.Options(Type);

    /// The first word that names nothing that there is.
    public string? Unknown(object? value) => Setting is not { Of: not null } ? null
        : (value as string[] ?? [value as string ?? ""]).FirstOrDefault(word => word != "" && !Setting.Words.Contains(word));

    public object? Read(Component? target) => property!.GetValue(target);

    public void Write(Component? target, object? value)
    {
        property!.SetValue(target, value);
        (target as IEdited)?.OnEdited();
    }

    public object? Do(Component? target, params object?[] arguments) => method!.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);

    /// What another property of its owner says, by name.
    internal object? Ask(Component? target, string property) => Owner.GetProperty(property, Handles.Declared)!.GetValue(target);

    // ---- Its arguments, typed ----

    /// The last text takes the rest of the line.
    internal bool TryRead(string text, out object?[] arguments)
    {
        var words = text.Split(' ', Math.Max(1, Parameters.Count), StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        arguments = new object?[Parameters.Count];
        if (words.Length != Parameters.Count) return false;
        for (int i = 0; i < words.Length; i++) if (!Values.TryRead(Parameters[i].ParameterType, words[i], out arguments[i])) return false;
        return true;
    }

    internal string Example => Command?.Example ?? string.Join(' ', Parameters.Select(static one => Values.Example(one.ParameterType)));

    internal string Explain()
    {
        string name = Command is { Name: not "" and var own } ? own : Label;
        return Parameters.Count == 0 ? $"{name} takes nothing else."
            : $"{name} takes {string.Join(", then ", Parameters.Select(static one => Values.Kind(one.ParameterType)))}, for example: {name} {Example}";
    }

    /// "SpawnDebugLog" is "Spawn debug log"; names in capitals stay.
    static string Spoken(string name)
    {
        var text = new System.Text.StringBuilder().Append(char.ToUpperInvariant(name[0]));
        for (int i = 1; i < name.Length; i++)
        {
            bool isInName = i + 1 == name.Length || char.IsUpper(name[i + 1]);
            bool begins = char.IsUpper(name[i]) && (char.IsLower(name[i - 1]) || !isInName);
            if (begins) text.Append(' ');
            text.Append(begins && !isInName ? char.ToLowerInvariant(name[i]) : name[i]);
        }
        return text.ToString();
    }
}
