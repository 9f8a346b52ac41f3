#include frame.glsl
layout(location = 3) in vec4 iMiddle;   // w: 1 for light
layout(location = 4) in vec4 iX;
layout(location = 5) in vec4 iZ;
layout(location = 6) in vec4 iColour;
out vec2 vOn;
out vec4 vColour;
flat out float vIsLight;
void main() {
    vOn = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vec3 at = iMiddle.xyz + iX.xyz * vOn.x + iZ.xyz * vOn.y;
    gl_Position = View * vec4(at, 1.0);
    vColour = vec4(iColour.rgb * iColour.rgb, iColour.a * (1.0 - haze(at)));
    if (iMiddle.w < 0.5) vColour.rgb *= Sky.rgb + Sun.rgb * 0.5;
    vIsLight = iMiddle.w;
}
