using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;
using Tag = HarfBuzzSharp.Tag;

namespace Roadmirth.Ui;

public readonly record struct Glyph(Face Face, ushort Id, float X, float Y, float Size, Color? Ink);

/// A text that has been set: glyphs relative to its upper left corner. Cut: it ends in "…"; Splits: a word is longer than a line.
public sealed record Block(Glyph[] Glyphs, Rect[] Strikes, Vector2 Size, bool Cut, bool Splits);

/// Turns a text into lines of glyphs, once: the same text in the same room comes from memory.
public static class Typesetter
{
    /// Everything that decides how a text is set. Lines: how many it may take, then it ends in "…".
    public readonly record struct Order(string Text, Font Font, float Width, int Lines, bool RightToLeft, Align Align = Align.Start);

    static readonly Dictionary<Order, Block> known = [];
    static readonly Buffer buffer = new();
    static readonly Feature[] even = [new(Tag.Parse("tnum"), 1)];

    /// Games that run side by side in tests share this memory.
    static readonly System.Threading.Lock gate = new();

    public static Block Set(in Order order)
    {
        lock (gate)
        {
            if (known.TryGetValue(order, out var block)) return block;
            if (known.Count > 4000) known.Clear();
            return known[order] = new Setting(order).Block();
        }
    }

    /// One text while it is being set.
    sealed class Setting
    {
        const int longest = 5000;
        readonly Order order;
        readonly string text;
        readonly List<Span> spans = [];
        readonly byte[] levels;
        readonly List<Glyph> glyphs = [];
        readonly List<Rect> strikes = [];
        bool splits;

        public Setting(Order order)
        {
            this.order = order;
            text = Markup.Read(Drawable(order.Text), spans);
            levels = new byte[text.Length];
            Bidi.Levels(text, order.RightToLeft, levels);
        }

        /// No control characters, and no more than anybody reads.
        static string Drawable(string text)
        {
            if (text.Length > longest) text = text[..longest] + "…";
            if (!text.Any(static letter => char.IsControl(letter) && letter != '\n')) return text;
            return string.Concat(text.Where(static letter => !char.IsControl(letter) || letter is '\n' or '\t').Select(static letter => letter == '\t' ? ' ' : letter));
        }

        public Block Block()
        {
            var lines = Lines(out bool cut);
            float widest = 0;
            foreach (var line in lines) widest = Math.Max(widest, line.Width);
            for (int i = 0; i < lines.Count; i++)
            {
                var (start, end, width) = lines[i];
                float free = order.Align switch { Align.Center => (widest - width) / 2, Align.End => widest - width, _ => 0 };
                float x = order.RightToLeft ? widest - width - free : free, y = i * order.Font.Line + Baseline;
                bool dots = cut && i == lines.Count - 1;
                if (dots && order.RightToLeft) x += Dots(x, y, true);
                x = Emit(start, end, x, y);
                if (dots && !order.RightToLeft) Dots(x, y, true);
            }
            return new([.. glyphs], [.. strikes], new(widest, lines.Count * order.Font.Line), cut, splits);
        }

        /// Half of the spare line height lies above the letters, in whole units, as browsers do it.
        float Baseline
        {
            get
            {
                float above = MathF.Round(order.Font.Size * .969f), below = MathF.Round(order.Font.Size * .241f);
                return MathF.Floor((order.Font.Line - above - below) / 2) + above;
            }
        }

        List<(int Start, int End, float Width)> Lines(out bool cut)
        {
            var lines = new List<(int Start, int End, float Width)>();
            cut = false;
            for (int start = 0; start <= text.Length;)
            {
                int stop = text.IndexOf('\n', start);
                if (stop < 0) stop = text.Length;
                int end = start;
                float width = 0;
                bool last = lines.Count + 1 >= order.Lines;
                while (end < stop)
                {
                    int next = last ? stop : WordEnd(end, stop);
                    float wider = width + Width(end, next);
                    if (wider > order.Width + .5f && (end > start || last)) break;
                    if (wider > order.Width + .5f)
                    {
                        splits = true;
                        (next, wider) = Fitting(start, next, 0);
                    }
                    (end, width) = (next, wider);
                }
                if (end < stop && last)
                {
                    cut = true;
                    (end, width) = Shorten(start, stop);
                }
                lines.Add((start, end, width));
                if (last) break;
                start = end >= stop ? stop + 1 : end;
                while (start < text.Length && end < stop && text[start] == ' ') start++;
            }
            return lines;
        }

        /// No line begins with them.
        const string neverFirst = "。、，．！？：；）」』】》〉”’…";

