/*
 * Drives a pet as a chain of phases. Enter starts one: it plays the phase's state and sets
 * phaseEnd. OnUpdate watches the clock, and End picks the follower once that time has passed.
 * Walking, turning and looking at the driver have methods of their own that run each frame and end
 * the phase themselves. TripLeg says how far a trip has come, and so which follower fits.
 */
using Roadmirth.Models.Creatures;
using S = Roadmirth.Game.Companions.CompanionStates;

namespace Roadmirth.Game.Companions;

/// How a pet, dog or cat, spends its time in the cab and beside the truck in the garage: it sits, looks around, washes, barks,
/// lies down and sleeps, looks back when it is looked at, and now and then goes to another place. This part says what follows
/// what.
public sealed partial class CompanionDog : Component
{
    /// <summary>
    /// The order counts: Enter uses the number as an index into states, and LookBack lets through
    /// what comes up to Groom.
    /// </summary>
    public enum Phase
    {
        SitIdle, LookAround, SitBark, LookAtDriver, LookAtDriverBark, Groom, LieDown, Lie, SleepStart, Sleep, SleepEnd, GetUp,
        StandUp, RiseFromLie, Turn, Walk, LieDownStanding, SitDown, LieLook,
    }

    public enum Leg { Home, Out, There, Back }

    /// <summary>
    /// One state for each Phase, in the same order. The entries for Lie and Turn only hold their
    /// places, as Enter takes lieState and turnState instead.
    /// </summary>
    static readonly string[] states =
        [S.Sit, S.LookAround, S.Bark, S.LookAtDriver, S.LookAtDriverBark, S.Groom, S.LieDown, S.Lie1, S.FallAsleep, S.Sleep, S.WakeUp, S.GetUp, S.StandFromSit, S.StandFromLie, S.TurnLeft, S.Walk, S.LieFromStand, S.SitFromStand, S.LieLook];

    // ---- Tuning: ranges in seconds, chances from 0 to 1 ----

    /// Loops of sitting still before something else.
    public (int Least, int Most) idleCyclesBetweenLooks { get; init; } = (2, 5);
    public float barksPerMinute { get; init; } = .15f;
    public float groomChance { get; init; } = .3f;
    public float lieDownChance { get; init; } = .35f;
    public Between sitSecondsBeforeLying { get; init; } = (30, 70);
    public float fade { get; init; } = .25f;
    public float lookFade { get; init; } = .45f;

    Animator animator = null!;
    Life? life { get => field.IfAlive; set; }
    double phaseEnd, lieAllowedAt;
    int cyclesLeft;
    /// <summary>
    /// Set by a tap that disturbs its rest; it cuts the rest short until SitUp answers with a bark
    /// and clears it.
    /// </summary>
    bool woken;
    string lieState = S.Lie1, turnState = S.TurnLeft;

    public Phase Current { get; private set; }
    public Leg TripLeg { get; private set; }
    public bool Sitting => Current is Phase.SitIdle or Phase.LookAround or Phase.Groom;

    Chance Dice => Game.Random;
    bool Happens(float chance) => Dice.Share() < chance;
    double After(Between seconds) => Clock.Now + seconds.Pick(Dice);

    protected override void OnCreated() => (animator, life) = (Thing.Get<Animator>()!, Thing.Get<Life>());

    protected override void OnEnabled()
    {
        // The first waits are halved: 15 to 35 s before it may lie down, 45 to 120 s before a
        // trip.
        lieAllowedAt = Clock.Now + sitSecondsBeforeLying.Pick(Dice) / 2;
        tripAllowedAt = Clock.Now + secondsBetweenTrips.Pick(Dice) / 2;
        // If it is enabled again in the middle of a trip, it starts over at home.
        if (TripLeg != Leg.Home) BeHome();
        Enter(Phase.SitIdle, Dice.Share());
        NewCycles();
    }

    protected override void OnStart() => FindPlaces();

    /// <summary>
    /// Both bounds count: for (2, 5) a draw of 0 to 3 is added to 2.
    /// </summary>
    void NewCycles() => cyclesLeft = idleCyclesBetweenLooks.Least + Dice.Index(idleCyclesBetweenLooks.Most - idleCyclesBetweenLooks.Least + 1);

