namespace Roadmirth.World;

static partial class Bridges
{
    /// Rails between pillars of stone, with a thin post half-way. From afar only kerbs are left: thin rails would break into dashes. Weak computers draw lines between the posts.
    sealed class Parapet(Pieces pieces, (Vector3 Stone, Vector3 Rails) coats)
    {
        readonly MeshBuilder rails = pieces.Mesh(), farRails = pieces.Mesh(), posts = pieces.Mesh(), kerbs = pieces.Mesh();

        public void Build(Rim rim, bool isPillar)
        {
            var (stone, steel) = coats;
            var kerb = stone * (isPillar ? 1.07f : .94f); // one sees that it is laid of blocks
            foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[rails, farRails, posts, kerbs])
            {
                rim.Strip(mesh, Vector3.UnitY, kerb, 0, .16, .65, .16);
                rim.Strip(mesh, -rim.Out, kerb, 0, -.02, 0, .16);
            }
            foreach (double y in (ReadOnlySpan<double>)[.62, 1.12])
            {
                rails.Tube(rim.A(.5, y), rim.B(.5, y), .06f, .06f, 4, steel, false);
                pieces.Rails.Add(new(rim.A(.5, y), rim.B(.5, y), 0, steel, .06f));
            }
            foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[rails, posts])
                if (isPillar) mesh.Tube(rim.A(.42, .1), rim.A(.42, PillarTop), .3f, .24f, 4, stone * 1.16f, true, .5f + rim.Heading / 90);
                else mesh.Tube(rim.A(.5, .1), rim.A(.5, 1.15), .07f, .07f, 3, steel, false);
            foreach (double y in (ReadOnlySpan<double>)[.55, 1.04])
            {
                rim.Strip(farRails, rim.Out, steel, .5, y + .15, .5, y);
                rim.Strip(farRails, -rim.Out, steel, .5, y + .15, .5, y);
            }
        }

        public void Place()
        {
            if (pieces.Add(Engine.Ground.Solid, [rails, farRails, posts, kerbs], [110, 230, 230, 900]) is { } chunk) (chunk.LushLevels, chunk.Slowly) = (2, 5); // their thin shadows would break and jump, and so would that of a kerb
        }
    }
}
