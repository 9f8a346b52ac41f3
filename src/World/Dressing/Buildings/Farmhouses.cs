/*
 * Chooses places for farms when it is made, and builds them later. The constructor takes the
 * recorded farms first, then looks for places at bends of country roads, then tries a loose grid
 * over the region; Settle tests a place, and Add stores it, lights it, plants trees and clears the
 * ground, so that earlier farms keep later ones away. Build reads only the two lists that this
 * leaves and turns them into meshes, blocks and halos. In a desert both lists stay empty and Build
 * adds nothing.
 */
namespace Roadmirth.World;

/// Lonely farmhouses far from the road and at its bends, so that people seem to live in the whole land: by night their windows are lit.
sealed class Farmhouses
{
    const int apart = 160; // metres
    /// Metres that a road runs straight on before a bend with a farmhouse.
    const double straight = 90;
    /// Where to look for its place, best first: metres ahead of where the road turns away, and aside.
    static readonly int[] ahead = [100, 120, 140, 160, 190, 220, 60, 30, 0, -30, -60], aside = [0, 25, -25, 40, -40, 55, -55];
    /// <summary>
    /// The ground is flat enough while its normal's Y is above .962, a slope of less than about 16
    /// degrees.
    /// </summary>
    const float fromRoad = 90, nearRoad = 36, fromRails = 13, fromWater = 20, room = 11, barn = 15, flat = .962f;
    static readonly Vector3 size = new(11, 5.2f, 8), barnSize = new(14, 5, 9), lamp = new(1, .62f, .26f);
    static readonly Vector3 tin = Hex(0x8D9498);
    static readonly uint[] roofs = [0xA4553C, 0x8B4A38, 0x6E5A50], tiles = [0xB4573C, 0xC0694A], walls = [0xEADFC9, 0xE2CFAE, 0xD9D2C4], lime = [0xF8F4EA, 0xF4ECDC, 0xF2DDB8];

    readonly bool isSouthern;
    /// <summary>
    /// Number picks the colours in Build as a remainder, so it must not be negative, or the index
    /// would be, too. That is what the 1000 and 2000 added to it are for.
    /// </summary>
    readonly List<(Vector3 House, Vector3 Barn, float Heading, int Number)> all = [];
    readonly List<(Prop Shape, Vector3 Foot, float Heading, float Tall)> trees = [];