        int WordEnd(int from, int stop)
        {
            int i = from;
            while (i < stop && text[i] == ' ') i++;
            while (i < stop && text[i] != ' ' && !(i > from && text[i] >= '\u2E80' && text[i] < '\uFB00')) i++;
            while (i < stop && neverFirst.Contains(text[i])) i++;
            return Math.Max(i, from + 1);
        }

        /// The longest beginning that still leaves room for "…".
        (int End, float Width) Shorten(int start, int stop)
        {
            float dots = Dots(0, 0, false);
            int end = Fitting(start, stop, dots).End;
            while (end > start && text[end - 1] == ' ') end--;
            return (end, Width(start, end) + dots);
        }

        /// As many letters as fit into a line beside something else.
        (int End, float Width) Fitting(int start, int stop, float beside)
        {
            int low = beside > 0 ? start : start + 1, high = stop;
            while (low < high)
            {
                int middle = (low + high + 1) / 2;
                if (Width(start, middle) + beside <= order.Width) low = middle; else high = middle - 1;
            }
            if (low > start + 1 && low < stop && char.IsSurrogatePair(text[low - 1], text[low])) low--;
            return (low, Width(start, low));
        }

        float Width(int start, int end) => Runs(start, end, (s, e, level, span) => Shape(text, s, e, level, 0, 0, span, false));

        /// Adds the glyphs of a line; returns where it ends.
        float Emit(int start, int end, float x, float y)
        {
            Runs(start, end, (s, e, level, look) =>
            {
                float width = Shape(text, s, e, level, x, y, look, true);
                if (look.Struck) strikes.Add(new(x, y - order.Font.Size * look.Size * .3f, width, Math.Max(1, order.Font.Size * .08f)));
                x += width;
                return width;
            });
            return x;
        }

        float Dots(float x, float y, bool keep) => Shape("…", 0, 1, 0, x, y, Span.Plain, keep);

        /// Visits the pieces of a line from left to right; each has one direction, one face and one look.
        float Runs(int start, int end, Func<int, int, byte, Span, float> visit)
        {
            var runs = new List<(int Start, int End, byte Level, Span Look)>();
            for (int i = start; i < end;)
            {
                int from = i;
                var face = FaceAt(i);
                var look = LookAt(i);
                while (i < end && levels[i] == levels[from] && LookAt(i) == look && (char.IsWhiteSpace(text[i]) || char.IsLowSurrogate(text[i]) || FaceAt(i) == face)) i++;
                runs.Add((from, i, levels[from], look));
            }
            for (byte level = 2; level > 0; level--)
                for (int i = 0; i < runs.Count; i++)
                {
                    int to = i;
                    while (to < runs.Count && runs[to].Level >= level) to++;
                    if (to > i) { runs.Reverse(i, to - i); i = to; }
                }
            float sum = 0;
            foreach (var (s, e, level, look) in runs) sum += visit(s, e, level, look);
            return sum;
        }

        Span LookAt(int i)
        {
            foreach (var span in spans) if (i >= span.Start && i < span.End) return span;
            return Span.Plain;
        }

        Face FaceAt(int i)
        {
            int letter = i + 1 < text.Length && char.IsSurrogatePair(text[i], text[i + 1]) ? char.ConvertToUtf32(text[i], text[i + 1]) : char.IsSurrogate(text[i]) ? ' ' : text[i];
            return Faces.For(letter, LookAt(i).Bold ? 800 : order.Font.Weight);
        }

        float Shape(string piece, int start, int end, byte level, float x, float y, Span look, bool keep)
        {
            buffer.ClearContents();
            buffer.AddUtf16(piece.AsSpan(start, end - start));
            buffer.GuessSegmentProperties();
            buffer.Direction = level % 2 == 1 ? Direction.RightToLeft : Direction.LeftToRight;
            var face = ReferenceEquals(piece, text) ? FaceAt(start) : Faces.For(piece[start], order.Font.Weight);
            face.Shaper.Shape(buffer, order.Font.Even ? even : []);
            float size = order.Font.Size * look.Size, scale = size / face.UnitsPerSize, from = x;
            // Joined scripts fall apart with letter spacing.
            float track = buffer.Script == Script.Arabic || buffer.Script == Script.Devanagari ? 0 : order.Font.Track * size;
            var infos = buffer.GetGlyphInfoSpan();
            var places = buffer.GetGlyphPositionSpan();
            for (int i = 0; i < infos.Length; i++)
            {
                if (keep) glyphs.Add(new(face, (ushort)infos[i].Codepoint, x + places[i].XOffset * scale, y - places[i].YOffset * scale, size, look.Ink));
                x += places[i].XAdvance * scale + track;
            }
            return x - from;
        }
    }
}
