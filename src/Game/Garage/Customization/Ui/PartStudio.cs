/*
 * Sets up a truck, a trinket, a flag and a camera, so that one part at a time fills the picture.
 * Show dresses the truck from nothing, chooses truck or trinket, hoists a flag if needed, and lets
 * Look place the camera last, since that measures the model then in place. The table of shots
 * holds the view for each category, and its keys also decide, through Knows, which categories
 * ItemPhotos looks for on a sheet.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// Where the parts' pictures are taken: a truck that wears one part after the other, and an eye that finds it.
public sealed class PartStudio(string vehicle) : Component
{
    /// From which side, how far up, how many metres high the picture is, and what else the truck wears for it.
    sealed record Shot(string Anchor, float Yaw, float Pitch, float High, Vector3 Aside = default, (Fit, int)? With = null);

    /// <summary>
    /// In degrees. Look works out the camera's distance from it, so the camera and that sum must
    /// use the same value.
    /// </summary>
    const float lens = 17;
    /// <summary>
    /// The first word is the start of a socket's name, except "steer", which means a wheel joint,
    /// and an empty one, for which Look picks a point itself. A height of 0 makes the picture fit
    /// the whole truck.
    /// </summary>
    static readonly Dictionary<string, Shot> shots = new()
    {
        ["BullBar"] = new("bull bar", 32, 8, 1.75f, new(0, .40f, 0)), ["BarLamps"] = new("bull bar", 28, 8, 1.25f, new(0, .60f, 0), (Fit.BullBar, 2)),
        ["Exhaust"] = new("exhaust", 122, 5, 3.3f, new(.25f, -1.15f, 0)), ["RoofLamps"] = new("light bar", 28, 10, 1.45f, new(0, .05f, 0)), ["Beacon"] = new("beacon", 24, 14, 1.9f), ["Horn"] = new("horns", 42, 22, .95f, new(0, .08f, 0)),
        ["HoodFlag"] = new("flag left", 82, 2, .52f, new(0, .46f, -.17f)), ["RoofMarkers"] = new("roof marker", 24, 12, .8f, new(.12f, 0, 0)), ["SideMarkers"] = new("", 76, 6, 1.2f), ["Rims"] = new("steer", 74, 3, 1.15f), ["Chrome"] = new("bull bar", 30, 6, 2.1f, new(0, .5f, -.3f)),
        ["Dashboard"] = new("", 24, 14, .24f, new(0, .06f, 0)), ["Paint"] = new("", 46, 6, 0),
    };

    readonly ModelView truck = new(Fleet.Get(vehicle)), trinket = new(Trinkets.Get("duck"));
    readonly Camera eye = new() { FieldOfView = lens, Near = .05f, Far = 400 };
    Thing flag = null!;

    public static bool Knows(string category) => shots.ContainsKey(category);

    protected override void OnCreated()
    {
        Thing.Add(new Thing("Truck", truck));
        Thing.Add(new Thing("Trinket", trinket) { Active = false, Angles = new(0, 180, 0) });
        Thing.Add(flag = new Thing("Flag"));
        Thing.Add(new Thing("Eye", eye));
    }

    /// <summary>
    /// The category must be among the shots and the index must be in the catalogue, or this throws.
    /// </summary>
    public void Show(string category, int index)
    {
        var item = CustomizationRecords.Item(CustomizationCatalogue.Of(vehicle), category, index)!;
        var shot = shots[category];
        // Begun anew each time, so nothing from the last picture stays on. What the shot asks for
        // goes on first and the part itself after it: BarLamps are shown together with bull bar 2.
        var outfit = default(Outfit);
        if (shot.With is var (part, form)) outfit = outfit.With(part, form);
        if (CustomizationSlot.PartOf(category) is { } own) outfit = outfit.With(own, index);
        if (item.itemType == CustomizationItemType.PaintSkin) outfit = outfit.With(Fit.Skin, item.skin);
        truck.Model = Fleet.Get(vehicle, outfit);
        if (item.variantMaterial is { } material)
        {
            // Rims colour their own slot, any other material the chrome. A material without a
            // gloss keeps the one that is there.
            var slot = category == "Rims" ? Slot.Rim : Slot.Chrome;
            truck[slot] = truck[slot] with { Colour = material.Colours[0].AsVector(), Gloss = material.Gloss ?? truck[slot].Gloss };
        }
        (truck.Thing.Active, trinket.Thing.Active) = (category != "Dashboard", category == "Dashboard");
        if (category == "Dashboard") trinket.Model = Trinkets.Get(item.itemId);
        // Every other category passes 0, which takes down the flag of an earlier picture.
        Hoist(category == "HoodFlag" ? index : 0);
        Look(shot);
    }

    void Hoist(int design)
    {
        foreach (var old in flag.Children) old.Destroy();
        if (design == 0) return;
        // 0 means no flag, so the designs are counted from 1 here and from 0 in Flags: choice 1 is
        // Flags.Get(0).
        var cloth = new Cloth(Flags.Get(design - 1));
        var staff = truck.Model.Socket("flag left")!.Value;
        // Turns the staff's upward axis along the socket, so the flag leans as its holder does.
        flag.Add(new Thing("Staff", new Thing("Cloth", cloth) { Position = new(0, Flags.Foot, 0) }) { Position = staff.At, Rotation = Turns.Between(Vector3.UnitY, staff.Forward) });
        cloth.Pose(.75f, 1);
    }

    void Look(Shot shot)
    {
        var (min, max) = (truck.Model.Min, truck.Model.Max);
        // The empty name has three cases, tried in order: the trinket at the origin, the whole
        // truck, and last a point on its side, below and behind the light bar. Exhausts are aimed
        // at by the pipes of form 1, whichever form is worn, so their pictures share one frame.
        var at = shot.Anchor switch
        {
            "" when trinket.Thing.Active => Vector3.Zero,
            "" when shot.High == 0 => (min + max) / 2 + new Vector3(0, .1f, (max.Z - min.Z) * .12f),
            "" => new(min.X + .3f, 1.05f, truck.Model.Socket("light bar")!.Value.At.Z - 1.1f),
            "steer" => truck.Model.Joints[truck.Model.Joint("steer 1 left")].Pivot - new Vector3(.2f, 0, 0),
            "exhaust" => End(Fleet.Get(vehicle, default(Outfit).With(Fit.Pipes, 1)), "exhaust"),
            "beacon" => End(truck.Model, "beacon") with { X = 0 },
            var name => End(truck.Model, name),
        } + shot.Aside;

        // Several sockets may begin with the same name: the one with the smallest X is taken. If
        // there is none, First throws.
        static Vector3 End(Model model, string name) => model.Sockets.Where(one => one.Name.StartsWith(name, StringComparison.Ordinal)).OrderBy(one => one.At.X).First().At;
        // For the whole truck the larger need wins: 4 m high and 10 m long gives 4.8 against 4.7,
        // so 4.8.
        float high = shot.High > 0 ? shot.High : MathF.Max((max.Y - min.Y) * 1.2f, (max.Z - min.Z) * .47f), yaw = shot.Yaw * MathF.PI / 180, pitch = shot.Pitch * MathF.PI / 180;
        // A direction of length 1 from the target to the camera. With both angles 0 it is +Z; a
        // yaw of 90 degrees turns it to -X.
        var way = new Vector3(-MathF.Sin(yaw) * MathF.Cos(pitch), MathF.Sin(pitch), MathF.Cos(yaw) * MathF.Cos(pitch));
        // Half the height over the tangent of half the lens angle, hence 360 and not 180. A height
        // of 1.75 gives .875 / .149, about 5.9 m.
        eye.Thing.Position = at + way * (high / 2 / MathF.Tan(lens * MathF.PI / 360));
        eye.Thing.Rotation = Turns.Looking(-way);
    }
}
