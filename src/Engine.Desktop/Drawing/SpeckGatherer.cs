using System.Runtime.InteropServices;

namespace Roadmirth.Engine.Desktop;

/// A soft thing that faces the eye; see speck.vert.glsl.
[StructLayout(LayoutKind.Sequential)]
struct Speck
{
    public const float Puff = 0, Streak = 1, Glow = 2, Mist = 3, Shaft = 4;
    public Vector4 At, Along, Colour, Kind;
}

/// A wire as wire.vert.glsl takes it.
[StructLayout(LayoutKind.Sequential)]
struct Hanging { public Vector4 From, To, Colour; }

/// A decal as decal.vert.glsl takes it.
[StructLayout(LayoutKind.Sequential)]
struct Lying
{
    public const float Stain = 0, Light = 1, Shade = 2;
    public Vector4 Middle, X, Z, Colour;
}

/// Collects all that is soft: mist, smoke, particles, rain, the glow of lamps. Far ones come first.
sealed class SpeckGatherer
{
    const int Drops = 900;
    const float LampReach = 420, WireReach = 330, PatchReach = 300, StainReach = 90, StainStrength = .42f, PulseSeconds = 2;
    /// Over that share of the way lamps at the end of sight grow bright.
    const float LampGrows = .21f;
    float[] far = new float[1024];
    int[] order = new int[1024];
    readonly List<Speck> found = [];
    readonly List<Shelter> roofs = [];
    readonly Veil veil = new();
    Vector3 eyeBefore;
    double timeBefore;
    Vector3 eyeMoves;

    /// How fast the eye moves through the rain.
    public void Begin(Vector3 eye, double now)
    {
        double passed = now - timeBefore;
        if (passed > .001)
        {
            var moves = (eye - eyeBefore) / (float)passed;
            eyeMoves = moves.Length() < 90 ? Vector3.Lerp(eyeMoves, moves, .3f) : Vector3.Zero;
        }
        (eyeBefore, timeBefore) = (eye, now);
    }

    public void Gather(Sight sight, Stage stage, IReadOnlyList<Matrix4x4> places, Vector3 origin, in Quality quality)
    {
        found.Clear();
        veil.Aim(sight, Matrix4x4.Identity);
        var air = stage.Air;
        for (int i = 0; i < places.Count; i++)
        {
            var (scenery, place) = (stage.Sceneries[i], places[i]);
            Take(sight, scenery.Smoke, place, 1);
            Take(sight, scenery.Mist, place, Math.Clamp((air.Mist - float.Lerp(.0004f, .001f, air.Dark)) / .0006f, 0, 1)); // on clear nights water shows the moon
            Take(sight, scenery.Halos, place, float.Lerp(.12f, 1, air.Dark), new(air.StreetLamps, air.WallLamps, air.Windows, air.Signs));
            foreach (var wire in scenery.Wires) Take(sight, wire, place, quality.Detail);
            foreach (ref readonly var patch in CollectionsMarshal.AsSpan(scenery.Patches))
                if (Vector3.Distance(Vector3.Transform(patch.Place.Translation, place), sight.Eye) < PatchReach) ContactShade.Under(sight, patch.Place * place, -patch.Half, patch.Half);
            foreach (ref readonly var stain in CollectionsMarshal.AsSpan(scenery.Stains))
                Lay(sight, Vector3.Transform(stain.Middle, place), Vector3.TransformNormal(stain.Across, place), Vector3.TransformNormal(stain.Along, place), stain.Colour, StainStrength, StainReach, Lying.Stain);
        }
        foreach (var decal in stage.Decals) Take(sight, decal, origin);
        foreach (var particles in stage.Particles) Take(sight, particles, origin);
        float dim = Math.Max(air.Dark, .8f * air.Murk);
        if (dim > .05f) foreach (var model in stage.Models) if (model.IsSeen) TakeLamps(sight, model, origin, sight.Watched != null ? dim * (1 - model.HiddenWhole) : dim);
        if (air.Dark > .05f) foreach (var beam in stage.Beams) TakeShaft(sight, beam, origin, air, quality.IsFine);
        if (air.Rain > .01f) Rain(sight, stage, places, (float)(timeBefore % 3600));
        Sort(sight);
    }

