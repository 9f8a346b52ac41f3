using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Companions;

/// What chance has decided since the player last left the garage. In each world it is asked once; and who has met none for
/// some visits meets one for certain.
sealed class CompanionPlay
{
    public static CompanionPlay Now => GameHost.State<CompanionPlay>();

    bool hasRolled;

    /// Where chance was asked.
    public HashSet<string> WorldsDone { get; } = [];
    /// Where this visit's pet was met.
    public string? MetIn { get; private set; }
    public bool IsForced { get; private set; }

    [StartUp(Launch.AfterFirstScene)]
    static void Follow(GameHost game) => game.Scenes.Loaded.Listen(game, static scene => { if (scene.Scene.Name is GameScenes.Menu or GameScenes.Splash) Now.Begin(); });

    public void Begin()
    {
        WorldsDone.Clear();
        (MetIn, hasRolled, IsForced) = (null, false, false);
    }

    /// Who was seen to wait there, and still does after a night. Empty: nobody.
    public static string Waiting(string world) => SaveSystem.GetString(waits + world);
    public static void Expect(string world, string petId) => SaveSystem.SetString(waits + world, petId);
    public static void Forget(string world) => SaveSystem.DeleteKey(waits + world);

    const string waits = "PetWaits_";

    public bool Roll(string world, string petId)
    {
        int without = CompanionManager.PlaysWithoutPet;
        if (!hasRolled)
        {
            (hasRolled, IsForced) = (true, CompanionManager.SpawnPity is > 0 and var pity && without >= pity);
            CompanionManager.PlaysWithoutPet = ++without;
        }
        bool isHit = IsForced || GameHost.Current.Random.Share() < CompanionManager.SpawnChance;
        FirebaseAnalyticsManager.LogEvent("pet_spawn_roll", new Dictionary<string, object?>
            { ["world"] = world, ["pet"] = petId, ["plays_without_pet"] = without, ["result"] = isHit ? "hit" : "miss", ["forced"] = IsForced ? 1 : 0 });
        return isHit;
    }

    public void Meet(string world, string petId)
    {
        int without = CompanionManager.PlaysWithoutPet;
        MetIn = world;
        CompanionManager.PlaysWithoutPet = 0;
        FirebaseAnalyticsManager.LogEvent("pet_met", new Dictionary<string, object?> { ["world"] = world, ["pet"] = petId, ["plays_without_pet"] = without });
    }
}
