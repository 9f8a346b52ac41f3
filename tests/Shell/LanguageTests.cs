using System.Reflection;
using System.Text.RegularExpressions;

namespace Roadmirth.Tests;

public partial class LanguageTests
{
    [GeneratedRegex(@"\{\d\}")] private static partial Regex Gap { get; }

    static IEnumerable<string> Gaps(string text) => Gap.Matches(text).Select(match => match.Value).Order();

    [Fact]
    public void Every_language_says_everything()
    {
        var english = Localisation.Languages[0].Texts;
        Assert.Equal(11, Localisation.Languages.Count);
        var faults = from language in Localisation.Languages
            from key in english.Keys.Union(language.Texts.Keys)
            where !english.TryGetValue(key, out var model) || !language.Texts.TryGetValue(key, out var text) || string.IsNullOrWhiteSpace(text) || !Gaps(text).SequenceEqual(Gaps(model))
            select $"{language.Key}: {key}";
        Assert.Empty(faults);
    }

    [Fact]
    public void Numbers_are_written_as_readers_expect()
    {
        var texts = new Localisation();
        string In(string language) => texts.Speak(language) ? string.Create(texts.Culture, $"{-1234567.5:N1}") : "";
        Assert.Equal(["-1,234,567.5", "-1.234.567,5", "-1,234,567.5", "-12,34,567.5"], new[] { "English", "German", "Arabic", "Hindi" }.Select(In));
    }

    [Fact]
    public void Every_word_of_the_screens_has_its_text()
    {
        var words = from type in typeof(PlayerData).Assembly.GetTypes()
            from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            where field.FieldType == typeof(Words) && !type.ContainsGenericParameters
            select (Words)field.GetValue(null)!;
        var known = words.Where(one => one.Translated).Select(one => one.Text).ToList();
        Assert.True(known.Count > 80);
        Assert.Empty(known.Except(Localisation.Languages[0].Texts.Keys));
    }
}