    public Farmhouses(Layout region, GroundShape ground, GroundCover cover, Clearings clearings, LampField lamps)
    {
        if (region.Record.Ground.IsDesert) return;
        isSouthern = region.IsSouthern;
        // Recorded farms skip the tests of Settle and stand where the record says.
        foreach (var farm in region.Record.Farms ?? []) Add(ground.On(farm.X, farm.Z), (float)farm.Heading, (int)farm.X + 2000);
        int most = (int)(region.Half / apart);
        foreach (var road in region.Record.Roads.Where(road => road.IsCountryRoad)) AtBends(region.Roads[road.Id], road.Id.Length);
        for (int i = -most; i <= most; i++)
            for (int j = -most; j <= most; j++)
            {
                // Each farm is moved off its grid point by a share of the cell: a throw of 0 moves
                // it .3 of 160 metres, 48, to one side. The throws depend on i and j alone, so the
                // same cell gives the same place again.
                float x = (i + .6f * (Noise.Dice(i, j, 97) - .5f)) * apart, z = (j + .6f * (Noise.Dice(i, j, 98) - .5f)) * apart, heading = Noise.Dice(i, j, 99) * 180;
                Settle(x, z, heading, i * 7 + j * 3 + 1000, fromRoad);
            }

        // a lit window gives drivers something to look at where the road turns away
        void AtBends(Curve road, int number)
        {
            // Both directions of travel are searched, as a bend has a different view from either
            // side. For -1, before lies farther along the curve than here.
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
                for (double s = straight; s < road.Length - straight; s += 20)
                {
                    Station here = road.At(s), before = road.At(s - way * straight), after = road.At(s + way * straight);
                    // A bend counts if the road turned by at most 5 degrees over the last 90
                    // metres and turns by at least 20 over the next: headings of 10, 12 and 40
                    // pass, with turns of 2 and 28.
                    if (Math.Abs(Curve.TurnBetween(before.Heading, here.Heading)) > 5 || Math.Abs(Curve.TurnBetween(here.Heading, after.Heading)) < 20) continue;
                    // For one distance aside it goes through the whole list ahead, so places
                    // straight in the driver's view come before any to the side. Settle changes
                    // something only where it succeeds, which ends the search.
                    foreach (var at in aside.SelectMany(x => ahead.Select(z => here.Position + here.Right * x + here.Ahead * (way * z))))
                        if (IsSeen(before.Position, at) && Settle(at.X, at.Z, (float)here.Heading + 70, number + (int)s, nearRoad)) break;
                    // With the 20 of the loop this goes on 200 metres farther, whether a place was
                    // found or not, so that one bend isn't searched again and again.
                    s += 2 * straight;
                }
        }

        // Looks for wood at seven points between driver and house; the first 30 and the last 10
        // percent of the way aren't tested.
        bool IsSeen(Vector3 from, Vector3 at) => !Array.Exists((float[])[.3f, .4f, .5f, .6f, .7f, .8f, .9f], share => Vector3.Lerp(from, at, share) is var p && cover.WoodAt(p.X, p.Z) != null);

        bool Settle(float x, float z, float heading, int number, float away)
        {
            var house = ground.On(x, z);
            if (!IsOpen(house, away) || !IsOpen(Beside(house, heading), away)) return false;
            Add(house, heading, number);
            return true;
        }

        Vector3 Beside(Vector3 house, float heading)
        {
            var at = house + Vector3.Transform(Vector3.UnitX * barn, Actor.Facing(heading));
            return ground.On(at.X, at.Z);
        }

        void Add(Vector3 house, float heading, int number)
        {
            var other = Beside(house, heading);
            all.Add((house, other, heading, number));
            lamps.Add(house + Vector3.UnitY * 2.7f, 19, 1); // its windows light the grass around it
            lamps.Add(Lamp(house, other, heading), 36, 1.5f);
            // Remembers where this farm's trees begin. Plant must run before the clearing, as it
            // asks clearings itself and could find its own yard or its other trees in the way.
            int before = trees.Count;
            Plant(house, Vector3.Normalize((other - house) with { Y = 0 }), number);
            foreach (var at in (ReadOnlySpan<Vector3>)[house, other]) clearings.Clear(at, room - 3);
            foreach (var tree in trees.Skip(before)) clearings.Clear(tree.Foot, 1);
        }

        // old trees at the gable keep off the wind, a slim one or two among them
        void Plant(Vector3 house, Vector3 way, int number)
        {
            const float gable = 11, apart = 5.5f;
            var (broad, slim, high) = Trees.Planted(region.Record.Ground.SingleTree);
            for (int k = 0; k < 4; k++)
            {
                float size = Noise.Dice(number, k, 96);
                // The row stands beyond the gable that looks away from the barn, across the line
                // between the two: 8.25 and 2.75 metres to either side.
                var at = house - way * (gable + 4 * size) + new Vector3(-way.Z, 0, way.X) * ((k - 1.5f) * apart);
                if (ground.FromPavement(at.X, at.Z) < fromRails || ground.FromWater(at.X, at.Z) < 3 || !clearings.IsFree(at.X, at.Z, room - 3)) continue;
                // Of four numbers in a row one or two divide by 3: number 999 gives slim trees at
                // k = 0 and 3, number 995 only at k = 1.
                bool isSlim = (k + number) % 3 == 0;
                var shapes = Trees.Get(isSlim ? slim : broad).Shapes;
                trees.Add((shapes[k % shapes.Length], ground.On(at.X, at.Z, -.15), size * 360, (isSlim ? high : 9) + 4 * size));
            }
        }

        // The parameter hides the constant of the same name: farms at bends may stand 36 metres
        // from a road, others need 90. Of the fields only meadows may be built on.
        bool IsOpen(Vector3 at, float fromRoad) => Math.Max(Math.Abs(at.X), Math.Abs(at.Z)) < region.Half - room && ground.FromRoad(at.X, at.Z) > fromRoad && ground.FromPavement(at.X, at.Z) > fromRails && ground.FromWater(at.X, at.Z) > fromWater && clearings.IsFree(at.X, at.Z, room)
            && cover.WoodAt(at.X, at.Z) == null && cover.FieldAt(at.X, at.Z) is null or { Crop: "meadow" } && !cover.IsNearRock(at.X, at.Z) && ground.Normal(at.X, at.Z, 6).Y > flat && !region.IsKeptClear(at.X, at.Z, room);
    }

