using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Counts how far the player has driven, in the distances that he reads everywhere else. It goes into his profile with each save.
/// Shunting in yards makes no miles.
public sealed class DistanceBook : Component
{
    float metres;

    protected override void OnCreated() => SaveSystem.Writing.Listen(this, Enter);
    protected override void OnDestroyed() => Enter();

    protected override void OnUpdate()
    {
        if (RoadNavigator.Instance is not { IsInYard: true }) metres += MathF.Abs(VehicleManager.Instance?.GetSpeed() ?? 0) * Clock.Delta * WorldScale.Factor;
    }

    void Enter()
    {
        var driven = MathF.Floor(metres);
        if (driven < 1 || PlayerLevelManager.Instance is not { } profile) return;
        metres -= driven; // before the book is saved, which asks again
        profile.AddDistanceDriven(driven);
    }
}
