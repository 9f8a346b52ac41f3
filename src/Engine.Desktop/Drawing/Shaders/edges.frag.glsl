// Softens the steps along slanted edges. A step is followed to both its ends: where on it a pixel lies tells how much of
// the other side a finer picture would show there. The sky writes no alpha, so that its stars stay sharp.
// It asks for single pixels alone: without a graphics card each costs a tenth of a filtered one.
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // 0 leaves edges that are smooth already; how much steeper it draws them before the picture is enlarged

vec3 at(ivec2 p) { return texelFetch(Picture, p, 0).rgb; }
// Nearly as good as brightness.
float green(ivec2 p) { return at(p).g; }

// How much of the pixel beyond the edge shows here, and which one that is.
float shared(ivec2 p, ivec2 last, float m, float n, float s, float e, float w, float range, out ivec2 q) {
    ivec2 low = max(p - 1, 0), high = min(p + 1, last);
    float ne = green(high), nw = green(ivec2(low.x, high.y)), se = green(ivec2(high.x, low.y)), sw = green(low);
    bool isLevel = abs(n + s - 2.0 * m) * 2.0 + abs(ne + se - 2.0 * e) + abs(nw + sw - 2.0 * w)
        >= abs(e + w - 2.0 * m) * 2.0 + abs(ne + nw - 2.0 * n) + abs(se + sw - 2.0 * s);
    bool isFirst = isLevel ? abs(n - m) >= abs(s - m) : abs(e - m) >= abs(w - m);
    float beyond = isLevel ? isFirst ? n : s : isFirst ? e : w, middle = m + beyond, least = abs(beyond - m) * 0.5;
    ivec2 across = (isLevel ? ivec2(0, 1) : ivec2(1, 0)) * (isFirst ? 1 : -1), along = isLevel ? ivec2(1, 0) : ivec2(0, 1);
    q = clamp(p + across, ivec2(0), last);
    vec2 ends = vec2(7.0), off = vec2(0.0);
    for (int far = 7; far > 0; far >>= 1) {
        ivec2 way = along * far;
        vec2 d = vec2(green(max(p - way, 0)) + green(max(q - way, 0)), green(min(p + way, last)) + green(min(q + way, last))) - middle;
        if (abs(d.x) >= least) { ends.x = float(far); off.x = d.x; }
        if (abs(d.y) >= least) { ends.y = float(far); off.y = d.y; }
    }
    // only pixels on the nearer end's far side give way
    float end = ends.x < ends.y ? off.x : off.y;
    float share = (end < 0.0) == (m * 2.0 < middle) ? 0.0 : 0.5 - min(ends.x, ends.y) / (ends.x + ends.y);
    // specks that differ from all their neighbours
    float lone = abs((2.0 * (n + s + e + w) + ne + nw + se + sw) / 12.0 - m) / max(range, 0.001);
    return max(share, lone * lone * 0.6);
}

void main() {
    ivec2 p = ivec2(gl_FragCoord.xy), last = textureSize(Picture, 0) - 1;
    vec4 here = texelFetch(Picture, p, 0);
    vec3 above = at(ivec2(p.x, min(p.y + 1, last.y))), below = at(ivec2(p.x, max(p.y - 1, 0))), right = at(ivec2(min(p.x + 1, last.x), p.y)), left = at(ivec2(max(p.x - 1, 0), p.y));
    float m = here.g, n = above.g, s = below.g, e = right.g, w = left.g;
    float high = max(m, max(max(n, s), max(e, w))), low = min(m, min(min(n, s), min(e, w)));
    vec3 c = here.rgb;
    if (here.a > 0.0 && high - low > max(0.04, high * 0.11)) {
        ivec2 q;
        float share = shared(p, last, m, n, s, e, w, high - low, q);
        c = mix(c, at(q), share * Size.x);
    }
#if defined(CARDLESS) && defined(HDR)
    vec3 least = min(c, min(min(above, below), min(right, left))), most = max(c, max(max(above, below), max(right, left)));
    c = clamp(c + (4.0 * c - above - below - right - left) * Size.y, least, most);
#endif
    Colour = vec4(c, 1.0);
}
