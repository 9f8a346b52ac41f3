/*
 * Turns the zone's current weight into sound through two sources, one for the loop and one for
 * one-shots, each made when first needed and then kept. `ManagedUpdate` moves the weight first and
 * then calls `PlayLoop` and `PlayOneShots`, so both work with this frame's value. `StopImmediate`
 * is the way out without a fade, for a zone that is disabled or unregistered.
 */
namespace Roadmirth.Game.Environment;

/// What the place plays while its weight lasts.
public sealed partial class EnvironmentAmbienceZone
{
    /// <summary>
    /// The far distance is never less than the radius: a radius of 150 with a `maxDistance` of 100
    /// gives 150.
    /// </summary>
    SoundSource Source(string kind, bool loops)
    {
        var source = new SoundSource
        {
            Loops = loops, Spatial = spatialBlend, Near = minDistance, Far = Math.Max(maxDistance, radius), Falloff = rolloffMode, Group = outputMixerGroup, Priority = 180,
        };
        Thing.Add(new Thing($"EnvironmentAmbience_{kind}", source));
        return source;
    }

    // ---- What goes on ----

    void PlayLoop()
    {
        // The chance was drawn when the zone was enabled or last chosen, not here; a lost draw
        // keeps the loop silent until the next one.
        if (!loopChancePassed || !EnvironmentAmbienceRules.HasClips(loopClips)) { StopLoop(); return; }
        var source = loopSource ??= Source("Loop", true);
        float delay = Math.Max(loopIntervalDelayRange.X, loopIntervalDelayRange.Y);
        // With a rest to keep, the source must not loop by itself: it would never end, and
        // `Repeat` would never get its turn.
        source.Loops = delay <= .001f;
        // `StopLoop` keeps the clip, so the same one returns at the same pitch after a silence. A
        // new draw comes only with a new source.
        if (activeLoopClip is null || source.Clip is null)
        {
            activeLoopClip = EnvironmentAmbienceRules.GetWeightedClip(loopClips, Game.Random);
            if (activeLoopClip is null) { StopLoop(); return; }
            (source.Clip, source.Pitch) = (activeLoopClip.clip, activeLoopClip.Pitch(Game.Random));
            ForgetDelay();
        }
        // Set anew each frame, so a playing loop follows the fade: .8 at weight .5 and base volume
        // 1 gives .4.
        source.Volume = activeLoopClip.volume * currentDistanceWeight * baseVolume;
        if (source.Volume <= audible) { StopLoop(); return; }

        loopActiveObject?.Active = true;
        if (delay > .001f) Repeat(source);
        else if (!source.IsPlaying) source.Play();
        // Tells `Repeat` in the next frame whether a clip has just ended or none has begun.
        loopWasPlaying = source.IsPlaying;
    }

    /// It plays once, rests, and plays again.
    void Repeat(SoundSource source)
    {
        if (source.IsPlaying) { nextLoopPlayTime = null; return; }
        if (nextLoopPlayTime == null)
        {
            var (x, y) = (loopIntervalDelayRange.X, loopIntervalDelayRange.Y);
            // A first start gets no rest and plays in this same call. After a clip has ended, a
            // range of (3, 8) sets the time 3 to 8 seconds ahead, and it stands until then.
            nextLoopPlayTime = Clock.Now + (loopWasPlaying ? Game.Random.Between(Math.Max(0, Math.Min(x, y)), Math.Max(x, y)) : 0);
            if (loopWasPlaying) return;
        }
        if (Clock.Now < nextLoopPlayTime) return;
        nextLoopPlayTime = null;
        source.Play();
    }

    void StopLoop()
    {
        if (loopSource is { } source)
        {
            source.Volume = 0;
            if (source.IsPlaying) source.Stop();
        }
        ForgetDelay();
        loopActiveObject?.Active = false;
    }

    void ForgetDelay() => (loopWasPlaying, nextLoopPlayTime) = (false, null);

    // ---- What comes now and then ----

    void PlayOneShots(EnvironmentAmbienceManager? manager)
    {
        if (currentDistanceWeight <= leastForOneShots || Clock.Now < nextOneShotTime || !EnvironmentAmbienceRules.HasClips(oneShotClips)) return;
        // A lost draw costs a whole interval; otherwise the next frame would simply draw again.
        if (Game.Random.Between(0, 1) > oneShotPlayChance) { ScheduleOneShot(); return; }
        var source = oneShotSource ??= Source("OneShot", false);
        // Nothing is rescheduled here: the sound stays due, and the next frame tries again, chance
        // included. Without a manager there is no limit.
        if (source.IsPlaying || manager?.CanPlayOneShot() == false) return;
        // Its volume is fixed as it starts and, unlike the loop's, does not follow the weight
        // afterwards.
        if (EnvironmentAmbienceRules.GetWeightedClip(oneShotClips, Game.Random) is { } picked)
        {
            (source.Clip, source.Pitch, source.Volume) = (picked.clip, picked.Pitch(Game.Random), picked.volume * baseVolume * currentDistanceWeight);
            source.Play();
        }
        ScheduleOneShot();
    }

    /// What is due some time comes now, if its place is heard.
    public void ComeNow() => nextOneShotTime = 0;

    void ScheduleOneShot()
    {
        // At least .1 seconds pass, and an upper end below the lower is raised to it: (30, 10)
        // always gives 30.
        float least = Math.Max(oneShotIntervalRange.X, .1f);
        nextOneShotTime = Clock.Now + Game.Random.Between(least, Math.Max(oneShotIntervalRange.Y, least));
    }

    public void StopImmediate()
    {
        // The target goes to 0 as well, or a further update would fade the zone up again.
        targetDistanceWeight = currentDistanceWeight = 0;
        StopLoop();
        if (oneShotSource is not { } source) return;
        source.Volume = 0;
        source.Stop();
    }
}
