#include frame.glsl
#include light.glsl
#ifdef SMOOTH
in vec3 vShade, vSun;
#else
flat in vec3 vShade, vSun;
#endif
in vec3 vAt;
out vec4 Colour;
#ifdef INSIDE
#include patches.glsl
void main() { Colour = SHOW(vShade + vSun * patch_(vAt)); }
#else
void main() { Colour = SHOW(vShade + vSun * sunlit(vAt)); }
#endif
