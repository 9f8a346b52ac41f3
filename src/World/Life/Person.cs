using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// Who somebody is: his shape ("" until all are there), what he wears, and what he is at, by its name in content/behaviors.json.
public sealed record Figure(string Kind, int Dress, string Does);

/// Somebody who stands or sits in a region, relative to it. Two who are at something together have the same pair.
public sealed record Person(Vector3 At, float Heading, Figure Who, int Pair = 0)
{
    /// For who only looks at the region: he holds still.
    internal Prop Still()
    {
        var (number, behavior) = (Math.Abs((int)(At.X * 7 + At.Z * 3)), Behavior.Get(Who.Does));
        return Figures.Still(Who.Kind, behavior.Motion, number % 4 * .25f + .1f, Who.Dress);
    }
}
