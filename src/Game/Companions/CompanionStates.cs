/*
 * Holds the state names that pet animators play and report, in one spelling for the code that
 * starts a motion and the code that recognises it. They are compared by value: CompanionVoice
 * tells a bark or petting from the reported name alone, so a changed string has to match the
 * animator's own.
 */
namespace Roadmirth.Game.Companions;

/// Names of the motions that pets have in common.
static class CompanionStates
{
    public const string
        Sit = "Sitting_loop_1", LookAround = "Sitting_loop_2", Bark = "Sitting_Bark", Petted = "Sitting_Petting", SitDown = "Sitting_start", StandUp = "Sitting_end", Stand = "Idle_3",
        LookAtDriver = "Sitting_LookAtDriver", LookAtDriverBark = "Sitting_LookAtDriver_Bark", Groom = "Sitting_Groom",
        LieDown = "Lying_down", GetUp = "Lying_up", Lie1 = "Lying_loop_1", Lie2 = "Lying_loop_2", Lie3 = "Lying_loop_3", LieLook = "Lying_LookAtDriver",
        FallAsleep = "Sleep_start", Sleep = "Sleep_loop", WakeUp = "Sleep_end",
        StandFromSit = "Stand_from_sit", StandFromLie = "Stand_from_lie", SitFromStand = "Sit_from_stand", LieFromStand = "Lie_from_stand",
        Walk = "Walk_loop", Run = "Run_loop", TurnLeft = "Turn_left", TurnRight = "Turn_right", TurnAroundLeft = "Turn_around_left", TurnAroundRight = "Turn_around_right";

    /// What a walk through the cab takes.
    public static readonly string[] OfTrips = [StandFromSit, StandFromLie, SitFromStand, LieFromStand, Walk, TurnLeft, TurnRight, TurnAroundLeft, TurnAroundRight];

    /// <summary>
    /// Static fields are initialised from top to bottom, so this has to stay below OfTrips, which
    /// it spreads in. SitDown, StandUp and Stand are not in it.
    /// </summary>
    public static readonly string[] Needed =
        [Sit, LookAround, Bark, Petted, LookAtDriver, LookAtDriverBark, Groom, LieDown, GetUp, Lie1, Lie2, Lie3, LieLook, FallAsleep, Sleep, WakeUp, Run, .. OfTrips];
}
