namespace Roadmirth.World;

/// The garden, up to the pavement.
sealed partial class HouseMason
{
    /// A point of the garden, on the ground.
    Vector3 On(float x, float z, float up)
    {
        var p = Vector3.Transform(new(x, 0, z), pose);
        return new(x, ground.Surface(p.X, p.Z).Y - foot + up, z);
    }

    /// Path to the door, fence or hedge at the street, beds, a tree or firewood for the winter.
    void Garden()
    {
        foreach (var side in Sides)
            if (!side.IsFront) Foot(side);
        if (yard < 1.5f) return; // the door opens onto the pavement
        if (Sells != null)
        {
            var forecourt = new ShopYard(ground, Vector3.Transform(new(0, 0, hz), pose), Vector3.TransformNormal(Vector3.UnitZ, pose));
            forecourt.Pave(paving, farPaving, soil, Hex(style.Flags), hx);
            Inlay.Lay(pieces, forecourt, hx, style.Trim, isWoven: Sells is "Blankets" or "Pottery", stairs);
            foreach (int s in style.IsFlat ? (ReadOnlySpan<int>)[-1] : [-1, 1]) pieces.PutLoose(Streets.Planter, forecourt.On(s * (hx - .7f), forecourt.Deep(s * (hx - .7f)) * .7f), 0, 1.25f);
            if (!style.IsFlat) forecourt.Plant(pieces, Flowers, hx);
            Festoon(forecourt);
            if (style.IsFlat) Courts();
            return;
        }
        float kerb = hz + Math.Clamp(yard - 3.4f, 1.2f, 9);
        for (float z = hz + 1.1f; z < kerb + .8f; z += .9f)
            near.Face(Vector3.UnitY, stone * (.95f + .1f * dice.NextSingle()), On(-.55f, z, .07f), On(.55f, z, .07f), On(.55f, z + .8f, .07f), On(-.55f, z + .8f, .07f));
        int shaded = trimDice.Next(2) * 2 - 1;
        if (!IsOpen(shaded, arbourDeep)) shaded = IsOpen(-shaded, arbourDeep) ? -shaded : 0;
        if (shaded != 0) Arbour(Sides[shaded > 0 ? 2 : 3]);
        float left = hx + (shaded < 0 ? arbourDeep + .6f : 1.6f), right = hx + (shaded > 0 ? arbourDeep + .6f : 1.6f);
        if (dice.NextSingle() < style.Fences)
        {
            int kind = isCabin ? 0 : dice.Next(3);
            bool isWalled = style.Trim is Trim.Stone or Trim.Paint;
            foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(-left, -1.0f), (1.0f, right)])
                if (isWalled) Wall(new(from, kerb), new(to, kerb));
                else if (kind == 1) Hedge(from, to, kerb);
                else Fence(from, to, kerb, kind == 0 ? beamLight : white);
            if (isWalled) foreach (float x in (ReadOnlySpan<float>)[-left, right]) if (IsOpen(Math.Sign(x), 2)) Wall(new(x, kerb), new(x, -hz));
        }
        for (int i = 0; i < 3; i++) // beds under the windows
            Plant(dice.Next(3) == 0 ? Plants.Bush : style.IsFlat || dice.Next(2) == 0 ? Plants.Broom : Plants.Briar, (dice.Next(2) * 2 - 1) * (1.6f + dice.NextSingle() * Math.Max(0, hx - 1.6f)), hz + .8f, .62f);
        if (dice.Next(3) > 0)
        {
            var shapes = Trees.Get(style.IsFlat ? "olive" : "apple").Shapes;
            float x = (shaded != 0 ? -shaded : dice.Next(2) * 2 - 1) * (hx + 2.1f);
            pieces.PutLoose(shapes[dice.Next(shapes.Length)], Vector3.Transform(On(x, 0, -.05f), pose), dice.Next(360), .46f + .12f * dice.NextSingle(), trunk: .4f);
        }
        else if (dice.Next(2) == 0 && shaded <= 0)
            for (int k = 0; k < 9; k++)
                near.Tube(new(hx + .05f, .35f + k % 3 * .32f, -hz * .4f + k / 3 * .34f), new(hx + .95f, .35f + k % 3 * .32f, -hz * .4f + k / 3 * .34f), .16f, .16f, 5, beamLight, true, 0, Hex(0xD9BB8C));
    }

    /// What grows along a wall, where nobody mows.
    void Foot(Side side)
    {
        for (float along = .4f - side.Half; along < side.Half; along += .8f + dice.NextSingle())
        {
            var at = side.At(along, 0, .3f);
            var prop = dice.Next(9) switch { 0 or 1 => Plants.Bush, 2 => Plants.Broom, 3 or 4 => style.IsFlat ? null : Plants.Daisies, _ => style.IsFlat ? null : Plants.DryGrass };
            if (prop != null) Plant(prop, at.X, at.Z, prop == Plants.DryGrass ? 1.2f : .5f);
        }
    }

    void Plant(Prop prop, float x, float z, float size) => pieces.Put(prop, Vector3.Transform(On(x, z, -.05f), pose), dice.Next(360), size);

    /// Whether there is room beside the house: no neighbour, no road, no steep slope.
    bool IsOpen(int side, float deep)
    {
        const float level = .9f, fromRoad = 2.6f;
        foreach (float z in (ReadOnlySpan<float>)[-hz * .6f, hz * .6f])
        {
            var at = Vector3.Transform(new(side * (hx + deep), 0, z), pose);
            if (!clearings.IsFree(at.X, at.Z, deep - .5f) || ground.FromPavement(at.X, at.Z) < fromRoad || Math.Abs(On(side * (hx + deep), z, 0).Y - On(side * hx, z, 0).Y) > level) return false;
        }
        return true;
    }

    /// Plastered, under tiles, with a pillar at each end. It goes along with the ground, and ends where a road begins.
    void Wall(Vector2 from, Vector2 to)
    {
        const float high = .85f, half = .16f, lip = .07f, fromRoad = 2.6f;
        var way = Vector2.Normalize(to - from);
        var (aside, tile) = (new Vector3(-way.Y, 0, way.X), style.IsFlat ? wall * 1.1f : HouseStyle.Clay);
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
        {
            int count = (int)MathF.Ceiling(Vector2.Distance(from, to) / (mesh == near ? 2.4f : 5));
            for (int i = 0; i < count; i++)
            {
                Vector3 p = At(i), q = At(i + 1), up = Vector3.UnitY * high;
                if (!Stands(i)) continue;
                var middle = Vector3.Transform((p + q) / 2, pose);
                if (mesh == near && !Stands(i - 1)) Pillar(p);
                if (mesh == near && !Stands(i + 1)) Pillar(q);
                if (mesh == far) pieces.Block(middle, Vector3.Abs(q - p) with { Y = high } + Vector3.Abs(aside) * (2 * half), heading);
                foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                {
                    Vector3 off = aside * (face * half), over = aside * (face * (half + lip)), thick = Vector3.UnitY * .1f;
                    mesh.Fabric = Fabric.Plaster;
                    mesh.Face(off, wall * .96f, p + off - up * .4f, q + off - up * .4f, q + off + up, p + off + up);
                    mesh.Fabric = Fabric.None;
                    mesh.Face(off + Vector3.UnitY, tile, p + over + up, q + over + up, q + up + thick, p + up + thick);
                    if (mesh == near) mesh.Face(off, tile * .72f, p + over + up - thick, q + over + up - thick, q + over + up, p + over + up);
                }
            }

            Vector3 At(int i) => Vector2.Lerp(from, to, (float)i / count) is var at ? On(at.X, at.Y, 0) : default;
            bool Stands(int i) => i >= 0 && i < count && Vector3.Transform((At(i) + At(i + 1)) / 2, pose) is var at && ground.FromPavement(at.X, at.Z) >= fromRoad;
            void Pillar(Vector3 foot)
            {
                near.Box(foot + Vector3.UnitY * .4f, new(.46f, 1.3f, .46f), wall);
                near.Box(foot + Vector3.UnitY * 1.1f, new(.58f, .12f, .58f), tile);
            }
        }
    }

    void Hedge(float from, float to, float kerb)
    {
        for (float x = from + .5f; x < to; x += .85f) Plant(Plants.Hedge, x, kerb, .92f + .16f * dice.NextSingle());
    }

    void Fence(float from, float to, float kerb, Vector3 colour)
    {
        var feet = new Vector3[GardenFence.Count(to - from) + 1];
        for (int i = 0; i < feet.Length; i++) feet[i] = Vector3.Transform(On(from + (to - from) * i / (feet.Length - 1), kerb, 0), pose);
        for (int i = 0; i + 1 < feet.Length; i++) if (IsGrown(feet[i]) && IsGrown(feet[i + 1])) GardenFence.Build(pieces, feet.AsSpan(i, 2), colour);

        bool IsGrown(Vector3 at) => ground.FromPavement(at.X, at.Z) > 0; // a yard's gate may open beside the house
    }
}
