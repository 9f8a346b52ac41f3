/*
 * Opens each .ogg file under the content folder both through NVorbis and through SoundClip, and
 * lists the clips whose channels, rate or length disagree.
 */
using System.Globalization;

namespace Roadmirth.Tests;

public class SoundFileTests
{
    [Fact]
    public void A_sound_is_as_long_as_its_decoder_finds_when_it_reads_the_whole()
    {
        var wrong = new List<string>();
        foreach (string path in Directory.GetFiles(Content.File(""), "*.ogg", SearchOption.AllDirectories))
        {
            using var whole = new NVorbis.VorbisReader(path);
            // A missing or unreadable tag leaves overlap at 0, so the whole length is expected.
            int.TryParse(whole.Tags.GetTagSingle("OVERLAP"), CultureInfo.InvariantCulture, out int overlap);
            var clip = SoundClip.Open(path);
            if ((clip.Channels, clip.Rate, clip.Length) != (whole.Channels, whole.SampleRate, whole.TotalSamples - overlap)) wrong.Add(clip.Name);
        }
        Assert.Empty(wrong);
    }
}
