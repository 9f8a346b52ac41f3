/*
 * Runs the phases in which the pet lies, dozes and sleeps. At home, lying lasts until lieUntil,
 * with perhaps one nap at sleepAt. On a visit, visitStage leads from Awake through two sleeps to
 * Leaving, timed by stageUntil and sleepUntil. End calls in here as phases run out, and the next
 * phase goes through Enter; taps steer the course through woken and tapLook.
 */
using S = Roadmirth.Game.Companions.CompanionStates;

namespace Roadmirth.Game.Companions;

/// Lying, dozing and sleeping, at home and on a visit.
public sealed partial class CompanionDog
{
    /// What a visit has come to: lying awake, asleep, awake in between, asleep again, awake before it goes home.
    enum Visit { Awake, FirstSleep, Between, SecondSleep, Leaving }

    public Between lieSeconds { get; init; } = (25, 60);
    public float sleepChance { get; init; } = .5f;
    public Between sleepSeconds { get; init; } = (30, 90);
    public Between tripAwakeSeconds { get; init; } = (10, 15);
    public Between tripFirstSleepSeconds { get; init; } = (180, 300);
    public Between tripAwakeBetweenSeconds { get; init; } = (6, 12);
    public Between tripSecondSleepSeconds { get; init; } = (120, 180);
    public float tapLookSeconds { get; init; } = 10;

    double lieUntil, sleepAt = -1, sleepUntil, stageUntil;
    Visit visitStage;
    int visitTaps;
    bool tapLook;

    void StartLying()
    {
        lieUntil = After(lieSeconds);
        // A nap starts 6 s in at the earliest and at .6 of the lying time at the latest: a lie of
        // 50 s gives 6 to 30 s. -1 means no nap.
        sleepAt = Happens(sleepChance) ? After((6, Math.Max(8, .6f * (float)(lieUntil - Clock.Now)))) : -1;
        StayLying(yawns: false);
    }

    void StayLying(bool yawns)
    {
        float pick = yawns ? 0 : Dice.Share();
        string next = yawns || pick < .15f ? S.Lie3 : pick < .55f ? S.Lie2 : S.Lie1;
        // The same state drawn again just lets its loop run on; Enter would fade it into itself.
        if (Current == Phase.Lie && lieState == next) { GoOn(next); return; }
        lieState = next;
        Enter(Phase.Lie);
    }

    void LieOn()
    {
        if (TripLeg == Leg.There) VisitOn();
        else if (woken || Clock.Now >= lieUntil) EndLying();
        else if (sleepAt >= 0 && Clock.Now >= sleepAt)
        {
            sleepAt = -1;
            Enter(Phase.SleepStart);
        }
        else StayLying(yawns: false);
    }

    void EndLying()
    {
        if (TripLeg == Leg.There)
        {
            TripLeg = Leg.Back;
            Enter(Phase.RiseFromLie);
        }
        else Enter(!woken && TripStarts() ? Phase.RiseFromLie : Phase.GetUp);
    }

    void BeginSleep()
    {
        // On a visit FallAsleep has already set sleepUntil.
        if (TripLeg != Leg.There) sleepUntil = After(sleepSeconds);
        // A tap while it was falling asleep skips the sleep, and WakeUp then deals with the tap.
        Enter(woken || tapLook ? Phase.SleepEnd : Phase.Sleep);
    }

    void WakeUp()
    {
        if (woken) EndLying();
        else if (TripLeg != Leg.There)
        {
            // After a nap it stays down 6 to 12 s more, even when lieUntil passed while it slept.
            lieUntil = Math.Max(lieUntil, After((6, 12)));
            StayLying(yawns: false);
        }
        else if (tapLook) LookLying();
        else if (visitStage < Visit.Between)
        {
            (visitStage, stageUntil) = (Visit.Between, After(tripAwakeBetweenSeconds));
            StayLying(yawns: true);
        }
        else
        {
            (visitStage, stageUntil) = (Visit.Leaving, After((3, 5)));
            StayLying(yawns: false);
        }
    }

    // ---- On a visit ----

    void BeginVisit()
    {
        (visitStage, visitTaps, tapLook, sleepAt, stageUntil) = (Visit.Awake, 0, false, -1, After(tripAwakeSeconds));
        StayLying(yawns: false);
        // Stages change when a phase ends, so the loop is cut where the awake time ends.
        phaseEnd = Math.Min(phaseEnd, stageUntil);
    }

    void VisitOn()
    {
        if (!woken && Clock.Now < stageUntil)
        {
            StayLying(yawns: false);
            // With .2 s of the stage left, the new pose is still held for up to 1 s rather than
            // dropped at once.
            phaseEnd = Math.Min(phaseEnd, Math.Max(stageUntil, Clock.Now + 1));
        }
        else if (!woken && visitStage == Visit.Between) FallAsleep(Visit.SecondSleep, tripSecondSleepSeconds);
        else if (!woken && visitStage == Visit.Awake) FallAsleep(Visit.FirstSleep, tripFirstSleepSeconds);
        else EndLying();
    }

    void FallAsleep(Visit stage, Between seconds)
    {
        (visitStage, sleepUntil) = (stage, After(seconds));
        Enter(Phase.SleepStart);
    }

    void LookLying()
    {
        tapLook = false;
        // A tap during the look restarts its time but not its movement.
        if (Current != Phase.LieLook) Enter(Phase.LieLook);
        phaseEnd = Clock.Now + tapLookSeconds;
    }

    void LookedEnough()
    {
        if (woken) EndLying();
        else if (visitStage == Visit.Leaving) FallAsleep(Visit.SecondSleep, (30, 60));
        else if (visitStage == Visit.Between) FallAsleep(Visit.SecondSleep, tripSecondSleepSeconds);
        else if (visitStage == Visit.Awake) FallAsleep(Visit.FirstSleep, tripFirstSleepSeconds);
        else
        {
            // It was tapped during one of its sleeps: the stage stays, and it gets at least 20 s
            // more, falling asleep included.
            sleepUntil = Math.Max(sleepUntil, Clock.Now + 20);
            Enter(Phase.SleepStart);
        }
    }
}
