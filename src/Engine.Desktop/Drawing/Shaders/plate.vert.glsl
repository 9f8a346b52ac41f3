// Signs, writing, mirrors and screens: a picture between four corners. Head lamps make signs shine back.
#include frame.glsl
#include beams.glsl
#define CORNERS 4
#define VALUES 5
#include strip.glsl
#define iUpperLeft value(0)             // w of all four: left, top, right and bottom of the picture on its sheet
#define iUpperRight value(1)
#define iLowerRight value(2)
#define iLowerLeft value(3)
#define iLook value(4)                  // glows at night; shows its picture as it is, or below 0 what street lamps give it; round, or below 0 how much of a film one sees; in the cab, or below 0 how far one sees through it
out vec2 vOn, vAcross;
centroid out vec3 vLight, vHaze;        // see scenery.vert.glsl
flat out vec4 vLook;

void main() {
    int k = corner();
    bool right = (k & 1) == 1, low = k > 1;
    vec3 at = right ? low ? iLowerRight.xyz : iUpperRight.xyz : low ? iLowerLeft.xyz : iUpperLeft.xyz;
    vec3 n = normalize(cross(iUpperRight.xyz - iUpperLeft.xyz, iLowerLeft.xyz - iUpperLeft.xyz)), v = normalize(at - Eye.xyz);
    vOn = vec2(right ? iLowerRight.w : iUpperLeft.w, low ? iLowerLeft.w : iUpperRight.w);
    vAcross = vec2(right ? 1.0 : -1.0, low ? -1.0 : 1.0);
    vLook = iLook;
    gl_Position = View * vec4(at, 1.0);
    float fog = haze(at);
    vLight = mix(Earth.rgb, Sky.rgb, n.y * 0.5 + 0.5) + iLook.x * Middle.w + lamps(at, n) * (iLook.z < 0.0 ? 0.2 : 1.0 + 5.0 * max(-dot(v, n), 0.0));      // what lies on a windscreen doesn't shine back
    if (iLook.w > 0.5) vLight = vLight * mix(vec3(0.55), vec3(1.45, 1.05, 0.62), ToSun.w) + (Horizon.rgb * 0.2 + Sky.rgb * 0.3) * (1.0 - ToSun.w);      // at night a lamp glows behind the dials
    else if (iLook.z >= 0.0) vLight += Sun.rgb * frontal(dot(n, ToSun.xyz));            // a low sun behind the cab would turn its dusty windscreen to milk
    if (iLook.y < 0.0) vLight += vec3(1.0, 0.60, 0.27) * (0.5 * iLook.y * iLook.y * Glow.w);
    vLight *= 1.0 - fog;
    vHaze = hazeColour(v) * fog;
}
