/*
 * Builds one shop around the given manager and stage and returns its screen. The UI handler comes
 * first, as the screen is taken from it; then the pins are made and given to the screen, the pin
 * manager and the visibility controller, so that all three deal with the same ones.
 */
namespace Roadmirth.Game.Garage;

/// Joins the parts of the customization shop.
static class CustomizationObjects
{
    public static CustomizationScreen AddTo(Scene scene, CustomizationManager manager, GarageStage stage)
    {
        var cart = new CartManager { customizationManager = manager };
        var handler = new CustomizationUIHandler { customizationManager = manager, cartManager = cart };
        var (screen, pins) = (handler.Screen, CustomizationPins.New());
        foreach (var pin in pins) screen.Pins.Add(pin);
        var pinManager = new CustomizationPinManager { customizationManager = manager, cameraManager = stage.Cameras, truckPreviewManager = stage.Trucks, pinPoints = pins };
        var visibility = new CustomizationPinVisibilityController { customizationManager = manager, pins = pins };
        (manager.customizationUIHandler, manager.customizationPinManager, manager.customizationPinVisibilityController) = (handler, pinManager, visibility);
        // The marker lights need the screen too: they add pins of their own to it and listen to
        // its colour picker.
        scene.Add(new Thing("Customization", cart, handler, pinManager, visibility,
            new MarkerLightsGarage { customizationManager = manager, pinManager = pinManager, pinVisibility = visibility, previewManager = stage.Trucks, Screen = screen }));
        return screen;
    }
}
