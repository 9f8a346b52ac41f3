/*
 * Turns the items of a staged scene into Things. New chooses the kind by name, places it, hangs on
 * its effect, radar or model, and lets SceneDeeds add what it does. Models come from Fleet or
 * Works, and a load is built in its carrier's space, through New again unless it is cargo.
 * StagedScene.Faults asks Knows to reject names, so a new kind of thing has to be added to both
 * Knows and New.
 */
using Roadmirth.Models;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Props;

/// Builds what staged scenes are made of: vehicles, people, animals, and what their effects need.
static class SceneThings
{
    static readonly string[] animals = ["cow", "sheep", "goat", "horse", "hen"];

    public static bool Knows(string name) => name == "radar" || SceneEffects.All.ContainsKey(name) || Works.Knows(name) || Fleet.Knows(name) || Figures.People.Contains(name) || animals.Contains(name);

    /// <summary>
    /// Fetches what New will ask for under the same name. People, effects and the radar fall
    /// through and do nothing, and a load needs a call of its own.
    /// </summary>
    public static void Prepare(string name)
    {
        if (Fleet.Knows(name)) Fleet.Get(name);
        else if (Works.Knows(name)) Works.Get(name);
        else if (animals.Contains(name)) Figures.Prepare([name]);
    }

    public static Thing New(SceneItem item)
    {
        var thing = Figures.People.Contains(item.What) ? Somebody(item) : animals.Contains(item.What) ? AnimalManager.New(item.What) : new Thing(item.What);
        (thing.Position, thing.Angles, thing.Scale) = (new(item.X, item.Up, item.Z), new(0, item.Turn, item.Lean), new(item.Scale));
        // This comes after the placing above, because Add replaces the angles of particles.
        if (SceneEffects.All.TryGetValue(item.What, out var effect)) Add(thing, effect(), item);
        else if (item.What == "radar") thing.Add(new ModelView(Casting.Once("radar", Radar)));
        else if (ModelOf(item.What) is { } model) Stand(thing, model, item);
        // The child has another name than its parent, so this calls New once more and no further.
        if (item.What == "fire") thing.Add(New(new("campfire")));
        SceneDeeds.Add(thing, item);
        return thing;
    }

    /// <summary>
    /// Null for people and animals, who have got their looks already.
    /// </summary>
    static Model? ModelOf(string name) => Fleet.Knows(name) ? Fleet.Get(name) : Works.Knows(name) ? Works.Get(name) : null;

    static Thing Somebody(SceneItem item)
    {
        var person = RegionPeople.NewPerson(null, new(default, 0, new(item.What, item.Dress, item.Motion)));
        person.Add(new RandomAnimatorStartDelay());
        if (item.Motion == "Sitting") person.Add(new Thing("Chair", new ModelView(Casting.Once("camp chair", Chair))));
        return person;
    }

    /// Particles go upwards, or so much beside it as they lean.
    static void Add(Thing thing, Component[] effect, SceneItem item)
    {
        foreach (var part in effect) thing.Add(part);
        // Lean moves from roll to pitch here: 0 gives -90, straight up, and 30 gives -60. Effects
        // without particles keep the angles from New.
        if (thing.Get<Particles>() != null) thing.Angles = new(item.Lean - 90, item.Turn, 0);
        if (item.Paint != "") thing.Get<Beam>()?.Colour = ColourOf(item);
    }

    /// <summary>
    /// Skips the # and reads the rest as hex, so #FF8000 becomes 0xFF8000. An empty paint or a list
    /// of several throws: callers test for "" first, and SceneItem.Painted picks one from a list.
    /// </summary>
    static Vector3 ColourOf(SceneItem item) => new Color(Convert.ToUInt32(item.Paint[1..], 16)).AsVector();

    /// What is large stops a truck.
    static void Stand(Thing thing, Model model, SceneItem item)
    {
        const float large = 1.2f;
        var view = new ModelView(model) { Reach = 420 };
        if (item.Paint != "") view[Slot.Paint].Colour = ColourOf(item);
        thing.Add(view);
        // A model without a "load" socket drops its load silently.
        if (item.Load != "" && model.Socket("load") is { } bed) thing.Add(Load(item, bed.At));
        var size = model.Max - model.Min;
        // The box is a little slimmer than the model: 2 by 3 by 5 metres gives 1.8 by 3 by 4.75.
        // Height is the model's own, before item.Scale, and whatever is raised or sunk gets no
        // box.
        if (size.Y > large && item.Up == 0) thing.Add(new Box(size.X * .9f, size.Y, size.Z * .95f) { Centre = (model.Min + model.Max) / 2 });
    }

    static Thing Load(SceneItem item, Vector3 at)
    {
        // The new item has no load itself, so loads don't nest.
        if (!Fleet.Cargo.ContainsKey(item.Load)) return New(new(item.Load, at.X, at.Z, Up: at.Y));
        return new(item.Load, new ModelView(Fleet.Get(item.Load)) { Reach = 420, IsCarried = true }) { Position = at };
    }

    static void Chair(Forge f) => f.Part("Body", null, Vector3.Zero, () =>
    {
        f.Keep = true;
        f.Fixed(Slot.Trim, 0x2F5E7E);
        f.Box(new(0, .43f, -.02f), new(.46f, .04f, .44f), .01f);
        f.Box(new(0, .72f, -.25f), new(.46f, .42f, .04f), .01f);
        f.With(Slot.Steel);
        // The rear legs, at negative z, run up to .93 to hold the back; the front ones end at the
        // seat.
        foreach (float x in (ReadOnlySpan<float>)[-.2f, .2f])
        foreach (float z in (ReadOnlySpan<float>)[-.22f, .18f]) f.Rod(new(x, 0, z), new(x, z < 0 ? .93f : .43f, z), .014f, 6);
    });

    static void Radar(Forge f) => f.Part("Body", null, Vector3.Zero, () =>
    {
        f.Look(Slot.Paint, 0xF0E4CA, .35f);
        f.With(Slot.Steel);
        f.Rod(new(0, 0, 0), new(0, .55f, 0), .05f, 8);
        f.With(Slot.Paint);
        f.Box(new(0, .75f, .1f), new(1.3f, .45f, .12f), .04f);
    });
}
