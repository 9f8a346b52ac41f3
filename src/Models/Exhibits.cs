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

    /// The beds behind the seats: on the way there, from the pillow, and its foot with the cupboard.
    [Showcase("bed")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Beds
        => Cabins.Names.Where(name => Cabins.Style(name).Bed != null).SelectMany(name => new[] { (" before", "to bed 2", 0f), ("", "to bed 4", 0f), (" foot", "to bed 4", 58f) }
            .Select(look => KeyValuePair.Create<string, Action<GameHost>>(name + look.Item1, game =>
            {
                Sit(game, name, 0);
                var cab = game.Find<CabinView>()!;
                foreach (var (door, way) in new[] { ("cupboard left", 1), ("cupboard right", -1) }) cab.Room.Pose(door, way * 105 * Deg);
                cab.Driver.Enabled = cab.Hands.Enabled = false;
                var eye = game.Stage.Eye!.Thing;
                var place = cab.Room.Model.Socket(look.Item2)!.Value;
                (eye.Position, eye.Rotation) = (place.At, Turns.Looking(place.Forward) * Turns.Of(0, look.Item3));
            })));

    /// In the driver's seat, on the road, with others around.
    static void Sit(GameHost game, string truck, float turned)
    {
        var cab = new CabinView(truck);
        game.Add(new Thing("Truck", cab, new ModelView(Fleet.Get(truck)) { Views = CabinView.InMirrors }));
        cab.Wheel = -3;
        cab.HoldWheel();
        foreach (var (name, value) in new[] { ("speed", 78f), ("rpm", 1350), ("fuel", .7f), ("water", 82), ("air", 9), ("oil", 3.6f) })
            cab.Show(Dial.All.First(dial => dial.Name == name), value);
        cab.Gear = "10";
        cab.Light("telltale left", true);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 58 }) { Position = cab.Eye, Angles = new(turned == 0 ? 7 : 16, turned, 0) });
        game.Add(new Thing("Floor", Floor.Road(700)));
        foreach (var (name, x, z, turn) in new[] { ("saloon", -3.7f, 22f, 180f), ("tern", -3.7f, 46f, 180f), ("van", 0f, 38f, 0f), ("coach", -3.7f, -24f, 180f), ("mini", 0f, -16f, 0f), ("log pile", 14f, 30f, 60f) })
            game.Add(new Thing(name, new ModelView(Fleet.Knows(name) ? Fleet.Get(name) : Works.Get(name))) { Position = new(x, 0, z), Angles = new(0, turn, 0) });
    }

    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Each(IEnumerable<string> names)
        => names.SelectMany(name => new[] { ("", 1), (" behind", -1) }
            .Select(side => KeyValuePair.Create<string, Action<GameHost>>(name + side.Item1, game => Alone(game, name, side.Item2))));

    /// Each form of the parts that can be bought: the first of all, then the second …
    [Showcase("fit")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Fits => Fleet.Tractors.Keys.SelectMany(name => Enumerable.Range(1, Skins.Count).SelectMany(form => new[] { ("", 1), (" behind", -1) }
        .Select(side => KeyValuePair.Create<string, Action<GameHost>>($"{name} {form}{side.Item1}", game => Alone(game, Fleet.Get(name, All(form)), side.Item2)))));

    static Outfit All(int form)
    {
        var outfit = default(Outfit);
        foreach (var (part, most) in new[] { (Fit.Skin, Skins.Count), (Fit.BullBar, 4), (Fit.BarLamps, 3), (Fit.Pipes, 3), (Fit.RoofLamps, 3), (Fit.Beacon, 3), (Fit.Horn, 5), (Fit.RoofMarkers, 2), (Fit.SideMarkers, 2) })
            outfit = outfit.With(part, (form - 1) % most + 1);
        return outfit;
    }

    /// Every flag in a fresh wind, and how they hang without any.
    [Showcase("flags")]
    static void AllFlags(GameHost game)
    {
        for (int i = 0; i < Flags.All.Count * 2; i++)
        {
            var cloth = new Cloth(Flags.Get(i % Flags.All.Count));
            game.Add(new Thing("Flag", cloth) { Position = new(i % 6 * .62f - 1.5f, 2.2f - i / 6 * .62f, 0), Angles = new(0, -70, 0) });
            cloth.Pose(i < Flags.All.Count ? .7f : 0, i * 1.3f);
        }
        game.Add(new Thing("Floor", Floor.Round(14)) { Position = new(0, -.5f, 0) });
        LookAt(game, new(.2f, 1.5f, 4.6f), new(.1f, 1.2f, 0));
    }

    [Showcase("trinkets")]
    static void AllTrinkets(GameHost game)
    {
        int at = 0;
        foreach (var name in Trinkets.Names) game.Add(new Thing(name, new ModelView(Trinkets.Get(name))) { Position = new(.72f - at++ * .28f, 0, 0), Angles = new(0, 180, 0) });
        game.Add(new Thing("Floor", Floor.Round(14)));
        LookAt(game, new(.1f, .5f, 1.6f), new(0, .05f, 0));
    }

    [Showcase("fleet")]
    static void Everything(GameHost game)
    {
        Row(game, Fleet.Tractors.Keys, 0);
        Row(game, Fleet.Traffic.Keys, -13);
        Row(game, Fleet.Trailers.Keys, -24);
        game.Add(new Thing("Floor", Floor.Round(70)));
        LookAt(game, new(5, 2.9f, 17), new(-.4f, 1.6f, 0));
    }

    /// What companies paint on their trailers, as drivers see it who follow them or pass by.
    [Showcase("liveries")]
    static void Rears(GameHost game)
    {
        foreach (var (i, name) in Liveries.Names.Index()) Wearing(game, name, new(i % 4 * 4.4f - 6.6f, 0, 13 - i / 4 * 20), 0);
        game.Add(new Thing("Floor", Floor.Round(60)));
        LookAt(game, new(0, 9.5f, -33), new(0, .4f, -6));
    }

    [Showcase("liveries-passing")]
    static void Flanks(GameHost game)
    {
        foreach (var (i, name) in Liveries.Names.Index()) Wearing(game, name, new(i % 2 * 14.6f - 1.6f, 0, i / 2 * 6.2f), 90);
        game.Add(new Thing("Floor", Floor.Round(60)));
        LookAt(game, new(0, 13.5f, -25), new(0, 1.5f, 6));
    }

    static void Wearing(GameHost game, string livery, Vector3 at, float turned) =>
        game.Add(new Thing(livery, new ModelView(Fleet.Get("box")) { Picture = Liveries.Get(livery, "box") }) { Position = at, Angles = new(0, turned, 0) });

    /// Those of all four regions.
    [Showcase("job-board")]
    static void Boards(GameHost game)
    {
        string[] kinds = ["timber", "steel", "barn", "iron"];
        for (int i = 0; i < kinds.Length; i++) game.Add(new Thing(kinds[i], new ModelView(Works.Get($"job board {kinds[i]}"))) { Position = new(6.6f - i * 4.4f, 0, 0) });
        game.Add(new Thing("Floor", Floor.Round(40)));
        LookAt(game, new(-4, 2.6f, 15), new(0, 1.9f, 0));
    }

    /// Side by side, their noses in line.
    static void Row(GameHost game, IEnumerable<string> names, float nose)
    {
        var models = names.Select(Fleet.Get).ToList();
        float x = -models.Sum(model => model.Max.X - model.Min.X + 1) / 2;
        foreach (var model in models)
        {
            float half = (model.Max.X - model.Min.X) / 2 + .5f;
            game.Add(new Thing(model.Name, new ModelView(model)) { Position = new(x + half, 0, nose - model.Max.Z) });
            x += half * 2;
        }
    }

    static void Alone(GameHost game, string name, int side) => Alone(game, Fleet.Knows(name) ? Fleet.Get(name) : ShopThings.All.ContainsKey(name) ? ShopThings.Get(name) : Works.Get(name), side);

    static void Alone(GameHost game, Model model, int side)
    {
        var view = new ModelView(model);
        game.Add(new Thing(model.Name, view));
        int number = model.Name.Length;
        foreach (var one in (string[])[Riders.Drivers[number % Riders.Drivers.Length], Riders.Companions[0], CarExtras.Roof, CarExtras.Stripe, model.Name == "saloon" ? CarExtras.Taxi : CarExtras.Loads[number % CarExtras.Loads.Length]]) view.Show(one, true);
        bool isMachine = Works.Machines.ContainsKey(model.Name); // its arm reaches out of the picture
        if (isMachine) SetToWork(view);
        float far = MathF.Max(.8f, (model.Max - model.Min).Length()) * (isMachine ? 1.2f : 1.04f);
        game.Add(new Thing("Floor", Floor.Round(MathF.Max(14, far * 2.2f))) { Position = new(0, MathF.Min(0, model.Min.Y) - .002f, 0) });
        var middle = (model.Min + model.Max) / 2;
        var eye = middle + Vector3.Normalize(new(.62f, 0, side)) * far;
        LookAt(game, eye with { Y = MathF.Max(middle.Y + far * .16f, MathF.Min(2.6f, far * .6f)) }, middle);
    }

    static void LookAt(GameHost game, Vector3 from, Vector3 what)
        => game.Add(new Thing("Eye", new Camera { FieldOfView = 38, Near = .05f }) { Position = from, Rotation = Turns.Looking(what - from) });

    /// Machines in the middle of a round.
    static void SetToWork(ModelView view)
    {
        var skeleton = new Skeleton(view.Model);
        if (view.Model.Name == "excavator") new DiggerRig(skeleton).Pose(0, -8, -8, 12);
        else if (view.Model.Name == "wheel loader") new LoaderRig(skeleton).Pose(10, 36);
        else if (skeleton.Find("Head") is { } head)
        {
            new DiggerRig(skeleton).Pose(25, 18, 7, 0);
            (head.At, head.Turn) = (skeleton["Bucket"].World, Turns.Of(0, 90));
        }
        if (skeleton.Find("Load") is { } load) load.IsHidden = false;
        skeleton.Show(view);
    }
}
