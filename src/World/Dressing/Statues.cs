using System.Collections.Concurrent;

namespace Roadmirth.World;

/// Models that never move, poured into one mesh each, so that a parked car costs no more than a bush.
static class Statues
{
    /// Metres from which a driver can read a sign.
    const float readable = 55;
    static readonly ConcurrentDictionary<(string, uint, uint), Lazy<Prop>> cast = new();

    /// A vehicle, a machine or roadside furniture by its name. Its paint may have colours of its own.
    public static Prop Get(string name, uint paint = 0, uint second = 0) =>
        cast.GetOrAdd((name, paint, second), _ => new(() => Pour(Works.Knows(name) ? Works.Get(name) : Fleet.Get(name), paint, second, name == "log pile" ? readable : 0))).Value;

    public static Prop Sign(string key, Action<Forge> recipe) => cast.GetOrAdd((key, 0, 0), _ => new(() => Pour(Works.Sign(key, recipe), 0, 0, readable))).Value;

    static Prop Pour(Model model, uint paint, uint second, float near = 0)
    {
        float size = (model.Max - model.Min).Length();
        Mesh[] levels = [Pour(model, model.Levels[1], paint, second), Pour(model, model.Levels[2], paint, second)];
        return new(model.Name, levels, [Math.Max(near, 10 + 2 * size), 90 + 45 * size], Shadow: true, Thin: size < 4);
    }

    static Mesh Pour(Model model, Level level, uint paint, uint second)
    {
        var vertices = new List<Vertex>();
        var indices = new List<uint>();
        foreach (var piece in level.Pieces)
        {
            var joint = model.Joints[piece.Joint];
            if (joint.StartsHidden) continue;
            var pose = joint.Pose(0);
            var colour = piece.Slot switch
            {
                Engine.Slot.Paint when paint != 0 => Hex(paint),
                Engine.Slot.Paint2 when second != 0 => Hex(second),
                _ => model.Finishes.TryGetValue(piece.Slot, out var finish) ? finish.Colour : Vector3.One,
            };
            uint first = (uint)vertices.Count;
            var (corners, triangles) = piece.Mesh.Load();
            foreach (var corner in corners)
                vertices.Add(new(Vector3.Transform(corner.Position, pose), Vector3.TransformNormal(corner.Normal, pose), 0,
                    corner.Colour * Vector3.Lerp(Vector3.One, colour, corner.Share) * MathF.Sqrt(.35f + .65f * corner.Light), 0));
            foreach (uint index in triangles) indices.Add(first + index);
        }
        return new([.. vertices], [.. indices]);
    }
}
