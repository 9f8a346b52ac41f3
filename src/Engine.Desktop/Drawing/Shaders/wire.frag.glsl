#include frame.glsl
in vec4 vColour;
#ifdef FINE
noperspective in vec2 vRim;
#endif
out vec4 Colour;
void main() {
    float a = vColour.a;
#ifdef FINE
    a *= clamp(vRim.y - abs(vRim.x), 0.0, 1.0);             // soft rims: a slanted cable would have steps
#endif
    Colour = vec4(SHOW(vColour.rgb).rgb * a, a);
}
