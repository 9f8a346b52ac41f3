namespace Roadmirth.Engine;

/// The player's ears: while they are paused, only sources that ignore it are heard.
public sealed class Listener
{
    public bool IsPaused { get; set; }
}

/// Something that sounds in the world or in a menu.
public interface ISoundSource
{
    bool IgnoresPause { get; set; }
}
