#include frame.glsl
#define CORNERS 4
#define VALUES 4
#include strip.glsl
#define iMiddle value(0)                // w: 0 for a stain, 1 for light, 2 for shade
#define iX value(1)                     // w of both: how much of shade is its soft rim
#define iZ value(2)
#define iColour value(3)
out vec2 vOn;
out vec4 vColour;
flat out vec3 vKind;
void main() {
    int k = corner();
    vOn = vec2(k & 1, k >> 1) * 2.0 - 1.0;
    vec3 at = iMiddle.xyz + iX.xyz * vOn.x + iZ.xyz * vOn.y;
    gl_Position = View * vec4(at, 1.0);
    vColour = vec4(iColour.rgb * iColour.rgb, iColour.a * (1.0 - haze(at)));
    if (iMiddle.w < 0.5) vColour.rgb *= Sky.rgb + Sun.rgb * 0.5;
#ifndef HALL
    float sun = Sun.g * max(ToSun.y, 0.0);
    if (iMiddle.w > 1.5) vColour.a *= 1.0 - 0.45 * sun / (sun + Sky.g);         // the sun throws a shadow of its own
#endif
    vKind = vec3(iMiddle.w, iX.w, iZ.w);
}
