/*
 * Runs the lights mode of the shop. OnLightsPin enters it, which hides the other pins and makes
 * the lamps glow, and Leave undoes that. A click on a row's pin remembers the row and opens its
 * category; Follow then shows the colour picker beside it until the category closes. Picked
 * colours go to the row's light at once, but to the disk only when the row or the mode is left.
 * OnLateUpdate drives all this, and takes up the lights of a new truck when the preview changes.
 */
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Garage;

/// Marker lights have a mode of their own in the shop: all of them glow, a pin stands at each row, and its colour can be picked.
[Order(190)]
public sealed class MarkerLightsGarage : Component
{
    static readonly Skin active = new(new Paint { Fill = Color.Of(1, .75f, .2f), Radius = 22, Ink = Look.OnRoad, Shadow = new(4, 12, .35f) });
    /// <summary>
    /// The lights of the truck on show, by category. Empty for a truck that has none, and then the
    /// mode can't be entered.
    /// </summary>
    readonly Roster<string, MarkerLightColor> spots = new();
    readonly Skin lightsPinTint;
    Thing? cachedRoot { get => field.IfAlive; set; }
    /// <summary>
    /// The row whose pin was clicked last, until its category closes or the mode is left.
    /// </summary>
    CustomizationPin? openSpot;
    /// <summary>
    /// openSeen is set once the clicked row's category was seen open; dirty, while a picked colour
    /// waits to be written to disk.
    /// </summary>
    bool showingPicker, dirty, openSeen;

    public required CustomizationManager customizationManager { get => field; init; }
    public required CustomizationPinManager pinManager { get => field; init; }
    public required CustomizationPinVisibilityController pinVisibility { get => field; init; }
    public required TruckPreviewManager previewManager { get => field; init; }
    public required CustomizationScreen Screen { get; init; }
    public CustomizationPin lightsPin { get; } = new("sun", C.Lights) { categoryId = "", anchorId = PinAnchors.MarkerLights, Visible = false };
    public IReadOnlyList<CustomizationPin> spotPins { get; } = CustomizationPins.NewSpots();
    public bool lightsMode { get; private set; }

    /// <summary>
    /// Keeps the pin's own skin, to put it back when the mode ends.
    /// </summary>
    public MarkerLightsGarage() => lightsPinTint = lightsPin.Skin!;

    protected override void OnCreated()
    {
        lightsPin.Clicked = OnLightsPin;
        // Runs before the manager opens the category, so the row is already known when Follow sees
        // it open.
        foreach (var pin in spotPins) pin.pressed = () => (openSpot, openSeen) = (pin, false);
        // On the screen, and in the pin manager's All so that they are placed and kept apart. The
        // visibility controller doesn't know them: they are shown and hidden here.
        foreach (var pin in spotPins.Prepend(lightsPin))
        {
            Screen.Pins.Add(pin);
            pinManager.All.Add(pin);
        }
        Screen.lightPicker.Changed.Listen(this, OnColorChanged);
        // Answers whether there was a mode to leave.
        Screen.Handler.LeavesLights = () =>
        {
            bool was = lightsMode;
            if (was) Leave();
            return was;
        };
    }

    protected override void OnEnabled()
    {
        customizationManager.OnViewModeChanged.Listen(this, _ => Leave());
        customizationManager.OnCustomizationCategoryOpened.Listen(this, isOpen => { if (!isOpen) Leave(); });
    }

    protected override void OnDisabled() => Leave();

    /// <summary>
    /// The same pin leads in and out.
    /// </summary>
    public void OnLightsPin()
    {
        if (lightsMode) { Leave(); return; }
        if (spots.Count == 0) return;
        lightsMode = true;
        pinVisibility.HideExteriorPins(true);
        SetGlow(true);
    }

