// Signs and writing: a picture between four corners. Head lamps make them shine back.
#include frame.glsl
#include beams.glsl
layout(location = 3) in vec4 iUpperLeft;    // w of all four: left, top, right and bottom of the picture on its sheet
layout(location = 4) in vec4 iUpperRight;
layout(location = 5) in vec4 iLowerRight;
layout(location = 6) in vec4 iLowerLeft;
layout(location = 7) in vec4 iLook;         // how much it shines by itself
out vec2 vOn;
out vec3 vLight, vHaze;

void main() {
    bool right = (gl_VertexID & 1) == 1, low = gl_VertexID > 1;
    vec3 at = right ? low ? iLowerRight.xyz : iUpperRight.xyz : low ? iLowerLeft.xyz : iUpperLeft.xyz;
    vec3 n = normalize(cross(iUpperRight.xyz - iUpperLeft.xyz, iLowerLeft.xyz - iUpperLeft.xyz)), v = normalize(at - Eye.xyz);
    vOn = vec2(right ? iLowerRight.w : iUpperLeft.w, low ? iLowerLeft.w : iUpperRight.w);
    gl_Position = View * vec4(at, 1.0);
    float fog = haze(at);
    vLight = (mix(Earth.rgb, Sky.rgb, n.y * 0.5 + 0.5) + Sun.rgb * max(dot(n, ToSun.xyz), 0.0) + iLook.x * Middle.w
        + lamps(at, n) * (1.0 + 5.0 * max(-dot(v, n), 0.0))) * (1.0 - fog);
    vHaze = hazeColour(v) * fog;
}
