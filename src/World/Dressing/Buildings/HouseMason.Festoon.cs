namespace Roadmirth.World;

/// Bulbs on lines before a shop.
sealed partial class HouseMason
{
    static readonly Vector3 pole = Hex(0xA97C52); // dark ones would cut the view of the street

    /// From both ends of its awning to a post at the pavement: in the evening people stand below them.
    void Festoon(ShopYard forecourt)
    {
        const float high = 4.0f, least = 2.4f, thick = .038f, eaves = 2.72f, awning = 1.35f;
        float wide = hx - .25f, deep = Math.Min(forecourt.Deep(-wide), forecourt.Deep(wide)) - .25f;
        if (deep < least) return;
        var foot = On(wide, hz + deep, 0);
        near.Tube(foot - Vector3.UnitY * .3f, foot + Vector3.UnitY * high, thick, thick * .7f, 6, pole, false);
        pieces.Block(Vector3.Transform(foot, pose), new(2 * thick, 2, 2 * thick), heading);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Bulbs.Hang(pieces, small, new(side * wide * .9f, eaves, hz + awning), foot + Vector3.UnitY * high);
    }
}
