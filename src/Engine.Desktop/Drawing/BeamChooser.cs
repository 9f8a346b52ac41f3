namespace Roadmirth.Engine.Desktop;

/// There may be a hundred lamps on the road, but each pixel asks only the few that matter most to the eye.
sealed class BeamChooser
{
    /// Before it is this dark no lamp helps.
    const float Dusk = .05f;
    static readonly Comparison<(float Score, Beam Beam)> byScore = (a, b) => b.Score.CompareTo(a.Score);
    readonly List<(float Score, Beam Beam)> all = [];
    /// Balls that hold the light of those chosen.
    public List<(Vector3 At, float Reach)> Chosen { get; } = [];

    public void Choose(ref Frame frame, Stage stage, Vector3 origin, int most)
    {
        all.Clear();
        Chosen.Clear();
        (frame.NearLamp, frame.NearLight) = (default, new(0, 0, 0, frame.NearLight.W));
        frame.CabLight = new(stage.CabLight, frame.CabLight.W);
        frame.ReadingLamp = new(stage.ReadingLamp.At - origin, stage.ReadingLamp.Strength);
        Beam? passed = null;
        float other = 0;
        if (stage.Air.Dark > Dusk)
            foreach (var beam in stage.Beams)
            {
                float away = Vector3.Distance(beam.Thing.WorldPosition, origin);
                if (beam.IsPassed)
                {
                    if (beam.Strength > (passed?.Strength ?? 0)) (passed, other) = (beam, passed?.Strength ?? 0);
                    else other = Math.Max(other, beam.Strength);
                    continue;
                }
                if (beam.Strength > .01f && away < 400 && !beam.IsHigh) all.Add((beam.Strength * beam.Reach / (20 + away), beam));
            }
        // none shines while one gives way to the next
        if (passed != null) (frame.NearLamp, frame.NearLight) = (new(passed.Thing.WorldPosition - origin, passed.Reach), new(passed.Colour * ((passed.Strength - other) * stage.Air.Dark), frame.NearLight.W));
        all.Sort(byScore);
        // the last ones fade before others take their place
        float next = all.Count > most ? all[most].Score : 0;
        for (int i = 0; i < all.Count && i < most; i++)
        {
            var beam = all[i].Beam;
            var (at, ahead) = (beam.Thing.WorldPosition - origin, beam.Thing.Forward);
            float opening = beam.Angle >= 180 ? -1 : MathF.Cos(beam.Angle * MathF.PI / 180);
            frame.Beams[i * 3] = new(at, 1 / (beam.Reach * beam.Reach));
            float shown = next > 0 ? Math.Clamp((all[i].Score / next - 1) * 3, 0, 1) : 1;
            frame.Beams[i * 3 + 1] = new(beam.Colour * beam.Strength * shown * (stage.Air.Dark - Dusk) * stage.Air.Dark * float.Lerp(1.1f, 1.8f, frame.High.W), beam.Pool);
            frame.Beams[i * 3 + 2] = new(ahead, opening);
            // a cone fits into a ball that begins where it does: whoever has head lamps isn't lit by them
            Chosen.Add(beam.Angle < 60 ? (at + ahead * beam.Reach * .53f, beam.Reach * .53f) : (at, beam.Reach));
        }
        frame.Many = new(Chosen.Count, stage.Air.Wind.X, stage.Air.Wind.Y, 0);
    }
}
