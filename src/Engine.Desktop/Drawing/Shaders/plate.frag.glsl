#include frame.glsl
in vec2 vOn;
in vec3 vLight, vHaze;
out vec4 Colour;
uniform sampler2D Picture;
void main() {
    vec4 t = texture(Picture, vOn);
    if (t.a < 0.01) discard;
    vec3 own = t.rgb / t.a;
    Colour = vec4(SHOW(own * own * vLight + vHaze).rgb * t.a, t.a);
}
