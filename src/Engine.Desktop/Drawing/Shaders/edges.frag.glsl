// Softens the steps along slanted edges. A step is followed to both its ends: where on it a pixel lies tells how much of
// the other side a finer picture would show there. The sky writes no alpha, so that its stars stay sharp.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // of a pixel: x, y; z: 0 leaves edges that are smooth already
const float WAY[4] = float[](1.0, 2.5, 5.0, 9.0);

// Green alone is nearly as good as brightness, and much cheaper without a graphics card.
float at(int x, int y) { return texelFetch(Picture, ivec2(gl_FragCoord.xy) + ivec2(x, y), 0).g; }

void main() {
    vec4 here = texelFetch(Picture, ivec2(gl_FragCoord.xy), 0);
    float m = here.g, n = at(0, 1), s = at(0, -1), e = at(1, 0), w = at(-1, 0), ne = at(1, 1), nw = at(-1, 1), se = at(1, -1), sw = at(-1, -1);
    float high = max(m, max(max(n, s), max(e, w))), low = min(m, min(min(n, s), min(e, w)));
    bool isLevel = abs(n + s - 2.0 * m) * 2.0 + abs(ne + se - 2.0 * e) + abs(nw + sw - 2.0 * w)
        >= abs(e + w - 2.0 * m) * 2.0 + abs(ne + nw - 2.0 * n) + abs(se + sw - 2.0 * s);
    bool isFirst = isLevel ? abs(n - m) >= abs(s - m) : abs(e - m) >= abs(w - m);
    float beyond = isLevel ? isFirst ? n : s : isFirst ? e : w, middle = (m + beyond) * 0.5, least = abs(beyond - m) * 0.25;
    vec2 across = (isLevel ? vec2(0.0, Size.y) : vec2(Size.x, 0.0)) * (isFirst ? 1.0 : -1.0), along = isLevel ? vec2(Size.x, 0.0) : vec2(0.0, Size.y);
    vec2 between = uv + across * 0.5, ends = vec2(WAY[3]), off = vec2(0.0);
    // a loop that no pixel nearby enters costs nothing, unlike a branch, where there is no graphics card
    bool isEdge = here.a > 0.0 && high - low > max(0.04, high * 0.11);
    for (int i = isEdge ? 3 : -1; i >= 0; i--) {
        vec2 d = vec2(texture(Picture, between - along * WAY[i]).g, texture(Picture, between + along * WAY[i]).g) - middle;
        if (abs(d.x) >= least) { ends.x = WAY[i]; off.x = d.x; }
        if (abs(d.y) >= least) { ends.y = WAY[i]; off.y = d.y; }
    }
    // only pixels on the nearer end's far side give way
    float end = ends.x < ends.y ? off.x : off.y;
    float share = (end < 0.0) == (m < middle) ? 0.0 : 0.5 - min(ends.x, ends.y) / (ends.x + ends.y);
    // specks that differ from all their neighbours
    float lone = abs((2.0 * (n + s + e + w) + ne + nw + se + sw) / 12.0 - m) / max(high - low, 0.001);
    share = isEdge ? max(share, lone * lone * 0.6) : 0.0;
    vec3 c = texture(Picture, uv + across * share * Size.z).rgb;
#ifndef HDR
    c = mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.12);
#endif
    Colour = vec4(c, 1.0);
}
