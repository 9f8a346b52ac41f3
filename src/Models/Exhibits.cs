namespace Roadmirth.Models;

/// Everything that is built here, one at a time or side by side, for people and for pictures.
static class Exhibits
{
    [Showcase("truck")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Trucks => Each(Fleet.Tractors.Keys);
    [Showcase("trailer")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Trailers => Each(Fleet.Trailers.Keys);
    [Showcase("cargo")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Loads => Each(Fleet.Cargo.Keys);
    [Showcase("traffic")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Traffic => Each(Fleet.Traffic.Keys);
    [Showcase("machine")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Machines => Each(Works.Machines.Keys);
    [Showcase("railway")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Rails => Each(Works.Rails.Keys);
    [Showcase("stop")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Stops => Each(Works.Stops.Keys);
    [Showcase("furniture")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Furniture => Each(Works.Furniture.Keys);

    [Showcase("workshop")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Workshop => Each(ShopThings.All.Keys);

    [Showcase("cab")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Cabs
        => Cabins.Names.SelectMany(name => new[] { ("", 0f), (" left", -75f), (" right", 70f), (" behind", 150f) }
            .Select(look => KeyValuePair.Create<string, Action<GameHost>>(name + look.Item1, game => Sit(game, name, look.Item2))));

    /// In the driver's seat, on the yard, with something to look at.
    static void Sit(GameHost game, string truck, float turned)
    {
        var cab = new CabinView(truck);
        game.Add(new Thing("Truck", cab, new ModelView(Fleet.Get(truck)) { Views = CabinView.InMirrors }));
        cab.Wheel = -3;
        cab.HoldWheel();
        foreach (var (name, value) in new[] { ("speed", 78f), ("rpm", 1350), ("fuel", .7f), ("water", 82), ("air", 9), ("oil", 3.6f) })
            cab.Show(Dial.All.First(dial => dial.Name == name), value);
        cab.ShowGear("10");
        cab.Light("left", true);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 58 }) { Position = cab.Eye, Angles = new(turned == 0 ? 7 : 16, turned, 0) });
        game.Add(new Thing("Floor", Floor.Round(60)));
        foreach (var (name, x, z, turn) in new[] { ("saloon", -3.6f, 22f, 180f), ("tern", -4f, 34f, 180f), ("van", 9f, 20f, 250f), ("coach", -4.4f, -16f, 0f), ("mini", 4f, -13f, 0f), ("log pile", 14f, 30f, 60f) })
            game.Add(new Thing(name, new ModelView(Fleet.Knows(name) ? Fleet.Get(name) : Works.Get(name))) { Position = new(x, 0, z), Angles = new(0, turn, 0) });
    }

    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Each(IEnumerable<string> names)
        => names.Select(name => KeyValuePair.Create<string, Action<GameHost>>(name, game => Row(game, [name])));

    [Showcase("fleet")]
    static void Everything(GameHost game)
    {
        Row(game, Fleet.Tractors.Keys, 0, 26);
        Row(game, Fleet.Traffic.Keys, -14);
        Row(game, Fleet.Trailers.Keys, -28);
    }

    /// Side by side with their noses in line, seen from ahead. Without a distance the eye stays where it is.
    static void Row(GameHost game, IEnumerable<string> names, float nose = 0, float? distance = null)
    {
        var models = names.Select(name => Fleet.Knows(name) ? Fleet.Get(name) : ShopThings.All.ContainsKey(name) ? ShopThings.Get(name) : Works.Get(name)).ToList();
        float x = -models.Sum(model => model.Max.X - model.Min.X + 1.2f) / 2;
        foreach (var model in models)
        {
            float half = (model.Max.X - model.Min.X) / 2 + .6f;
            var at = models.Count == 1 ? default : new Vector3(x + half, 0, nose - model.Max.Z);
            var view = new ModelView(model);
            SetToWork(view);
            game.Add(new Thing(model.Name, view) { Position = at });
            x += half * 2;
        }
        var (min, max) = (models[0].Min, models[0].Max);
        if (models.Count == 1) distance = MathF.Max(.8f, (max - min).Length()) * (Works.Machines.ContainsKey(models[0].Name) ? 1.2f : 1.04f);
        if (distance is not { } far) return;
        game.Add(new Thing("Floor", Floor.Round(MathF.Max(14, far * 2.2f))) { Position = new(0, MathF.Min(0, min.Y) - .002f, 0) });
        var middle = models.Count == 1 ? (min + max) / 2 : new(0, 1.2f, nose - 3);
        var eye = middle + Vector3.Normalize(new(.62f, 0, 1)) * far;
        eye.Y = MathF.Max(middle.Y + far * .16f, MathF.Min(2.6f, far * .6f));
        var way = Vector3.Normalize(middle - eye);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 38, Near = .05f })
        {
            Position = eye, Angles = new(-MathF.Asin(way.Y) / Deg, MathF.Atan2(way.X, way.Z) / Deg, 0),
        });
    }

    /// Machines in the middle of a round.
    static void SetToWork(ModelView view)
    {
        if (!Works.Machines.ContainsKey(view.Model.Name)) return;
        var skeleton = new Skeleton(view.Model);
        switch (view.Model.Name)
        {
            case "excavator":
                var dig = Rounds.Excavator[3];
                new DiggerRig(skeleton).Pose(dig.Swing, dig.Boom, dig.Stick, dig.Bucket);
                break;
            case "wheel loader":
                new LoaderRig(skeleton).Pose(Rounds.Loader[2].Arms, Rounds.Loader[2].Bucket);
                break;
            case "grapple" or "processor":
                var lift = (view.Model.Name == "grapple" ? Rounds.Grapple : Rounds.Processor)[1];
                new ForestRig(skeleton).Pose(lift.Swing, lift.Boom, lift.Stick, 90);
                break;
        }
        if (skeleton.Find("Load") is { } load) load.IsHidden = false;
        skeleton.Show(view);
    }
}
