namespace Roadmirth.Simulation;

/// A locomotive works, a wagon rolls over the joints of the rails: each is heard from its own place, so that a train goes by.
sealed class TrainSound : Component
{
    const float audible = 260, spare = 30, cruises = 17; // metres; m/s at which the sounds are as they were made

    readonly SoundSource source = new() { Loops = true, Spatial = 1, Near = 11, Far = audible, Doppler = 1, Group = SoundGroup.World, Priority = 150, Volume = 0 };
    Vector3 before;
    float speed;

    public required bool IsEngine { get; init; }

    protected override void OnCreated()
    {
        source.Clip = SoundClip.Get(IsEngine ? "sounds/train-engine" : "sounds/train-wagon");
        Thing.Add(source);
        before = Thing.WorldPosition;
    }

    protected override void OnLateUpdate()
    {
        var now = Thing.WorldPosition;
        if (Clock.Delta > 0 && Vector3.Distance(before, now) / Clock.Delta is < 60 and var moved) speed += (moved - speed) * Math.Min(1, Clock.Delta * 3);
        before = now;
        if (Game.Stage.Eye is not { } eye) return;
        float distance = Vector3.Distance(eye.Thing.WorldPosition, now), pace = Math.Min(1.3f, speed / cruises);
        bool sounds = source.IsPlaying ? distance < audible + spare : distance < audible;
        if (sounds != source.IsPlaying) if (sounds) source.Play(); else source.Stop();
        (source.Volume, source.Pitch) = IsEngine ? (.5f + .4f * pace, .8f + .25f * pace) : (Math.Min(1, pace), .3f + .7f * pace);
    }
}
