using System.Numerics;
using Roadmirth.Models;
using Pets = Roadmirth.Models.Creatures.Figures;

namespace Roadmirth.TestDrive;

/// Whether pets fit into the cabs: how far, in each state, any of them reaches through windscreen, seat, dashboard or trinket.
static class PetFit
{
    const int moments = 12;
    static readonly string[] onFoot = ["Walk", "Turn", "tand", "Sitting_start", "Sitting_end"];
    const float allowed = .012f; // metres: fur gives way

    public static void Print()
    {
        using var game = new GameHost();
        foreach (string pet in Pets.Pets)
        {
            var (body, animator, life) = Pets.Pet(pet);
            var thing = game.Add(new Thing(pet, body, animator, life));
            var worst = new Dictionary<(string Truck, string Into, string State), float>();
            foreach (string state in animator.Repertoire.States)
                for (int i = 0; i < moments; i++)
                {
                    animator.Play(state, i / (float)moments);
                    body.Shown = 1; // without what it does by itself
                    game.Frame(.001);
                    Look(pet, body, state, worst);
                }
            foreach (var all in worst.Where(one => one.Value > allowed).GroupBy(one => (one.Key.Into, one.Key.State)).OrderByDescending(all => all.Max(one => one.Value)))
                Console.WriteLine($"{pet,-12} {all.Max(one => one.Value) * 100,5:0.0} cm into the {all.Key.Into,-11} {all.Key.State,-26} {string.Join(' ', all.Select(one => one.Key.Truck))}");
            thing.Destroy();
        }
    }

    static void Look(string pet, BodyView body, string state, Dictionary<(string, string, string), float> worst)
    {
        bool isDog = !pet.EndsWith("cat", StringComparison.Ordinal);
        if (state is "Run_loop" or "Portrait" or "Idle_3" or "Sitting_Petting" || isDog && onFoot.Any(state.Contains)) return; // he stays on his seat
        var (mesh, holds) = body.Levels[0];
        foreach (string truck in Cabins.Names)
        {
            var (cab, front, move) = (Cabins.Get(truck), Cabins.FrontOf(truck), Cabins.EyeOf(truck) - Cabin.Eye);
            var seat = cab.Socket(isDog ? "dog" : "cat")!.Value;
            var place = Matrix4x4.CreateScale(isDog ? PetPlaces.DogSize : PetPlaces.CatSize) * Matrix4x4.CreateFromQuaternion(Turns.Looking(seat.Forward)) * Matrix4x4.CreateTranslation(seat.At);
            for (int i = 0; i < holds.Length; i++)
            {
                var corner = mesh.Vertices[i].Position;
                var at = Vector3.Transform(Vector3.Lerp(Vector3.Transform(corner, body.Bones[holds[i].Bone]), Vector3.Transform(corner, body.Bones[holds[i].Other]), holds[i].Share / 255f), place);
                Note("windscreen", at.Z - front(at.X, at.Y));
                if (isDog)
                {
                    var seen = at - move;
                    Note("backrest", -.335f - .16f * (seen.Y - 1.66f) - seen.Z);
                    Note("cushion", Math.Abs(seen.X - .55f) < .25f && seen.Z is > -.4f and < .1f ? 1.645f - seen.Y : 0);
                    Note("door", seen.X - 1.0f);
                }
                else Note("dashboard", 2.13f + move.Y - at.Y);
            }

            void Note(string into, float deep)
            {
                if (deep > worst.GetValueOrDefault((truck, into, state))) worst[(truck, into, state)] = deep;
            }
        }
    }
}
