using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Lamps and fires that something shows at night, water or wet roads: the few that matter most in one view.
sealed unsafe class MirroredLamps(Func<Scenery, List<Puff>> halos, float reach, float strength, float near)
{
    const int Most = 8;
    const float Strongest = 2;
    const float Soon = 3; // a second
    static readonly Comparison<(float Score, Vector3 At, Vector3 Colour)> byScore = (a, b) => b.Score.CompareTo(a.Score);
    readonly List<(float Score, Vector3 At, Vector3 Colour)> found = [];
    readonly Vector4[] rows = new Vector4[Most * 2];
    int count;
    /// How much the best one without a place matters, and in which picture.
    (long Frame, float Score) rest;

    public void Choose(Stage stage, IReadOnlyList<Matrix4x4> places, Sight sight, bool isNeeded)
    {
        found.Clear();
        count = 0;
        float shine = stage.Air.StreetLamps * stage.Air.Dark;
        if (shine < .05f || !isNeeded) return;
        for (int i = 0; i < places.Count; i++)
            foreach (ref readonly var halo in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(halos(stage.Sceneries[i])))
            {
                var at = Vector3.Transform(halo.Position, places[i]);
                float away = Vector3.Distance(at, sight.Eye);
                // its glow is far wider than itself: beside the picture it fades, and before it is too far away
                var seen = Vector4.Transform(at, sight.View);
                float inSight = seen.W > 0 ? Math.Clamp(2 - MathF.Abs(seen.X) / seen.W, 0, 1) * Math.Clamp(8 * (1 - away / reach), 0, 1) : 0;
                if (inSight <= 0) continue;
                found.Add((inSight * halo.Width * halo.Width * Math.Max(1, halo.Width) * halo.Density / Math.Max(near, away * away), at, halo.Colour * inSight));
            }
        found.Sort(byScore);
        count = Math.Min(Most, found.Count);
        // the last ones fade, so that none appears at once
        float least = Rest(sight, found.Count > Most ? found[Most].Score : 0);
        for (int i = 0; i < count; i++)
        {
            var (score, at, colour) = found[i];
            rows[i * 2] = new(at, shine * Math.Clamp((score - least) * strength, 0, Strongest));
            rows[i * 2 + 1] = new(colour, 0);
        }
    }

    /// Comes up softly: when a near lamp leaves the picture, all others would shine brighter at once.
    float Rest(Sight sight, float score)
    {
        var (number, seconds) = sight.Frame;
        if (number == 0) return score;
        if (number == rest.Frame + 1) score = float.Lerp(rest.Score, score, Math.Min(1, seconds * Soon));
        rest = (number, score);
        return score;
    }

    public void Tell(Program program, GL gl)
    {
        gl.Uniform1(program["ManyLamps"], count);
        if (count > 0) fixed (Vector4* all = rows) gl.Uniform4(program["Lamps"], (uint)count * 2, (float*)all);
    }
}
