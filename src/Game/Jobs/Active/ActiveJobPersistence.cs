namespace Roadmirth.Game.Jobs;

/// Where the active job is kept between two starts of the game. The disk is up to the caller.
public static class ActiveJobPersistence
{
    public const string KEY = "active_job";

    /// A record without a job is never stored.
    public static void Save(JobRuntimeData? data)
    {
        if (data is { jobType: not ActiveJobType.None }) SaveSystem.SetRecord(KEY, data);
        else Clear();
    }

    /// A text that can't be read is set aside, and no job is active.
    public static JobRuntimeData? Load() => SaveSystem.GetRecord<JobRuntimeData>(KEY);

    public static void Clear() => SaveSystem.SetString(KEY, "");
}
