using Roadmirth.Game.Companions;
using Roadmirth.Models;
using Pets = Roadmirth.Models.Creatures.Figures;

namespace Roadmirth.TestDrive;

/// Whether pets fit into the cabs: how far, in each of its states and on its ways, any of them reaches through windscreen,
/// seat, dashboard or the trinket there.
static class PetFit
{
    const int moments = 12;
    const float allowed = .012f; // metres: fur gives way
    static readonly string[] onFoot = ["Walk", "Turn", "tand", "Sitting_start", "Sitting_end"];
    static readonly string[] elsewhere = ["Run_loop", "Portrait", "Idle_3", "Sitting_Petting"];

    readonly record struct Case(string Into, string State, string Truck, string Trinket);

    /// Everything, or one pet. False: somebody reaches through something.
    public static bool Print(string[] which)
    {
        bool fits = true;
        foreach (string pet in which is [var one, ..] ? [one] : Pets.Pets)
        {
            var worst = new Dictionary<Case, float>();
            if (pet.EndsWith("cat", StringComparison.Ordinal)) foreach (string truck in Cabins.Names) foreach (string trinket in Trinkets.Names) Live(pet, truck, trinket, worst);
            else Sit(pet, worst);
            float most = worst.Values.DefaultIfEmpty().Max();
            Console.WriteLine($"{pet,-12} {(most <= allowed ? "fits" : "!!")}: at most {most * 100:0.0} cm, in {Cabins.Names.Count()} cabs");
            foreach (var all in worst.Where(at => at.Value > allowed).GroupBy(at => (at.Key.Into, at.Key.State)).OrderByDescending(all => all.Max(at => at.Value)))
            {
                Console.WriteLine($"   {all.Max(at => at.Value) * 100,5:0.0} cm into the {all.Key.Into,-11} {all.Key.State,-26} {string.Join(' ', all.Select(at => at.Key.Truck).Distinct())}");
                fits = false;
            }
        }
        return fits;
    }

    /// A dog stays on his seat.
    static void Sit(string pet, Dictionary<Case, float> worst)
    {
        using var game = new GameHost();
        var (body, animator, life) = Pets.Pet(pet);
        game.Add(new Thing(pet, body, animator, life));
        foreach (string state in animator.Repertoire.States.Except(elsewhere).Where(state => !onFoot.Any(state.Contains)))
            for (int i = 0; i < moments; i++)
            {
                animator.Play(state, i / (float)moments);
                body.Shown = 1; // without what it does by itself
                game.Frame(.001);
                foreach (string truck in Cabins.Names)
                {
                    var (front, move, seat) = (Cabins.FrontOf(truck), Cabins.EyeOf(truck) - Cabin.Eye, Cabins.Get(truck).Socket("dog")!.Value);
                    var place = Matrix4x4.CreateScale(PetPlaces.DogSize) * Matrix4x4.CreateFromQuaternion(Turns.Looking(seat.Forward)) * Matrix4x4.CreateTranslation(seat.At);
                    foreach (var at in Corners(body, place))
                    {
                        var seen = at - move;
                        Note("windscreen", at.Z - front(at.X, at.Y));
                        Note("backrest", -.335f - .16f * (seen.Y - 1.66f) - seen.Z);
                        Note("cushion", Math.Abs(seen.X - .55f) < .25f && seen.Z is > -.4f and < .1f ? 1.645f - seen.Y : 0);
                        Note("door", seen.X - 1.0f);
                    }

                    void Note(string into, float deep) => PetFit.Note(worst, new(into, state, truck, ""), deep);
                }
            }
    }

