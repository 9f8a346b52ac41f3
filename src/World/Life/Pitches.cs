namespace Roadmirth.World;

public enum PitchKind { Parked, Stall, Washing }

/// Places of one kind side by side, and what may stand on any of them: a game decides anew on each visit. A size of nothing
/// stops nobody.
public sealed record Pitches(PitchKind Kind, Pose[] Spots, Vector3 Size, params Prop[] Looks)
{
    /// Each look is a thing of its own, whatever else looks the same.
    public Prop[] Looks { get; } = [.. Looks.Select(static look => look with { })];

    /// Everything everywhere for a game that shows some of it; for others what is usual.
    internal void Put(Pieces pieces, bool isPlayed)
    {
        for (int i = 0; i < Spots.Length; i++)
        {
            foreach (var look in isPlayed ? Looks : [Looks[i % Looks.Length]]) pieces.Put(look, Spots[i].At, Spots[i].Heading);
            if (!isPlayed && Size != default) pieces.Stand(Spots[i].At, Size, Spots[i].Heading);
        }
    }
}
