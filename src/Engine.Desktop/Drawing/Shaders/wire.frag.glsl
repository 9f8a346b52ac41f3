#include frame.glsl
in vec4 vColour;
out vec4 Colour;
void main() { Colour = vec4(SHOW(vColour.rgb).rgb * vColour.a, vColour.a); }
