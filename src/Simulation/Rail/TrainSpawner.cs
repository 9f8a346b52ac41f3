using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// Puts trains on the rails of the region that was loaded last. They belong to its object and leave with it.
[Single(Second.Replaces)]
public sealed class TrainSpawner : Component
{
    const float coupling = 1, height = 3.8f, width = 2.9f, tonnes = 60;

    public static Tag Tag { get; } = new("Train");
    public static TrainSpawner? Instance => GameHost.Single<TrainSpawner>();

    public PhysicsLayer Layer { get; init; }

    /// Position: the share of the route, 0 to 1. The train's root object, or nothing when there is nothing to put on the
    /// rails; throws when the rails can't carry a train.
    public Thing? Spawn(TrainProfile profile, Group<RailSpline> splines, float position, string name)
    {
        if (profile.Locomotive is null || splines.IsEmpty) return null;
        foreach (var spline in splines) _ = spline.PointAt(0);
        var root = new Thing(name);
        var train = new Group<RailVehicle>();
        float behind = 0;
        foreach (var model in profile.Wagons.Prepend(profile.Locomotive)) train.Add(Build(root, Works.Get(model), ref behind));
        var locomotive = new SplineLocomotive(splines, train, position, profile.TopSpeedKmh / 3.6f);
        train.First().Thing.Add(locomotive);
        Thing.Add(root);
        locomotive.Place();
        return root;
    }

    /// Behind: from the first bogie of the train to this vehicle's front coupling, and after it to the next one's.
    RailVehicle Build(Thing root, Model model, ref float behind)
    {
        float front = BogieOf(model, "front"), rear = BogieOf(model, "rear"), nose = model.Max.Z - front;
        if (root.Children.IsEmpty) behind = -nose; // the train is measured from its first bogie
        var body = new Body { Mass = tonnes * 1000, IsKinematic = true, HasGravity = false };
        // The model's origin is the rails' upper edge, between the bogies.
        var view = new ModelView(model);
        var middle = new Thing("Model", view) { Position = new(0, 0, -(front + rear) / 2) };
        if (root.Children.IsEmpty) middle.Add(new TrainLamps(view));
        var vehicle = new RailVehicle(body, behind + nose, front - rear, (model.Max.Z - model.Min.Z) / 2);
        var box = new Box(width, height, model.Max.Z - model.Min.Z) { Centre = new(0, height / 2 + .3f, (model.Max.Z + model.Min.Z - front - rear) / 2) };
        root.Add(new Thing(model.Name, body, box, vehicle, middle, new TrainSound { IsEngine = root.Children.IsEmpty }) { Tag = Tag, Layer = Layer });
        behind += model.Max.Z - model.Min.Z + coupling;
        return vehicle;
    }

    static float BogieOf(Model model, string end)
    {
        int joint = model.Joint($"Bogie {end}");
        return joint >= 0 ? model.Joints[joint].Pivot.Z : (end == "front" ? model.Max.Z : model.Min.Z) * .6f;
    }
}
