#include frame.glsl
in vec2 vOn, vAcross;
in vec3 vLight, vHaze;
flat in vec4 vLook;
out vec4 Colour;
uniform sampler2D Picture;

// From a finished picture back to light.
vec3 untoned(vec3 c) {
    vec3 y = c * c, k = 2.51 - 2.43 * y, b = 0.03 - 0.59 * y;
    return (sqrt(b * b + 0.56 * k * y) - b) / (2.0 * k) / Sun.w;
}

void main() {
    vec4 t = texture(Picture, vOn);
    if (vLook.z > 0.5) {
        float r = length(vAcross);
        t *= smoothstep(1.0, 1.0 - max(fwidth(r), 0.001) * 1.5, r);
    }
    if (t.a < 0.01) discard;
    vec3 own = t.rgb / t.a;
    if (vLook.y > 0.5) {
#ifdef HDR
        own = untoned(min(own, 0.98));
#endif
        Colour = vec4(own * t.a, t.a);
    } else Colour = vec4(SHOW(own * own * vLight + vHaze).rgb * t.a, t.a);
}
