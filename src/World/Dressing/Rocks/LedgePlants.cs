namespace Roadmirth.World;

/// What finds a hold on the ledges of rocks.
sealed class LedgePlants(string tree, GroundCover cover)
{
    public static readonly Prop Tuft = Plants.Small("ledge grass", (20, static b => Plants.Tufts(b, 5, 2, .75f, .4f, 0x88A25E, 10)), (130, static b => Plants.Tufts(b, 4, 1, .8f, .4f, 0x88A25E, 10))) with { IsLush = true },
        Blooms = Plants.Flowers("ledge flowers", (30, static b => Cushion(b, 22, .07f)), (130, static b => Cushion(b, 9, .11f))) with { IsLush = true };

    static readonly Prop ivy = Creepers.Make("ledge ivy", null, .3f) with { IsLush = true }, valerian = Creepers.Make("ledge valerian", 0xE07898, .3f) with { IsLush = true };

    /// Weak computers see plainer rocks with other ledges: there each has its own trees and bushes.
    readonly (Prop[] Trees, Prop Bush) lush = Some(tree, static prop => prop with { IsLush = true }), plain = Some(tree, static prop => prop with { IsPlain = true });

    static (Prop[], Prop) Some(string tree, Func<Prop, Prop> seen) => ([.. Trees.Get(tree).Shapes.Select(seen)], seen(Plants.Bush));

    /// Small trees, bushes and grass find a hold on ledges, and some hang down from them.
    public void Grow(Pieces pieces, Vector3 at, Vector3 looks, float chance)
    {
        const float hangs = .86f;
        if (chance > hangs) pieces.Put(chance * 60 % 1 < .35f ? valerian : ivy, at + looks * .35f + Vector3.UnitY * .15f, MathF.Atan2(looks.X, looks.Z) * 180 / MathF.PI, .7f + 5 * (chance - hangs));
        if (chance > MassiveRock.Grassy)
        {
            pieces.Put(chance * 40 % 1 < .4f ? Blooms : Tuft, at + Vector3.UnitY * .15f, chance * 36000, .6f + 2 * (chance - MassiveRock.Grassy), cover.Dye(at, Vector3.UnitY)); // any lower, they would lie in the rock's own shadow
            return;
        }
        Stand(pieces, lush, at, chance);
    }

    /// On the ledges of plainer rocks.
    public void GrowPlain(Pieces pieces, Vector3 at, float chance)
    {
        if (chance <= MassiveRock.Grassy) Stand(pieces, plain, at, chance);
    }

    static void Stand(Pieces pieces, (Prop[] Trees, Prop Bush) some, Vector3 at, float chance) =>
        pieces.Put(chance < .25f ? some.Bush : some.Trees[(int)(chance * 100) % some.Trees.Length], at - Vector3.UnitY * .2f, chance * 3000, chance < .25f ? .7f + 4 * chance : 1.2f * chance - .05f);

    /// The same in dry land.
    public static void Hold(Pieces pieces, Vector3 at, float chance)
    {
        if (chance < .16f) pieces.Put(Plants.Bush, at - Vector3.UnitY * .1f, chance * 3000, .5f + 4 * chance, new(.95f, .90f, .86f));
    }

    /// Of thrift, as it blooms on any rock by the sea and in the hills.
    static void Cushion(MeshBuilder b, int heads, float wide)
    {
        Plants.Tufts(b, 3, 1, .42f, .45f, 0x88A25E, 12);
        b.Share = 0;
        for (int i = 0; i < heads; i++)
        {
            float away = .6f * MathF.Sqrt((i + .4f) / heads);
            Vector3 at = new(MathF.Cos(i * 2.4f) * away, .52f - .3f * away + .05f * (i % 3), MathF.Sin(i * 2.4f) * away), pink = Hex(i % 4 == 0 ? 0xF6D3DEu : 0xE58BB0u);
            b.Blade(at - Vector3.UnitX * wide, at + Vector3.UnitX * wide, at + new Vector3(0, 1.3f * wide, .5f * wide), pink * .85f, pink);
            b.Blade(at - Vector3.UnitZ * wide, at + Vector3.UnitZ * wide, at + new Vector3(.5f * wide, 1.3f * wide, 0), pink * .85f, pink);
        }
    }
}
