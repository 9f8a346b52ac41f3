namespace Roadmirth.Game.Shell;

/// The sounds of its object are heard while the world stands still: those of menus.
public sealed class ModalPauseIgnoreAudio : Component
{
    public bool IncludeChildren { get; init; } = true;

    protected override void OnCreated()
    {
        var sources = new List<ISoundSource>();
        if (IncludeChildren) Thing.All(sources, hiddenToo: true);
        else foreach (var part in Thing.Components) if (part is ISoundSource own) sources.Add(own);
        foreach (var source in sources) source.IgnoresPause = true;
    }
}
