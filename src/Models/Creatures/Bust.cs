namespace Roadmirth.Models.Creatures;

/// What one sees of somebody behind a window: head, neck and chest, by their colours, from between his eyes.
static class Bust
{
    /// With a smaller head than on the pavement: roofs are low.
    public static (uint Colour, Vector3[] Corners)[] Of(Person.Shape shape, uint[] colours)
    {
        const float shades = .2f, belt = .50f; // corners whose colours differ by less are one part; metres below his eyes, where doors begin
        shape = shape with { HeadSize = 1.18f };
        var rig = Person.MakeRig(shape);
        int[] seen = [.. new[] { "spine", "chest", "neck", "head", "eyeL", "eyeR" }.Select(bone => rig[bone])];
        var eyes = (rig.Bones[rig["eyeL"]].Rest + rig.Bones[rig["eyeR"]].Rest) / 2;
        var corners = Person.Build(shape, rig, 0).Corners;
        return [.. from i in Enumerable.Range(0, corners.Count / 3)
            let face = new[] { corners[3 * i], corners[3 * i + 1], corners[3 * i + 2] }
            where Array.TrueForAll(face, corner => seen.Contains(corner.Skin.A) && seen.Contains(corner.Skin.B)) && Array.Exists(face, corner => corner.At.Y > eyes.Y - belt)
            let colour = face[0].Colour
            group face by (face[0].Slot, (int)((colour.X - .001f) / shades), (int)((colour.Y - .001f) / shades), (int)((colour.Z - .001f) / shades)) into part
            let mean = part.Aggregate(Vector3.Zero, static (sum, face) => sum + face[0].Colour) / part.Count() * Palette.Rgb(colours[part.Key.Slot]) * 255
            select ((uint)mean.X << 16 | (uint)mean.Y << 8 | (uint)mean.Z, part.SelectMany(static face => face).Select(corner => corner.At - eyes).ToArray())];
    }
}
