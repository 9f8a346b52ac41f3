namespace Roadmirth.MakeSounds;

/// Five pieces for long drives. Everything that is music is here: chords, tunes, rhythms and who plays when.
static partial class Songs
{
    public static readonly (string Name, Func<Song> Compose)[] All =
        [("garage", Garage), ("open-road", OpenRoad), ("night-lights", NightLights), ("small-town", SmallTown), ("payday", Payday)];
}
