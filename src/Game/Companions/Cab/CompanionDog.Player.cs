/*
 * Lets the pet answer the player's eyes and taps. Watch measures how long its head has been in or
 * out of view, and LooksBack, LookBack and LookOn make of that a look at the driver, perhaps with
 * a bark. Tap finds out whether a tap met the pet and hands it to Bark, which acts by phase and
 * leg. What can't be answered at once waits in woken and tapLook until the running phase ends.
 */
namespace Roadmirth.Game.Companions;

/// What a pet does when the player looks at it or taps on it.
public sealed partial class CompanionDog
{
    const float sure = .3f, over = .5f, rests = 3, around = .06f; // seconds; metres

    public float lookBackChance { get; init; } = .75f;
    public Between lookBackSeconds { get; init; } = (5, 10);
    public float barkAtPlayerChance { get; init; } = .125f;
    /// Share of the window at each side that doesn't count.
    public float lookAtScreenMargin { get; init; } = .12f;
    public float lookAtHold { get; init; } = .5f;
    public int tapsToSendHome { get; init; } = 3;
    public bool tapInCab { get; init; } = true;

    TapWatch taps;
    double lookUntil, barkAt = -1, cooldownUntil;
    float watchTime, awayTime;
    bool armed = true;

    /// It is in the middle part of what the player sees from his seat.
    public bool PlayerLooking { get; private set; }

    /// The driver's own eyes, while he looks through them.
    Camera? Eye => seat is { interior.ActiveInScene: true } ? Game.Stage.Eye : null;
    CompanionSeat? seat { get => field.IfAlive; set; }

    void Watch()
    {
        var eye = Eye;
        bool isOnScreen = false;
        PlayerLooking = false;
        if (eye != null && life is { } mind)
        {
            var at = eye.ToWindow(mind.Head);
            float x = at.X / Game.Stage.Window.Width, y = at.Y / Game.Stage.Window.Height;
            PlayerLooking = at.Z > 0 && x > lookAtScreenMargin && x < 1 - lookAtScreenMargin && y is > .05f and < .95f;
            isOnScreen = at.Z > 0 && x is >= 0 and <= 1 && y is >= 0 and <= 1;
        }
        watchTime = PlayerLooking ? watchTime + Clock.Delta : 0;
        awayTime = isOnScreen ? 0 : awayTime + Clock.Delta;
        // Staring on earns no second try: the head must first be out of view for .3 s. Having no
        // eye to look through counts as out of view.
        if (awayTime > sure) armed = true;
        life?.LooksAt = Current is Phase.LookAtDriver or Phase.LookAtDriverBark or Phase.LieLook ? eye?.Thing.WorldPosition : null;
    }

    bool LooksBack()
    {
        if (!armed || watchTime < lookAtHold || Clock.Now < cooldownUntil || !Sitting) return false;
        // Disarmed before the draw, so that a lost draw isn't repeated in the next frame.
        armed = false;
        if (!Happens(lookBackChance)) return false;
        LookBack(lookBackSeconds.Pick(Dice));
        return true;
    }

    public void LookBack(float seconds)
    {
        // Relies on the order of Phase: those after Groom are lying, getting up or moving ones.
        if (Current > Phase.Groom) return;
        lookUntil = Clock.Now + seconds;
        // In a look of 10 s the bark comes .8 to 5.4 s in, in one of 5 s between .8 and 1 s.
        barkAt = Happens(barkAtPlayerChance) ? After((.8f, Math.Max(1, seconds - 4.6f))) : -1;
        if (Current is not (Phase.LookAtDriver or Phase.LookAtDriverBark)) Enter(Phase.LookAtDriver);
    }

    void LookOn()
    {
        bool isOver = Clock.Now >= lookUntil;
        // Half a second out of view ends even a bark; when only the time is up, a bark still plays
        // to its end.
        if (awayTime >= over || isOver && (Current == Phase.LookAtDriver || Clock.Now >= phaseEnd))
        {
            (cooldownUntil, barkAt) = (Clock.Now + rests, -1);
            Enter(Phase.SitIdle);
        }
        else if (Current == Phase.LookAtDriverBark)
        {
            if (Clock.Now >= phaseEnd) Enter(Phase.LookAtDriver);
        }
        else if (barkAt >= 0 && Clock.Now >= barkAt)
        {
            barkAt = -1;
            Enter(Phase.LookAtDriverBark);
        }
    }

    // ---- Taps ----

    void Tap()
    {
        // Without the driver's eye, whatever taps held is cleared.
        if (!tapInCab || Eye is not { } eye) { taps = default; return; }
        if (taps.Read(Game) is { } pixel && life is { } mind && eye.Through(pixel) is var (from, way) && mind.IsHit(from, way, around)) Bark();
    }

    /// Somebody tapped it.
    public void Bark()
    {
        // On the way back a tap isn't refused: it sets woken, and SitUp makes a bark of it once
        // the pet is home.
        if (Current is Phase.SitBark or Phase.LookAtDriverBark or Phase.GetUp || TripLeg == Leg.Out) return;
        if (TripLeg == Leg.There) { TapOnVisit(); return; }
        if (Sitting) { Enter(Phase.SitBark); return; }
        if (Current == Phase.LookAtDriver) { Enter(Phase.LookAtDriverBark); return; }
        (woken, lieUntil, sleepAt, sleepUntil) = (true, 0, -1, 0);
        // In other phases of rest woken alone is enough, as LieOn, BeginSleep and WakeUp read it
        // when their turn comes.
        if (Current == Phase.Lie) EndLying();
        else if (Current == Phase.Sleep) Enter(Phase.SleepEnd);
    }

    /// It looks up; disturbed too often, it goes home.
    void TapOnVisit()
    {
        if (Current is not (Phase.Lie or Phase.SleepStart or Phase.Sleep or Phase.SleepEnd or Phase.LieLook)) return;
        // With three taps to send it home, the first two set tapLook and the third sets woken
        // instead.
        bool hasEnough = ++visitTaps >= tapsToSendHome, isAwake = Current is Phase.Lie or Phase.LieLook;
        (tapLook, woken) = (!hasEnough, woken || hasEnough);
        // SleepStart and SleepEnd are left to run; BeginSleep and WakeUp then act on the flags.
        if (Current == Phase.Sleep) Enter(Phase.SleepEnd);
        else if (isAwake && hasEnough) EndLying();
        else if (isAwake) LookLying();
    }
}
