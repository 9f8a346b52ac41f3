using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What may open in the garage by itself, the most important first. An offer can wait: it only comes on a visit on which
/// nothing but notices has opened.
public enum Opening { Notice, FirstSteps, Lesson, News, Offer }

/// The one place that decides what opens in the garage without the player's asking: one thing at a time, once he sees the
/// garage and has nothing else open. Whoever has something for him says so as the scene begins, and is asked each time
/// whether it still holds: `GarageOpenings.Instance?.Add(this, Opening.News, () => pets.HasNew, () => canvas.Open(page));`
[Single(Second.Replaces)]
public sealed class GarageOpenings : Component
{
    /// Seconds in which he sees the garage before something lies over it. First steps come at once: somebody new clicks around,
    /// and got them in place of what he had clicked.
    public const float Quiet = .5f;

    sealed record Wish(Component Owner, Opening Kind, Func<bool> IsDue, Action Open, Func<bool>? Lasts);

    readonly List<Wish> wishes = [];
    bool hasOpened;

    public static GarageOpenings? Instance => GameHost.Single<GarageOpenings>();

    /// Something opened by itself and isn't over.
    public bool IsBusy { get; private set; }
    /// An offer has opened by itself since he came.
    public bool HasOffered { get; private set; }

    /// It is over once the garage is seen again; what leaves it in sight says itself how long it lasts.
    public void Add(Component owner, Opening kind, Func<bool> isDue, Action open, Func<bool>? lasts = null)
    {
        wishes.Add(new(owner, kind, isDue, open, lasts));
        wishes.Sort(static (one, other) => one.Kind.CompareTo(other.Kind));
    }

    protected override void OnStart() => Decide();

    async Routine Decide()
    {
        while (true)
        {
            await Until(() => MayOpen && Next() != null);
            var hand = Hand;
            if (Next()!.Kind != Opening.FirstSteps) await RealSeconds(Quiet);
            if (!MayOpen || Hand != hand || Next() is not { } wish) continue; // on his way to a button he would click on what has just opened
            hasOpened |= wish.Kind > Opening.Notice;
            HasOffered |= wish.Kind == Opening.Offer;
            IsBusy = true;
            wish.Open();
            await Until(() => SeesGarage && wish.Lasts?.Invoke() != true);
            IsBusy = false;
        }
    }

    /// Where the pointer is, and what keys speak to.
    (Vector2, Node?) Hand => (Game.Input.Pointer, GarageUIHandler.Instance?.Screen?.Canvas?.Focus);

    Wish? Next()
    {
        foreach (var wish in wishes)
            if (wish.Owner.IfAlive != null && !(hasOpened && wish.Kind == Opening.Offer) && wish.IsDue()) return wish;
        return null;
    }

    /// Nor does anything come between him and a button that he holds down.
    bool MayOpen => SeesGarage && Game.Input.Fingers.Count == 0;

    /// Nothing lies over the menu's front screen, whoever opened it, and he doesn't sit in the cab.
    bool SeesGarage
    {
        get
        {
            if (LoadingManager.Instance is { LoaderUI.IsShown: true } || GarageManager.Instance?.customizationManager is { CurrentViewMode: GarageViewMode.Interior }) return false;
            foreach (var view in Game.Stage.Canvases)
                if (view.Order < Order.Tools && view.Canvas is { DrivingGoesOn: false, Top: not GarageScreen }) return false;
            return true;
        }
    }
}
