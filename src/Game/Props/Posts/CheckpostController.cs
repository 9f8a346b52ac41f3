namespace Roadmirth.Game.Props;

/// Somebody looks through the driver's papers, and then opens the bar before which they were shown.
[Single(Second.Replaces)]
public sealed class CheckpostController : Component
{
    /// Who was towed away meanwhile hears no more of it.
    const float near = 80;
    /// Until when they are remembered.
    const string shownKey = "PapersKnownUntil";
    static readonly SoundClip stamp = SoundClip.Get("sounds/stamp");
    readonly SoundSource sound = new() { Group = SoundGroup.Effects };

    public static CheckpostController? Instance => GameHost.Single<CheckpostController>();

    public required CheckpostUI ui { get; init; }
    public float verificationTime { get; init; } = 4;
    /// Seconds for which papers are remembered, at all posts: a day on the road, whatever he drives meanwhile.
    public int remembers { get; init; } = 3600;
    public CheckpostSystem? activeCheckpost { get => field.IfAlive; private set; }
    public bool isVerifying { get; private set; }

    /// His papers were in order a short while ago.
    public bool IsKnown => SaveSystem.GetInt(shownKey) - Clock.Unix is > 0 and var left && left <= remembers; // clocks may be set back

    protected override void OnCreated() => Thing.Add(sound);

    /// Whoever is being checked is checked to the end. Then the lane asks that he has turned into meanwhile.
    public void RegisterCheckpoint(CheckpostSystem system)
    {
        if (isVerifying) asksNext = system;
        else activeCheckpost = system;
    }

    CheckpostSystem? asksNext { get => field.IfAlive; set; }

    public void OnVerifyClicked() { if (!isVerifying && activeCheckpost != null) Verify(); }

    async Routine Verify()
    {
        isVerifying = true;
        ui.ShowProgress();
        for (float t = 0; t < verificationTime; ui.UpdateProgress(t / verificationTime))
        {
            t += Clock.Delta;
            await NextFrame;
        }
        isVerifying = false;
        SaveSystem.SetInt(shownKey, (int)Clock.Unix + remembers);
        ui.HideAll();
        if (activeCheckpost is not { } passed) return;
        bool isThere = Game.Tagged(Simulation.VehicleFactory.Player) is { } truck && Vector3.Distance(truck.WorldPosition, passed.Thing.WorldPosition) < near;
        if (isThere) sound.PlayOnce(stamp);
        passed.OnVerificationSuccess(notify: isThere);
        (activeCheckpost, asksNext) = (asksNext is { LetsRigPass: false } next ? next : null, null);
        if (activeCheckpost == null) ui.Popup.Close();
    }
}
