in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // of a pixel: x, y; strength
vec3 at(float x, float y) { return texture(Picture, uv + Size.xy * vec2(x, y)).rgb; }
void main() {
    vec3 c = 4.0 * at(0, 0) + 2.0 * (at(1, 0) + at(-1, 0) + at(0, 1) + at(0, -1)) + at(1, 1) + at(-1, 1) + at(1, -1) + at(-1, -1);
    Colour = vec4(c * Size.z / 16.0, 1.0);
}
