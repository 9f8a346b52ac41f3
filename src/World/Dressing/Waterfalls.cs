/*
 * Builds a waterfall at a landmark, whose place is the foot. Build looks for the highest ground
 * around it, lays narrow strips of faces up the slope that way, and adds puffs of spray at the
 * foot. Heights come from GroundShape, so the water follows the rock.
 */
namespace Roadmirth.World;

/// White water that follows the rock down, with foam where it lands.
static class Waterfalls
{
    static readonly Vector3 foam = Hex(0xF4F8FA), blue = Hex(0xC2DCE6);

    /// How far it falls before a steep wall, whose rock would hide it.
    const float free = 2.2f;

    public static void Build(Pieces pieces, Layout region, GroundShape ground, Landmark mark)
    {
        var foot = new Vector3((float)mark.X, (float)mark.Y, (float)mark.Z);
        // it falls from the highest ground around its foot
        var (way, top) = (Vector3.UnitX, float.MinValue);
        // Tries 24 directions, 15 degrees apart, at 26 m; on a tie the first stays.
        for (int k = 0; k < 24; k++)
        {
            var out1 = new Vector3(MathF.Sin(k * MathF.Tau / 24), 0, MathF.Cos(k * MathF.Tau / 24));
            float y = ground.Height(foot.X + out1.X * 26, foot.Z + out1.Z * 26);
            if (y > top) (way, top) = (out1, y);
        }
        var side = new Vector3(way.Z, 0, -way.X);
        var mesh = new MeshBuilder { LitAs = Vector3.Normalize(-way + Vector3.UnitY * .8f) };
        var dice = new Random(3);
        float half = region.Record.Id == "WorldRegion2" ? 9 : 3.6f;
        for (float o = -half; o < half; o += .8f)
            for (float s = -9; s < 24; s += 1.5f)
            {
                Vector3 P(float along, float across)
                {
                    var p = foot + way * along + side * (across + MathF.Sin(along * .4f + across) * .4f);
                    // The lift is drawn anew on each call, so faces that meet get uneven edges.
                    return ground.On(p.X, p.Z, .75f + .25f * dice.NextSingle()) - way * free;
                }
                Vector3 a = P(s, o), b = P(s, o + .7f), c = P(s + 1.5f, o + .7f), d = P(s + 1.5f, o);
                // Leaves out a piece whose upstream end lies more than .4 lower, where water would
                // have to climb.
                if (d.Y < a.Y - .4f) continue;
                mesh.Face(-way + Vector3.UnitY, Vector3.Lerp(blue, foam, dice.NextSingle()), a, b, c, d);
            }
        pieces.Add(Engine.Ground.Solid, mesh, float.MaxValue);
        for (int i = 0; i < 14; i++)
        {
            // Spray reaches 1.2 times half to either side, and from 3 m uphill to 4 m downhill.
            var p = foot + side * ((dice.NextSingle() - .5f) * half * 2.4f) - way * (dice.NextSingle() * 7 - 3);
            pieces.Smoke.Add(new(p with { Y = ground.Height(p.X, p.Z) + 1.4f + dice.NextSingle() * 2 }, 4 + dice.NextSingle() * 3, 3, new(.82f, .88f, .94f), .13f, false));
        }
    }
}
