using System.Runtime.InteropServices;

namespace Roadmirth.Engine.Desktop;

/// What on things is thinner than a weak computer's pixels: as part of a mesh it would be there and gone with each part of a pixel by which they move.
/// Mirrors show no words.
sealed partial class SceneryGatherer
{
    /// Over this share of the way words pale. Then a coarser level of detail shows a band in place of each.
    const float Pales = .25f;
    /// Over this share of the way to where rails leave the mesh, lines come in their place, and stay half as long: the mesh takes its time to show them again. Over that share of the last way they go.
    const float Comes = .7f, Goes = .2f;

    void TakeThin(Sight sight, Prop prop, ReadOnlySpan<Placed> things, ReadOnlySpan<Shown> shown)
    {
        float first = Until(prop.Until[prop.LushLevels]), read = Until(prop.Until[^2]), last = End(prop.Until[^1]);
        for (int i = 0; i < things.Length; i++)
        {
            ref readonly var thing = ref things[i];
            float away = Vector3.Distance(thing.Position, eye) * sight.Farther, seen = 1 - shown[i].Hidden;
            float words = prop.Words == null || sight.Frame.Number == 0 ? 0 : 1 - away / read, rails = prop.Rails.Length == 0 ? 0 : Math.Clamp(((away / first - 1) / Comes + 1) * 2, 0, 1) * Math.Min((1 - away / last) / Goes, 1) * seen;
            if (words <= 0 && rails <= 0 || thing.Scale == 0 || !IsSeen(sight, prop, thing)) continue;
            var there = new Matrix4x4(thing.Cos, 0, -thing.Sin, 0, 0, 1, 0, 0, thing.Sin, 0, thing.Cos, 0, 0, 0, 0, 1) * Matrix4x4.CreateScale(thing.Scale) * Matrix4x4.CreateTranslation(thing.Position) * place;
            if (words > 0) foreach (ref readonly var plate in prop.Words!.Value.AsSpan()) TakeWords(sight, plate, there, words, seen, thing.Lamp);
            if (rails > 0)
                foreach (ref readonly var rail in prop.Rails.AsSpan())
                    sight.Rails.Add(new() { From = new(Vector3.Transform(rail.From, there), 0), To = new(Vector3.Transform(rail.To, there), rail.Radius * thing.Scale), Colour = new(rail.Colour, rails) });
        }
    }

    /// Of fences and bridges.
    void TakeRails(Sight sight, List<Wire> rails)
    {
        const float reach = 260;
        foreach (ref readonly var rail in CollectionsMarshal.AsSpan(rails))
        {
            float left = 1 - Vector3.Distance(rail.From, eye) / (reach * detail);
            if (left <= 0 || !frustum.Sees(Vector3.Min(rail.From, rail.To), Vector3.Max(rail.From, rail.To))) continue;
            sight.Rails.Add(new() { From = new(Vector3.Transform(rail.From, place), 0), To = new(Vector3.Transform(rail.To, place), rail.Radius), Colour = new(rail.Colour, Math.Min(left / Goes, 1)) });
        }
    }

    /// Left: share of the way to where one can't read them any more.
    void TakeWords(Sight sight, in Plate words, in Matrix4x4 place, float left, float seen = 1, float lamp = 0)
    {
        if (left > 0 && seen > 0) sight.Write(words, sheets, place, Math.Min(left / Pales, 1) * seen, lamp);
    }
}
