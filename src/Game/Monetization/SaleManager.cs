using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Monetization;

/// Decides when something is cheaper for a while. Never, so far.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class SaleManager : Component
{
    public static SaleManager? Instance => GameHost.Single<SaleManager>();
    public void ScheduleSale(PlayerData player) { }
}
