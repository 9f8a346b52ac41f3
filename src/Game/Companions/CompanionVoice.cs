/*
 * Turns the motion an animator is playing into sound. Add gives a model a voice only if its
 * definition has barks; OnCreated then finds the animator and attaches the source, and
 * OnLateUpdate compares the motion's time with the bark times in each frame. SayHello needs no
 * model and plays through the effects manager.
 */
using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Companions;

/// What a pet says: its barks follow its jaw, and it purrs or pants when it is petted.
[Order(50)]
public sealed class CompanionVoice : Component
{
    const float seatDistance = 30; // metres
    static readonly float[] usual = [.08f, .62f, 1.22f, 1.77f, 3.22f, 3.8f];
    static readonly KeyCurve falloff = new(new(0, 1), new(.1f, 1), new(.3f, .5f), new(.6f, .18f), new(1, 0));

    readonly SoundSource source;
    readonly SoundClip[] barks;
    readonly SoundClip? petSound;
    readonly CompanionDefinition pet;
    readonly float[] barkTimes;
    readonly float volume;
    Animator? animator { get => field.IfAlive; set; }
    string barking = "", before = "";
    float last = -1;
    int next;

    public float pitchJitter { get; init; } = .06f;
    public float volumeJitter { get; init; } = .15f;

    CompanionVoice(CompanionDefinition pet, bool isSeat)
    {
        (this.pet, barkTimes, volume) = (pet, pet.barkTimes.Length > 0 ? pet.barkTimes : usual, isSeat ? pet.barkVolumeSeat : pet.barkVolumeOutside);
        barks = [.. pet.barks.Select(bark => SoundClip.Get("sounds/" + bark))];
        petSound = pet.petSound != "" ? SoundClip.Get("sounds/" + pet.petSound) : null;
        float far = isSeat ? seatDistance : pet.barkHearDistance;
        // The curve runs from 0 to 1, so metres are divided by the reach: on a seat 15 of 30 m is
        // .5, between the points for .3 and .6.
        source = new() { Spatial = 1, Far = far, Falloff = metres => falloff[metres / far] };
    }

    /// Who never barks says nothing at all.
    public static CompanionVoice? Add(Thing model, CompanionDefinition? pet, bool isSeat) => pet is { barks.Length: > 0 } ? model.Add(new CompanionVoice(pet, isSeat)) : null;

    /// Hello, out of its picture.
    public static void SayHello(CompanionDefinition pet)
    {
        const float volume = .8f, pitch = 1.05f;
        if (pet.barks.Length > 0) GameSfxManager.Instance?.Play(SoundClip.Get("sounds/" + pet.barks[GameHost.Current.Random.Index(pet.barks.Length)]), volume, Pitch(pet.voicePitch) * pitch);
    }

    internal static float Pitch(float pitch) => pitch > .01f ? pitch : 1;

    /// As loudly as the player wants effects to be.
    void Say(SoundClip? sound, float share, float pitch) => source.PlayOnce(sound, volume * share * (GameSfxManager.Instance?.sfxVolume ?? 1), pitch);

    protected override void OnCreated()
    {
        animator = Thing.Get<Animator>();
        Thing.Add(source);
    }

    protected override void OnLateUpdate()
    {
        if (animator is not { IsRunning: true } motions) return;
        // During a change of motion the coming one counts, so its sound doesn't wait until the old
        // one has faded.
        var now = motions.Next ?? motions.Current;
        // Only entering the state makes the sound; staying in it doesn't repeat it.
        if (now.State == CompanionStates.Petted && before != now.State) Say(petSound, 1, Pitch(pet.petSoundPitch));
        before = now.State;
        if (now.State is not (CompanionStates.Bark or CompanionStates.LookAtDriverBark)) { barking = ""; return; }
        float seconds = now.Moment * now.Length;
        // A new bark state, or a time that jumps back by more than .1 s as in a loop, starts the
        // list again. With last at -1 even a bark at 0 s is heard.
        if (barking != now.State || seconds < last - .1f) (barking, last, next) = (now.State, -1, 0);
        // Each time is met once, however long the frame: going from .60 to .63 s passes .62 and
        // barks once.
        foreach (float at in barkTimes) if (last < at && at <= seconds) Bark();
        last = seconds;
    }

    void Bark() => Say(barks[next++ % barks.Length], 1 - Game.Random.Between(0, volumeJitter), Pitch(pet.voicePitch) * (1 + Game.Random.Between(-pitchJitter, pitchJitter)));
}
