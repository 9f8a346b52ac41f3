namespace Roadmirth.MakeSounds;

/// Pieces for long drives. Everything that is music is here: chords, tunes, rhythms and who plays when.
static partial class Songs
{
    public static readonly (string Name, Func<Song> Compose)[] All =
    [
        ("garage", Garage), ("workbench", Workbench), ("rainy-yard", RainyYard), ("payday", Payday),
        ("pine-morning", PineMorning), ("village-green", VillageGreen), ("harbour-lights", HarbourLights), ("open-sea", OpenSea),
        ("open-road", OpenRoad), ("small-town", SmallTown), ("night-lights", NightLights), ("mesa", Mesa),
    ];

    public static Song Named(string name) => All.First(song => song.Name == name).Compose();
}
