using Roadmirth.Game.Companions;
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Monetization;

/// What is in a pack: one truck, or the first in front of the second; the faces of all pets.
sealed class PackPicture : Layer
{
    /// The light that they stand in.
    public static readonly Skin Hall = new(new Paint { Top = new(0x4A5A5E), Bottom = new(0x2D2C30), Radius = 24 });

    const float face = 150;

    /// There is room for four beside each other.
    public bool IsWide { get; init; }

    public PackPicture() => this.Unmirrored();

    public PackPicture Showing(StoreItem pack)
    {
        int across = IsWide ? 4 : 2;
        Clear();
        if (pack.hasPets) Add(new Grid(18, across, PetsOffer.Pets.Select(static pet => PetPicture.Face(pet, face))).Width(across * (face + 18) - 18).Pin());
        else if (pack.Given is [var first, var second])
        {
            Put(second, new(.34f, .42f), Vector2.One);
            Put(first, Vector2.Zero, new(.84f, .74f));
        }
        else foreach (var truck in pack.Given) Put(truck, Vector2.Zero, Vector2.One);
        return this;
    }

    /// From its lower left corner, in shares of the whole.
    void Put(TruckData truck, Vector2 from, Vector2 to)
    {
        if (TruckPictures.Of(truck) is { } picture) Add(new Photo(picture).Placed(new(from, to, new(.5f), default, default)));
    }
}
