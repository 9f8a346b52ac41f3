namespace Roadmirth.Game.Foundation;

/// A kind of player, told by ranges that include both ends.
public sealed record PlayerSegmentDefinition(PlayerSegmentDefinition.SegmentType segmentType,
    int minLevel = 0, int maxLevel = 999, int minPlaySessions = 0, int maxPlaySessions = 999, int minPurchases = 0, int maxPurchases = 999,
    float minHoursSinceLastLogin = 0, float maxHoursSinceLastLogin = 9999)
{
    public enum SegmentType { Newbie, Engaged, Lapsed, Spender, Whale }

    public bool Matches(PlayerData data) =>
        data.profile.currentLevel >= minLevel && data.profile.currentLevel <= maxLevel
        && data.totalPlaySessions >= minPlaySessions && data.totalPlaySessions <= maxPlaySessions
        && data.iapPurchases >= minPurchases && data.iapPurchases <= maxPurchases
        && data.hoursSinceLastLogin >= minHoursSinceLastLogin && data.hoursSinceLastLogin <= maxHoursSinceLastLogin;
}

/// What designers decide about players: the kinds of them, the first that fits counts, and the faces to choose from.
[Content("players.json", IsOne = true)]
public sealed record PlayerOptions(PlayerSegmentDefinition[] Segments, string[] Avatars, string[] TitleIcons, string DefaultIcon) : IChecked
{
    public IEnumerable<string> Faults() => Avatars.Where(face => !File.Exists(Face.FileOf(face))).Select(face => $"nobody has the face '{face}'");
}
