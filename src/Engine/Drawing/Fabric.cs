namespace Roadmirth.Engine;

/// What a surface of the land is made of, which strong computers show from close by. Shaders: woven.glsl, fabric.glsl.
public enum Fabric
{
    None, Bark,
    /// Triangles of which only leaves or needles remain; sprays and sprigs are bunches that turn to the eye. Each takes three numbers, one for each corner.
    Spray = 2, Sprig = 5, Bough = 8, Fan = 11,
    Rock = 14, Tiles, Plaster, Boards,
    /// A triangle that stands on its first corner, of which blades of grass remain. It takes three numbers, too.
    Tuft,
    /// Leaves without a gap.
    Crown = 21,
    /// Grain or maize, seen from above.
    Crop,
    /// The grass of a ledge.
    Turf,
    /// Great blocks of cut stone, as bridges are built of.
    Masonry,
}
