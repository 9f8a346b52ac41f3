using System.Globalization;
using System.Text;

namespace Roadmirth.Game.Companions;

/// What a player may call his pet.
static class CompanionName
{
    /// Letters and digits of any script with the signs that belong to them, spaces, ' and -. Everything else goes, and the
    /// rest is cut to so many letters as one sees them.
    public static string Clean(string? name, int most)
    {
        var clean = new StringBuilder();
        bool isLetter = false, wasSpace = true;
        foreach (var sign in (name ?? "").Trim().EnumerateRunes())
        {
            bool belongs = isLetter && (Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark || sign.Value is 0x200C or 0x200D);
            isLetter = belongs || Rune.IsLetterOrDigit(sign);
            bool isSpace = sign.Value == ' ';
            if (isSpace ? wasSpace : !isLetter && sign.Value is not ('\'' or '-')) continue;
            clean.Append(sign.ToString());
            wasSpace = isSpace;
        }
        return Letters.First(clean.ToString().Trim(), most).TrimEnd();
    }
}
