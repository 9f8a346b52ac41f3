namespace Roadmirth.Game.Jobs;

/// An offer of the quick list.
public sealed class QuickJobItemUI(QuickJobOffer offer) : JobCard(offer, offer.trailerID, JobRewardCalculator.CalculateForQuickJob(offer).xp)
{
    public QuickJobOffer offer { get; } = offer;
}