    /// Lit: how bright each group of lamps is.
    void Take(Sight sight, List<Puff> puffs, in Matrix4x4 place, float strength, Vector4? lit = null)
    {
        if (strength <= .01f || lit == Vector4.Zero) return;
        const float post = 6, arm = 2, blinds = 5, dazzles = 12; // metres
        float beat = .55f + .45f * MathF.Sin((float)(timeBefore % PulseSeconds / PulseSeconds) * MathF.Tau);
        foreach (ref readonly var puff in CollectionsMarshal.AsSpan(puffs))
        {
            var at = Vector3.Transform(puff.Position, place);
            if (!sight.Frustum.Sees(at, Math.Max(puff.Width, puff.Height))) continue;
            float hidden = lit == null || puff.Width > post ? 0 : Math.Min(1, veil.Over(at - Vector3.UnitY * post, arm, post) / Veil.Much); // a lamp goes with its post; what glows wider has none
            if (lit != null) hidden = 1 - (1 - hidden) * Ease.Smooth(Math.Clamp((Vector3.Distance(at, sight.Eye) - blinds) / dazzles, 0, 1)); // right before the eye it would be a ball of fire
            if (hidden >= 1) continue;
            found.Add(new()
            {
                At = new(at, puff.Width), Colour = new(puff.Colour, (1 - hidden) * puff.Density * strength * (lit?[(int)puff.Lamp] ?? 1) * (puff.Pulses ? beat : 1)), Along = new(puff.Height, 0, 0, 0),
                Kind = new(puff.Shines ? Speck.Glow : Speck.Mist, puff.Shines ? 0 : 1, puff.Position.X * .37f % 1, puff.Position.Z * .53f % 1),
            });
        }
    }

    static void Take(Sight sight, in Wire wire, in Matrix4x4 place, float detail)
    {
        Vector3 from = Vector3.Transform(wire.From, place), to = Vector3.Transform(wire.To, place);
        float distance = Vector3.Distance((from + to) / 2, sight.Eye);
        float fades = Math.Clamp((WireReach * Math.Max(1, detail) - distance) / 60, 0, 1);
        if (fades <= 0 || !sight.Frustum.Sees(Vector3.Min(from, to) - new Vector3(0, wire.Sag, 0), Vector3.Max(from, to))) return;
        sight.Wires.Add(new() { From = new(from, wire.Sag), To = new(to, wire.Radius), Colour = new(wire.Colour, fades) });
    }

    static void Take(Sight sight, Decal decal, Vector3 origin)
    {
        var world = decal.Thing.World;
        world.Translation -= origin;
        if ((decal.Views & sight.Sees) == 0) return;
        Lay(sight, world.Translation, Vector3.TransformNormal(Vector3.UnitX, world) * decal.Width / 2, Vector3.TransformNormal(Vector3.UnitZ, world) * decal.Length / 2,
            decal.Colour, decal.Strength, decal.Reach, decal.IsLight ? Lying.Light : Lying.Stain);
    }

    /// It fades out towards its reach.
    static void Lay(Sight sight, Vector3 middle, Vector3 across, Vector3 along, Vector3 colour, float strength, float reach, float kind)
    {
        strength *= Math.Clamp((reach - Vector3.Distance(middle, sight.Eye)) / (reach * .2f), 0, 1);
        if (strength >= .01f && sight.Frustum.Sees(middle, across.Length() + along.Length())) sight.Decals.Add(new() { Middle = new(middle, kind), Colour = new(colour, strength), X = new(across, 0), Z = new(along, 0) });
    }

    void Take(Sight sight, Particles particles, Vector3 origin)
    {
        var (isPuff, isSpark) = (particles.Shape == ParticleShape.Puff, particles.Shape == ParticleShape.Spark);
        foreach (ref readonly var one in particles.Live)
        {
            var at = one.Position - origin;
            if (!sight.Frustum.Sees(at, one.Size)) continue;
            float part = one.Age / one.Life, density = one.Density * Math.Min(1, part * 8) * (1 - part);
            found.Add(new()
            {
                At = new(at, one.Size),
                Along = particles.Shape == ParticleShape.Streak ? new(one.Velocity * .022f, 0) : new(0, 0, 0, one.Turn + part),
                Colour = new(one.Colour * one.Colour, density),
                Kind = new(isPuff ? Speck.Puff : isSpark ? Speck.Glow : Speck.Streak, isPuff ? 1 : 0, one.Turn * .31f % 1, one.Turn * .57f % 1),
            });
        }
    }

