using System.Globalization;

namespace Roadmirth.Engine;

/// Overlap: samples at the end that repeat the beginning. They aren't counted in the length.
record SoundFileFacts(int Channels, int Rate, int Length, int Overlap);

/// Reads a sound file from its beginning to its end, as numbers from −1 to 1, left and right in turn.
abstract class SoundFile : IDisposable
{
    /// Nobody plays more than two hours of it.
    const long mostSamples = 7200L * 192_000;

    public SoundFileFacts Facts { get; protected init; } = new(1, Wave.Rate, 0, 0);

    /// To count the samples of a whole file takes seconds if it is long. Who only reads on needs no number.
    public static SoundFile Open(string path, bool isWhole = true)
    {
        SoundFile file = Path.GetExtension(path).ToLowerInvariant() switch
        {
            ".ogg" => new OggFile(path, isWhole),
            ".mp3" => new Mp3File(path, isWhole),
            ".wav" => new WavFile(path),
            var other => throw new InvalidDataException($"no sound is known as '{other}'"),
        };
        try { Checked(file.Facts); }
        catch { file.Dispose(); throw; }
        return file;
    }

    /// Of a whole file, without reading it through where its kind allows that.
    public static SoundFileFacts Measure(string path)
    {
        if (Path.GetExtension(path).Equals(".ogg", StringComparison.OrdinalIgnoreCase) && OggFacts.Of(path) is { } facts) return Checked(facts);
        using var file = Open(path);
        return file.Facts;
    }

    static SoundFileFacts Checked(SoundFileFacts facts) => facts is { Channels: > 0 and <= 8, Rate: >= 4000 and <= 192_000, Length: > 0 } ? facts
        : throw new InvalidDataException("there is nothing in it");

    /// How many numbers it gave; 0 at the end.
    public abstract int Read(float[] to);
    public abstract void Dispose();

    protected static int Counted(long samples) => samples <= mostSamples ? (int)samples : throw new InvalidDataException("it is too long");

    sealed class OggFile : SoundFile
    {
        readonly NVorbis.VorbisReader reader;

        public OggFile(string path, bool isWhole)
        {
            reader = new(path);
            int overlap = int.TryParse(reader.Tags.GetTagSingle("OVERLAP"), CultureInfo.InvariantCulture, out int samples) && samples > 0 ? samples : 0;
            Facts = new(reader.Channels, reader.SampleRate, isWhole ? Counted(reader.TotalSamples - overlap) : int.MaxValue, overlap);
        }

        public override int Read(float[] to) => reader.ReadSamples(to, 0, to.Length / Facts.Channels * Facts.Channels);
        public override void Dispose() => reader.Dispose();
    }

    sealed class Mp3File : SoundFile
    {
        readonly NLayer.MpegFile reader;

        public Mp3File(string path, bool isWhole)
        {
            reader = new(path);
            Facts = new(reader.Channels, reader.SampleRate, isWhole ? Counted(reader.Length / (4 * Math.Max(1, reader.Channels))) : int.MaxValue, 0);
        }

        public override int Read(float[] to) => reader.ReadSamples(to, 0, to.Length / Facts.Channels * Facts.Channels);
        public override void Dispose() => reader.Dispose();
    }
}
