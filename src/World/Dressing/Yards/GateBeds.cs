namespace Roadmirth.World;

/// In dry land the strip between a road and a yard is planted from one gate to the other, with lanterns among the plants and a row of palms
/// above them: bare sand there is the first that drivers would see of it.
sealed class GateBeds
{
    const double gate = 17; // metres: where long rigs swing wide
    const float kerb = 1.3f, stem = 2.2f;

    static readonly Prop[] kinds = [TallFlowers.Lupins, TallFlowers.Primroses, TallFlowers.Plumes, TallFlowers.Paintbrush, TallFlowers.Lavender];
    static readonly Prop bush = Plants.Bush with { IsLush = true }, agave = Plants.Agave with { IsLush = true };

    readonly GroundShape ground;
    readonly GroundCover cover;
    readonly Clearings clearings;
    readonly List<(Vector3 Foot, double Heading)> lanterns = [];
    readonly List<Vector3> plants = [], palms = [];

    /// Takes its places from the clearings, and lights them.
    public GateBeds(Layout region, GroundShape ground, GroundCover cover, Clearings clearings, LampField lamps)
    {
        const double apart = .7, lit = 15, shaded = 11;
        const float wide = 2.4f, open = 1.5f; // metres: nothing hides a lantern
        (this.ground, this.cover, this.clearings) = (ground, cover, clearings);
        if (!region.Record.Ground.IsDesert) return;
        foreach (var place in region.Places)
        {
            foreach (var at in Strip(region, place, shaded))
                if (IsFree(at.Position, stem)) palms.Add(ground.On(at.Position.X, at.Position.Z, -.1));
            foreach (var at in Strip(region, place, lit))
            {
                if (!IsFree(at.Position) || palms.Exists(palm => PlaneMaths.XZDistance(palm, at.Position) < open)) continue;
                var foot = ground.On(at.Position.X, at.Position.Z);
                lanterns.Add((foot, at.Heading));
                lamps.Add(foot + 2 * Vector3.UnitY, 9, .8f);
            }
            foreach (var at in Strip(region, place, apart))
                if (at.Beside(wide * (2 * Dice(at.Position, 121) - 1)) is var foot && IsFree(foot) && !lanterns.Exists(one => PlaneMaths.XZDistance(one.Foot, foot) < open)) plants.Add(ground.On(foot.X, foot.Z, -.03));
        }
    }

    static float Dice(Vector3 at, int of) => Noise.Dice((int)(at.X * 3), (int)(at.Z * 3), of);

    bool IsFree(Vector3 at, float kerb = kerb) => ground.FromPavement(at.X, at.Z) >= kerb && clearings.IsFree(at.X, at.Z, .5);

    /// Places in its middle, so far apart.
    static IEnumerable<Station> Strip(Layout region, Place place, double apart)
    {
        var (road, curve, lane) = (region.RoadRecords[place.Road], region.Roads[place.Road], region.Roads[region.LaneOf(place).Id]);
        double[] gates = [.. new[] { lane.At(0), lane.At(lane.Length) }.Select(end => curve.Nearest(end.Position.X, end.Position.Z).S).Order()];
        double front = place.Yard.Min(corner => curve.Nearest(corner.X, corner.Z).Distance);
        for (double s = gates[0] + gate + apart / 2; s < gates[1] - gate; s += apart)
        {
            var at = curve.At(s);
            int side = Vector3.Dot(place.Middle - at.Position, at.Right) > 0 ? 1 : -1;
            yield return at with { Position = at.Beside(side * (region.WidthAt(road, s) / 2 + front) / 2) };
        }
    }

    public void Build(Pieces pieces)
    {
        foreach (var foot in plants)
        {
            // each kind stands in a drift of its own, with bushes and agaves between them
            float chance = Dice(foot, 126), turn = Dice(foot, 124) * 360, size = .8f + .5f * Dice(foot, 125);
            if (chance < .12f) pieces.Put(bush, foot, turn, size, Meadow.Dyed(cover, Plants.Bush, foot, Vector3.UnitY));
            else if (chance < .26f) pieces.Put(agave, foot, turn, size);
            else pieces.Put(kinds[(int)(Noise.At(foot.X / 7, foot.Z / 7, 122) * 2.4f * kinds.Length + Dice(foot, 123)) % kinds.Length], foot, turn, size, cover.Dye(foot, Vector3.UnitY));
        }
        foreach (var foot in palms)
        {
            pieces.Put(Palms.Tall, foot, Dice(foot, 127) * 360, .82f + .3f * Dice(foot, 128));
            pieces.Block(foot, new(.6f, 4, .6f), 0);
        }
        foreach (var (foot, heading) in lanterns)
        {
            pieces.Put(LampPosts.BedLantern, foot, heading);
            pieces.Block(foot, new(.3f, LampPosts.BedPost + .84f, .3f), heading);
            pieces.Halos.Add(new(foot + Vector3.UnitY * (LampPosts.BedPost + LampPosts.LanternFlame), 1.15f, 1.15f, new(1, .62f, .28f), 1, true) { Lamp = LampGroup.Street });
        }
    }
}
