using Roadmirth.Game.Garage;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Companions;

/// Where the menu pet sits beside this truck, and where it looks.
public sealed class CompanionMenuSpot : Component;

/// In the garage a pet that rides along waits beside the truck: the dog, or else the cat.
public sealed class CompanionMenuPet : Component
{
    const float checks = 1, waits = .15f, smallest = .001f, around = .08f; // seconds; share; metres

    TapWatch taps;
    Thing? model { get => field.IfAlive; set; }
    Thing? truck { get => field.IfAlive; set; }
    string id = "";
    float size = 1;
    double nextCheck, popStart;
    bool isPopping;

    public required TruckPreviewManager preview { get; init; }
    /// Metres beside the truck's right side, and back from its front.
    public float sideGap { get; init; } = .75f;
    public float backFromFront { get; init; } = .3f;
    public float yaw { get; init; } = -10;
    public float popTime { get; init; } = .4f;

    /// Who waits outside doesn't ride in the cab.
    public static CompanionDefinition? Outside => SaveSystem.loaded ? CompanionManager.GetEquipped(CompanionDefinition.Kind.Dog) ?? CompanionManager.GetEquipped(CompanionDefinition.Kind.Cat) : null;

    protected override void OnEnabled()
    {
        CompanionManager.OnEquippedChanged.Listen(this, _ => Refresh());
        Refresh();
    }

    protected override void OnStart() => PetPicture.Prepare(Game);

    void Refresh()
    {
        nextCheck = Clock.RealNow + checks;
        var pet = Outside;
        if (pet?.id == id && model != null || pet == null && id == "") return;
        model?.Destroy();
        (id, model) = ("", null);
        if (pet == null) return;
        if (!CompanionModel.IsReady(pet))
        {
            CompanionModel.Prepare(Game, pet);
            nextCheck = 0;
            return;
        }
        id = pet.id;
        var shown = CompanionModel.New("Menu Pet " + id, pet, isSeat: false);
        size = shown.Scale.X;
        shown.Add(new CompanionDog());
        model = Thing.Add(shown);
        Place();
    }

    protected override void OnUpdate()
    {
        if (Clock.RealNow >= nextCheck) Refresh();
        if (model is not { } pet) return;
        if (preview.CurrentPreviewRoot != truck) Place();
        pet.Active = truck is { ActiveInScene: true };
        if (!pet.Active) return;
        if (isPopping) Pop(pet);
        else if (taps.Read(Game) is { } pixel && Game.Stage.Eye?.Through(pixel) is var (from, way) && pet.Get<Life>()?.IsHit(from, way, around) == true) pet.Get<CompanionDog>()?.Bark();
    }

    /// Beside the truck that is shown now.
    void Place()
    {
        truck = preview.CurrentPreviewRoot;
        if (truck is not { } stands || model is not { } pet) return;
        var (most, spot) = (stands.Get<ModelView>()?.Model.Max ?? new(1.3f, 0, 4), stands.Down<CompanionMenuSpot>()?.Thing);
        pet.Position = WorldPet.Ground(spot?.WorldPosition ?? stands.ToWorld(new(most.X + sideGap, 0, most.Z - backFromFront)));
        pet.Rotation = spot?.WorldRotation ?? stands.WorldRotation * Turns.Of(0, yaw);
        pet.Scale = new(smallest);
        (isPopping, popStart) = (true, double.NaN);
    }

    /// Not behind the pets screen, where nobody sees it.
    void Pop(Thing pet)
    {
        if (double.IsNaN(popStart))
        {
            if (CompanionMenuUI.IsShown) return;
            popStart = Clock.RealNow + waits;
        }
        float share = Math.Clamp((float)(Clock.RealNow - popStart) / popTime, 0, 1);
        pet.Scale = new(size * Math.Max(smallest, share > 0 ? CompanionUiAnim.BackOut(share) : 0));
        isPopping = share < 1;
    }
}
