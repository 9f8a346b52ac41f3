using System.Globalization;

namespace Roadmirth.Ui;

/// Letters as players see them: one may be several signs long (an emoji, a vowel of Hindi).
public static class Letters
{
    public static int Count(string text) => StringInfo.ParseCombiningCharacters(text).Length;

    /// The text up to and with so many of them.
    public static string First(string text, int most) => StringInfo.ParseCombiningCharacters(text) is var starts && starts.Length > most ? text[..starts[most]] : text;
}
