namespace Roadmirth.Tests;

/// Colours as they are written.
public sealed class ColourTests
{
    [Theory]
    [InlineData("#C86", 0xCC8866, 1, "#CC8866FF")]
    [InlineData("#c08A60", 0xC08A60, 1, "#C08A60FF")]
    [InlineData("#C08A6080", 0xC08A60, .5f, "#C08A6080")]
    public void ColoursAreReadAsTheyWereSaved(string text, uint rgb, float opacity, string saved)
    {
        Assert.Equal(new Color(rgb, opacity), Color.Read(text));
        Assert.Equal(saved, Color.Read(text)!.Value.ToText(withOpacity: true));
        Assert.Equal(saved[..7], Color.Read(text)!.Value.ToText());
    }

    [Theory, InlineData(null), InlineData(""), InlineData("#"), InlineData("C08A60"), InlineData("#C08A6"), InlineData("#-08A60"), InlineData("#+8A"), InlineData("#C08A6 ")]
    public void WhatIsNoColourIsNone(string? text) => Assert.Null(Color.Read(text));
}
