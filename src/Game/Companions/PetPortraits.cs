/*
 * Sets up one still scene for each pet and view: light, the pet frozen in its portrait pose, a
 * curved paper behind it and a camera. Sizes follow from one assumed height of the animal, so
 * picture, distance and paper change together.
 */
using Roadmirth.Models;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Companions;

/// The pets as they are photographed for their cards: whole, and the face alone.
public static class PetPortraits
{
    const float lens = 16;
    static readonly Vector3 above = Palette.Rgb(0x7C9CA2), below = Palette.Rgb(0x4A626A);

    [Showcase("pet-portrait")]
    public static IEnumerable<KeyValuePair<string, Action<GameHost>>> All =>
        from body in Figures.Pets
        from isFace in new[] { false, true }
        select KeyValuePair.Create<string, Action<GameHost>>(isFace ? body + " face" : body, game => Show(game, body, isFace));

    static void Show(GameHost game, string kind, bool isFace)
    {
        bool isCat = kind.EndsWith("cat", StringComparison.Ordinal);
        game.Stage.Air.ToSun = Vector3.Normalize(new(-.5f, .75f, -.8f));
        var (body, animator, life) = Figures.Pet(kind);
        game.Add(new Thing(kind, body, animator, life) { Angles = new(0, isCat ? 200 : 158, 0) });
        animator.Play("Portrait");
        // Play comes first and picks the pose; speed 0 then holds it still.
        animator.Speed = 0;

        // Middle is the height looked at, seen the height that fills the picture. A whole cat
        // gives .42 * .47 = .197 and .42 * 1.12 = .470; half of that divided by the tangent of 8°,
        // half the lens angle, puts the camera 1.67 m away.
        float high = isCat ? .42f : .95f, middle = isFace ? high * (isCat ? .66f : .70f) : high * .47f, seen = isFace ? high * .62f : high * 1.12f;
        Vector3 from = new(0, middle + high * .16f, -seen / 2 / MathF.Tan(lens * MathF.PI / 360)), what = new(0, middle, 0);
        game.Add(new Thing("Paper", Paper(high)));
        game.Add(new Thing("Eye", new Camera { FieldOfView = lens, Far = 60, Near = .05f }) { Position = from, Rotation = Turns.Looking(what - from) });
    }

    /// Hangs behind it, and bends softly to run on below its paws.
    static Scenery Paper(float high)
    {
        const int bends = 24;
        float wide = high * 12, round = high * 2.4f;
        var vertices = new List<Vertex>();
        var indices = new List<uint>();
        Add(-wide, 0, 0);
        for (int i = 0; i <= bends; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 / bends);
            Add(high * .4f + round * sin, round * (1 - cos), i / (float)bends);
        }
        Add(high * .4f + round, wide, 1);
        // Each Add leaves a left and a right vertex, so a step of 2 is one row. The 27 rows make
        // 26 quads of two triangles.
        for (uint a = 0; a + 3 < vertices.Count; a += 2) indices.AddRange([a, a + 2, a + 3, a, a + 3, a + 1]);
        var paper = new Scenery();
        paper.Chunks.Add(new(Ground.Solid, [new Mesh([.. vertices], [.. indices])], [900]));
        return paper;

        void Add(float z, float y, float bent)
        {
            // The normal turns with the bend: straight up on the floor, towards the camera on the
            // wall.
            var (sin, cos) = MathF.SinCos(bent * MathF.PI / 2);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) vertices.Add(new(new(side * wide, y, z), new(0, cos, -sin), 0, Vector3.Lerp(below, above, bent), 0));
        }
    }
}
