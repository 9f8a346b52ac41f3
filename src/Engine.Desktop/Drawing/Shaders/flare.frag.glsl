in vec2 vOn;
flat in vec3 vColour;
flat in float vSoft;
out vec4 Colour;
void main() {
    float r = length(vOn), a = 1.0 - min(r, 1.0);
    Colour = vec4(vColour * mix(smoothstep(1.0, 0.88, r) * (0.45 + 0.55 * r * r), a * a, vSoft), 0.0);
}
