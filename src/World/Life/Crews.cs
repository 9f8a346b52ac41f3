namespace Roadmirth.World;

/// Machines at work, where the region's record has them, and what lies around them.
static class Crews
{
    const float reach = 420;

    public static IEnumerable<Actor> All(Layout region, GroundShape ground)
    {
        foreach (var piece in region.Record.SetPieces)
        {
            if (piece.Kind == "forestry")
            {
                yield return Machine("processor", -4, 0, 10, view => new ForesterAtWork(view, true));
                yield return Machine("grapple", 6, -5, -25, view => new ForesterAtWork(view, false));
            }
            else if (piece.Kind == "ploughing") yield return Machine("ploughing tractor", 0, 0, 0, view => new ToAndFro(view, At(piece, ground, -15, -7), At(piece, ground, 15, -7), 2.5f, 6, 3, ground));
            else if (piece.Kind == "worksite" && piece.Id.EndsWith("Roller")) yield return Machine("road roller", 0, 0, 0, view => new ToAndFro(view, At(piece, ground, -9, -2), At(piece, ground, 9, -2), 1.5f, 3, 1.6f, ground));
            else if (piece.Kind == "worksite")
            {
                yield return Machine("excavator", -6, 2, 0, view => new DiggerAtWork(view));
                yield return Machine("wheel loader", 8, -2, 20, view => new LoaderAtWork(view));
            }

            Actor Machine(string name, float right, float ahead, float turn, Func<ModelView, Component> mind)
            {
                var at = Beside(piece, ground, right, ahead);
                return new(name, Works.Get(name), at, Quaternion.Concatenate(Actor.Facing(piece.Heading + turn), Lean(ground, at)), mind, reach);
            }
        }
    }

    /// Heaps, cones, lamps and those who stand by.
    public static void Build(Pieces pieces, Layout region, GroundShape ground)
    {
        foreach (var piece in region.Record.SetPieces)
        {
            if (piece.Kind == "forestry")
            {
                Put("log pile", 12, 4, 0);
                Put("log pile", 13, -6, 8);
                Put("slash", -9, 6, 40);
                Put("slash", -3, 10, 110);
                for (int i = 0; i < 7; i++) Put("stump", -12 + i * 3.1f, 9 + i * 5 % 7, i * 50);
                Put("logger", 9, -11, -60);
            }
            if (piece.Kind != "worksite") continue;
            bool isRoller = piece.Id.EndsWith("Roller");
            float around = (float)piece.KeepClearRadius * .72f;
            for (int i = 0; i < 10; i++)
                pieces.PutLoose(Statues.Get(i % 5 == 2 ? "work barrier" : "cone"), Beside(piece, ground, MathF.Sin(i * .63f) * around, MathF.Cos(i * .63f) * around), piece.Heading + i * 36);
            Put("light tower", -around * .6f, -around * .6f, 45);
            Put("worker", around * .55f, -around * .5f, -40);
            Put("worker", around * .55f + 1.2f, -around * .5f + .4f, 250);
            if (isRoller) continue;
            Put("earth heap", -12.5f, 5, 0);
            Put("gravel heap", -6, 10.5f, 30);
            Put("gravel heap", 11, 8, 120);

            void Put(string name, float right, float ahead, float turn)
            {
                var (at, heading) = (Beside(piece, ground, right, ahead), piece.Heading + turn);
                if (name == "light tower") pieces.WorkLamps.Add(at + Vector3.UnitY * 6.7f);
                if (name is "worker" or "logger") Folk.PutWorker(pieces, (int)(at.X + at.Z), at, heading);
                else pieces.Put(Statues.Get(name), at, heading);
            }
        }
    }

    static Vector3 Beside(SetPiece piece, GroundShape ground, float right, float ahead)
    {
        var p = Vector3.Transform(new(right, 0, ahead), Actor.Facing(piece.Heading));
        return ground.Surface(piece.X + p.X, piece.Z + p.Z);
    }

    /// A place on a plough's or a roller's ground: along its lanes and across.
    static Vector3 At(SetPiece piece, GroundShape ground, float along, float across) => Beside(piece, ground, across, along);

    /// From upright to how the ground lies.
    public static Quaternion Lean(GroundShape ground, Vector3 at)
    {
        var up = ground.Normal(at.X, at.Z);
        var axis = Vector3.Cross(Vector3.UnitY, up);
        return axis.Length() < 1e-4f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Asin(Math.Min(1, axis.Length())));
    }
}
