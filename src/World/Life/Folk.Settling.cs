using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// Once all stand: who is at something with his hands moves to what he needs for it.
sealed partial class Folk
{
    /// Whoever waters flowers stands so far before them that his can has room, and turns to them.
    public static void Water(Pieces all)
    {
        const float near = 2.6f, reach = .8f, flowers = .4f, hand = .29f; // metres; the can is in his right hand
        if (!all.Props.TryGetValue(Streets.Planter, out var planters)) return;
        for (int i = 0; i < all.People.Count; i++)
        {
            var one = all.People[i];
            if (one.Who.Does != "Watering") continue;
            var tub = planters.MinBy(tub => Vector3.Distance(tub.Position, one.At));
            if (Vector3.Distance(tub.Position, one.At) > near) continue;
            var (between, turn) = ((tub.Position - one.At) with { Y = 0 }, Actor.Facing(one.Heading));
            var along = Vector3.Transform(Vector3.UnitX, turn); // he keeps at the back of the pavement
            float away = reach + flowers * tub.Scale, deep = Vector3.Dot(between, Vector3.Transform(Vector3.UnitZ, turn)), aside = Vector3.Dot(between, along);
            float step = aside - MathF.CopySign(MathF.Sqrt(Math.Max(0, away * away - deep * deep)), aside);
            between -= along * step;
            all.People[i] = one with { At = one.At + along * step, Heading = (MathF.Atan2(between.X, between.Z) - MathF.Asin(hand / between.Length())) * 180 / MathF.PI };
        }
    }

    /// Whoever is at something that can be done there leans against a lamp post near him, and looks at the street.
    public static void Lean(Pieces all)
    {
        const float near = 8, before = .27f, room = .75f; // metres
        foreach (var post in all.Breakables.Where(static one => one.Prop == LampPosts.Low))
        {
            var at = post.At + Vector3.Transform(Vector3.UnitZ * before, Actor.Facing(post.Heading));
            var close = all.People.Where(one => Vector3.Distance(one.At, at) < near).ToArray();
            var who = close.Where(static one => one.Pair == 0 && leaners.Contains(one.Who.Does) && Figures.HasFreeBack(one.Who.Kind)).MinBy(one => Vector3.Distance(one.At, at));
            if (who == null || Array.Exists(close, one => one != who && Vector3.Distance(one.At, at) < room)) continue;
            all.People[all.People.IndexOf(who)] = who with { At = at, Heading = post.Heading, Who = who.Who with { Does = "Leaning" } };
        }
    }
}
