// To the window's size, with a little more colour: for weak computers, whose picture is coarse. Each place mixes the nine pixels
// around it, the nearer the more, which blurs the steps along edges.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // in pixels: x, y; from one pixel to the next: z, w, or 0 for a picture that is smooth already

vec2 on;

vec3 at(float x, float y) { return texture(Picture, on + Size.zw * vec2(x, y)).rgb; }

void main() {
    on = uv + 0.01 / Size.xy;       // never on the line between two pixels, where a lookup might take the other one
    vec2 f = fract(on * Size.xy), after = 0.5 * f * f, before = after - f + 0.5, here = 1.0 - after - before;
    vec3 c = (at(-1.0, -1.0) * before.x + at(0.0, -1.0) * here.x + at(1.0, -1.0) * after.x) * before.y
        + (at(-1.0, 0.0) * before.x + at(0.0, 0.0) * here.x + at(1.0, 0.0) * after.x) * here.y
        + (at(-1.0, 1.0) * before.x + at(0.0, 1.0) * here.x + at(1.0, 1.0) * after.x) * after.y;
    Colour = vec4(mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.12), 1.0);
}
