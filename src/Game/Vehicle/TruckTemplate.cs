/*
 * Builds the player's truck: the factory gives a Thing with its physics, and Build hangs looks,
 * sound, driver, cab, coupling, cameras, smoke, dirt and lamps on it. Prepare can run ahead of it
 * to fetch what is slow to make. Build is largely wiring: a part is made once, kept in a local and
 * handed to the others that need it, so it has to be made before those that take it. The private
 * helpers make single groups, such as exhaust stacks, engine bay or headlights.
 */
using Roadmirth.Game.Cab;
using Roadmirth.Game.Garage;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Vehicle;

/// Joins a truck's physics, its looks and everything that the game adds to them.
public static class TruckTemplate
{
    /// What takes long: meshes. On any thread: whose face is at the wheel is asked before, on the game's own.
    public static string Prepare(string id, string face)
    {
        // The results are dropped: these calls count for what they load, and Build asks Fleet for
        // the same id again.
        _ = Fleet.Get(id);
        _ = OwnTruck.Get(id);
        _ = Driver.Inside;
        Sitters.Prepare(face);
        return id;
    }

    /// The player's own.
    public static string Face => Sitters.Known(PlayerDataManager.Instance?.GetPlayerAvatar() ?? "");

    /// <summary>
    /// Reads Face itself, and with it PlayerDataManager, so unlike Prepare it belongs on the game's
    /// own thread. The id must have truck data and a cabin with an "eye" socket; the "driver"
    /// socket may be in the outer model or else in the cabin. The ! marks take this for granted.
    /// </summary>
    public static Thing Build(string id)
    {
        var data = Content.Get<Simulation.TruckData>(id)!;
        var truck = VehicleFactory.BuildTruck(data, Layers.Player);
        var controller = truck.Get<VehicleController>()!;
        controller.Brakes.Handbrake = 1; // as it was parked
        var exterior = new ModelView(Fleet.Get(id));
        var sound = VehicleSound.AddTo(truck);
        var engine = new VehicleEngine { vehicle = controller, vehicleSound = sound };
        var link = new VehicleInitialzer { vc = controller, vehicleEngine = engine };
        var events = new VehicleEvent { vehicle = link };
        var voice = new TruckSound { Vehicle = controller, Tone = EngineTone.Of(id) };
        var dirt = new VehicleGroundDetection { vehicle = controller };
        // Bends looks up the RoadNavigator at each call, so one that comes later still counts;
        // without one the answer is 0.
        Add(exterior, new VehicleView { Vehicle = controller, View = exterior }, new TrafficPlayerTruck(), new Feared(controller.Body, exterior.Model.Min, exterior.Model.Max) { Bends = metres => RoadNavigator.Instance?.BendsBy(truck, metres) ?? 0 }, new NavigatorPlayer(),
            new BeaconFlasher { view = exterior, vehicle = controller },
            engine, link, events, voice, dirt, new CompanyVehicleHandler(),
            new VehicleState { vehicle = controller, dirtSystem = dirt }, new AutoIndicatorCancel { vehicle = controller }, new DuskLights { vehicle = controller },
            new VehicleInteractor { vehicle = link, vehicleSound = sound, vehicleEvents = events },
            new CrashSound { vehicleEvents = events }, new VehicleDamage(), new HeavyVehicleBrakeAudio { vehicleController = controller },
            new VehicleImpactFeedback { vehicleEvent = events, targetRigidbody = controller.Body },
            new TrailerTyreCollisionFilter { hitch = controller.Hitch! });

        // ---- Seen from outside, and from inside ----

        var seat = exterior.Model.Socket("driver")?.At ?? Cabins.Get(id).Socket("driver")!.Value.At;
        var figure = Sitters.AtTheWheel(Face);
        // Takes off the figure's own origin, so that this point of it lands on the seat: a seat at
        // height 2 and an origin at .9 put the Thing at 1.1.
        var driver = new Thing("Driver", figure.Body) { Position = seat - figure.Origin };
        var cab = new CabinView(id) { Sleeves = Sitters.Look(Face) };
        // Off at first, as is the cabin camera below: the truck starts out seen from outside.
        var interior = new Thing("Cab", cab, new CabinInstruments { vehicle = controller }, new DashGpsScreen()) { Active = false };
        truck.Add(driver);
        truck.Add(interior);
        Companions.CompanionSeat.AddTo(truck, id, interior, cab.Trinket);

        var saddle = CouplingMarks.OnTruck(controller.Hitch!.At);
        truck.Add(saddle);
        // Z grows towards the nose, so the middle of the box lies 4 m behind the hitch: a hitch at
        // -2 gives -6.
        truck.Add(new Thing("Coupling", new Box(3, 2, 9) { IsTrigger = true }, new VehicleHitch { Guide = saddle, vehicleEvents = events }) { Position = controller.Hitch.At - new Vector3(0, 0, 4), Layer = Layers.Triggers });

        // ---- Cameras ----

        const float toWindscreen = 1.2f;
        // One point serves both views: the chase presets get its Z plus 1.2 m, and the cabin
        // camera sits on it and is carried by CabNeck from there.
        var eye = Cabins.Get(id).Socket("eye")!.Value.At;
        var chase = new CameraFollow { target = truck, vehicleEvent = events, engineController = controller, modePresets = CameraFollow.Presets(eye.Z + toWindscreen) };
        var cabin = new CameraCabin { vehicle = controller, headRightShift = BedObjects.PastHeadrest(id), Seat = eye };
        Thing around = new("CameraFollow", chase), inside = new("CameraCabin", cabin, new CabCamera()) { Position = cabin.Seat, Active = false };
        var cameras = new Thing("Cameras", around, CabNeck.Carry(inside, cabin.Seat, link, events));
        truck.Add(cameras);
        var wipers = new WiperController { leftWiper = WiperBlades.On(truck, exterior.Model, "left"), rightWiper = WiperBlades.On(truck, exterior.Model, "right"), vehicleSound = sound };
        var glass = new VehicleRainController { vc = controller, interior = interior, wiperController = wipers };
        // Matches just when both arms are there; otherwise the truck gets no WiperBlades, while
        // wipers and glass are added all the same.
        if (wipers is { leftWiper.arm: { } left, rightWiper.arm: { } right }) Add(new WiperBlades { exterior = exterior, interior = interior, left = left, right = right });
        var switcher = new CameraSwitcher { Vehicle = controller };
        foreach (var camera in (ReadOnlySpan<Thing>)[around, inside]) switcher.Cameras.Add(camera);

        var windows = new WindowController { soundManager = voice, cabin = cab };
        var shake = new EngineVibration { target = interior };
        var customizer = new VehicleCustomizer { vehicle = id, exterior = exterior };
        Add(windows, shake, new VehicleEngineSoundController { vehicleController = controller, ownSound = voice, cameraChanger = switcher }, new TruckPerformanceModifier { vehicle = controller });
        customizer.Dress(cab);
        truck.Add(customizer.namePlateText = new(id));
        HoodFlags.AddTo(truck, customizer);
        // Keeps the stock smoke one Thing deeper. TruckExhaustSmoke switches the inner Thing by
        // the engine fitted, and VehicleEffects gets this outer one among its engineStateObjects,
        // so the two do not share a switch.
        var breath = new Thing("Exhaust");
        truck.Add(breath);
        // The heavy stacks get a LiftShape because TruckExhaustSmoke pushes their smoke over a
        // trailer's roof; it does not push the stock ones.
        var smoke = new TruckExhaustSmoke
        {
            vehicle = controller, customizer = customizer, stacks = Stacks(truck, customizer, "Heavy smoke", TruckExhaustSmoke.Heavy, TruckExhaustSmoke.LiftShape), defaultStacks = Stacks(breath, customizer, "Stock smoke", TruckExhaustSmoke.Stock),
        };
        var cables = TrailerCableFit.OnTruck(controller, data, exterior);
        FittedLamps.AddTo(truck, customizer, controller);
        // Comes late because it takes cables, switcher, shake, glass and breath. dirt was made
        // long before, as VehicleState needs it, so it is given effects and wipers afterwards.
        var effects = new VehicleEffects
        {
            trailerCablesComponent = cables,
            vehicle = link, vehicleEvent = events, cameraChanger = switcher, cameraFollow = chase,
            exterior = exterior, vehicleInterior = interior, playerCharacter = driver, engineVibration = shake,
            engineStartSmoke = Stacks(truck, customizer, "Start smoke", TruckExhaustSmoke.Cough), engineBay = EngineBay(truck, exterior.Model),
            engineStateObjects = { breath },
            vehicleRainController = glass, rainSounds = RainSounds.AddTo(truck),
            bodyMaterialTargets = Slots(exterior, Slot.Paint, Slot.Paint2, Slot.Paint3), bumperMaterialTargets = Slots(exterior, Slot.Chrome),
            frameMaterialTargets = Slots(exterior, Slot.Steel, Slot.Dark, Slot.Trim), tireMaterialTargets = Slots(exterior, Slot.Rubber), rimMaterialTargets = Slots(exterior, Slot.Rim),
            glassMaterialTargets = [new(exterior, Slot.Glass) { maxDirt = .5f }], scaleDirtByMax = true,
        };
        (dirt.vehicleEffects, dirt.wiperController) = (effects, wipers);
        Add([.. TruckDetails.Outside(exterior, cab)]);
        CabDetails.AddTo(interior, cab, controller, shake, engine);
        customizer.Repainted.Listen(effects, effects.TakeGloss);
        Add(new DriverHands { vehicle = controller, gearEvents = events, ve = effects, cab = cab, truck = id, figure = figure }, new HornClipSwitch { sound = voice, customizer = customizer });
        WaterSpray.AddTo(truck, controller);
        // These join only now, with their references set and the switcher's list filled. By this
        // step the truck must have a child named HitchPoint, which the ! takes for granted.
        Add(wipers, glass, switcher, cables, smoke, effects, customizer, new VehicleUtils
        {
            vi = link, ve = effects, sound = voice, windows = windows, vehicleSound = sound, cameraCabin = cabin, vehicleCameras = cameras, DynamicHeadlights = Lamps(truck, controller, exterior.Model),
            trailerHitchPoint = truck.Child("HitchPoint")!, fppSpawnPos = Step(truck, seat), wiperController = wipers,
        });
        BedObjects.AddTo(truck, id, controller, effects, cabin, interior);
        return truck;

        void Add(params ReadOnlySpan<Component> parts) { foreach (var part in parts) truck.Add(part); }
    }

