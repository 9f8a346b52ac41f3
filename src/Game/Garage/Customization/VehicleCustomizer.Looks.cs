using System.Threading;
using Roadmirth.Game.Cab;
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// This part paints, and changes the models. A colour shows at once; metal is cast in the background and follows.
public sealed partial class VehicleCustomizer
{
    sealed record Cast(Outfit Outfit, Model Exterior, Model Own);

    static readonly (string CategoryId, bool IsInside, Slot Slot)[] surfaces =
    [
        ("Paint", false, Slot.Paint), ("Stripes", false, Slot.Paint2), ("Rims", false, Slot.Rim), ("Chrome", false, Slot.Chrome), ("Seats", true, Slot.Paint), ("Seats", true, Slot.Paint2),
    ];
    readonly (Color Colour, float? Gloss)?[] painted = new (Color, float?)?[surfaces.Length];
    const string LightCategory = "CabinLight";
    Color lightColour = new(0xFFD9A0);
    Outfit outfit, worn, asked;
    Cast? arrived;

    public required ModelView exterior { get; init; }
    /// The cab, once somebody has looked into it.
    public CabinView? cabin { get => field.IfAlive; private set; }
    public List<LightColorTarget> lightColorTargets { get; } = [];
    /// Its metal is another: parts may have come, gone or moved.
    public Signal Refitted { get; } = new();
    /// Colours and gloss are others.
    public Signal Repainted { get; } = new();

    /// The open ends of its exhaust pipes.
    public IEnumerable<Socket> PipeEnds => exterior.Model.Sockets.Where(static socket => socket.Name.StartsWith("exhaust", StringComparison.Ordinal));

    /// Builds what a truck will look like, before somebody asks for it. On the main thread; the work is done elsewhere.
    public static Action Preparing(string truckId, bool withCab = true)
    {
        if (TruckCatalogue.Get(truckId) is not { vehicle: var vehicle }) return static () => { };
        var wanted = CustomizationRecords.OutfitOf(truckId);
        return () => Make(vehicle, wanted, withCab);
    }

    /// Dresses a cab as well from now on.
    public void Dress(CabinView cab)
    {
        cabin = cab;
        if (worn != default) cab.Own.Change(OwnTruck.Get(vehicle, worn));
        cab.Trinket.Model = Trinkets.Get(Trinket);
        var light = new CabLight { Colour = lightColour };
        cab.Thing.Add(light);
        lightColorTargets.Add(new(LightCategory, light));
        Repaint();
    }

    /// What stands on its dashboard.
    string Trinket
    {
        get => field ??= Cabins.Style(vehicle).Trinket;
        set
        {
            if (field == value) return;
            field = value;
            cabin?.Trinket.Model = Trinkets.Get(value);
        }
    }

    // ---- Colours ----

    void ApplyFactory()
    {
        Array.Clear(painted);
        outfit = default;
        foreach (var category in supportedCategories) ApplyCustomization(category.categoryId, 0, GetItemData(category.categoryId, 0));
    }

    public void ApplyPaintColor(string categoryId, Color color) => Paint(categoryId, [color], null, keepsSkin: false);

    /// The scheme brings its own colours.
    public void ApplyPaintSkin(string categoryId, CustomizationItemData? itemData)
    {
        if (itemData == null) return;
        Paint(categoryId, [], null, keepsSkin: false);
        outfit = outfit.With(Fit.Skin, itemData.skin);
    }

    public void ApplyMaterialVariant(string categoryId, CustomizationItemData? itemData)
    {
        if (itemData != null) Paint(categoryId, itemData.variantMaterial?.Colours ?? [], itemData.variantMaterial?.Gloss, keepsSkin: true);
    }

    void Paint(string categoryId, IReadOnlyList<Color> colours, float? gloss, bool keepsSkin)
    {
        int at = 0;
        for (int i = 0; i < surfaces.Length; i++)
            if (surfaces[i].CategoryId == categoryId) painted[i] = at < colours.Count ? (colours[at++], gloss) : null;
        if (!keepsSkin) outfit = outfit.With(Fit.Skin, 0);
        Repaint();
    }

    void Repaint()
    {
        for (int i = 0; i < surfaces.Length; i++)
        {
            var (_, isInside, slot) = surfaces[i];
            if (!isInside) Show(exterior, slot, painted[i]);
            if (cabin is not { } cab) continue;
            Show(isInside ? cab.Room : cab.Own, slot, painted[i]);
        }
        Repainted.Send();
    }

    static void Show(ModelView view, Slot slot, (Color Colour, float? Gloss)? paint)
    {
        var own = view.Model.Finishes.GetValueOrDefault(slot, view[slot]);
        view[slot] = view[slot] with { Colour = paint?.Colour.AsVector() ?? own.Colour, Gloss = paint?.Gloss ?? own.Gloss };
    }

    // ---- Lights in the cab ----

    bool ApplyLightColor(string categoryId, Color colour)
    {
        if (categoryId != LightCategory) return false;
        lightColour = colour;
        foreach (var target in lightColorTargets) if (target.categoryId == categoryId) target.light.Colour = colour;
        return true;
    }

    /// Shows the lamp of the open category; none hides them all.
    public void SetLightPreview(string? openCategoryId)
    {
        foreach (var target in lightColorTargets) target.light.IsTried = target.categoryId == openCategoryId;
    }

    // ---- Metal ----

    void WearNow()
    {
        if (outfit != worn) Wear(Make(vehicle, outfit, cabin != null));
    }

    static Cast Make(string vehicle, Outfit outfit, bool withCab) => new(outfit, Fleet.Get(vehicle, outfit), withCab ? OwnTruck.Get(vehicle, outfit) : Fleet.Get(vehicle, outfit));

    void Wear(Cast cast)
    {
        worn = asked = cast.Outfit;
        exterior.Change(cast.Exterior);
        cabin?.Own.Change(cast.Own == cast.Exterior ? OwnTruck.Get(vehicle, worn) : cast.Own);
        Repaint();
        Refitted.Send();
    }

    /// The last wish counts: whoever tries things quickly waits for none of them.
    protected override void OnUpdate()
    {
        if (Interlocked.Exchange(ref arrived, null) is { } cast && cast.Outfit == outfit) Wear(cast);
        if (outfit == worn) { asked = worn; return; }
        if (outfit != asked) Ask(vehicle, asked = outfit, cabin != null);
    }

    void Ask(string name, Outfit wanted, bool withCab) => Game.Assets.Background(() => Volatile.Write(ref arrived, Make(name, wanted, withCab)));
}
