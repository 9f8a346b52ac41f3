/*
 * Sets benches, roadside things and, in southern regions, dry stone walls along the roads that are
 * not yards. Along walks one side of a road, takes the next thing in turn, asks IsOpen about the
 * place and lets KindAt choose the variant. It notes what it sets in taken, which Walls reads to
 * leave room, so on each road Along has to come first.
 */
namespace Roadmirth.World;

/// Puts up what people leave beside country roads, so that a mile never looks like the last one.
sealed class Wayside(Layout region, Mouth[] mouths, GroundShape ground, GroundCover cover, Clearings clearings)
{
    const double apart = 88, walls = 4, alone = 55;
    /// <summary>
    /// Must not be empty, since Along takes the remainder by its length.
    /// </summary>
    readonly WaysideThing[] things = WaysideThing.Of(region.Record.Id);
    readonly List<(Vector3 At, float Room)> taken = [];
    /// <summary>
    /// What KindAt has handed out so far, over the roads done, so that variants spread across the
    /// region.
    /// </summary>
    readonly List<(Vector3 At, Prop Kind)> known = [];

    public void Build(Pieces pieces)
    {
        foreach (var spot in region.Record.PetSpots) pieces.PutLoose(WaysideThing.PetBench, ground.On(spot.X, spot.Z, -.03), spot.Heading);
        foreach (var road in region.Record.Roads.Where(road => !road.IsYard))
        {
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Along(pieces, road, side);
            if (region.IsSouthern) foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Walls(pieces, road, side);
        }
    }

    void Along(Pieces pieces, Road road, int side)
    {
        var (curve, dice) = (region.Roads[road.Id], new Random(road.Id.Length * 37 + side));
        int number = dice.Next(things.Length);
        // The draw moves a place up to 61.6 m on from its start, so neighbours are tried 26.4 to
        // 149.6 m apart.
        for (double start = 50; start < curve.Length - 90; start += apart)
        {
            double s = start + dice.NextDouble() * apart * .7;
            int turn = dice.Next(-6, 7);
            var thing = things[number % things.Length];
            var at = curve.At(s);
            var foot = at.Beside(side * (WidestNear(road, s) / 2 + thing.Away));
            // number stays as it is, so the same thing is tried again at the next place.
            if (!IsOpen(road, s, side, foot, thing)) continue;
            foot = ground.On(foot.X, foot.Z, -.03);
            double facing = at.Heading + turn + (!thing.IsForDrivers ? -90 * side : side > 0 ? -155 : 25); // towards those who come along on its side
            if (thing.IsHeavy)
            {
                // A heavy thing is fixed and needs a block of its own; a light one is put loose,
                // with a mass.
                pieces.Put(KindAt(foot, thing), foot, facing, lamp: thing.Lamp);
                pieces.Block(foot, thing.Size, facing);
            }
            else pieces.PutLoose(KindAt(foot, thing), foot, facing, mass: thing.Mass, lamp: thing.Lamp);
            taken.Add((foot, thing.Room));
            // One or two further on, so with three or more things none follows itself on this
            // side.
            number += 1 + dice.Next(2);
        }
    }

    /// The one whose like is farthest away.
    Prop KindAt(Vector3 foot, WaysideThing thing)
    {
        // Each variant counts by its nearest like, and the largest distance wins: 300 m beats 120.
        // One not yet used counts as farthest, and on a tie the first stays, which is the thing's
        // own Prop.
        var kind = thing.Others.Prepend(thing.Prop).MaxBy(one => known.Where(other => other.Kind == one).Select(other => Vector3.Distance(other.At, foot)).DefaultIfEmpty(float.MaxValue).Min())!;
        // The choice is recorded here, so call this only for a thing that will be placed.
        known.Add((foot, kind));
        return kind;
    }

    /// Before a post drivers turn for its outer lane early, over the grass.
    double WidestNear(Road road, double s)
    {
        const double early = 45;
        // With 7 m here and 10 m at 45 m on, things stand back as from a road of 10.
        return Math.Max(region.WidthAt(road, s), Math.Max(region.WidthAt(road, s - early), region.WidthAt(road, s + early)));
    }

