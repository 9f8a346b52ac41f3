/*
 * Checks what the cameras of the garage show: the change between the outside view and the cab, the
 * arms at the wheel, the preview of each truck, the weather and the road beyond the door. Most
 * tests call Open, take the managers by The and let frames pass, so that fades and camera changes
 * can happen. The last one runs no game: it compares the meshes of GarageView with the roads of
 * Layout.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What one sees in the garage: from the seat of each truck, and out of its door.
public sealed class GarageViewTests : GarageMenuTest
{
    [Fact]
    public void Into_the_cab_and_back_to_the_same_view_by_the_button_and_by_the_back_key()
    {
        Open();
        Game.Input.PointerDown(new(640, 250));
        // Twenty steps of 8 pixels end at 800, where the button is let go. A frame follows each
        // step, so the drag arrives as a movement and not as one jump.
        for (int i = 1; i <= 20; i++) { Game.Input.PointerMoved(new(640 + i * 8, 250)); Game.Frame(1 / 60d); }
        Game.Input.PointerUp(new(800, 250));
        Game.Run(3);
        var (outside, at, turn) = (Eye, Eye.Thing.WorldPosition, Eye.Thing.WorldRotation);
        // The drag must have turned the orbit away from -7. Otherwise a camera that returns to a
        // fixed angle could not be told from one that returns to his view.
        Assert.NotEqual(0, MathF.Round(The<GarageCameraController>().Orbit.X + 7));

        var look = GarageUIHandler.Instance!.Screen!.Inside.OnScreen.Center;
        // Both ways out run from the same outside view: first a second click on the same spot,
        // then the back key.
        foreach (var leave in new Action[] { () => Click(look), () => Game.Input.Press(Scan.Escape) })
        {
            Click(look);
            Game.Run(1);
            Assert.NotSame(outside, Eye);
            Assert.Equal(GarageCameraContext.Interior, The<GarageCameraManager>().CurrentContext);
            leave();
            Game.Run(1);
            Assert.Same(outside, Eye);
            Assert.Equal(0, Vector3.Distance(at, Eye.Thing.WorldPosition), .001f);
            // A quaternion and its negative are the same turn, so the dot product may be 1 or -1,
            // and only its size counts.
            Assert.InRange(MathF.Abs(Quaternion.Dot(turn, Eye.Thing.WorldRotation)), .99999f, 1.00001f);
        }
    }

    [Fact]
    public void Whoever_sits_at_the_wheel_in_the_garage_has_the_arms_of_the_chosen_driver()
    {
        Open();
        // Two avatars, so that arms which never change cannot pass. The cab is hidden after each,
        // so the next avatar is dressed by a new call of ShowInside.
        foreach (int avatar in (ReadOnlySpan<int>)[4, 9])
        {
            var player = PlayerDataManager.Instance!;
            player.PlayerData.profile.avatarIndex = avatar;
            The<TruckPreviewManager>().ShowInside(true);
            Game.Run(.1);
            var look = Sitters.Look(player.GetPlayerAvatar());
            var cab = The<CabinView>();
            Assert.Equal((look, Palette.Rgb(look.Shirt)), (cab.Sleeves, cab.Hands[Engine.Slot.Paint].Colour));
            The<TruckPreviewManager>().ShowInside(false);
        }
    }

    [Fact]
    public void Nothing_in_the_cab_in_the_garage_is_an_empty_frame()
    {
        Open();
        The<TruckPreviewManager>().ShowInside(true);
        Game.Run(.1);
        // The name of the pane is the message, so a failure says which frame is empty.
        Assert.All(The<CabinView>().Thing.All<Pane>(), static pane => Assert.True(pane.Picture != null, pane.Thing.Name));
    }

    [Theory, InlineData(0), InlineData(.2), InlineData(.4)]
    public void Whoever_leaves_the_garage_on_his_way_into_the_cab_is_not_left_in_the_dark(double after)
    {
        Open();
        The<GarageCameraManager>().SwitchCameraWithFade(GarageCameraContext.Interior);
        Game.Run(after);
        // The manager that began the fade is destroyed at its start, after .2 or after .4 seconds.
        // The screen must still become clear, and the stage must not be left rehearsing.
        The<GarageCameraManager>().Thing.Destroy();
        Game.Run(1);
        Assert.Equal((0, false), (ScreenFadeController.Instance!.Alpha, Game.Stage.IsRehearsing));
    }

    [Fact]
    public void Each_truck_can_be_shown_and_is_looked_at_from_its_own_seat()
    {
        Open();
        var (preview, cameras) = (The<TruckPreviewManager>(), The<GarageCameraManager>());
        int changes = 0;
        preview.OnPreviewChanged.Listen(preview, _ => changes++);
        // The inside camera is chosen before the trucks change, so each new preview has to bring
        // the eye along to its own anchor.
        cameras.SetCamera(GarageCameraContext.Interior);
        GlobalSettings.Instance.globalSpeedUnit = SpeedUnit.MPH;
        foreach (var truck in TruckCatalogue.All.Reverse())
        {
            preview.PreviewTruck(truck.truckId);
            // Asking again for the truck already shown must raise no change: the count after the
            // loop is exactly one for each truck.
            preview.PreviewTruck(truck.truckId);
            Game.Frame(1 / 60d);
            Assert.Equal(truck.truckId, preview.CurrentPreviewTruckId);
            Assert.Equal(0, Vector3.Distance(preview.CurrentPreviewRoot!.Down<GarageInteriorCameraAnchor>()!.Thing.WorldPosition, Eye.Thing.WorldPosition), .001f);
            Assert.Same(Roadmirth.Models.Dial.Miles, preview.CurrentPreviewRoot.Down<Roadmirth.Models.CabinView>()!.Speed);
        }
        Assert.Equal(TruckCatalogue.All.Count, changes);
        // The loop runs backwards and ends with the first truck of the catalogue, the one shown
        // again after HideAll. So both heights belong to the same truck, and it may not sink or
        // rise by being hidden.
        float height = preview.CurrentPreviewRoot!.Position.Y;
        preview.HideAll();
        preview.PreviewTruck(TruckCatalogue.All[0].truckId);
        Assert.Equal(height, preview.CurrentPreviewRoot!.Position.Y);
    }

    /// <summary>
    /// Rain is seen as rain, but saved fog appears as CloudyDark.
    /// </summary>
    [Theory, InlineData(WeatherType.Rainy, WeatherType.Rainy), InlineData(WeatherType.Foggy, WeatherType.CloudyDark)]
    public void Outside_its_door_it_is_as_grey_as_on_the_road(WeatherType saved, WeatherType seen)
    {
        Open(saved);
        Assert.Equal(seen, The<SkyTimeDataController>().skyTimeDataCollection.Weather);
    }

    /// Fails when a road before a garage has moved: tools/GarageViews then looks out again.
    [Fact]
    public void Behind_each_door_lies_the_road_that_he_will_drive_on()
    {
        foreach (var garage in GarageCatalogue.All)
        {
            var (site, view) = (GarageSite.Of(garage), GarageView.Of(garage)!);
            var asphalt = view.Chunks.Where(chunk => chunk.Ground == Ground.Road).SelectMany(chunk => chunk.Levels[0]!.Load().Vertices).Select(corner => corner.Position).ToArray();
            var region = new Layout(RegionRecord.Get(garage.worldRegionId)!);
            // Keeps the points of real roads, not yards, that lie before the door in the hall's
            // own measure: Z between 16 and 80 and less than 12 to either side. A point at X 3, Z
            // 40 counts, one at X 15, Z 40 does not.
            var ahead = region.Record.Roads.Where(road => !road.IsYard).Select(road => region.Roads[road.Id]).SelectMany(road => road.Along.Select(s => road.At(s).Position)).Where(at => site.InHall(at) is { Z: > 16 and < 80 } p && MathF.Abs(p.X) < 12).ToArray();
            // Without this a door with no road before it would pass, since Assert.All accepts an
            // empty list.
            Assert.NotEmpty(ahead);
            // Corners of a mesh may lie far apart, so 12 is near enough, but the height has to
            // agree within .3.
            Assert.All(ahead, at => Assert.Contains(asphalt, corner => Vector3.Distance(corner, at) < 12 && MathF.Abs(corner.Y - at.Y) < .3f));
        }
    }
}
