namespace Roadmirth.Game.Jobs;

/// Paint schemes. A company's own is never given to another one.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class TrailerSkinDatabase : Component
{
    public static TrailerSkinDatabase? Instance => GameHost.Single<TrailerSkinDatabase>();
    public IReadOnlyList<TrailerSkinDefinitionSO> skins { get; init; } = Content.Only<TrailerTables>().Skins;

    public TrailerSkinDefinitionSO? GetById(string? skinId) => string.IsNullOrWhiteSpace(skinId) ? null : skins.FirstOrDefault(skin => IsSame(skin.skinId, skinId));
    public string? GetPreviewIcon(string? skinId) => GetById(skinId)?.previewIcon is { Length: > 0 } icon ? icon : null;

    public static bool IsValidSkin(TrailerSkinDefinitionSO? skin) => skin is { trailerMaterial: not null } && !string.IsNullOrWhiteSpace(skin.skinId);
    public static bool IsCompatibleWithTrailer(TrailerSkinDefinitionSO? skin, string? trailerID) =>
        !string.IsNullOrWhiteSpace(trailerID) && skin?.compatibleTrailerIDs.Any(id => IsSame(id, trailerID)) == true;

    public List<TrailerSkinDefinitionSO> GetValidGenericSkins(string? trailerID) =>
        [.. skins.Where(skin => IsValidSkin(skin) && !skin.isCompanySpecific && IsCompatibleWithTrailer(skin, trailerID))];

    public TrailerSkinDefinitionSO? GetRandomGenericSkin(string? trailerID)
    {
        if (string.IsNullOrWhiteSpace(trailerID)) return null;
        if (GetValidGenericSkins(trailerID) is { Count: > 0 } fitting) return Game.Random.Pick(fitting);
        Game.Log.Warn($"[TrailerSkinDatabase] No generic trailer skins found for trailer '{trailerID}'. Random fallback will not use company-specific skins.");
        return null;
    }

    /// The company's own, else one for everybody.
    public TrailerSkinDefinitionSO? GetRandomSkinForCompany(string? companyID, string? trailerID)
    {
        if (string.IsNullOrWhiteSpace(companyID)) return GetRandomGenericSkin(trailerID);
        var own = skins.Where(skin => IsValidSkin(skin) && skin.isCompanySpecific && IsSame(skin.companyID, companyID) && IsCompatibleWithTrailer(skin, trailerID)).ToArray();
        return own.Length > 0 ? Game.Random.Pick(own) : GetRandomGenericSkin(trailerID);
    }

    /// For a job that begins there. "" is the trailer's own look.
    public static string SkinFor(string? originLocationID, TrailerDataSO? trailer) => trailer is { supportsSkins: true } && Instance is { } skins
        ? skins.GetRandomSkinForCompany(LocationDatabase.Instance?.GetByID(originLocationID)?.companyID, trailer.trailerID)?.skinId ?? "" : "";

    static bool IsSame(string one, string other) => string.Equals(one, other, StringComparison.OrdinalIgnoreCase);
}
