#include frame.glsl
layout(location = 3) in vec4 iMiddle;   // w: 0 for a stain, 1 for light, 2 for shade
layout(location = 4) in vec4 iX;        // w of both: how much of shade is its soft rim
layout(location = 5) in vec4 iZ;
layout(location = 6) in vec4 iColour;
out vec2 vOn;
out vec4 vColour;
flat out vec3 vKind;
void main() {
    vOn = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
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
