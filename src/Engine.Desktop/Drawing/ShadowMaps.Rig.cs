namespace Roadmirth.Engine.Desktop;

/// This part looks at the player's rig. Where a single map shows all the land, its texels are wider than a hand, and along a trailer they
/// would be the teeth of a saw. So the rig has a map of its own beside that one, which is turned as the rig is.
sealed unsafe partial class ShadowMaps
{
    /// How wide it is, as a share of the land's map: see inRig in frame.glsl.
    const float Slim = .25f;
    /// Around the rig: metres. There the sun shines, and so it does beyond.
    const float Free = .6f;
    readonly Sight rig = new() { IsShadow = true };

    void AimAtRig(ref Frame frame, Stage stage, Sight player, Vector3 toSun, Vector3 origin, bool areSeen)
    {
        var land = sights[0];
        (frame.Rig, frame.RigAt, land.Apart) = (default, default, default);
        if (!HasRig || player.Watches is not { } things) return;
        var (fromSun, low, high) = (TurnedAs(things, FromSun(toSun)), new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var view in stage.Models)
        {
            if (!view.CastsShadow || view.IsInside || view.IsOwn || (view.Views & land.Sees) == 0 || !WayClearer.IsIn(things, view.Thing)) continue;
            var seen = view.Thing.World;
            seen.Translation -= origin;
            seen *= fromSun;
            Vector3 middle = (view.Model.Min + view.Model.Max) / 2, half = (view.Model.Max - view.Model.Min) / 2 + new Vector3(view.Spread);
            for (int corner = 0; corner < 8; corner++)
            {
                var at = Vector3.Transform(middle + half * new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1), seen);
                (low, high) = (Vector2.Min(low, new(at.X, at.Y)), Vector2.Max(high, new(at.X, at.Y)));
            }
        }
        if (low.X > high.X) return;
        (low, high) = (low - new Vector2(Free), high + new Vector2(Free));
        var m = fromSun * Space.Box(new(low, 0), new(high, 1));
        (m.M13, m.M23, m.M33, m.M43) = (land.View.M13, land.View.M23, land.View.M33, land.View.M43);        // both count depths alike
        rig.Clear();
        (rig.Eye, rig.View, rig.Apart, land.Apart) = (land.Eye, m, (things, true), (things, false));
        if (areSeen) Sights.Add(rig);
        Matrix4x4.Invert(land.View, out var back);
        var t = back * m;
        float finer = 2 / new Vector3(land.View.M11, land.View.M21, land.View.M31).Length() - (high.Y - low.Y);
        frame.Rig = new(t.M11, t.M12, t.M21, t.M22);
        frame.RigAt = new((t.M41 - t.M11 - t.M21 + 1) / 2, (t.M42 - t.M12 - t.M22 + 1) / 2, Lift * finer / made.Size * new Vector3(m.M13, m.M23, m.M33).Length() / 2, 0);
    }

    /// Up in the map is ahead of the first of them.
    static Matrix4x4 TurnedAs(Group<Thing> rig, in Matrix4x4 fromSun)
    {
        foreach (var truck in rig)
        {
            var ahead = Vector3.TransformNormal(truck.Forward, fromSun);
            return fromSun * Matrix4x4.CreateRotationZ(MathF.Atan2(ahead.X, ahead.Y));
        }
        return fromSun;
    }
}
