namespace Roadmirth.Game.Jobs;

/// Until when a job isn't offered again.
public sealed class JobCooldownEntry
{
    public string signatureKey = "";
    public long cooldownEndUnix;
}

public sealed class QuickJobSaveData { public List<JobCooldownEntry> cooldowns = []; }

/// The one table of all jobs that have to wait: finished and abandoned ones, special ones, and starter jobs for good.
public sealed class QuickJobCooldownManager
{
    public const int DEFAULT_COOLDOWN_MINUTES = 60;
    public const string SAVEKEY = "quick_jobs_cooldown";
    const int forGood = 100_000;

    readonly Dictionary<string, JobCooldownEntry> cooldowns = [];

    public QuickJobCooldownManager() => LoadData();

    public static long GetUnixTime() => GameHost.Current.Clock.Unix;

    public void AddCooldown(string key, int minutes)
    {
        cooldowns[key] = new() { signatureKey = key, cooldownEndUnix = minutes >= forGood ? long.MaxValue : GetUnixTime() + minutes * 60L };
        SaveData();
    }

    /// Forgets what is over.
    public bool IsOnCooldown(string key)
    {
        if (!cooldowns.TryGetValue(key, out var entry)) return false;
        if (GetUnixTime() < entry.cooldownEndUnix) return true;
        cooldowns.Remove(key);
        SaveData();
        return false;
    }

    /// Where he has driven of late, and with what.
    public IEnumerable<(string From, string To, string Load)> Routes => cooldowns.Keys.Select(JobKeys.Route).OfType<(string, string, string)>();

    public void LoadData() => Load(SaveSystem.GetRecord<QuickJobSaveData>(SAVEKEY)?.cooldowns ?? []);

    /// Entries that ended while nobody asked are dropped.
    public void Load(List<JobCooldownEntry> entries)
    {
        cooldowns.Clear();
        long now = GetUnixTime();
        foreach (var entry in entries) if (!string.IsNullOrEmpty(entry?.signatureKey) && entry.cooldownEndUnix > now) cooldowns[entry.signatureKey] = entry;
    }

    public List<JobCooldownEntry> Save() => [.. cooldowns.Values];
    public void SaveData() => SaveSystem.SetRecord(SAVEKEY, new QuickJobSaveData { cooldowns = Save() });
}
