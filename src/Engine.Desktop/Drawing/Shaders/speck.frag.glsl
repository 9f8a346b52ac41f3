#include frame.glsl
in vec2 vOn;
in vec4 vColour;
flat in vec3 vKind;
out vec4 Colour;
uniform sampler2D Grain;

void main() {
    float r = dot(vOn, vOn), a, covers = 1.0;
    if (vKind.x == 1.0) a = (1.0 - abs(vOn.x)) * (1.0 - vOn.y * vOn.y);
    else if (vKind.x == 4.0) {
        float x = vOn.x / mix(vKind.y, vKind.z, vOn.y), soft = max(1.0 - x * x, 0.0);
        a = 1.25 * soft * soft * (1.0 - vOn.y) * (1.0 - vOn.y) * (1.0 - vOn.y) * min(vOn.y * 12.0, 1.0);
#ifndef HDR
        a *= 0.35;                                          // light on light is soon white here, and would be a flame at the bumper
#endif
        covers = 0.0;
    }
    else {
        if (r > 1.0) discard;
        a = (1.0 - r) * (1.0 - r);
        if (vKind.x == 2.0) {
            a = a * a * a * 0.42 + 2.4 * smoothstep(0.07, 0.0, r);
            covers = 0.0;
        } else if (vKind.x == 3.0) a *= smoothstep(0.25, 0.65, texture(Grain, vOn * 0.13 + vKind.yz + Eye.w * 0.001).r + 0.12 * a);
#ifdef FINE
        else {
            float grain = texture(Grain, vOn * 0.09 + vKind.yz).r;
            float billow = smoothstep(0.0, 0.25, 1.0 - r - 0.5 * grain) * min(1.6, 1.0 / vColour.a);
            a = mix(a * smoothstep(0.15, 0.75, grain + 0.30 * a), billow, smoothstep(0.34, 0.50, vColour.a));      // thick steam has an edge, thin smoke has none
        }
#endif
    }
    a *= vColour.a;
#ifdef HDR
    vec3 c = vColour.rgb;
#else
    vec3 c = covers > 0.0 ? tone(vColour.rgb) : vColour.rgb;
#endif
    Colour = vec4(c * a, a * covers);
}
