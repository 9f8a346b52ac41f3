namespace Roadmirth.Game.Environment;

/// What is played on the roads of a region, by its id.
[Content("music.json")]
public sealed record RegionMusic(string[] Pieces) : IChecked
{
    IEnumerable<string> IChecked.Faults() => Pieces.Where(piece => !File.Exists(Content.File($"music/{piece}.ogg"))).Select(piece => $"there is no piece '{piece}'");
}
