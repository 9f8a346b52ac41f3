namespace Roadmirth.Game.Jobs;

/// The trailers of the jobs and how companies paint them.
[Content("jobs/trailers.json", IsOne = true)]
public sealed record TrailerTables(TrailerDataSO[] Trailers, TrailerSkinDefinitionSO[] Skins) : IChecked
{
    public IEnumerable<string> Faults() =>
    [
        .. from trailer in Trailers
            where Content.Get<Simulation.TrailerData>(trailer.trailerID) == null || !Models.Fleet.Knows(Vehicle.TrailerTemplate.ModelOf(trailer.trailerID))
            select $"no data or no model for {trailer.trailerID}",
        .. from skin in Skins let livery = skin.trailerMaterial?.Livery ?? "" where livery != "" && !Models.Liveries.Names.Contains(livery) select $"no livery {livery}",
    ];
}

/// A trailer that jobs may choose.
public sealed record TrailerDataSO(string trailerID, TrailerType trailerType = TrailerType.Flatbed, float maxWeightTons = 25, bool supportsSkins = false, string trailerIcon = "");

/// Two colours on the trailer's sides, or a livery that goes all round.
public sealed record TrailerPaint(Color Sides, Color Marks, float Gloss = .5f, string Livery = "");

/// A paint scheme: a company's own, or one for everybody.
public sealed record TrailerSkinDefinitionSO(string skinId, string[] compatibleTrailerIDs, TrailerPaint? trailerMaterial, bool isCompanySpecific = false,
    string companyID = "", string previewIcon = "");

/// All trailers, in the order in which equal ones are preferred.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class TrailerDatabase : Component
{
    readonly Dictionary<string, TrailerDataSO> byID = [];

    public static TrailerDatabase? Instance => GameHost.Single<TrailerDatabase>();
    public IReadOnlyList<TrailerDataSO> trailers { get; init; } = Content.Only<TrailerTables>().Trailers;

    protected override void OnCreated()
    {
        foreach (var trailer in trailers)
            if (trailer.trailerID == "") Game.Log.Error($"TrailerDatabase: Trailer '{trailer.trailerType}' has empty trailerID");
            else if (!byID.TryAdd(trailer.trailerID, trailer)) Game.Log.Error($"TrailerDatabase: Duplicate trailerID '{trailer.trailerID}'");
    }

    public TrailerDataSO? GetByID(string? trailerID) => string.IsNullOrEmpty(trailerID) ? null : byID.GetValueOrDefault(trailerID);
    public IEnumerable<TrailerDataSO> GetByType(TrailerType type) => trailers.Where(trailer => trailer.trailerType == type);
    public IReadOnlyList<TrailerDataSO> GetTrailersData() => trailers;
}

/// Finds the trailer for a load: the one with the least room to spare.
public static class TrailerResolver
{
    public static TrailerDataSO? ResolveTrailer(string? cargoDetailID, float cargoWeightTons)
    {
        var log = GameHost.Current.Log;
        if (cargoDetailID == null) { log.Error("TrailerResolver: cargoDetailID is null. Cannot start job"); return null; }
        if (CargoDetailDatabase.Instance?.GetByID(cargoDetailID) is not { } cargo) { log.Error("TrailerResolver: cargo is null!. Cannot start job"); return null; }
        var (types, trailers) = (cargo.GetCompatibleTrailerTypes(), TrailerDatabase.Instance?.trailers ?? []);
        return FindBestTrailerByCandidateTypes(trailers, types, cargoWeightTons)
            ?? (types.Contains(cargo.requiredTrailerType) ? null : FindBestTrailerByType(trailers, cargo.requiredTrailerType, cargoWeightTons));
    }

    /// Of equal ones the first. A trailer without an id could not be loaded.
    public static TrailerDataSO? FindBestTrailerByCandidateTypes(IEnumerable<TrailerDataSO> trailers, IReadOnlyList<TrailerType>? candidateTypes, float cargoWeightTons) =>
        trailers.Where(trailer => trailer.trailerID != "" && candidateTypes?.Contains(trailer.trailerType) == true && trailer.maxWeightTons >= cargoWeightTons)
            .MinBy(trailer => trailer.maxWeightTons - cargoWeightTons);

    public static TrailerDataSO? FindBestTrailerByType(IEnumerable<TrailerDataSO> trailers, TrailerType trailerType, float cargoWeightTons) =>
        FindBestTrailerByCandidateTypes(trailers, [trailerType], cargoWeightTons);

    public static string GenerateTrailerInstanceID(string modelID) =>
        string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{modelID}_{new DateTimeOffset(GameHost.Current.Clock.Utc).ToUnixTimeMilliseconds()}");
}
