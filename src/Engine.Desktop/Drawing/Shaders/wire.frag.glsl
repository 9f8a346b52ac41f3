#include frame.glsl
in vec4 vColour;
noperspective in vec2 vRim;
out vec4 Colour;
void main() {
    vec3 c = vColour.rgb;
#ifdef FINE
    c *= 1.0 - 0.5 * smoothstep(1.4, 1.9, vRim.y) * smoothstep(0.3, -0.6, vRim.x / vRim.y);         // it is round: white before a pale sky, it would be gone
#endif
    float a = vColour.a * clamp(vRim.y - abs(vRim.x), 0.0, 1.0);        // soft rims: a slanted cable would have steps
    Colour = vec4(SHOW(c).rgb * a, a);
}