    /// <summary>
    /// The with puts MostDirt's value over the one from AsPolished: on the frame, Steel goes up to
    /// .5, Dark and Trim to .25, while paint may reach 1.
    /// </summary>
    static VehicleEffectMaterialTarget[] Slots(ModelView exterior, params Slot[] slots) => [.. slots.Select(slot => VehicleEffectMaterialTarget.AsPolished(exterior, slot) with { maxDirt = MostDirt(slot) })];

    /// As brown as its paint a truck would have no face: grille, bumper and tyres stay what they are.
    static float MostDirt(Slot slot) => slot switch { Slot.Dark or Slot.Trim => .25f, Slot.Chrome or Slot.Steel or Slot.Rim or Slot.Rubber => .5f, _ => 1 };

    /// <summary>
    /// smoke is a maker and not finished Particles, so that each pipe can have its own. Stock and
    /// start smoke pass no lift and leave LiftShape null.
    /// </summary>
    static ExhaustStacks Stacks(Thing truck, VehicleCustomizer customizer, string name, Func<Particles> smoke, KeyCurve? lift = null)
    {
        var stacks = new ExhaustStacks { customizer = customizer, Smoke = smoke, LiftShape = lift };
        truck.Add(new Thing(name, stacks));
        return stacks;
    }

    /// Two fans blow dust from the ground, to both sides, while the engine shakes.
    static Thing EngineBay(Thing truck, Model model)
    {
        Thing left = Fan(-1), right = Fan(1), engine = new("Engine", left, right);
        return truck.Add(new Thing("Engine bay", engine, new Props.EngineAnimator { leftFan = left, rightFan = right, engine = engine }) { Active = false });

        // side is -1 or 1 and mirrors both place and aim: 1.1 m out, 1.9 m behind the nose,
        // blowing outwards and a little back. A nose at 3.4 gives Z 1.5.
        Thing Fan(int side) => new("Fan", new Particles
        {
            Rate = 14, Life = (.6f, 1.3f), Size = (.12f, .25f), Growth = .7f, Speed = (.8f, 1.8f), Opening = 30, Colour = new(.62f, .56f, .47f), Density = .14f, Rise = .15f, Carried = .3f,
        }) { Position = new(side * 1.1f, .35f, model.Max.Z - 1.9f), Rotation = Turns.Looking(new(side, 0, -.3f)) };
    }

    static Thing Lamps(Thing truck, VehicleController vehicle, Model model)
    {
        var lamps = truck.Add(new Thing("Headlights"));
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var beam = new Beam { Angle = 42 };
            // Each lamp sits at the nose, .85 m from the middle, and the two are turned 2 degrees
            // in opposite ways.
            lamps.Add(new Thing("Lamp", beam, new HeadBeam { vehicle = vehicle, beam = beam }) { Position = new(side * .85f, 1.05f, model.Max.Z), Angles = new(0, side * 2, 0) });
        }
        return lamps;
    }

    /// Beside the driver's door, on the ground.
    static Thing Step(Thing truck, Vector3 seat) => truck.Add(new Thing("Step") { Position = new(-2.4f, 0, seat.Z) });
}
