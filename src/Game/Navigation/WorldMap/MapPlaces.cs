/*
 * Turns the regions' stops that have a map icon into Things with a MapMarker, placed by their
 * region's position plus their own. All builds them; Pumps and Beds build nothing, but search the
 * markers that NavigatorMap holds, and are empty without it. Small components then keep the looks
 * up to date: beds follow the player's tiredness at each update, garages follow their ownership
 * when it changes.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// Pumps, beds, workshops and garages, as all maps show them. They stay while their regions come and go.
public static class MapPlaces
{
    /// <summary>
    /// By the kind of a stop's map icon; a kind that is missing here throws when its marker is
    /// built. Icons must differ, as places are found again by them.
    /// </summary>
    static readonly Dictionary<string, (string Icon, Color Ink, float FromZoom)> kinds = new()
    {
        ["FuelStation"] = ("fuel", new(0xFF9A40), 1.5f),
        ["RestArea"] = ("rest", new(0x80D1FF), 1.5f),
        ["RepairGarage"] = ("wrench", Look.Cream, 1.5f),
        ["TruckWash"] = ("wash", new(0x7FD0E8), 1.5f),
        ["OwnedGarage"] = ("garage", new(0x8CFF8C), 0),
    };

    /// <summary>
    /// Runs anew each time it is enumerated and then makes new Things, so go through it once.
    /// </summary>
    public static IEnumerable<Thing> All() => RegionRecord.All.SelectMany(static region => region.Stops.Where(static stop => stop.MapIcon != null).Select(stop => Of(stop, region)));

    /// In all regions.
    public static IEnumerable<Thing> Pumps => Of("FuelStation");
    /// For who is tired: he may sleep at fuel stations, too.
    public static IEnumerable<Thing> Beds => Of("RestArea");

    /// <summary>
    /// Compares icons, not kinds of stops: a bed at a fuel station carries the rest area's icon and
    /// so counts among Beds.
    /// </summary>
    static IEnumerable<Thing> Of(string kind) => NavigatorMap.Instance?.Markers.Where(marker => marker.Icon == kinds[kind].Icon).Select(static marker => marker.Thing) ?? [];

    static Thing Of(Place stop, RegionRecord region)
    {
        var (icon, ink, fromZoom) = kinds[stop.MapIcon!.Kind];
        var marker = new MapMarker { Icon = icon, Ink = ink, FromZoom = fromZoom, IsStop = stop.Kind != "OwnedGarage", MapId = stop.MapIcon.Id, Title = stop.Name, Kind = Words.Of("place." + stop.MapIcon.Kind).With(stop.Town) };
        var place = new Thing(stop.MapIcon.Id, marker) { Position = region.Placement.WorldPosition.At + new Vector3((float)stop.X, (float)stop.Y, (float)stop.Z) };
        if (stop.Kind == "OwnedGarage") place.Add(new GarageOnMap { garageId = stop.Id, marker = marker });
        if (stop.Kind == "RestArea") place.Add(new BedOnMap { marker = marker });
        if (stop.Kind == "FuelStation") place.Add(new BedAtPumps { bed = Bed(stop, place) });
        return place;
    }

    static Thing Bed(Place stop, Thing place)
    {
        var (icon, ink, fromZoom) = kinds["RestArea"];
        // Its position is relative to the station that it hangs on: a bed at (105, 0, 40) of a
        // stop at (100, 0, 30) gets (5, 0, 10). The id gets an ending of its own, so that looking
        // up the station's id doesn't find the bed.
        var bed = new Thing("Bed", new MapMarker { Icon = icon, Ink = ink, FromZoom = fromZoom, IsStop = true, IsFull = true, IsOnTop = true, MapId = $"{stop.MapIcon!.Id} bed", Title = stop.Name, Kind = Words.Of("place.RestArea").With(stop.Town) })
            { Position = stop.Bed!.At - new Vector3((float)stop.X, (float)stop.Y, (float)stop.Z), Active = false };
        place.Add(bed);
        return bed;
    }

    sealed class BedAtPumps : Component
    {
        public required Thing bed { get; init; }

        /// <summary>
        /// Sits on the station and not on the bed, which starts inactive. Without a status manager
        /// the bed stays hidden.
        /// </summary>
        protected override void OnUpdate() => bed.Active = Drive.PlayerStatusManager.Instance is { IsSoonTired: true };
    }

    /// Whoever is tired finds it at a glance.
    sealed class BedOnMap : Component
    {
        public required MapMarker marker { get; init; }

        protected override void OnUpdate() => marker.IsFull = marker.IsOnTop = Drive.PlayerStatusManager.Instance is { IsSoonTired: true };
    }

    /// One that is for sale has a price tag and a rim; his own is a full badge.
    sealed class GarageOnMap : Component
    {
        public required string garageId { get; init; }
        public required MapMarker marker { get; init; }

        protected override void OnEnabled()
        {
            GarageDatabase.Instance?.OnGarageOwnershipChanged.Listen(this, Refresh);
            // Sets the look at once, without waiting for a first change of ownership.
            Refresh();
        }

        void Refresh()
        {
            // Without a database the garage counts as not owned and shows the tag. The icon below
            // depends on this value, so the order matters.
            marker.IsFull = GarageDatabase.Instance?.IsGarageOwned(garageId) ?? false;
            marker.Icon = marker.IsFull ? "garage" : "tag";
        }
    }
}
