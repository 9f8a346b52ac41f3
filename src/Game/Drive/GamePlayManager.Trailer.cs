using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// How he gets to the trailer that waits for him.
public sealed partial class GamePlayManager
{
    /// Who has to drive past it first reads so until he is there, and once it lies behind him, how far.
    void TellOfTrailer(Thing? trailer)
    {
        const float reads = 5, drives = 25; // seconds
        bool isNear = Navigator is { IsAtTrailer: true }, isPast = StandsBefore(trailer);
        bool hasPassed = false;
        Words Says() => (!isNear ? "Process to the loading area." : isPast ? Hints.BackUp : Words.Of((hasPassed |= HasPassed(trailer)) ? Navigator is { LeadsPast: true } ? "hint.past" : "hint.askew" : "first.back")).InOwnLanguage();
        var screen = new AlertScreen("info", ((Words)"Trailer is ready").InOwnLanguage(), Says()).Poll(Says, static (alert, says) => alert.Message.Words = says);
        Ui?.Tell(screen, isNear && !isPast ? drives : reads, holds: () => IsFresh && Navigator is not { IsPastSpot: true } && trailerHandler.vehicleHandler.vc is not { Powertrain.Transmission.Direction: < 0 });
        GameSfxManager.Instance?.PlaySFX(SFXType.UI_Popup);
        if (!isNear && trailer != null) TellOnceThere(trailer);
    }

    /// His coupling is before its nose, whichever way he looks: on his way round it lies before him, behind him, and before him again.
    bool HasPassed(Thing? trailer)
    {
        const float past = 1; // metres
        return trailer?.Get<VehicleController>()?.Kingpin is { } pin && trailerHandler.vehicleHandler.vc is { Hitch: { } hitch } truck && trailer.ToLocal(truck.Thing.ToWorld(hitch.At)).Z > pin.At.Z + past;
    }

    /// In another yard he would only read how to couple once he is past it.
    async Routine TellOnceThere(Thing trailer)
    {
        bool IsWanted() => IsJobActive && IsFresh && activeTrailer == trailer;
        await Until(() => !IsWanted() || Navigator is { IsAtTrailer: true });
        if (IsWanted()) TellOfTrailer(trailer);
    }

    /// He only has to back up to it, and is led there.
    bool StandsBefore(Thing? trailer)
    {
        const float far = 25, beside = 3, askew = 25; // metres, degrees
        return Driver.Instance is not { Help: DrivingHelp.None } && trailerHandler.vehicleHandler.vc is { Hitch: { NearestPin: { } pin, Nearest: var (way, yaw) } } && pin.Vehicle.Thing == trailer
            && way.Z is < 0 and > -far && Math.Abs(way.X) < beside && Math.Abs(yaw) < askew;
    }
}