    /// Each place has one story: nothing else stands beside those who work, or beside a breakdown.
    bool IsAlone(Vector3 foot) => !region.IsKeptClear(foot.X, foot.Z, alone) && !Array.Exists(region.Record.SceneSpots, spot => Math.Abs(spot.X - foot.X) + Math.Abs(spot.Z - foot.Z) < alone);

    /// <summary>
    /// All must hold. The ground may slope about 17 degrees at most and differ from the road's
    /// height by 2.5 m plus a twentieth of Away. A field rules the place out unless it is meadow.
    /// Things for the woods need closed wood near; others must not stand in it.
    /// </summary>
    bool IsOpen(Road road, double s, int side, Vector3 foot, WaysideThing thing) =>
        IsAlone(foot) && region.PavementAt(road, s) == null && !region.Has(road, SectionKind.Tunnel, s, 30) && !region.Has(road, SectionKind.Bridge, s, 12) && Streets.IsOpen(region, mouths, road, s, side, 14)
        && clearings.IsFree(foot.X, foot.Z, thing.Room) && ground.FromPavement(foot.X, foot.Z) > Math.Min(thing.Away, 14) - 1 && ground.FromWater(foot.X, foot.Z) > 3
        && ground.Normal(foot.X, foot.Z).Y > .955f && Math.Abs(ground.Height(foot.X, foot.Z) - region.Roads[road.Id].Height(s)) < 2.5f + thing.Away * .05f
        && cover.FieldAt(foot.X, foot.Z) is null or { Crop: "meadow" } && (thing.InWoods ? IsNearWood(foot) : cover.WoodAt(foot.X, foot.Z) is not { Density: Density.Closed });

    /// <summary>
    /// One of four points, 35 m off, is enough, so the foot itself may be in a glade.
    /// </summary>
    bool IsNearWood(Vector3 at) => Array.Exists((int[])[0, 90, 180, 270], angle => cover.WoodAt(at.X + 35 * MathF.Sin(angle * MathF.PI / 180), at.Z + 35 * MathF.Cos(angle * MathF.PI / 180)) is { Density: Density.Closed });

    /// Low walls of loose stones, some way along the road and then none.
    void Walls(Pieces pieces, Road road, int side)
    {
        var curve = region.Roads[road.Id];
        for (double s = 30; s < curve.Length - 30; s += walls)
        {
            // The noise changes slowly over 110 m against steps of 4 m, so neighbouring pieces
            // mostly agree and walls come in long runs. The second argument gives each side its
            // own pattern.
            if (Noise.At(s / 110, road.Id.Length * 7 + side * 3, 44) < .5f) continue;
            var at = curve.At(s);
            var foot = at.Beside(side * (region.WidthAt(road, s) / 2 + 6.2));
            // Half a piece's length is added to a thing's room, as the distance is taken from the
            // wall's middle.
            if (region.PavementAt(road, s) != null || region.Has(road, SectionKind.Tunnel, s, 30) || region.Has(road, SectionKind.Bridge, s, 12) || region.Has(road, SectionKind.Toll, s, 60) || !Streets.IsOpen(region, mouths, road, s, side, 16)
                || !clearings.IsFree(foot.X, foot.Z, 2) || taken.Exists(thing => Vector3.Distance(thing.At, foot) < thing.Room + walls / 2) || ground.FromPavement(foot.X, foot.Z) < 4.8 || ground.FromWater(foot.X, foot.Z) < 6) continue;
            Vector3 here = ground.Surface(foot.X, foot.Z), lower = ground.On(at.Beside(side * (region.WidthAt(road, s) / 2 + 12)).X, at.Beside(side * (region.WidthAt(road, s) / 2 + 12)).Z);
            if (at.Position.Y - lower.Y > 1.5f || Math.Abs(here.Y - at.Position.Y) > 1.4f) continue; // guard rails stand there
            // Sunk .12 so that no gap shows below the stones on uneven ground.
            pieces.PutLoose(WaysideThing.DryWall, here - Vector3.UnitY * .12f, at.Heading, mass: WaysideThing.DryWallMass, tint: new(.92f + .16f * Noise.Dice((int)s, side, 9)));
        }
    }
}
