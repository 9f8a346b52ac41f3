using System.Globalization;

namespace Roadmirth.Engine;

/// Reads motions from text: content/creatures/*.clips.
///   pose sit : stand                       a named pose; starts from another one, or from several added up
///     chest.pitch -45  hind.z .3
///   clip Sitting_Bark 1.3 : sit            length in seconds and the pose it starts in; "loop" after the length repeats it
///     wave tail.yaw 12 2 [.25] [1 3]       swing by 12, twice a clip, a quarter turn later, from second 1 to 3 only
///     .20  jaw.pitch 25  chest.pitch -4    at this second the pose differs by so much; what a line leaves out stays
///     .80  @lie                            at this second be in another pose
///   same Sitting_start Sit_from_stand      a second name for a clip
public static class ClipText
{
    readonly record struct Key(float At, float Value);
    readonly record struct Wave(int Channel, float Size, float Times, float Delay, float From, float To)
    {
        const float eases = .15f;
        public float At(float t, float length) => Size * MathF.Sin((t / length * Times - Delay) * MathF.Tau) * Math.Clamp(Math.Min(t - From, To - t) / eases, 0, 1);
    }

    public static Dictionary<string, AnimationClip> Read(BodyRig rig, string text)
    {
        var poses = new Dictionary<string, float[]> { ["stand"] = new float[rig.ChannelCount] };
        var clips = new Dictionary<string, AnimationClip>();
        var lines = text.Split('\n').Select((line, i) => (Words: line.Split('#')[0].Split((char[])[' ', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries), Number: i + 1))
            .Where(line => line.Words.Length > 0).ToList();
        for (int i = 0, end; i < lines.Count; i = end)
        {
            string[] head = lines[i].Words;
            for (end = i + 1; end < lines.Count && lines[end].Words[0] is not ("pose" or "clip" or "same"); end++) { }
            string[][] body = [.. lines.GetRange(i + 1, end - i - 1).Select(line => line.Words)];
            try
            {
                if (head[0] == "same") clips[head[1]] = clips[head[2]];
                else if (head[0] == "clip") clips[head[1]] = Make(rig, poses, head, body);
                else
                {
                    float[] pose = new float[rig.ChannelCount];
                    foreach (string from in head.Skip(3)) for (int c = 0; c < pose.Length; c++) pose[c] += poses[from][c];
                    foreach (var words in body) Set(rig, words, 0, (channel, value) => pose[channel] = value);
                    poses[head[1]] = pose;
                }
            }
            catch (Exception mistake) { throw new FormatException($"line {lines[i].Number} ({head[1]}): {mistake.Message}", mistake); }
        }
        return clips;
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static void Set(BodyRig rig, string[] words, int from, Action<int, float> set)
    {
        for (int i = from; i + 1 < words.Length; i += 2)
            foreach (int channel in rig.Channels.GetValueOrDefault(words[i]) ?? throw new KeyNotFoundException($"no channel '{words[i]}'")) set(channel, Number(words[i + 1]));
    }

    static AnimationClip Make(BodyRig rig, Dictionary<string, float[]> poses, string[] head, string[][] body)
    {
        float length = Number(head[2]), before = 0;
        bool isLoop = head.Contains("loop");
        var stops = new List<(float At, float[] Pose)> { (0, poses[head[^1]]) };
        var tracks = new Dictionary<int, List<Key>>();
        var waves = new List<Wave>();
        foreach (var words in body)
        {
            if (words[0] == "wave")
            {
                waves.AddRange(rig.Channels[words[1]].Select(channel => new Wave(channel, Number(words[2]), Number(words[3]), words.Length > 4 ? Number(words[4]) : 0,
                    words.Length > 6 ? Number(words[5]) : float.MinValue, words.Length > 6 ? Number(words[6]) : float.MaxValue)));
                continue;
            }
            float at = Number(words[0]);
            bool isStop = words.Length > 1 && words[1][0] == '@';
            if (isStop) stops.Add((at, poses[words[1][1..]]));
            var said = new HashSet<int>();
            Set(rig, words, isStop ? 2 : 1, (channel, value) =>
            {
                if (!tracks.TryGetValue(channel, out var track)) tracks[channel] = track = before > 0 ? [new(0, 0), new(before, 0)] : [new(0, 0)];
                if (at <= 0) track.Clear();
                track.Add(new(at, value));
                said.Add(channel);
            });
            foreach (var (channel, track) in tracks) if (!said.Contains(channel)) track.Add(new(at, track[^1].Value));
            before = at;
        }
        if (isLoop) foreach (var track in tracks.Values) if (track[^1].At < length) track.Add(new(length, track[0].Value));
        return AnimationClip.Bake(length, isLoop, rig.ChannelCount, (t, row) =>
        {
            int s = stops.FindLastIndex(stop => stop.At <= t);
            var (from, to) = (stops[s], stops[Math.Min(s + 1, stops.Count - 1)]);
            float share = to.At > from.At ? (t - from.At) / (to.At - from.At) : 0;
            for (int c = 0; c < row.Length; c++) row[c] = float.Lerp(from.Pose[c], to.Pose[c], Ease.Smooth(share));
            if (rig.Limbs.Count > 2) PawSteps.Take(rig, from.Pose, to.Pose, share, row);
            foreach (var (channel, track) in tracks) row[channel] += Curve(track, t);
            foreach (var wave in waves) row[wave.Channel] += wave.At(t, length);
        });
    }

    /// Smooth through the keys without ever overshooting them: the slope is zero wherever the direction turns.
    static float Curve(List<Key> keys, float t)
    {
        if (t <= keys[0].At) return keys[0].Value;
        if (t >= keys[^1].At) return keys[^1].Value;
        int i = keys.FindLastIndex(key => key.At <= t);
        float length = keys[i + 1].At - keys[i].At, x = (t - keys[i].At) / length, x2 = x * x, x3 = x2 * x;
        return (2 * x3 - 3 * x2 + 1) * keys[i].Value + (x3 - 2 * x2 + x) * length * Slope(i) + (3 * x2 - 2 * x3) * keys[i + 1].Value + (x3 - x2) * length * Slope(i + 1);

        float Slope(int j)
        {
            if (j <= 0 || j >= keys.Count - 1) return 0;
            float a = (keys[j].Value - keys[j - 1].Value) / (keys[j].At - keys[j - 1].At), b = (keys[j + 1].Value - keys[j].Value) / (keys[j + 1].At - keys[j].At);
            return a * b <= 0 ? 0 : 2 * a * b / (a + b);
        }
    }
}
