#include frame.glsl
#include light.glsl
#ifdef SMOOTH
in vec3 vShade, vSun;
in vec4 vFur;
uniform sampler2D Grain;

// Hairs run back and down, and away from the spine.
float fur() {
    float down = (vFur.y + vFur.z) * 0.7, across = abs(vFur.x) + (vFur.y - vFur.z) * 0.7;
    return mix(1.0, 0.66 + 0.50 * texture(Grain, vec2(across * 1.9, down * 0.45)).g + 0.20 * texture(Grain, vec2(across * 0.9, down * 0.5)).r, vFur.w);
}
#else
flat in vec3 vShade, vSun;
float fur() { return 1.0; }
#endif
in vec3 vAt;
out vec4 Colour;
#ifdef INSIDE
#include patches.glsl
void main() { Colour = SHOW((vShade + vSun * patch_(vAt)) * fur()); }
#else
void main() { Colour = SHOW((vShade + vSun * sunlit(vAt)) * fur()); }
#endif