    /// Lit lenses glow towards whoever looks into them.
    void TakeLamps(Sight sight, ModelView view, Vector3 origin, float dark)
    {
        var world = view.Thing.World;
        world.Translation -= origin;
        dark *= Math.Min(1, (1 - Vector3.Distance(world.Translation, sight.Eye) / Math.Min(LampReach, view.Reach)) / LampGrows);
        if (dark <= .01f || (view.Views & sight.Sees) == 0) return;
        float roof = view.IsFrame && sight.Watched != null ? 1 - view.Hidden : 1; // its lamps go with it
        foreach (var piece in view.Model.Levels[^1].Pieces.Length > 0 ? view.Model.Levels[0].Pieces : [])
        {
            if (piece.Slot < Slot.Head) continue;
            var finish = view.Finishes[(int)piece.Slot];
            if (finish.Glow < .2f || piece.Joint >= view.Poses.Length || view.Poses[piece.Joint].M44 == 0) continue;
            var place = view.Poses[piece.Joint] * world;
            float left = piece.Joint == view.Model.Roof ? dark * roof : dark;
            if (left <= .01f) continue;
            bool isTail = piece.Slot == Slot.Tail, isBright = piece.Slot is Slot.Head or Slot.Work or Slot.Fog;
            foreach (var lens in Lenses.Of(piece.Mesh))
            {
                Vector3 at = Vector3.Transform(lens.At, place), to = sight.Eye - at, facing = Vector3.TransformNormal(lens.Facing, place);
                float away = to.Length(), towards = lens.Facing == default ? 1 : Math.Max(0, Vector3.Dot(facing, to / away));
                if (away < .5f || towards < .05f) continue;
                float strength = isBright ? MathF.Pow(towards, 10) * Math.Min(1.5f, .35f + away * .018f) : MathF.Sqrt(towards) * .8f;
                float radius = (isBright ? .34f : (isTail ? .34f : .16f) + lens.Radius) + away * (isBright || isTail ? .011f : .006f);
                found.Add(new()
                {
                    At = new(at + to / away * .25f, radius), Colour = new(finish.Colour * finish.Colour, strength * left * Math.Min(1.5f, finish.Glow)),
                    Kind = new(Speck.Glow, 0, 0, 0),
                });
            }
        }
    }

    /// What a lamp lights of the air: in a clear night hardly any, unless it is a lighthouse's. On strong computers
    /// that reaches so far that one sees it fade; weak ones would pay for all its pixels.
    void TakeShaft(Sight sight, Beam beam, Vector3 origin, Atmosphere air, bool isFine)
    {
        const float narrow = .6f, opens = .13f, clear = .15f;
        if (beam.Angle > 60 || beam.Strength < .01f) return;
        bool isLong = beam.IsHigh && isFine;
        float length = beam.Reach * (isLong ? .8f : .45f), wide = length * opens;
        // along the road: the lamp itself looks down, and would end in it
        Vector3 at = beam.Thing.WorldPosition - origin, ahead = (beam.Thing.Parent ?? beam.Thing).Forward;
        float away = Vector3.Distance(at, sight.Eye), strength = Math.Clamp((beam.ShaftReach - away) / 50, 0, 1) * (air.Dark - .05f) * (isLong ? .75f : beam.IsHigh ? 1.7f : clear + .4f * air.Murk);
        if (strength <= .01f || !sight.Frustum.Sees(at + ahead * (length / 2), length / 2)) return;
        found.Add(new()
        {
            At = new(at, wide), Along = new(ahead * length, beam.Thing.Position.Y), Colour = new(beam.Colour, strength * MathF.Sqrt(beam.Strength)),
            Kind = new(Speck.Shaft, 0, narrow, wide),
        });
    }

    /// By chance: any rule would show as rows of dashes.
    static readonly Vector3[] drops = [.. Enumerable.Range(0, Drops).Select(static i => new Vector3(Grain.Dice(i, 0, 61), Grain.Dice(i, 1, 62), Grain.Dice(i, 2, 63)))];

    /// Rain fills a box around the eye; drops that leave it come in again on the other side.
    void Rain(Sight sight, Stage stage, IReadOnlyList<Matrix4x4> places, float time)
    {
        var air = stage.Air;
        Shelters.Near(sight.Eye, stage.Sceneries, places, roofs);
        const float tooNear = 1.7f, clear = 5; // between them a drop would be a line across the picture
        var box = new Vector3(22, 12, 22);
        var fall = new Vector3(air.Wind.X, -8.5f, air.Wind.Y);
        var streak = new Vector4((fall - eyeMoves) * .042f, 0);
        for (int i = 0; i < Drops * Math.Min(1, air.Rain); i++)
        {
            var at = drops[i] * box + fall * time - eyeBefore;
            at -= new Vector3(MathF.Floor(at.X / box.X), MathF.Floor(at.Y / box.Y), MathF.Floor(at.Z / box.Z)) * box;
            at += sight.Eye - box / 2;
            float seen = Math.Min(1, (Vector3.Distance(at, sight.Eye) - tooNear) / (clear - tooNear));
            if (seen > 0 && sight.Frustum.Sees(at, .3f) && !Shelters.Cover(roofs, at))
                found.Add(new() { At = new(at, .0042f), Along = streak, Colour = new(.80f, .86f, .95f, .55f * seen), Kind = new(Speck.Streak, 1, 0, 0) });
        }
    }

    void Sort(Sight sight)
    {
        if (far.Length < found.Count) (far, order) = (new float[found.Count * 2], new int[found.Count * 2]);
        for (int i = 0; i < found.Count; i++)
        {
            var at = found[i].At;
            (far[i], order[i]) = (-Vector3.DistanceSquared(new(at.X, at.Y, at.Z), sight.Eye), i);
        }
        Array.Sort(far, order, 0, found.Count);
        for (int i = 0; i < found.Count; i++) sight.Specks.Add(found[order[i]]);
    }
}
