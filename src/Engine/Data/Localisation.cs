using System.Globalization;

namespace Roadmirth.Engine;

/// A language with its texts, a file each: `texts/de.json`. Key names it in saves, Name is what its speakers call it.
[Content("texts")]
public sealed record Language(string Key, string Name, SortedDictionary<string, string> Texts);

/// What the game says, in the player's language. English fills the gaps.
public sealed class Localisation
{
    /// English first, the others by their names in English.
    public static IReadOnlyList<Language> Languages { get; } = [.. Content.All<Language>().Values.OrderBy(l => l.Key != "English").ThenBy(l => l.Key, StringComparer.Ordinal)];
    static readonly Dictionary<string, CultureInfo> cultures = Content.All<Language>().ToDictionary(l => l.Value.Key, l => Writing(l.Key));

    /// Arabic separators belong to Arabic digits, and those are never written here.
    static CultureInfo Writing(string language)
    {
        var culture = new CultureInfo(language, useUserOverride: false);
        if (culture.TextInfo.IsRightToLeft) culture.NumberFormat = (NumberFormatInfo)NumberFormatInfo.InvariantInfo.Clone();
        return CultureInfo.ReadOnly(culture);
    }

    public Language Language { get; private set; } = Languages[0];
    /// How its speakers write numbers and dates. For the eye only: what is stored is invariant.
    public CultureInfo Culture => cultures[Language.Key];
    public Signal Changed { get; } = new();

    /// False for a language that isn't there; then nothing changes.
    public bool Speak(string key)
    {
        if (Languages.FirstOrDefault(language => language.Key == key) is not { } found) return false;
        if (found == Language) return true;
        Language = found;
        Changed.Send();
        return true;
    }

    /// The key itself where nobody wrote a text.
    public string Get(string key) => Language.Texts.GetValueOrDefault(key) ?? Languages[0].Texts.GetValueOrDefault(key, key);

    /// Lets a canvas speak it.
    public void Tell(Canvas canvas) =>
        (canvas.Translate, canvas.Culture, canvas.RightToLeft) = (Get, Culture, Culture.TextInfo.IsRightToLeft);
}
