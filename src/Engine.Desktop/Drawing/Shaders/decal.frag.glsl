#include frame.glsl
in vec2 vOn;
in vec4 vColour;
flat in float vIsLight;
out vec4 Colour;
void main() {
    float a = max(1.0 - dot(vOn, vOn), 0.0);
    a *= a * vColour.a;
    Colour = vIsLight > 0.5 ? vec4(vColour.rgb * a, 0.0) : vec4(SHOW(vColour.rgb).rgb * min(a, 1.0), min(a, 1.0));
}