    /// A cat sits, washes, sleeps, and goes to each of her places and back.
    static void Live(string pet, string truck, string trinket, Dictionary<Case, float> worst)
    {
        using var game = new GameHost();
        var (cab, front, high) = (Cabins.Get(truck), Cabins.FrontOf(truck), Cabins.EyeOf(truck).Y - Cabin.Eye.Y);
        var (thing, model) = (new Thing(truck), new ModelView(Trinkets.Get(trinket)));
        var seat = CompanionSeat.AddTo(thing, truck, trinket: model);
        thing.Add(new Thing(trinket, model) { Position = cab.Socket("trinket")!.Value.At });
        game.Add(thing);
        var stands = new Standing(Trinkets.Get(trinket), cab.Socket("trinket")!.Value.At);
        var (body, animator, life) = Pets.Pet(pet);
        var cat = new CompanionDog { tripAwakeSeconds = (5, 5), tripFirstSleepSeconds = (5, 5), tripSecondSleepSeconds = (3, 3), tripAwakeBetweenSeconds = (4, 4), secondsBetweenTrips = (9999, 9999) };
        var place = seat.Thing.Children.First(child => child.Name == "cat");
        place.Add(new Thing(pet, body, animator, life, cat));
        life.Within = (seat.Thing, Cabins.GlassAround(truck));
        game.Frame(0);

        cat.Enabled = false;
        foreach (string state in animator.Repertoire.States.Except(elsewhere).Where(state => !onFoot.Any(state.Contains)))
            for (int i = 0; i < moments; i++)
            {
                animator.Play(state, i / (float)moments);
                game.Frame(.001);
                Look(state);
            }
        cat.Enabled = true;
        var trips = place.Get<CompanionCatSpot>()!.trips;
        CompanionCatSpot[] spots = [.. trips];
        foreach (var spot in spots)
        {
            foreach (var other in spots) trips.Remove(other);
            trips.Add(spot);
            for (int i = 0; i < 300 && !cat.GoOnTrip(); i++) game.Run(.5);
            for (int i = 0; i < 1200 && cat.TripLeg != CompanionDog.Leg.Home; i++)
            {
                game.Run(.1);
                Look($"{spot.Thing.Name}: {cat.Current}");
            }
        }

        void Look(string state)
        {
            body.Shown = 0;
            foreach (var at in Corners(body, body.Thing.World))
            {
                PetFit.Note(worst, new("windscreen", state, truck, trinket), at.Z - front(at.X, at.Y));
                PetFit.Note(worst, new("dashboard", state, truck, trinket), 2.13f + high - at.Y);
                PetFit.Note(worst, new(trinket, state, truck, trinket), stands.Deep(at));
            }
        }
    }

    static IEnumerable<Vector3> Corners(BodyView body, Matrix4x4 place)
    {
        var (mesh, holds) = body.Levels[0];
        for (int i = 0; i < holds.Length; i++)
        {
            var corner = mesh.Vertices[i].Position;
            yield return Vector3.Transform(Vector3.Lerp(Vector3.Transform(corner, body.Bones[holds[i].Bone]), Vector3.Transform(corner, body.Bones[holds[i].Other]), holds[i].Share / 255f), place);
        }
    }

    static void Note(Dictionary<Case, float> worst, Case at, float deep)
    {
        if (deep > worst.GetValueOrDefault(at)) worst[at] = deep;
    }

    /// A trinket as one feels it from its middle: how far it reaches, by height and direction.
    sealed class Standing
    {
        const float slice = .01f;
        const int ways = 24;
        readonly Dictionary<(int, int), float> reach = [];
        readonly Vector3 foot;

        public Standing(Model model, Vector3 at)
        {
            foot = at;
            foreach (var piece in model.Levels[0].Pieces)
            {
                var pivot = model.Joints[piece.Joint].Pivot;
                var (corners, indices) = piece.Mesh.Load();
                for (int i = 0; i < indices.Length; i += 3)
                    for (int k = 0; k <= 10; k++)
                        for (int m = 0; m <= 10 - k; m++)
                            Touch(pivot + (P(i) * k + P(i + 1) * m + P(i + 2) * (10 - k - m)) / 10);

                Vector3 P(int corner) => corners[indices[corner]].Position;
            }
        }

        static (int, int) Cell(Vector3 from) => ((int)MathF.Floor(from.Y / slice), (int)MathF.Floor((MathF.Atan2(from.Z, from.X) / MathF.Tau + 1) * ways) % ways);

        void Touch(Vector3 at) => reach[Cell(at)] = Math.Max(reach.GetValueOrDefault(Cell(at)), new Vector2(at.X, at.Z).Length());

        public float Deep(Vector3 at) => reach.GetValueOrDefault(Cell(at - foot)) - new Vector2(at.X - foot.X, at.Z - foot.Z).Length();
    }
}
