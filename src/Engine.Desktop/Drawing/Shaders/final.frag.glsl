// To the window's size. Enlarging blurs edges: they are drawn steeper again, but never beyond the colours on both sides. Without a
// graphics card that is done before, where there are fewer pixels.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // of a pixel: x, y

vec3 at(float x, float y) { return texture(Picture, uv + Size.xy * vec2(x, y)).rgb; }

void main() {
#ifdef CARDLESS
    Colour = vec4(at(0.0, 0.0), 1.0);
#else
    vec3 c = at(0.0, 0.0), n = at(0.0, 0.8), s = at(0.0, -0.8), e = at(0.8, 0.0), w = at(-0.8, 0.0);
    vec3 low = min(c, min(min(n, s), min(e, w))), high = max(c, max(max(n, s), max(e, w)));
    Colour = vec4(clamp(c + (4.0 * c - n - s - e - w) * 0.35, low, high), 1.0);
#endif
}
