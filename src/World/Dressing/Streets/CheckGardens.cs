namespace Roadmirth.World;

/// Behind a check a low wall bears its name, with a bed around it: drivers who wait there look at it.
static class CheckGardens
{
    const float half = 4.6f, high = 1.9f;
    const double behind = 18, kerb = 12.5 + half; // metres past the check's middle, and from the road's edge: nobody runs into it

    public static void Build(Pieces pieces, Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
    {
        bool isDesert = region.Record.Ground.IsDesert;
        var stone = Mix(Hex(region.Record.Ground.PaleRock), Hex(0xE4D9C2), .3);
        foreach (var check in region.Record.Controls.Where(static control => control.Kind == ControlKind.Checkpost))
        {
            var (road, curve) = (region.RoadRecords[check.Road], region.Roads[check.Road]);
            double middle = curve.Nearest(check.X, check.Z).S;
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                var at = curve.At(middle + way * behind);
                var foot = at.Beside(way * (region.WidthAt(road, middle) / 2 + kerb));
                if (!clearings.IsFree(foot.X, foot.Z, half + 1) || ground.FromPavement(foot.X, foot.Z) < kerb - 2 || ground.FromWater(foot.X, foot.Z) < 4 || ground.Normal(foot.X, foot.Z).Y < .97f
                    || cover.FieldAt(foot.X, foot.Z) is { Crop: not "meadow" } || cover.WoodAt(foot.X, foot.Z) != null) continue;
                foot = ground.On(foot.X, foot.Z);
                double heading = at.Heading + (way > 0 ? 180 : 0) + way * 14; // towards those who come
                Wall(pieces, foot, heading, stone, check.Name);
                Bed(pieces, ground, foot, heading, isDesert);
            }
        }
    }

    static void Wall(Pieces pieces, Vector3 foot, double heading, Vector3 stone, string name)
    {
        var mesh = pieces.Mesh(.04f);
        mesh.Pose = Matrix4x4.CreateRotationY((float)(heading * Math.PI / 180)) * Matrix4x4.CreateTranslation(foot);
        for (int row = 0; row < 3; row++) // courses of rough blocks, shorter towards the top
            for (float x = -half + row * .3f; x < half - row * .3f - .2f; x += 1.8f)
                mesh.Box(new(x + .88f, high * (row + .5f) / 3 - .1f, 0), new(1.76f, high / 3, .8f - .06f * row), stone * (.80f + .24f * Noise.Dice((int)(x * 3), row, 51)), true);
        mesh.Box(new(0, high * .5f, .43f), new(half * 1.6f, high * .56f, .1f), stone * 1.12f, true);
        Letters.Write(mesh, name, new(0, high * .5f, .5f), Vector3.UnitZ, high * .38f, stone * .3f, half * 1.45f, 0);
        pieces.Add(Engine.Ground.Solid, mesh, 260, shadow: true);
        pieces.Block(foot, new(half * 2, high, .9f), heading);
    }

    /// Low plants before the wall, tall ones behind it.
    static void Bed(Pieces pieces, GroundShape ground, Vector3 foot, double heading, bool isDesert)
    {
        var (low, tall) = isDesert ? (Plants.Agave, Plants.Cactus) : (Plants.Broom, Plants.Briar);
        var here = new Station(0, foot, heading);
        for (int i = 0; i < 10; i++)
        {
            float x = -half - .6f + (half * 2 + 1.2f) * i / 9, chance = Noise.Dice(i, 1, 52);
            bool isTall = i % 4 == 1;
            var at = here.Beside(x) + here.Ahead * (isTall ? -1.6f - chance : 1.1f + 1.3f * chance);
            at = ground.On(at.X, at.Z, -.03);
            if (isTall && isDesert) pieces.Block(at, new(.5f, 4, .5f), 0);
            pieces.Put(isTall ? tall : chance < .3f ? Plants.Stone : low, at, i * 77, isTall ? .8f + .4f * chance : .6f + .5f * chance);
        }
    }
}
