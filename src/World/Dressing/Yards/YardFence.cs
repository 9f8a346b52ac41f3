namespace Roadmirth.World;

/// A low fence behind a yard; the side towards the road stays open, and so does what long trailers need at gates and behind bays.
static class YardFence
{
    const float panel = 2.5f; // metres
    /// Up to so many metres a weak computer's posts are at least so thick: thinner than its pixels they would come and go as one drives past.
    /// From the second of these levels on its rails are lines, and so thick that one sees them.
    static readonly (float Thick, float Until)[] plain = [(0, 30), (.08f, 50), (.125f, 80), (.2f, 130)];
    const float seen = .09f;
    static readonly Prop rails = Panel("rails", 1.1f, Mason.Timber, .14f, .45f, .92f), wire = Panel("wire fence", 2.2f, Mason.Steel, .05f, .3f, .85f, 1.4f, 1.95f);
    /// Where a fence ends.
    static readonly Prop railPost = Panel("rail post", 1.1f, Mason.Timber, 0), wirePost = Panel("wire post", 2.2f, Mason.Steel, 0);

    public static void Build(Pieces pieces, Place place, Layout region, Mouth[] mouths)
    {
        bool isWire = place.Type is "Port" or "Refinery" or "FuelDepot" or "Factory" or "Warehouse" or "JunkYard" or "ConstructionSite";
        var road = region.Roads[place.Road];
        for (int i = 0; i < 4; i++)
        {
            Vector3 a = place.Yard[i].At with { Y = (float)place.Y }, b = place.Yard[(i + 1) % 4].At with { Y = (float)place.Y };
            if (road.Nearest((a.X + b.X) / 2, (a.Z + b.Z) / 2).Distance < 17) continue;
            float length = Vector3.Distance(a, b);
            int count = (int)MathF.Round(length / panel);
            double heading = Math.Atan2(b.X - a.X, b.Z - a.Z) * 180 / Math.PI;
            for (var (k, stands) = (0, false); k < count; k++)
            {
                bool stood = stands;
                stands = IsFree(Vector3.Lerp(a, b, k / (float)count)) && IsFree(Vector3.Lerp(a, b, (k + 1f) / count));
                if (stands || stood) pieces.PutLoose(stands ? isWire ? wire : rails : isWire ? wirePost : railPost, Vector3.Lerp(a, b, (k + .5f) / count), heading, length / count / panel, mass: Fences.Mass);
            }
        }

        bool IsFree(Vector3 at) => !Array.Exists(mouths, mouth => mouth.Holds(at.X, at.Z)) && !Array.Exists(place.TrailerSpots ?? [], spot => spot.HasBehind(at));
    }

    /// A post, and what spans from it to the next one.
    static Prop Panel(string name, float high, Vector3 colour, float thick, params float[] rails)
    {
        return new(name, [Level(0), .. plain.Select(level => Level(level.Thick))], [plain[^1].Until, .. plain.Select(static level => level.Until)], Shadow: true, Thin: true)
        {
            LushLevels = 1, CastsUntil = 0,
            Rails = [.. rails.Select(y => new Wire(new(0, y + thick / 2, -panel / 2), new(0, y + thick / 2, panel / 2), 0, colour * 1.1f, MathF.Max(thick, seen) / 2))],
        };

        Mesh Level(float post)
        {
            var mesh = new MeshBuilder { Unevenness = .05f };
            if (post == 0) mesh.Box(new(0, high / 2 - .05f, -panel / 2), new(.1f, high, .1f), colour);
            else mesh.Tube(new(0, -.05f, -panel / 2), new(0, high - .05f, -panel / 2), MathF.Max(.06f, post * .6f), MathF.Max(.06f, post * .6f), 3, colour, false);
            foreach (float y in post == 0 ? rails : [])
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                    mesh.Face(new(side, 0, 0), colour * 1.1f, new(0, y, -panel / 2), new(0, y, panel / 2), new(0, y + thick, panel / 2), new(0, y + thick, -panel / 2));
            return mesh.ToMesh();
        }
    }
}
