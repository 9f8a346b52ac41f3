namespace Roadmirth.World;

/// Bulbs on lines before a shop.
sealed partial class HouseMason
{
    static readonly Vector3 iron = Hex(0x2F4A44);

    /// From both ends of its awning to a post at the pavement: in the evening people stand below them.
    void Festoon(ShopYard forecourt)
    {
        const float high = 4.0f, least = 2.4f, thick = .038f, eaves = 2.72f, awning = 1.35f, apart = .8f, sag = .32f;
        float wide = hx - .25f, deep = Math.Min(forecourt.Deep(-wide), forecourt.Deep(wide)) - .25f;
        if (deep < least) return;
        var foot = On(wide, hz + deep, 0);
        near.Tube(foot - Vector3.UnitY * .3f, foot + Vector3.UnitY * high, thick, thick * .7f, 6, iron, false);
        pieces.Block(Vector3.Transform(foot, pose), new(2 * thick, 2, 2 * thick), heading);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Line(new(side * wide * .9f, eaves, hz + awning), foot + Vector3.UnitY * high);

        void Line(Vector3 from, Vector3 to)
        {
            pieces.Wires.Add(new(Vector3.Transform(from, pose), Vector3.Transform(to, pose), sag, Hex(0x4A4748)));
            int bulbs = (int)(Vector3.Distance(from, to) / apart);
            for (int i = 0; i < bulbs; i++)
            {
                float t = (i + .5f) / bulbs;
                var at = Vector3.Lerp(from, to, t) - Vector3.UnitY * (4 * sag * t * (1 - t) + .07f);
                small.Shine = .95f;
                small.Box(at, new(.09f, .12f, .09f), lit, true);
                small.Shine = 0;
                if (i % 2 == 0) pieces.Halos.Add(new(Vector3.Transform(at, pose), .36f, .36f, new(1, .70f, .34f), .8f, true) { Lamp = LampGroup.Wall });
            }
        }
    }
}