    /// The lamp in the yard, before the space between house and barn.
    static Vector3 Lamp(Vector3 house, Vector3 barn, float heading) => Vector3.Lerp(house, barn, .45f) + Vector3.Transform(new(0, 4.4f, size.Z / 2 + 2), Actor.Facing(heading));

    public void Build(Pieces pieces)
    {
        foreach (var (shape, foot, heading, tall) in trees)
        {
            pieces.Put(shape, foot, heading, tall / 10);
            pieces.Block(foot, new(.045f * tall, 4, .045f * tall), heading);
        }
        foreach (var (house, barn, heading, number) in all)
        {
            var mesh = pieces.Mesh(.02f);
            Vector3 wall = Hex(Pick(isSouthern ? lime : walls)), roof = Hex(Pick(isSouthern ? tiles : roofs));
            // Put also moves the mesh's Pose, and what follows is placed in it: windows and
            // chimney must come before the barn's Put, gate and loft after it.
            Put(house, size, wall, roof);
            foreach (var way in (ReadOnlySpan<Vector3>)[-Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ]) // before the fourth wall stands the barn
            {
                // Way points along an axis, so its product with size picks the width or the depth:
                // 5.54 metres to the gable, 4.04 to the long walls, with .04 to keep the panes off
                // them.
                Vector3 aside = new(way.Z, 0, way.X), middle = way * (Math.Abs(Vector3.Dot(way, size)) / 2 + .04f) + Vector3.UnitY * 2.7f;
                foreach (float off in (ReadOnlySpan<float>)[-2, 2]) Window(way, aside * .8f, middle + aside * off);
                pieces.Halos.Add(new(Vector3.Transform(middle + way, mesh.Pose), 4, 4, lamp, .9f, true) { Lamp = LampGroup.Window });
            }
            // The same reckoning as in the constructor, so the halo hangs where the light on the
            // grass comes from.
            var yard = Lamp(house, barn, heading);
            pieces.Halos.Add(new(yard, 4.5f, 4.5f, lamp, 1, true) { Lamp = LampGroup.Wall });
            mesh.Box(new(3, 8, 1), new(.9f, 2.6f, .9f), roof * .8f);
            Put(barn, barnSize, isSouthern ? wall * .95f : Hex(0x9C4634), isSouthern ? roof : tin);
            if (!isSouthern) BarnGate.Hang(pieces, mesh, barnSize.Z / 2);
            Loft();
            mesh.Pose = Matrix4x4.CreateTranslation(yard);
            // The post goes down 5 metres from a lamp hung 4.4 above the line between house and
            // barn, so its foot stays in the ground where the yard dips a little.
            mesh.Tube(new(0, -5, 0), new(0, 0, 0), .11f, .08f, 4, Hex(0x6D4A33), false);
            pieces.Add(Engine.Ground.Solid, mesh, float.MaxValue, shadow: true);

            uint Pick(uint[] colours) => colours[number % colours.Length];

            void Window(Vector3 way, Vector3 half, Vector3 at)
            {
                var high = Vector3.UnitY * .85f;
                mesh.Shine = .8f;
                mesh.Face(way, Landmarks.Lit, at - half - high, at + half - high, at + half + high, at - half + high);
                mesh.Shine = 0;
            }

            // somebody is still at work: light falls out of both gables
            void Loft()
            {
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    const float half = 1.1f, low = 5, high = 6.9f;
                    float wall = side * (barnSize.X / 2 + .05f);
                    mesh.Shine = .8f;
                    mesh.Face(new(side, 0, 0), Landmarks.Lit, new(wall, low, -half), new(wall, low, half), new(wall, high, half), new(wall, high, -half));
                    mesh.Shine = 0;
                    pieces.Halos.Add(new(Vector3.Transform(new(wall + side, 6, 0), mesh.Pose), 4, 4, lamp, .9f, true) { Lamp = LampGroup.Window });
                }
            }

            void Put(Vector3 foot, Vector3 size, Vector3 wall, Vector3 roof)
            {
                // Turns first and moves afterwards; the other way round the building would swing
                // about the region's middle.
                mesh.Pose = Matrix4x4.CreateFromQuaternion(Actor.Facing(heading)) * Matrix4x4.CreateTranslation(foot);
                PlainHouse.Build(mesh, size, 3.4f, wall, roof);
                pieces.Block(foot, size, heading);
            }
        }
    }
}
