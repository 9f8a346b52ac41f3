// To the window's size. Smooth: softens steps along edges.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // of a pixel: x, y
float bright(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }
void main() {
    vec4 here = texture(Picture, uv);
    vec3 c = here.rgb;
#ifdef SMOOTH
    vec2 e = Size.xy;
    vec4 p = textureOffset(Picture, uv, ivec2(-1, -1)), q = textureOffset(Picture, uv, ivec2(1, -1)),
        r = textureOffset(Picture, uv, ivec2(-1, 1)), s = textureOffset(Picture, uv, ivec2(1, 1));
    float m = bright(c), a = bright(p.rgb), b = bright(q.rgb), d = bright(r.rgb), f = bright(s.rgb);
    bool isSky = here.a + p.a + q.a + r.a + s.a < 0.01;
    float low = min(m, min(min(a, b), min(d, f))), high = max(m, max(max(a, b), max(d, f)));
    if (!isSky && high - low > max(0.045, high * 0.10)) {
        vec2 g = vec2(-((a + b) - (d + f)), (a + d) - (b + f));
        g = clamp(g / (min(abs(g.x), abs(g.y)) + max((a + b + d + f) * 0.03125, 0.0078125)), -8.0, 8.0) * e;
        vec3 narrow = 0.5 * (texture(Picture, uv + g * (1.0 / 3.0 - 0.5)).rgb + texture(Picture, uv + g * (2.0 / 3.0 - 0.5)).rgb);
        vec3 wide = narrow * 0.5 + 0.25 * (texture(Picture, uv - g * 0.5).rgb + texture(Picture, uv + g * 0.5).rgb);
        float l = bright(wide);
        c = l < low || l > high ? narrow : wide;
    }
#endif
#ifndef HDR
    c = mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.12);
#endif
    Colour = vec4(c, 1.0);
}
