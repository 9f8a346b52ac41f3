#include frame.glsl
in vec2 vOn, vAcross;
in vec3 vLight, vHaze;
flat in vec4 vLook;
out vec4 Colour;
uniform sampler2D Picture;

void main() {
    vec4 t = texture(Picture, vOn);
    if (vLook.z > 0.5) {
        float r = length(vAcross);
        t *= smoothstep(1.0, 1.0 - max(fwidth(r), 0.001) * 1.5, r);
    }
    if (vLook.z < 0.0) t *= -vLook.z;
    if (t.a < 0.01) discard;
    vec3 own = t.rgb / t.a;
    if (vLook.y > 0.5) {
#ifdef HDR
        own = untoned(min(own, 0.98));
#endif
        Colour = vec4(own * t.a, t.a);
    } else Colour = vec4(SHOW(own * own * vLight + vHaze).rgb * t.a, t.a);
}
