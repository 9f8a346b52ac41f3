using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// Who is who among a region's people: nobody sees his own double, nor that of somebody who walks by.
public static class Looks
{
    /// The first looks are theirs who walk.
    public const int Walkers = 30;

    /// What somebody wears in this region.
    public static int In(RegionRecord region, int look) => Figures.In(region.Id switch { "WorldRegion2" => Fashion.Harbour, "WorldRegion3" => Fashion.Plains, "WorldRegion4" => Fashion.Desert, _ => Fashion.Valley }, look);

    internal static void Spread(List<Person> people, RegionRecord region)
    {
        const float sight = 45; // metres
        for (int i = 0; i < people.Count; i++)
        {
            var one = people[i];
            if (one.Who.Kind != "")
            {
                people[i] = one with { Who = one.Who with { Dress = In(region, one.Who.Dress) } };
                continue;
            }
            var near = people.Take(i).Select(other => (other.Who, Away: Vector3.Distance(other.At, one.At))).Where(static other => other.Away < sight).ToArray();
            int look = Enumerable.Range(Walkers, Figures.Looks - Walkers).MinBy(number => near.Sum(other => Likeness(number, other.Who) / other.Away));
            people[i] = one with { Who = one.Who with { Kind = Figures.KindOf(look), Dress = In(region, look) } };
        }
    }

    /// Twins count for much more than two who only wear the same shirt.
    static float Likeness(int look, Figure other)
    {
        bool isAsTall = Figures.KindOf(look) == other.Kind, wearsTheSame = Figures.HaveSameTop(look, other.Dress);
        return isAsTall && wearsTheSame ? 20 : isAsTall || wearsTheSame ? 1 : 0;
    }
}
