namespace Roadmirth.Game.Drive;

public enum RecoveryPopupReason { None, Flipped, Stuck, NoGround }

/// Decides when a driver in trouble is offered help, and until when. Told now and then how his truck is doing.
public sealed class RecoveryWatch
{
    float flippedTimer, stuckTimer, clearTimer, noGroundTimer;

    // seconds
    public float flippedRecoveryDelay { get; init; } = 4;
    public float stuckRecoveryDelay { get; init; } = 8;
    public float recoveryPopupHideDelay { get; init; } = 2;
    public float noGroundPopupDelay { get; init; } = 3;

    /// What he is offered help for.
    public RecoveryPopupReason Reason { get; private set; }
    /// It won't find ground by itself any more.
    public bool IsFallen => noGroundTimer >= noGroundPopupDelay;

    public void Look(float passed, bool hasGround, bool isFlipped, bool isStuck, bool isMoving)
    {
        bool isInTrouble = isFlipped || isStuck;
        noGroundTimer = hasGround ? 0 : noGroundTimer + passed;
        flippedTimer = isFlipped ? flippedTimer + passed : 0;
        // Who takes his foot off to ask for help, or to try again, is as stuck as before: only a truck that moves has come free.
        clearTimer = isInTrouble || !isMoving ? 0 : clearTimer + passed;
        stuckTimer = isStuck ? stuckTimer + passed : clearTimer >= recoveryPopupHideDelay ? 0 : stuckTimer;
        bool isOver = Reason switch
        {
            RecoveryPopupReason.NoGround => hasGround,
            RecoveryPopupReason.Stuck => clearTimer >= recoveryPopupHideDelay, // a truck that rocks back and forth isn't out yet
            _ => !isInTrouble,
        };
        if (isOver) Reason = RecoveryPopupReason.None;
        if (Reason != RecoveryPopupReason.None) return;
        if (IsFallen) Reason = RecoveryPopupReason.NoGround;
        else if (flippedTimer >= flippedRecoveryDelay) Reason = RecoveryPopupReason.Flipped;
        else if (stuckTimer >= stuckRecoveryDelay) Reason = RecoveryPopupReason.Stuck;
    }

    /// He has tried everything: no need to wait longer.
    public void GiveUp() => stuckTimer = stuckRecoveryDelay;

    public void Wait() => stuckTimer = 0;

    public void Reset()
    {
        flippedTimer = stuckTimer = clearTimer = noGroundTimer = 0;
        Reason = RecoveryPopupReason.None;
    }
}