    /// <summary>
    /// May be called at any time. The picker closes and a waiting colour is saved in any case, but
    /// glow and other pins are only put back if the mode was on.
    /// </summary>
    public void Leave()
    {
        bool was = lightsMode;
        (lightsMode, openSpot, openSeen) = (false, null, false);
        HidePicker();
        SaveIfDirty();
        if (was)
        {
            SetGlow(false);
            pinVisibility.HideExteriorPins(false);
        }
        foreach (var pin in spotPins) pin.Visible = false;
    }

    void CacheTruck(Thing? root)
    {
        if (root == cachedRoot) return;
        // Before spots is cleared, since the old truck's lamps can't be reached through it
        // afterwards.
        SetGlow(false);
        cachedRoot = root;
        spots.Clear();
        if (root == null) return;
        foreach (var light in root.All<MarkerLightColor>())
        {
            light.Load();
            spots[light.categoryId] = light;
        }
        // The pin manager resolves only its own pinPoints, so these pins get their manager and
        // their place here.
        var anchors = pinManager.BuildAnchorLookup(root);
        foreach (var pin in spotPins.Prepend(lightsPin))
        {
            pin.Initialize(pinManager);
            pin.SetResolvedWorldPoint(anchors.GetValueOrDefault(pin.AnchorId));
        }
        if (lightsMode) SetGlow(true);
    }

    void SetGlow(bool on)
    {
        foreach (var (_, light) in spots) if (light.Emission is { } lamp) lamp.forceOn = on;
    }

    // ---- The picker ----

    void OnColorChanged(Color value)
    {
        if (!showingPicker || openSpot == null || !spots.TryGet(openSpot.categoryId, out var light)) return;
        light.Save(value);
        dirty = true;
    }

    void HidePicker()
    {
        if (!showingPicker) return;
        (showingPicker, Screen.colorPanel.Visible) = (false, false);
    }

    void SaveIfDirty()
    {
        if (!dirty) return;
        // Many colours may come while one is being picked; they make for one write.
        dirty = false;
        SaveSystem.SaveToDisk();
    }

    // ---- Every frame ----

    protected override void OnLateUpdate()
    {
        if (!Screen.IsOpen) return;
        var root = previewManager.CurrentPreviewRoot;
        if (root != cachedRoot)
        {
            // First, while spots still has the old truck's lights: it ends their glow and saves
            // their colours.
            Leave();
            CacheTruck(root);
        }
        bool isHome = customizationManager.isCustomizing, isExterior = isHome && customizationManager.CurrentViewMode == GarageViewMode.Exterior;
        // Stays during the lights mode, as it is the way out.
        lightsPin.Visible = isExterior && spots.Count > 0 && lightsPin.FocusPoint != null;
        lightsPin.Looks(lightsMode ? active : lightsPinTint);
        foreach (var pin in spotPins) pin.Visible = isExterior && lightsMode && pin.FocusPoint != null;
        if (openSpot is { } open) Follow(open, isHome);
        else HidePicker();
    }

    /// While its row's category is open, and wears something else than the factory's.
    void Follow(CustomizationPin open, bool isHome)
    {
        // Just after the click the shop may still be at home, and that mustn't count as closing:
        // openSeen is false, and nothing happens. Once the category is open it turns true, and the
        // next time at home the row is let go and its colour saved.
        if (!isHome) openSeen = true;
        else if (openSeen)
        {
            (openSpot, openSeen) = (null, false);
            SaveIfDirty();
        }
        // Index 0 is the factory's choice and has no picker; from 1 on it shows. openSpot is
        // checked again because the step above may just have cleared it.
        if (!lightsMode || openSpot == null || isHome || !spots.TryGet(open.categoryId, out var light) || customizationManager.GetAppliedSelectionIndex(open.categoryId, 0) <= 0) { HidePicker(); return; }
        // Only when the picker appears, so that it doesn't disturb a choice being made.
        // showingPicker is still false here, so OnColorChanged would ignore a change that this
        // sets off.
        if (!showingPicker) Screen.lightPicker.Color = light.Current;
        (showingPicker, Screen.colorPanel.Visible) = (true, true);
    }
}
