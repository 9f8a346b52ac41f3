using Roadmirth.Game.Navigation;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// What lies around who walks: his truck, and the pets near him. Up is where he looks.
public sealed class WalkerMap : Layer
{
    const float wide = 296, high = 184, zoom = 1.4f;
    const int aSecond = 20; // so often it moves

    readonly MapView map = new MapView { IsTurning = true, Zoom = zoom }.Looks(new Ui.Skin(new Paint()));
    readonly MapMark walker = new("profile", Look.Road) { IsFull = true };

    public WalkerMap()
    {
        Add(new MapSurroundings(map));
        Add(map);
        this.Size(wide, high).Clip().Looks(Look.Hud).Untouchable();
        this.Poll(() => Visible ? (long)(GameHost.Current.Clock.RealNow * aSecond) : 0, static (part, _) => part.Follow());
    }

    void Follow()
    {
        if (RoadNavigator.Instance is not { } navigator || NavigatorMap.Instance is not { } known || VehicleManager.Instance?.ActiveVehicle?.firstPersonController is not { } feet) return;
        (map.Focus, map.Turn) = (navigator.ToPlan(feet.WorldPosition), -Bearing.Of(feet.Forward.Plan()));
        known.Fill(map);
        if (walker.Parent == null) map.Add(walker); // above his truck
        walker.At = map.Focus;
        map.Put(walker);
    }
}
