namespace Roadmirth.World;

/// What stands for itself: trees, plants, stones, barriers, boards.
public static class SingleThings
{
    const float heavy = .5f;
    static readonly Dictionary<string, Prop> plants = Plants.All.Values.Concat(TallFlowers.All).ToDictionary(static prop => prop.Name);

    public static IEnumerable<string> Names { get; } = [.. Trees.Names, .. plants.Keys, .. Works.Furniture.Keys.Except(plants.Keys), .. RockPile.Names];

    /// Its shape; trees have several, by chance.
    internal static Prop Shape(string name, float chance) =>
        plants.TryGetValue(name, out var plant) ? plant : Trees.Names.Contains(name) ? Trees.Get(name).Shapes is var shapes ? shapes[(int)(chance * shapes.Length) % shapes.Length] : null! : Statues.Get(name);

    /// What stands at a place always looks the same.
    internal static float Luck(Vector3 at) => Noise.Dice((int)(at.X * 10), (int)(at.Z * 10), 41);

    /// Trunks and large stones stop a truck.
    internal static void Put(Pieces pieces, string name, Vector3 at, double heading, float size, GroundCover? cover)
    {
        float chance = Luck(at), light = .9f + .2f * Noise.Dice((int)(at.X * 10), (int)(at.Z * 10), 42);
        if (Trees.Names.Contains(name))
        {
            pieces.Put(Shape(name, chance), at, heading, size, new Vector3(light) * Trees.Autumn(name, chance));
            pieces.Block(at, new(.45f * size, 4, .45f * size), heading);
        }
        else if (plants.TryGetValue(name, out var plant))
        {
            pieces.Put(plant, at, heading, size, light * (cover == null ? Vector3.One : TallFlowers.All.Contains(plant) ? cover.Dye(at, Vector3.UnitY) : Meadow.Dyed(cover, plant, at, Vector3.UnitY)));
            if (name is "cactus" or "young cactus") pieces.Block(at, new(.5f * size, 4, .5f * size), heading);
            if (size > heavy && name is "boulder" or "rock slab" or "stump") pieces.Block(at - Vector3.UnitY * .5f, new(size * 2.2f, size + .5f, size * 2.2f), heading);
        }
        else WorkSites.Put(pieces, name, at, heading, size);
    }
}

/// One of them, placed by a designer or by a command.
public sealed class SingleThing(string template) : Component
{
    public string Template => template;

    /// One mesh shows it with others: it stops trucks, and isn't drawn by itself.
    internal bool IsMerged { get; set; }
    internal bool CanMerge => !RockPile.Names.Contains(template);
    internal Prop Shape => SingleThings.Shape(template, SingleThings.Luck(Thing.WorldPosition));

    /// Rocks may lie as they like, and are cut into one mesh; all else stands upright.
    internal void Build(Pieces pieces, RockPile rocks, GroundCover? cover)
    {
        if (IsMerged) return;
        if (RockPile.Names.Contains(template)) { rocks.Add(template, Thing.World); return; }
        var ahead = Thing.Forward;
        SingleThings.Put(pieces, template, Thing.WorldPosition, MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI, Thing.Scale.Y, cover);
    }
}

/// Keeps things together that belong together.
[Template("An empty object that holds others")]
public sealed class Folder : Component;