    /// <summary>
    /// A state without a length counts as 2 s, so that its phase doesn't end at once.
    /// </summary>
    float Length(string state) => animator.Repertoire.Length(state) is > 0 and var length ? length : 2;

    /// <summary>
    /// lieState, turnState and TripLeg must be set before the call, as they are read here. A caller
    /// that wants another phaseEnd sets it afterwards, or it is overwritten.
    /// </summary>
    void Enter(Phase phase, float from = 0)
    {
        var before = Current;
        Current = phase;
        life?.Loose = TripLeg == Leg.Home ? 1 : .15f;
        string state = phase == Phase.Lie ? lieState : phase == Phase.Turn ? turnState : states[(int)phase];
        bool isQuiet = phase is Phase.SitIdle or Phase.LookAtDriver;
        // Walk and TurnOn change the speed and leave it to this line to set it back.
        animator.Speed = 1;
        if (from > 0) animator.Play(state, from);
        else animator.CrossFade(state, phase == Phase.LieLook || before == Phase.LieLook ? lookFade * 1.4f : isQuiet ? lookFade : fade);
        // from is the share already played. A state of 4 s ends after 3.875 s, so the next fade
        // begins before it runs out; the quiet ones run their full length.
        phaseEnd = Clock.Now + (1 - from) * Length(state) - (isQuiet ? 0 : fade / 2);
    }

    void GoOn(string state) => phaseEnd = Clock.Now + Length(state);

    protected override void OnUpdate()
    {
        // Watch comes first, as LooksBack and LookOn judge by its times. Tap may change the phase,
        // so the tests below come after it.
        Watch();
        Tap();
        if (Current == Phase.Walk) { Walk(); return; }
        if (Current == Phase.Turn) { TurnOn(); return; }
        if (TripLeg == Leg.There) Settle();
        if (Current is Phase.LookAtDriver or Phase.LookAtDriverBark) { LookOn(); return; }
        if (!LooksBack() && Clock.Now >= phaseEnd) End();
    }

    /// What follows a phase that is over.
    void End()
    {
        // Walk, Turn and the looks at the driver have no case, since OnUpdate returns before it
        // gets here.
        switch (Current)
        {
            case Phase.SitIdle: SitOn(); break;
            case Phase.LookAround or Phase.SitBark or Phase.Groom: Enter(Phase.SitIdle); break;
            case Phase.LieDown: StartLying(); break;
            case Phase.Lie: LieOn(); break;
            case Phase.SleepStart: BeginSleep(); break;
            // The time is checked at the end of a loop, so sleep may outlast sleepUntil by part of
            // one.
            case Phase.Sleep: if (Clock.Now >= sleepUntil) Enter(Phase.SleepEnd); else GoOn(S.Sleep); break;
            case Phase.SleepEnd: WakeUp(); break;
            case Phase.GetUp: SitUp(); break;
            case Phase.StandUp or Phase.RiseFromLie: HeadOff(); break;
            case Phase.LieDownStanding: BeginVisit(); break;
            case Phase.SitDown:
                // Home comes first, because SitUp calls Enter, which reads TripLeg.
                BeHome();
                tripAllowedAt = After(secondsBetweenTrips);
                SitUp();
                break;
            case Phase.LieLook: LookedEnough(); break;
        }
    }

    void SitOn()
    {
        // The rate for a minute is shared out by the length of a loop: at .15, a loop of 4 s ends
        // in a bark with a chance of .01.
        if (Happens(Length(S.Sit) * barksPerMinute / 60)) Enter(Phase.SitBark);
        else if (--cyclesLeft > 0) GoOn(S.Sit);
        else
        {
            NewCycles();
            // A choice is tried when those before it have failed. If TripStarts is true, leg and
            // spot are already set, so StandUp has to follow.
            Enter(TripStarts() ? Phase.StandUp : Clock.Now >= lieAllowedAt && Happens(lieDownChance) ? Phase.LieDown : Happens(groomChance) ? Phase.Groom : Phase.LookAround);
        }
    }

    void SitUp()
    {
        lieAllowedAt = After(sitSecondsBeforeLying);
        NewCycles();
        // woken is read before it is cleared: a disturbed pet barks before it sits still.
        Enter(woken ? Phase.SitBark : Phase.SitIdle);
        woken = false;
    }
}
