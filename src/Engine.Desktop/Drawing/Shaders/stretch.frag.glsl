// To the window's size, with a little more colour: for weak computers, whose picture is coarse. Across an edge a place mixes
// the two pixels beside it, as usual, but along the edge three of them: its steps blur while it stays sharp.
// The pixel and its four neighbours would be cheaper, but without those at the corners every slanted edge shows its steps.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // z: how soft edges get

vec4 at(int x, int y) { return texelFetch(Picture, ivec2(x, y), 0); }

void main() {
    ivec2 last = textureSize(Picture, 0) - 1;
    vec2 on = uv * vec2(last + 1) - 0.5, f = fract(on);
    ivec2 p = ivec2(floor(on)), low = max(p, 0), high = min(p + 1, last), next = clamp(p + ivec2(greaterThan(f, vec2(0.5))) * 3 - 1, ivec2(0), last);
    vec4 a = at(low.x, low.y), b = at(high.x, low.y), c = at(low.x, high.y), d = at(high.x, high.y);
    // green alone is nearly as good as brightness
    bool isUpright = abs(b.g + d.g - a.g - c.g) > abs(c.g + d.g - a.g - b.g);
    vec4 e = at(isUpright ? low.x : next.x, isUpright ? next.y : low.y), g = at(isUpright ? high.x : next.x, isUpright ? next.y : high.y);
    // from here on the edge is upright
    if (!isUpright) {
        vec4 swapped = b;
        b = c;
        c = swapped;
        f = f.yx;
    }
    vec4 nearest = mix(a, b, f.x), second = mix(c, d, f.x), third = mix(e, g, f.x);
    if (f.y > 0.5) {
        vec4 swapped = nearest;
        nearest = second;
        second = swapped;
    }
    float off = min(f.y, 1.0 - f.y);
    // the sky writes no alpha: its stars stay sharp
    vec3 shares = mix(vec3(1.0 - off, off, 0.0), vec3(0.5, 0.25 + 0.5 * off, 0.25 - 0.5 * off), a.a + b.a + c.a + d.a > 0.0 ? Size.z : 0.0);
    vec3 mixed = nearest.rgb * shares.x + second.rgb * shares.y + third.rgb * shares.z;
    Colour = vec4(mix(vec3(dot(mixed, vec3(0.3, 0.59, 0.11))), mixed, 1.12), 1.0);
}
