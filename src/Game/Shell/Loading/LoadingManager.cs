using System.Threading;

namespace Roadmirth.Game.Shell;

/// The one way from scene to scene. It fills the first half of the bar while the next scene is built; the second half
/// belongs to that scene, which hides the loading screen as soon as it is ready.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class LoadingManager : Component
{
    readonly Queue<Action> later = new();
    Engine.Loading? prepared;
    bool isWorkingOff;

    public static LoadingManager? Instance => GameHost.Single<LoadingManager>();

    public LoaderUI LoaderUI { get; } = new();
    public SpinnerUI SpinnerUI { get; } = new();
    /// A scene or a quick task is under way: whoever else asks is turned away.
    public bool IsLoading { get; private set; }

    protected override void OnCreated()
    {
        Thing.Add(LoaderUI);
        Thing.Add(SpinnerUI);
    }

    public void ShowFull() => LoaderUI.Show();

    public void HideFull()
    {
        Game.Stage.IsLoading = false;
        LoaderUI.Hide();
    }
    public void ShowMini() => SpinnerUI.Show();
    public void HideMini() => SpinnerUI.Hide();

    public void UpdateProgress(float p) => LoaderUI.UpdateProgress(p);

    /// From 0 to 1, by the scene that has just opened.
    public void UpdateSubProgress(float subProgress, string status)
    {
        LoaderUI.UpdateProgress(.5f + .5f * subProgress);
        LoaderUI.SetStatus(status);
    }

    /// Builds a scene in advance, behind whatever is seen now. The next load of it goes on from there.
    public void Prepare(string sceneName)
    {
        if (IsLoading || prepared != null || !Game.Scenes.Names.Contains(sceneName)) return;
        prepared = Game.Scenes.Load(sceneName);
        prepared.MayOpen = false;
    }

    /// Long work that nobody waits for yet. Behind a loading screen it would delay the scene's first picture: it begins
    /// once that stands, and one thing comes after the other.
    public static void Later(GameHost game, Action work)
    {
        if (Instance is not { LoaderUI.IsShown: true } manager) { game.Assets.Background(work); return; }
        manager.later.Enqueue(work);
        if (!manager.isWorkingOff) manager.WorkOff();
    }

    async Routine WorkOff()
    {
        isWorkingOff = true;
        while (later.Count > 0)
        {
            await Until(() => !LoaderUI.IsShown);
            if (!later.TryDequeue(out var work)) break;
            bool isDone = false;
            Game.Assets.Background(() =>
            {
                try { work(); }
                finally { Volatile.Write(ref isDone, true); }
            });
            await Until(() => Volatile.Read(ref isDone));
        }
        isWorkingOff = false;
    }

    /// Long work holds up the pictures: whoever pressed a button first sees that it was heard.
    public async Routine Cover()
    {
        LoaderUI.Show();
        LoaderUI.SetStatus("Loading...");
        await Until(() => LoaderUI is { Alpha: >= 1 } or { IsShown: false });
        await NextFrame; // until then nobody has seen it
    }

    /// Ends one frame after the new scene was let in. What can't be built leads back to the menu. `begins` is work for many hands.
    public async Routine LoadSceneAsync(string sceneName, Action? begins = null)
    {
        if (IsLoading) { Game.Log.Warn($"[LoadingManager] '{sceneName}' was asked for while another load is under way."); return; }
        IsLoading = true;
        bool leavesRegion = Game.Scenes.Active.Name == GameScenes.Game;
        later.Clear(); // it was for the scene that is left
        try
        {
            var cover = Cover();
            begins?.Invoke();
            if (prepared == null) await cover;
            // Everything that a drive may show gets ready now. The menu needs little of it and is there sooner without.
            Game.Stage.IsLoading |= sceneName != GameScenes.Menu;
            await NextFrame;
            if (await Open(sceneName))
            {
                if (leavesRegion) Game.Stage.TidyUp();
                return;
            }
            Trouble.Tell(sceneName);
            if (sceneName == GameScenes.Menu || !await Open(GameScenes.Menu)) Trouble.GiveUp(Game);
            HideFull();
        }
        finally { IsLoading = false; }
    }

    async Routine<bool> Open(string sceneName)
    {
        if (!Game.Scenes.Names.Contains(sceneName))
        {
            Game.Log.Warn($"[LoadingManager] There is no scene '{sceneName}'.");
            return false;
        }
        var loading = prepared;
        prepared = null;
        if (loading?.Scene.Name != sceneName)
        {
            loading?.Cancel();
            loading = Game.Scenes.Load(sceneName);
        }
        loading.MayOpen = false;
        while (loading is { Progress: < .9f, HasFailed: false })
        {
            LoaderUI.UpdateProgress(loading.Progress / .9f * .5f);
            await NextFrame;
        }
        if (loading.HasFailed) return false;
        LoaderUI.UpdateProgress(.5f);
        loading.MayOpen = true;
        await NextFrame;
        return true;
    }

    /// At once, without a loading screen.
    public void LoadSceneImmidiate(string sceneName) => Game.Scenes.Load(sceneName);

    /// One short task behind the spinner. Its failure is logged and goes no further.
    public async Routine RunQuickTaskAsync(Func<Routine> asyncTask)
    {
        if (IsLoading) return;
        IsLoading = true;
        SpinnerUI.Show();
        try { await Start(asyncTask); }
        finally
        {
            SpinnerUI.Hide();
            IsLoading = false;
        }
    }
    Routine Start(Func<Routine> asyncTask)
    {
        try { return asyncTask(); }
        catch (Exception mistake)
        {
            Game.Log.Error(this, "[LoadingManager] Quick Task Error:", mistake);
            return default;
        }
    }
}
