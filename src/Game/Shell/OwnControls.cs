namespace Roadmirth.Game.Shell;

/// Keys and buttons that the player has chosen himself. They are kept with his save.
static class OwnControls
{
    const string saved = "OwnControls";

    /// One control's presses as words: "LeftShift+L", "LeftShoulder+RightShoulder", "Down held".
    sealed class Chosen
    {
        public string control = "";
        public string[] keys = [], buttons = [];
    }

    /// The way out of everything stays where it is.
    public static bool IsFixed(Control control) => control == Controls.Pause;

    public static void Load()
    {
        var chosen = SaveSystem.GetRecord<JsonHelper.Wrapper<Chosen>>(saved)?.Items ?? [];
        foreach (var control in Controls.All)
        {
            var lever = GameHost.Current.Input[control];
            var own = Array.Find(chosen, one => one.control == control.Name);
            (lever.Keys, lever.Buttons) = own == null ? (control.Keys, control.Buttons) : ([.. own.keys.Select(Key).Where(IsKnown)], [.. own.buttons.Select(Button).Where(IsKnown)]);
        }
    }

    /// Whatever had it takes what becomes free, so that nothing is without a key.
    public static void Choose(Control control, Press wish)
    {
        bool isKey = wish.Key != Scan.None;
        var old = Of(control, isKey).FirstOrDefault();
        if (!isKey) wish = wish with { IsLong = old.IsLong }; // pressed shortly, it may mean something else
        foreach (var other in Controls.All)
            Set(other, isKey, [.. Of(other, isKey).Select((press, i) => other == control && i == 0 ? wish : press == wish ? old : press).Where(IsKnown)]);
        if (!IsKnown(old)) Set(control, isKey, [wish]);
        Save();
    }

    public static void Forget()
    {
        SaveSystem.DeleteKey(saved);
        SaveSystem.SaveToDisk();
        Load();
    }

    static void Save()
    {
        SaveSystem.SetRecord(saved, new JsonHelper.Wrapper<Chosen>
        {
            Items = [.. Controls.All.Select(static control => new Chosen { control = control.Name, keys = [.. Of(control, true).Select(Word)], buttons = [.. Of(control, false).Select(Word)] })],
        });
        SaveSystem.SaveToDisk();
    }

    static IReadOnlyList<Press> Of(Control control, bool isKey) => GameHost.Current.Input[control] is var lever && isKey ? lever.Keys : lever.Buttons;

    static void Set(Control control, bool isKey, Press[] presses)
    {
        var lever = GameHost.Current.Input[control];
        if (isKey) lever.Keys = presses;
        else lever.Buttons = presses;
    }

    static bool IsKnown(Press press) => press.Key != Scan.None || press.Button != Pad.None;

    const string held = " held";

    static string Word(Press press) => press.Key != Scan.None ? press.With == Scan.None ? $"{press.Key}" : $"{press.With}+{press.Key}"
        : (press.And == Pad.None ? $"{press.Button}" : $"{press.Button}+{press.And}") + (press.IsLong ? held : "");

    static Press Key(string word) => word.Split('+') is var parts && Enum.TryParse(parts[^1], out Scan key) ? new(key) { With = parts.Length > 1 && Enum.TryParse(parts[0], out Scan with) ? with : Scan.None } : default;

    static Press Button(string word) => word.Replace(held, "", StringComparison.Ordinal).Split('+') is var parts && Enum.TryParse(parts[0], out Pad button)
        ? new(Scan.None, button) { And = parts.Length > 1 && Enum.TryParse(parts[1], out Pad and) ? and : Pad.None, IsLong = word.EndsWith(held, StringComparison.Ordinal) } : default;
}
