namespace Roadmirth.Engine.Desktop;

/// There may be a hundred lamps on the road, but each pixel asks only the few that matter most to the eye.
sealed class BeamChooser
{
    /// Before it is this dark no lamp helps.
    const float Dusk = .05f;
    /// What a lamp lights behind the eye counts so much less: it is seen in mirrors at most.
    const float Behind = .2f;
    /// Seconds in which a lamp goes before another one takes its place, and as many until that one is there: at once, the road would flash.
    const float Change = .35f;
    static readonly Comparison<(float Score, Beam Beam)> byScore = (a, b) => b.Score.CompareTo(a.Score);
    readonly List<(float Score, Beam Beam)> all = [];
    readonly List<(Beam Beam, float Share)> shining = [];
    long last;
    /// Balls that hold the light of those chosen.
    public List<(Vector3 At, float Reach)> Chosen { get; } = [];

    public void Choose(ref Frame frame, Stage stage, Vector3 origin, int most)
    {
        all.Clear();
        Chosen.Clear();
        (frame.NearLamp, frame.NearLight) = (default, new(0, 0, 0, frame.NearLight.W));
        frame.CabLight = new(stage.CabLight, frame.CabLight.W);
        frame.ReadingLamp = new(stage.ReadingLamp.At - origin, stage.ReadingLamp.Strength);
        var ahead = new Vector3(frame.Ahead.X, frame.Ahead.Y, frame.Ahead.Z);
        Beam? passed = null;
        float other = 0;
        if (stage.Air.Dark > Dusk)
            foreach (var beam in stage.Beams)
            {
                if (beam.IsPassed)
                {
                    if (beam.Strength > (passed?.Strength ?? 0)) (passed, other) = (beam, passed?.Strength ?? 0);
                    else other = Math.Max(other, beam.Strength);
                    continue;
                }
                float away = Vector3.Distance(beam.Thing.WorldPosition, origin);
                if (beam.Strength <= .01f || away >= 400 || beam.IsHigh) continue;
                var (at, reach) = Ball(beam, origin);
                all.Add((beam.Strength * beam.Reach / (20 + away) * (Vector3.Dot(at, ahead) < -reach ? Behind : 1), beam));
            }
        // none shines while one gives way to the next
        if (passed != null) (frame.NearLamp, frame.NearLight) = (new(passed.Thing.WorldPosition - origin, passed.Reach), new(passed.Colour * ((passed.Strength - other) * stage.Air.Dark), frame.NearLight.W));
        all.Sort(byScore);
        Turn(most, stage.Time.Frame, stage.Time.Seconds);
        for (int i = 0; i < shining.Count; i++)
        {
            var (beam, share) = shining[i];
            frame.Beams[i * 3] = new(beam.Thing.WorldPosition - origin, 1 / (beam.Reach * beam.Reach));
            frame.Beams[i * 3 + 1] = new(beam.Colour * beam.Strength * share * (stage.Air.Dark - Dusk) * stage.Air.Dark * float.Lerp(1.1f, 1.8f, frame.High.W), beam.Pool);
            frame.Beams[i * 3 + 2] = new(beam.Thing.Forward, beam.Angle >= 180 ? -1 : MathF.Cos(beam.Angle * MathF.PI / 180));
            Chosen.Add(Ball(beam, origin));
        }
        frame.Many = new(Chosen.Count, stage.Air.Wind.X, stage.Air.Wind.Y, 0);
    }

    /// Who looks anew sees all of them at once.
    void Turn(int most, long now, float seconds)
    {
        float step = now - last > 2 ? 1 : seconds / Change;
        last = now;
        for (int i = shining.Count - 1; i >= 0; i--)
        {
            var (beam, share) = shining[i];
            int place = Place(beam);
            share = place < 0 ? 0 : Approach.Steadily(share, place < most ? 1 : 0, step);
            if (share > 0) shining[i] = (beam, share);
            else shining.RemoveAt(i);
        }
        for (int i = 0; i < all.Count && i < most && shining.Count < most; i++)
            if (!IsShining(all[i].Beam)) shining.Add((all[i].Beam, Math.Min(1, step)));
    }

    int Place(Beam beam)
    {
        for (int i = 0; i < all.Count; i++) if (all[i].Beam == beam) return i;
        return -1;
    }

    bool IsShining(Beam beam)
    {
        foreach (var (one, _) in shining) if (one == beam) return true;
        return false;
    }

    /// A cone fits into a ball that begins where it does: whoever has head lamps isn't lit by them.
    static (Vector3 At, float Reach) Ball(Beam beam, Vector3 origin)
    {
        var at = beam.Thing.WorldPosition - origin;
        float half = beam.Reach * .53f;
        return beam.Angle < 60 ? (at + beam.Thing.Forward * half, half) : (at, beam.Reach);
    }
}
