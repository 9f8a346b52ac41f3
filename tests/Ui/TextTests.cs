namespace Roadmirth.Tests;

/// Whatever comes as text is drawn or cut, never thrown.
public sealed class TextTests
{
    static Block Set(string text, float width = 300, int lines = 1, bool rightToLeft = false) => Typesetter.Set(new(text, Font.Body, width, lines, rightToLeft));

    [Fact]
    public void Broken_and_endless_texts_are_drawn_or_cut()
    {
        string[] texts = ["", "\0\a\b\u001b[31m", "\ud83d", "\ude00 \ud83d", "<color=#GG>x</size>", "<<<>>>", "\r\n\r\n", new('\u202e', 50), "a\u0301\u0301\u0301", "👩‍👩‍👧‍👦"];
        foreach (var text in texts)
            foreach (var width in new[] { 0, 1, 300, float.PositiveInfinity })
                foreach (var lines in new[] { 1, 5 })
                    foreach (var rightToLeft in new[] { false, true }) Assert.False(float.IsNaN(Set(text, width, lines, rightToLeft).Size.X));
        Assert.True(Set(new('m', 100_000)).Cut);
        Assert.True(Set(string.Concat(Enumerable.Repeat("word ", 20_000)), lines: 3).Cut);
    }

    [Theory, InlineData("Container (25t)", false), InlineData("<color=#FFBE2E>العربية</color> (2)", true), InlineData("$250", true), InlineData("", true)]
    public void A_text_reads_the_way_of_its_first_letter(string text, bool leftwards) => Assert.Equal(leftwards, Bidi.ReadsLeftwards(text, otherwise: true));

    [Fact]
    public void No_Chinese_line_begins_with_a_full_stop()
    {
        float six = Set("把货物送到市").Size.X;
        var block = Set("把货物送到市。", width: six + 2, lines: 3);
        Assert.Equal(block.Glyphs[^1].Y, block.Glyphs[^2].Y);
    }

    [Fact]
    public void A_word_longer_than_its_line_goes_on_in_the_next()
    {
        var block = Set(new('m', 60), width: 200, lines: 10);
        Assert.False(block.Cut);
        Assert.InRange(block.Size.X, 150, 201);
        Assert.Equal(60, block.Glyphs.Length);
    }
}
