using Roadmirth.Models;

namespace Roadmirth.Game.Cab;

/// Loads on a trailer. Wind gets into the tarps of those that have one.
static class CarriedLoad
{
    public static Thing Build(string name, string model, Vector3 at, Thing trailer)
    {
        var view = new ModelView(Fleet.Get(model)) { IsCarried = true, Whole = trailer };
        var load = new Thing(name, view) { Position = at };
        if (view.Model.Joint(Tarps.Part) < 0) return load;
        if (model == "planks") load.Add(new TarpWaveSpeedDriver { Shown = view, Belts = Timber.PlankBelts });
        else load.Add(new FakeClothMeshDeformer { Shown = view, Part = Tarps.Part, recalculateNormals = true, updateInterval = 1 / 40f, baseWaveFrequency = 3.4f, waveDirection = new(.35f, 1) });
        return load;
    }
}
