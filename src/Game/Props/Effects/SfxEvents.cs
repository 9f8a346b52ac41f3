namespace Roadmirth.Game.Props;

/// A short sound at a moment of a motion, never twice the same.
public sealed class SfxEvents : Component
{
    public required SoundSource sfx { get => field; init; }
    public SoundClip? clip { get; init; }

    public void PlayClip()
    {
        if (sfx.IsPlaying) return;
        sfx.Clip = clip;
        sfx.Pitch = Game.Random.Between(.9f, 1.05f);
        sfx.Play();
    }
}
