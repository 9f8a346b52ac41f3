#include frame.glsl
#include light.glsl
flat in vec3 vShade, vSun;
in vec3 vAt;
out vec4 Colour;
#ifdef INSIDE
#include patches.glsl
void main() { Colour = SHOW(vShade + vSun * patch_(vAt)); }
#else
void main() { Colour = SHOW(vShade + vSun * sunlit(vAt)); }
#endif
