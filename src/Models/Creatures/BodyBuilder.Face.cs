namespace Roadmirth.Models.Creatures;

/// What lies on a head: eyes and whatever else has to find the surface by itself.
sealed partial class BodyBuilder
{
    /// How far the body built so far sticks out at a point, seen against a direction.
    float Surface(Vector3 from, Vector3 way)
    {
        float best = float.MinValue;
        for (int i = 0; i < corners.Count; i += 3)
        {
            Vector3 a = corners[i].At, e1 = corners[i + 1].At - a, e2 = corners[i + 2].At - a, q = Vector3.Cross(way, e2);
            float det = Vector3.Dot(e1, q);
            if (MathF.Abs(det) < 1e-12f) continue;
            var t = from - a;
            var r = Vector3.Cross(t, e1);
            float u = Vector3.Dot(t, q) / det, v = Vector3.Dot(way, r) / det;
            if (u >= 0 && v >= 0 && u + v <= 1) best = Math.Max(best, Vector3.Dot(e2, r) / det);
        }
        return best;
    }

    /// A strap that lies on the chest, through points seen from ahead.
    public void Band(string bone, float wide, Paint paint, params ReadOnlySpan<Vector2> points)
    {
        const float over = .009f;
        if (level >= 2) return;
        int parts = level == Finest ? 4 : 1;
        Span<Vector3> on = stackalloc Vector3[(points.Length - 1) * parts + 1];
        for (int i = 0; i < on.Length; i++)
        {
            var at = origin + new Vector3(Vector2.Lerp(points[i / parts], points[Math.Min(i / parts + 1, points.Length - 1)], i % parts / (float)parts), 0) * size;
            on[i] = at with { Z = Math.Max(Surface(at, Vector3.UnitZ), 0) + over };
        }
        var aside = new Vector3(wide / 2 * size, 0, 0);
        for (int i = 0; i + 1 < on.Length; i++)
        {
            var inside = on[i] - Vector3.UnitZ;
            Place(on[i] - aside, on[i] + aside, on[i + 1] + aside, bone, inside, paint);
            Place(on[i] - aside, on[i + 1] + aside, on[i + 1] - aside, bone, inside, paint);
        }
    }

    /// A round eye: a shallow dome that looks along a direction, with a highlight that never goes dark.
    /// It finds its own seat: however the head is reshaped, the whole eye stays outside.
    public void Eye(string bone, Vector3 at, Vector3 way, float width, float height, uint rim, uint iris, uint pupil, float pupilWidth, float pupilHeight, uint lashes = 0)
    {
        if (level >= 2) return;
        way = Vector3.Normalize(way);
        at = origin + at * size;
        width *= size;
        height *= size;
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, way));
        var up = Vector3.Cross(way, right);
        float Rise(Vector3 d) => (Surface(at + d, way) - Surface(at - d, way)) / (2 * d.Length());
        float across = Rise(right * width * .9f), steep = Rise(up * height * .9f);
        if (MathF.Abs(across) < 3 && MathF.Abs(steep) < 3) // lean with the face, half of the way
        {
            way = Vector3.Normalize(way - right * (across * .4f) - up * (steep * .35f));
            right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, way));
            up = Vector3.Cross(way, right);
        }
        float[] seat = [.. Enumerable.Range(0, 8).Select(k => Surface(at + right * (MathF.Cos(k * MathF.Tau / 8) * width) + up * (MathF.Sin(k * MathF.Tau / 8) * height), way)).Where(d => d > float.MinValue)];
        float deep = -width * .3f;
        if (seat.Length > 0)
        {
            at += way * (seat.Max() - width * .22f);
            deep = Math.Min(deep, seat.Min() - seat.Max() - width * .1f);
        }
        const int parts = 6;
        Vector3[] lash = lashes == 0 || Far ? [] : [.. Enumerable.Range(0, 2 * (parts + 1)).Select(i => Lash(i / 2, i % 2 * 2 - 1))]; // before the eye lies over the face
        var inside = at - way;
        int sides = Far ? 4 : 10;
        string sight = rig.Find(bone.Replace("eye", "eyesight", StringComparison.Ordinal)) is >= 0 and var moves ? rig.Bones[moves].Name : bone; // a pupil that looks about
        for (int k = 0; k < sides; k++)
        {
            float t0 = k * MathF.Tau / sides, t1 = (k + 1) * MathF.Tau / sides;
            if (Far)
            {
                Place(P(t0, 1.1f, 0), P(t1, 1.1f, 0), at + way * width * .2f, bone, inside, new(pupil));
                continue;
            }
            Band(1.16f, 1.16f, deep, 1, 1, width * .12f, new(rim));
            if (sight == bone) Band(1, 1, width * .12f, pupilWidth, pupilHeight, width * .24f, new(iris, 0, .05f));
            else Place(Q(t0, 1, 1, width * .12f), Q(t1, 1, 1, width * .12f), at + way * width * .10f, bone, inside, new(iris, 0, .05f)); // its pupil moves over it
            Place(Q(t0, pupilWidth, pupilHeight, width * .25f), Q(t1, pupilWidth, pupilHeight, width * .25f), at + way * width * .29f, sight, inside, new(pupil));

            void Band(float w0, float h0, float b0, float w1, float h1, float b1, Paint paint)
            {
                Place(Q(t0, w0, h0, b0), Q(t1, w0, h0, b0), Q(t1, w1, h1, b1), bone, inside, paint);
                Place(Q(t0, w0, h0, b0), Q(t1, w1, h1, b1), Q(t0, w1, h1, b1), bone, inside, paint);
            }
        }
        if (Far) return;
        if (lashes != 0) Lashes(bone.Replace("eye", "lid", StringComparison.Ordinal));
        Spark(-.30f, .36f, width * .30f); // both on the same side, as one sun would leave them
        Spark(.34f, -.36f, width * .13f);

        Vector3 P(float t, float wide, float bulge) => Q(t, wide, wide, bulge);
        Vector3 Q(float t, float wide, float tall, float bulge) => at + right * (MathF.Cos(t) * width * wide) + up * (MathF.Sin(t) * height * tall) + way * bulge;

        void Lashes(string lid)
        {
            for (int i = 0; i < 2 * parts; i += 2)
            {
                Place(lash[i], lash[i + 2], lash[i + 3], lid, inside, new(lashes));
                Place(lash[i], lash[i + 3], lash[i + 1], lid, inside, new(lashes));
            }
        }

        // a closed lid hugs the face, or from aside a dark tip would stand in the air
        Vector3 Lash(int k, int edge)
        {
            float x = 2f * k / parts - 1; // hangs like a smile
            var on = at + right * (x * width * 1.05f) + up * ((x * x * .42f - .30f + edge * .11f * (1.25f - x * x)) * height);
            return on + way * (Math.Max(Surface(on, way), deep) + width * .18f);
        }

        void Spark(float x, float y, float r)
        {
            var centre = at + right * (x * width) + up * (y * height) + way * width * .36f;
            Vector3 Rim(int k) => centre + right * (MathF.Cos(k * MathF.Tau / 5) * r) + up * (MathF.Sin(k * MathF.Tau / 5) * r);
            for (int k = 0; k < 5; k++) Place(Rim(k), Rim(k + 1), centre + way * .0004f, bone, inside, new(0xFFFFFF, 0, 1));
        }
    }
}
