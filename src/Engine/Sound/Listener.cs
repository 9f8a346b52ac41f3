namespace Roadmirth.Engine;

/// The player's ears: while they are paused, only sources that ignore it are heard.
public sealed class Listener
{
    public bool IsPaused { get; set; }
    public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;
}

/// Something that sounds in the world or in a menu.
public interface ISoundSource
{
    bool IgnoresPause { get; set; }
}

/// Sound that is computed as it plays: an engine, a horn, a file that is read on the way. Called by the mixer's thread,
/// 48,000 samples a second; it must neither wait nor allocate.
public interface ILiveSound
{
    void Fill(Span<float> left, Span<float> right);
    /// It has come to its end.
    bool IsOver => false;
}
